import type { ReactNode } from 'react';
import { countDown } from '@/infra/util/timing/count_down';
import { BackScope, State, view } from '@/toolkit';

const SECONDS = 3;

export interface CountdownProps {
  /** Called when the countdown reaches 0. */
  next(): void;
  /** @param finish closes the route and runs the callback, unless that has already happened */
  children(secondsLeft: number, finish: (callback: () => void) => void): ReactNode;
}

/** The content of a route that closes by itself after three seconds. It refuses the back key and runs one callback. */
class CountdownState extends State<CountdownProps> {
  private _secondsLeft = SECONDS;

  override initState() {
    countDown(this, SECONDS, (left) => {
      this.setState(() => (this._secondsLeft = left));
      if (left === 0) this._finish(this.widget.next);
    });
  }

  build() {
    return (
      <BackScope onBack={() => false}>
        {this.widget.children(this._secondsLeft, (callback) => this._finish(callback))}
      </BackScope>
    );
  }

  private _finish(callback: () => void): void {
    const { route } = this.context;
    if (!route?.isActive) return;
    route.close();
    callback();
  }
}

export const Countdown = view(CountdownState);
