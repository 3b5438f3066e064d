import { debugPrint } from '@/platform';
import { Owner } from '@/toolkit';
import type { MessageItem } from '../message/message_model';

/** How long after an item the next cell appears and the list scrolls to its end. */
const FOLLOW_DELAY_MS = 500;

export type BottomBar = 'controls' | 'hidden' | 'completed';

export interface TimelineListener {
  onChange(): void;
  /** New items have been appended; follows `onChange`. */
  onAppear(): void;
  /** The list should scroll to its end. */
  onFollow(): void;
  /** Resolves when the word lookup intro has closed, or was not due. */
  showIntro(item: MessageItem): Promise<void>;
}

/**
 * Decides when the items of a timed chat appear. An item follows when the show time of the one before it is over,
 * provided that the chat is playing and its page is in front.
 */
export class MessageTimeline {
  isPlaying = true;
  /** Whether the cell that offers the next item early is shown. */
  hasNextCell = false;
  bar: BottomBar = 'controls';

  private _items: readonly MessageItem[] = [];
  /** The newest item; the item count once the last one's show time is over. */
  private _index = -1;
  private _isPagePaused = false;
  private _introStarted = false;
  private readonly _timers = new Owner();
  private _cancelInsert?: () => void;
  private _cancelFollow?: () => void;

  constructor(private readonly _listener: TimelineListener) {}

  get shownItems(): readonly MessageItem[] {
    return this._items.slice(0, this._index + 1);
  }

  /** Starts over on the next tick. Returns false, and changes nothing, for an empty array or the one in use. */
  start(items: readonly MessageItem[]): boolean {
    if (items === this._items || items.length === 0) return false;
    this._items = items;
    this._index = -1;
    this.hasNextCell = false;
    this.bar = 'controls';
    this._cancelFollow?.();
    this._insertAfter(0, () => this._onNextMessage());
    return true;
  }

  dispose(): void {
    this._timers.releaseAll(debugPrint);
  }

  /** Appends the next item now, even while paused. */
  skipAhead(): void {
    this._cancelInsert?.();
    this._onNextMessage(true);
  }

  /** Pausing drops the rest of the show time, so continuing appends the next item at once. */
  togglePlaying(): void {
    this.isPlaying = !this.isPlaying;
    if (this.isPlaying) {
      this._onNextMessage();
    } else if (this._index >= 0) {
      this.hasNextCell = false;
      this._cancelInsert?.();
    }
    this._listener.onChange();
  }

  onPagePause(): void {
    this._isPagePaused = true;
  }

  onPageResume(): void {
    // On Android, the page also resumes after a system sheet, which doesn't pause it.
    if (!this._isPagePaused) return;
    this._isPagePaused = false;
    this._onNextMessage();
  }

  /** Appends all remaining items and hides the bar until `onScrolledToEnd`. */
  showAll(): void {
    this._cancelInsert?.();
    this._cancelFollow?.();
    this._index = this._items.length;
    this.hasNextCell = false;
    this.bar = 'hidden';
    this._listener.onChange();
    this._listener.onAppear();
  }

  onScrolledToEnd(): void {
    if (this.bar !== 'hidden') return;
    this.bar = 'completed';
    this._listener.onChange();
  }

  private _onNextMessage(userTap = false): void {
    const index = this._index;
    const hasStarted = index >= 0;
    const item = this._items[hasStarted ? index : 0];
    if (!item || this._isPagePaused) return;
    if (hasStarted && item.showLookUpWordIntro && !this._introStarted) {
      this._introStarted = true;
      const advance = () => this._index === index && this._onNextMessage(userTap);
      // The page resumes a task after the intro has closed. Unless the chat is paused, that appends the next item.
      this._listener.showIntro(item).then(() => this._timers.after(0, advance), debugPrint);
    } else if (!hasStarted || this.isPlaying || userTap) {
      this._appendNext();
    }
  }

  private _appendNext(): void {
    const item = this._items[++this._index];
    debugPrint(`onNextMessage:${this._index}`);
    if (!item) return;
    const isLast = this._index === this._items.length - 1;
    this.hasNextCell = false;
    if (isLast) this.bar = 'completed';
    this._cancelFollow?.();
    if (this.isPlaying) this._cancelFollow = this._timers.after(FOLLOW_DELAY_MS, () => this._follow(isLast));
    this._insertAfter(item.getShowTimeMs(), () => this._onNextMessage());
    this._listener.onChange();
    this._listener.onAppear();
  }

  private _follow(isLast: boolean): void {
    this.hasNextCell = !isLast;
    this._listener.onChange();
    this._listener.onFollow();
  }

  private _insertAfter(ms: number, callback: () => void): void {
    this._cancelInsert?.();
    this._cancelInsert = this._timers.after(ms, callback);
  }
}
