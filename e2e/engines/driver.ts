export interface Point {
  x: number;
  y: number;
}

/** The few commands that differ between engines. `Phone` builds everything else on them. */
export interface Driver {
  goto(url: string): Promise<void>;
  /** Evaluates an expression in the top page and awaits it. The result must be JSON. */
  evaluate(expression: string): Promise<unknown>;
  /** Presses at the first point, moves through the others, holds for `holdMs` and releases. */
  touch(path: Point[], holdMs: number): Promise<void>;
  /** Types into the focused element. */
  type(text: string): Promise<void>;
  /** Resolves with a PNG. */
  screenshot(): Promise<Uint8Array>;
  close(): Promise<void>;
}

/** Large enough for `device.html` to show the whole phone and its keyboard. */
export const WINDOW = { width: 820, height: 920 };

export const MOVE_INTERVAL_MS = 16;
