/** Fades a toast in and out, and keeps it clear of the keyboard. */
import type { ReactNode } from 'react';
import { AnimatedOpacity, AnimatedPadding, State, screen, view } from '@/toolkit';

export const FADE_DURATION_MS = 250;
const FADE_IN_DELAY_MS = 30;

export interface ToastContainerProps {
  /** Milliseconds until the toast has faded out. If unset, it stays until dismissed. */
  duration?: number;
  /** Inset from the top of the screen, or from the bottom if negative. */
  offset: number;
  movingOnWindowChange: boolean;
  children: ReactNode;
}

export class ToastContainerState extends State<ToastContainerProps> {
  private _opacity = 0;

  override initState() {
    const { duration } = this.widget;
    this.after(FADE_IN_DELAY_MS, () => this._fadeTo(1));
    if (duration !== undefined) this.after(duration - FADE_DURATION_MS, () => this._fadeTo(0));
    this.own(screen.listen(() => this.setState()));
  }

  showDismissAnim(): void {
    this._fadeTo(0);
  }

  build() {
    const { offset, movingOnWindowChange, children } = this.widget;
    const toast = (
      <AnimatedOpacity opacity={this._opacity} duration={FADE_DURATION_MS}>
        {children}
      </AnimatedOpacity>
    );
    if (!movingOnWindowChange) return toast;
    const keyboard = screen.metrics.viewInsets.bottom;
    const padding = { top: Math.max(0, offset), bottom: keyboard + Math.max(0, -offset) };
    return (
      <AnimatedPadding padding={padding} duration={FADE_DURATION_MS}>
        {toast}
      </AnimatedPadding>
    );
  }

  private _fadeTo(opacity: number): void {
    this.setState(() => (this._opacity = opacity));
  }
}

export const ToastContainer = view(ToastContainerState);
