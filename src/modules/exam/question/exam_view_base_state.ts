import { isInView, VTLifecycleState } from '@/infra/base';
import { unixSeconds } from '@/infra/util/date_utils';
import { type Activity, ExerciseAnswer, type ExerciseOptionV2, type ExerciseV2, OptionAnswer } from '@/protocol/common';
import { ExamInherited } from '../exam_inherited';
import { examTypeOf, TIME_LIMITS } from '../exam_type';
import { START_COUNT_DOWN_SECONDS } from '../start/exam_start_count_down';
import type { Streak } from './grading_great_animation';
import { QuestionClock } from './question_clock';

const WARNING_SECONDS = 10;

export interface QuestionProps {
  data: Activity;
  /** The start count-down covers the question. */
  isCutDown: boolean;
}

/** The base of every question view: its count-down, which pauses with the page and the app, and its single answer. */
export abstract class ExamViewBaseState extends VTLifecycleState<QuestionProps> {
  override followsAppWhileCovered = true;
  protected exam?: ExamInherited;
  protected isSubmitted = false;
  /** Set once the banner for the answer is due. */
  protected streak?: Streak;
  private _clock!: QuestionClock;
  private _hidesStatus = false;

  /** Hands over whatever the learner has when the time is up. */
  protected abstract cutDownEnd(): void;

  /** Called before the count-down is set up. */
  protected initData(): void {}

  protected get exercise(): ExerciseV2 {
    return this.widget.data.exerciseActivity.exercise;
  }

  override initState(): void {
    super.initState();
    this.exam = ExamInherited.read(this.context);
    const seconds = TIME_LIMITS[examTypeOf(this.widget.data)];
    const onTick = (left: number) => this.exam?.progress(left <= WARNING_SECONDS, left);
    this._clock = this.own(new QuestionClock(seconds, onTick, () => this.cutDownEnd()));
    // A question can arrive while a sheet is open or the app is in the background.
    if (!isInView(this.context)) this._clock.pause();
    this.own(() => this.hideStatus(false));
    this.initData();
    // The header can't be updated during this build.
    this.after(0, () => {
      this.exam?.progress(false, seconds);
      this.exam?.hideHint(!this._hidesStatus);
    });
    this.after(this.widget.isCutDown ? START_COUNT_DOWN_SECONDS * 1000 : 0, () => this.startCutDown());
  }

  override onPause(): void {
    this._clock.pause();
  }

  override onResume(): void {
    // The coach mark closes by itself, also in the background.
    if (isInView(this.context)) this._clock.resume();
  }

  /** Starts from the full time. A view that waits for something overrides this and calls it again later. */
  protected startCutDown(): void {
    this._clock.start();
  }

  /** Keeps the header's progress and clock hidden during an intro. Hiding works only from `initData`. */
  protected hideStatus(hides: boolean): void {
    if (this._hidesStatus && !hides) this.exam?.hideHint(true);
    this._hidesStatus = hides;
  }

  /**
   * Hands over the answer, unless there already is one.
   * @param bannerDelayMs when the streak banner appears; without it there is none
   */
  protected submit(delayMs: number, isRight: boolean, answers: ExerciseAnswer[], bannerDelayMs?: number): void {
    if (this.isSubmitted) return;
    this.setState(() => (this.isSubmitted = true));
    this._clock.dispose();
    this.exam?.run.submitAnswer(delayMs, isRight, answers);
    if (bannerDelayMs === undefined) return;
    const streak = { correct: isRight, count: this.exam?.run.continueCount(isRight) ?? 0 };
    this.after(bannerDelayMs, () => this.setState(() => (this.streak = streak)));
  }

  protected getAnswer(content: Parameters<typeof ExerciseAnswer.from<ExerciseAnswer>>[0]): ExerciseAnswer[] {
    const { id, type } = this.widget.data;
    const answer = ExerciseAnswer.from({
      exerciseId: this.exercise.exerciseId,
      activityId: id,
      exerciseType: this.exercise.exerciseType,
      activityType: type,
      answerTime: 1,
      answerTimestampUnixSec: BigInt(unixSeconds()),
      ...content,
    });
    return [answer];
  }

  /** @param uncertainOption marks a don't-know answer */
  protected getOptionAnswer(
    { options, answer }: { options: readonly ExerciseOptionV2[]; answer: readonly number[] },
    userOptAnswer: number[],
    uncertainOption = false,
  ): ExerciseAnswer[] {
    const optionAnswer = OptionAnswer.from({ options: [...options], refOptAnswer: [...answer], userOptAnswer });
    return this.getAnswer({ optionAnswer, uncertainOption });
  }
}
