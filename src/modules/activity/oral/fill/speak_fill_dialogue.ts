import type { OralDialogueActivity } from '@/protocol/common';
import { ChangeNotifier } from '@/toolkit';
import { DelayFutureStack } from '../delay_future_stack';
import { OralAttempts, type OralResult } from '../oral_result';

const STEM_DELAY_MS = 700;
const RECORD_BAR_DELAY_MS = 1400;
const RETRY_CELL_DELAY_MS = 700;
const FADE_OUT_MS = 120;
/** The rebuilt chat is laid out and scrolled to its end before it fades in. */
const LAYOUT_MS = 60;
const LEAVE_DELAY_MS = 300;

export type DialoguePhase =
  /** The video plays and its lines come up. */
  | 'watching'
  /** The video has stopped; the learner's line and the record bar are on their way. */
  | 'stemPending'
  /** The learner may record. */
  | 'answering'
  /** A wrong result is shown and the learner may record again. */
  | 'scored'
  /** The learner may move on or take an extra try. */
  | 'done'
  | 'leaving';

type Content<Cell> =
  | { kind: 'subtitle' | 'answeredSubtitle'; english: string }
  | { kind: 'stem' | 'retry' }
  | { kind: 'answeredStem'; result: OralResult }
  | { kind: 'feedback'; cell: Cell };

export type DialogueItem<Cell> = Content<Cell> & { id: number };

export interface DialogueDelegate<Cell> {
  submit(result: OralResult, answer: { answerTime: number; isFinal: boolean }): void;
  /** Plays the result's sound and returns the teacher's cells. Called once per result. */
  giveFeedback(result: OralResult): Cell[];
  scrollToEnd(options: { animated: boolean }): void;
  /** Without a result if there was nothing to say. */
  leave(result?: OralResult): void;
}

/**
 * The chat of an oral dialogue, without its views: it follows the video, then takes the learner through the attempts at
 * one line. Listeners are notified whenever there is something new to draw.
 */
export class SpeakFillDialogue<Cell> extends ChangeNotifier {
  phase: DialoguePhase = 'watching';
  items: DialogueItem<Cell>[] = [];
  /** The chat is faded out while it is rebuilt for another attempt. */
  isRebuilding = false;
  isRecording = false;

  private readonly _attempts: OralAttempts;
  private readonly _pending = new DelayFutureStack();
  private _hasPlayed = false;
  /** How many subtitle lines, blank ones included, the chat has dealt with. */
  private _handledLines = 0;
  private _answerCount = 0;
  private _result?: OralResult;
  private _nextId = 0;

  constructor(
    private readonly _activity: OralDialogueActivity,
    private readonly _delegate: DialogueDelegate<Cell>,
  ) {
    super();
    this._attempts = new OralAttempts(_activity.maxAnswerTimes);
  }

  get showBottomBar(): boolean {
    return this.phase === 'answering' || this.phase === 'scored' || this.phase === 'done';
  }

  /** The next button has replaced the record bar. */
  get lineDone(): boolean {
    return this.phase === 'done' || this.phase === 'leaving';
  }

  /** Call it on every change of the video's value. */
  onVideoChanged({ isPlaying, position }: { isPlaying: boolean; position: number }): void {
    const { subtitles, englishAnswer } = this._activity;
    if (this.phase !== 'watching') return;
    this._hasPlayed ||= isPlaying;
    // A video that has not started yet is not one that has stopped.
    if (isPlaying || !this._hasPlayed) {
      const current = subtitles[this._handledLines - 1];
      if (current && position <= current.end) return;
      this._showLinesUpTo(subtitles.findIndex(({ start, end }) => start <= position && position < end) + 1);
    } else {
      this._showLinesUpTo(subtitles.length);
      this._enter('stemPending');
      this._pending.addDelayTask(STEM_DELAY_MS, () => this._append({ kind: 'stem' }));
      this._pending.addDelayTask(RECORD_BAR_DELAY_MS, () => this._enter(englishAnswer ? 'answering' : 'done'));
    }
  }

  /** Starts over: a retry plays the video again. Call it right after the change that reported the failure. */
  onVideoFailed(): void {
    if (this.phase !== 'stemPending') return;
    this._pending.cancel();
    this.items = [];
    this._handledLines = 0;
    this._hasPlayed = false;
    this._enter('watching');
  }

  didSetRecording(isRecording: boolean): void {
    this.isRecording = isRecording;
    if (isRecording && this.phase === 'scored') this._startOver();
    else this.notifyListeners();
  }

  onResult(result: OralResult): void {
    if (this.phase !== 'answering' && this.phase !== 'scored') return;
    this._pending.cancel();
    this._result = result;
    this._delegate.submit(result, { answerTime: ++this._answerCount, isFinal: this._attempts.isFinal(result) });

    const previousCount = this.items.length;
    this.items = [];
    this.isRebuilding = false;
    this._append(
      ...this._lines('answeredSubtitle'),
      { kind: 'answeredStem', result },
      ...this._delegate.giveFeedback(result).map((cell) => ({ kind: 'feedback' as const, cell })),
    );
    const isDone = this._attempts.isDone(result);
    this._enter(isDone ? 'done' : 'scored');
    if (!isDone) return;
    const offerRetry = () => this._append({ kind: 'retry' });
    if (this.items.length > previousCount) this._pending.addDelayTask(RETRY_CELL_DELAY_MS, offerRetry);
    else offerRetry();
  }

  retry(): void {
    if (this.phase !== 'done') return;
    this._attempts.isRetry = true;
    this._startOver();
  }

  next(): void {
    if (this.phase !== 'done') return;
    this._enter('leaving');
    this._pending.addDelayTask(LEAVE_DELAY_MS, () => this._delegate.leave(this._result));
  }

  override dispose(): void {
    this._pending.cancel();
    super.dispose();
  }

  private _enter(phase: DialoguePhase): void {
    this.phase = phase;
    this.notifyListeners();
  }

  private _lines(kind: 'subtitle' | 'answeredSubtitle', from?: number, to?: number): Content<Cell>[] {
    return this._activity.subtitles.slice(from, to).flatMap(({ english }) => (english ? { kind, english } : []));
  }

  /** Includes any line so short that it fell between two position updates. */
  private _showLinesUpTo(count: number): void {
    if (count <= this._handledLines) return;
    const lines = this._lines('subtitle', this._handledLines, count);
    this._handledLines = count;
    if (lines.length > 0) this._append(...lines);
  }

  private _withIds(contents: Content<Cell>[]): DialogueItem<Cell>[] {
    return contents.map((content) => ({ ...content, id: this._nextId++ }));
  }

  private _append(...contents: Content<Cell>[]): void {
    this.items.push(...this._withIds(contents));
    this.notifyListeners();
    this._delegate.scrollToEnd({ animated: true });
  }

  /** Fades the result out and brings the unanswered chat back. */
  private _startOver(): void {
    this._pending.cancel();
    this.isRebuilding = true;
    this._enter('answering');
    this._pending.addDelayTask(FADE_OUT_MS, () => {
      this.items = this._withIds([...this._lines('subtitle'), { kind: 'stem' }]);
      this.notifyListeners();
    });
    this._pending.addDelayTask(FADE_OUT_MS + LAYOUT_MS, () => {
      this._delegate.scrollToEnd({ animated: false });
      this.isRebuilding = false;
      this.notifyListeners();
    });
  }
}
