import type { ReactNode } from 'react';
import { answerScaleAnimator, answerVibrationAnimator } from '@/infra/widget/animation/answer_animators';
import type { ExerciseActivity, ExerciseOptionV2 } from '@/protocol/common';
import { Column, isDoubleTap, MediaInfo, Padding, type Releasable, State, view } from '@/toolkit';
import { ExerciseAudioPlayer } from '../../video/exercise_audio_player';
import { AnsweredStatus, type ChoiceOptionModel, type OptionModel } from './option_models';

/**
 * The learner's reply area in an exercise. The page creates the object once and may call it before it is shown: all
 * answer state lives here, and the component that `render()` returns only draws it.
 */
export abstract class AnswerWidget {
  /** True from the judged answer until `reset`; taps are ignored meanwhile. */
  answered = false;
  /** Set while the view is mounted. */
  viewState?: State;

  constructor(readonly activity: ExerciseActivity) {}

  protected abstract get models(): readonly OptionModel[];

  /** There is nothing to tap. */
  get isEmpty(): boolean {
    return this.models.length === 0;
  }

  abstract build(): ReactNode;

  render(): ReactNode {
    return <AnswerView answer={this} />;
  }

  /** Returns what is to be released when the view unmounts. */
  onMount(): Releasable[] {
    return [];
  }

  /** Prepares another attempt. */
  reset(): void {
    for (const model of this.models) model.mark(AnsweredStatus.unselected);
    this.answered = false;
    this.redraw();
  }

  protected redraw(): void {
    this.viewState?.setState();
  }

  /** The sound stops every other medium. */
  protected playerAnswer(isCorrect: boolean): void {
    ExerciseAudioPlayer.playAnswer(isCorrect, this.viewState?.context);
  }
}

/** The space on each side of a rendered answer view. */
export const ANSWER_MARGIN = 16;

class AnswerViewState extends State<{ answer: AnswerWidget }> {
  override initState() {
    const { answer } = this.widget;
    answer.viewState = this;
    for (const thing of answer.onMount()) this.own(thing);
  }

  override dispose() {
    this.widget.answer.viewState = undefined;
  }

  build() {
    // Tile sizes depend on the screen's width.
    MediaInfo.of(this.context);
    return <Padding padding={{ horizontal: ANSWER_MARGIN }}>{this.widget.answer.build()}</Padding>;
  }
}

const AnswerView = view(AnswerViewState);

const RIGHT_DELAY_MS = 880;
const WRONG_DELAY_MS = 300;
const LAST_WRONG_DELAY_MS = 1060;
const REVEAL_DELAY_MS = 1000;

/** An answer view in which exactly one option is right. */
export abstract class ChoiceAnswerWidget<M extends ChoiceOptionModel> extends AnswerWidget {
  abstract readonly options: readonly M[];
  /** Counts across `reset`. */
  answerTimes = 0;

  get isLastAnswer(): boolean {
    return this.answerTimes >= this.activity.maxAnswerTimes;
  }

  protected get models(): readonly M[] {
    return this.options;
  }

  /** Marks the chosen option and plays the sound. Returns how long the result animation takes, in milliseconds. */
  protected judge(chosen: M): number {
    this.answered = true;
    this.answerTimes++;
    chosen.mark(chosen.isAnswer ? AnsweredStatus.correct : AnsweredStatus.wrong, { animated: true });
    this.redraw();
    this.playerAnswer(chosen.isAnswer);
    if (chosen.isAnswer) return RIGHT_DELAY_MS;
    if (!this.isLastAnswer) return WRONG_DELAY_MS;
    this.viewState?.after(REVEAL_DELAY_MS, () => this.revealAnswer());
    return LAST_WRONG_DELAY_MS;
  }

  protected revealAnswer(): void {
    this.options.find((option) => option.isAnswer)?.mark(AnsweredStatus.correct);
    this.redraw();
  }
}

/** A choice that is answered by the tap itself. */
export abstract class TapAnswerWidget<M extends ChoiceOptionModel> extends ChoiceAnswerWidget<M> {
  /** Called once the result animation is over, unless the view has unmounted by then. */
  answerCallback?: (isRight: boolean, index: number, option: ExerciseOptionV2) => void;

  private _resetMs = 0;

  override reset(): void {
    super.reset();
    this._resetMs = Date.now();
  }

  select(model: M): void {
    // The retry button has gone, and an option may lie under the second tap of a double tap on it.
    if (this.answered || isDoubleTap(this._resetMs)) return;
    const delay = this.judge(model);
    this.viewState?.after(delay, () => this.answerCallback?.(model.isAnswer, model.index, model.option));
  }
}

/** Bounces an option that was chosen rightly and shakes one that was chosen wrongly. */
export function withResultAnimation({ animated, status }: ChoiceOptionModel, option: ReactNode): ReactNode {
  if (!animated) return option;
  return status === AnsweredStatus.correct ? answerScaleAnimator(option) : answerVibrationAnimator(option);
}

export function OptionColumn({ children }: { children: ReactNode }) {
  return (
    <Column mainSize="min" cross="stretch" gap={12}>
      {children}
    </Column>
  );
}
