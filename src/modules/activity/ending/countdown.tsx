import type { ReactNode } from 'react';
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
    this.after(1000, () => this._tick());
  }

  build() {
    return (
      <BackScope onBack={() => false}>
        {this.widget.children(this._secondsLeft, (callback) => this._finish(callback))}
      </BackScope>
    );
  }

  private _tick(): void {
    this.setState(() => this._secondsLeft--);
    if (this._secondsLeft > 0) this.after(1000, () => this._tick());
    else this._finish(this.widget.next);
  }

  private _finish(callback: () => void): void {
    const { route } = this.context;
    if (!route?.isActive) return;
    route.close();
    callback();
  }
}

export const Countdown = view(CountdownState);
