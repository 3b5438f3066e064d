/** The options of the answer views. A view owns its models and changes them in place. */
import type { ExerciseOptionV2 } from '@/protocol/common';

export enum AnsweredStatus {
  unselected,
  /** Chosen but not judged yet. */
  selected,
  correct,
  wrong,
  /** Can't be chosen at the moment. */
  disabled,
}

export class OptionModel {
  status = AnsweredStatus.unselected;
  /** Whether the change to the current status is animated. The animation plays once, when it is first rendered. */
  animated = false;

  constructor(readonly index: number) {}

  mark(status: AnsweredStatus, { animated = false } = {}): void {
    this.status = status;
    this.animated = animated;
  }
}

/** An option of a single-choice exercise. */
export class ChoiceOptionModel extends OptionModel {
  readonly letter: string;
  readonly isAnswer: boolean;

  constructor(
    index: number,
    readonly option: ExerciseOptionV2,
    answerIndex: number,
  ) {
    super(index);
    this.letter = String.fromCharCode(65 + index);
    this.isAnswer = index === answerIndex;
  }
}

export class AnswerTextOptionModel extends ChoiceOptionModel {
  get content(): string {
    return this.option.text;
  }
}

/** A tile of a fill-in exercise: in the pool, or in the blank number `position`. */
export class ExerciseCharacterOptionModel extends OptionModel {
  constructor(
    index: number,
    readonly option: ExerciseOptionV2,
    readonly position?: number,
  ) {
    super(index);
  }

  get content(): string {
    return this.option.text;
  }
}

/** The option that belongs in each blank. */
export interface BlankKey {
  readonly options: readonly ExerciseOptionV2[];
  /** Indexes into `options`, in blank order. A missing entry counts as 0. */
  readonly answer: readonly number[];
}

/** Returns `undefined` if the answer index lies outside the options. */
export function rightOptionOf({ options, answer }: BlankKey, blank: number): ExerciseOptionV2 | undefined {
  return options[answer[blank] ?? 0];
}

/** Compares texts, so tiles that read the same are interchangeable. */
export function isBlankRight(key: BlankKey, blank: number, tile: ExerciseCharacterOptionModel | undefined): boolean {
  return tile !== undefined && tile.content === rightOptionOf(key, blank)?.text;
}
