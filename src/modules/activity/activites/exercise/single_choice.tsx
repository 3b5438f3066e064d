/** The three single-choice exercises: text, picture and audio options. */
import { type ExerciseActivity, type ExerciseOptionV2, OptionAnswer } from '@/protocol/common';
import { view } from '@/toolkit';
import { AnswerAudioSelectionWidget } from '../../widget/answer/answer_audio_selection';
import type { AnswerWidget } from '../../widget/answer/answer_base';
import { AnswerPictureSelectionWidget } from '../../widget/answer/answer_picture_selection';
import { AnswerTextSelectionWidget } from '../../widget/answer/answer_text_selection';
import { MessageModel } from '../../widget/message/message_model';
import { ExerciseState, SENT } from './exercise_state';

/**
 * Shares the index handling of exercises that have one right option. A subclass picks its part of
 * the exercise and passes the view's result to `handleAnswerClosure`, which stores
 * `selectedIndexes` before the submission, the praise or the close event reads the answer back
 * through the methods here.
 */
abstract class SingleChoiceState<V extends AnswerWidget> extends ExerciseState<V> {
  protected abstract get exercise(): { options: ExerciseOptionV2[]; answerIndex: number };

  protected get chosenOption(): ExerciseOptionV2 | undefined {
    // Before the first answer `selectedIndexes` is empty, so the lookup at -1 yields `undefined`
    // and callers fall back to an empty value.
    return this.exercise.options[this.selectedIndexes[0] ?? -1];
  }

  protected get rightOption(): ExerciseOptionV2 | undefined {
    return this.exercise.options[this.exercise.answerIndex];
  }

  protected getUseAnswer() {
    const { options, answerIndex } = this.exercise;
    // The base class calls this while submitting, after `selectedIndexes` is set. With
    // `answerIndex` 2 and a tap on the first option, `refOptAnswer` is [2] and `userOptAnswer` is
    // [0].
    return OptionAnswer.from({ options, refOptAnswer: [answerIndex], userOptAnswer: this.selectedIndexes });
  }

  protected override reportExceptionRequired() {
    // An empty option list only schedules the data alarm; the exercise still plays.
    return super.reportExceptionRequired() || this.exercise.options.length === 0;
  }
}

class SingleChoiceTextState extends SingleChoiceState<AnswerTextSelectionWidget> {
  protected get exercise() {
    return this.exerciseV2.singleTextChoice;
  }

  protected createOptionView(activity: ExerciseActivity) {
    const options = new AnswerTextSelectionWidget(activity);
    // A tap is the whole answer, so it counts as an attempt at once. No animation time is passed,
    // and praise for a right answer starts without delay.
    options.answerCallback = (isRight, index) => this.handleAnswerClosure(isRight, [index]);
    return options;
  }

  protected override addMessage() {
    const { exercise } = this;
    if (exercise.has('imageStem')) this.playNextClosure(MessageModel.picture(exercise.imageStem));
    if (exercise.has('audioSetm')) this.playNextClosure(MessageModel.voice(exercise.audioSetm));
    // `translateText` gives `undefined` when both languages are empty, and `playNextClosure` then
    // skips the message without using up an interval or the avatar.
    this.playNextClosure(this.translateText(exercise.textStem));
  }

  protected getAnswerEventDescription() {
    return this.chosenOption?.text ?? '';
  }

  protected answerForExplain() {
    return MessageModel.text(this.getAnswerEventDescription(), SENT);
  }

  protected rightAnswer() {
    return this.rightOption?.text ?? '';
  }
}

class SingleChoicePicMainState extends SingleChoiceState<AnswerPictureSelectionWidget> {
  protected get exercise() {
    return this.exerciseV2.singleImageChoice;
  }

  protected createOptionView(activity: ExerciseActivity) {
    const options = new AnswerPictureSelectionWidget(activity);
    options.answerCallback = (isRight, index) => this.handleAnswerClosure(isRight, [index]);
    // Losing answerability ends the exercise as failed and offers the next button without counting
    // an attempt. Regaining it reopens the question, unless the learner has already moved on.
    options.answerableCallback = (isAnswerable) => (isAnswerable ? this.execRetryAnswer() : this.offerNext());
    return options;
  }

  protected override addMessage() {
    const { exercise } = this;
    if (exercise.has('audioSetm')) this.playNextClosure(MessageModel.voice(exercise.audioSetm));
    this.playNextClosure(this.translateText(exercise.textStem));
  }

  protected getAnswerEventDescription() {
    // Empty when the learner goes on without having answered.
    return this.chosenOption?.image.url ?? '';
  }

  protected answerForExplain() {
    return MessageModel.picture(this.chosenOption?.image, SENT);
  }

  protected rightAnswer() {
    return this.rightOption?.image ?? '';
  }
}

/** Names its options by their letters. */
class SingleChoiceAudioMainState extends SingleChoiceState<AnswerAudioSelectionWidget> {
  /**
   * Keeps the bottom area on screen from the start, with the button disabled until the view
   * reports a selection.
   */
  protected override readonly isBottomCommitStyle = true;

  protected get exercise() {
    return this.exerciseV2.singleAudioChoice;
  }

  protected createOptionView(activity: ExerciseActivity) {
    const options = new AnswerAudioSelectionWidget(activity);
    options.enableCallback = () => this.setCommitEnable(true);
    options.disableCallback = () => this.setCommitEnable(false);
    return options;
  }

  protected override addMessage() {
    const { exercise } = this;
    if (exercise.has('imageStem')) this.playNextClosure(MessageModel.picture(exercise.imageStem));
    if (exercise.has('audioStem')) this.playNextClosure(MessageModel.voice(exercise.audioStem));
    this.playNextClosure(this.translateText(exercise.textStem));
  }

  protected override playOptionMessage(delayMs: number) {
    // `delayMs` is when the answer view appears, counted from now, so playback is timed against
    // the chat's message queue.
    this.optionView.playAllSeries(delayMs);
  }

  protected override execCommitAnswer() {
    // The view reports its remaining animation time first, while `handleAnswerClosure` takes it
    // last. Only a right answer uses it: with 500, the learner's message appears after 500 ms and
    // the praise `kInterval` later.
    this.optionView.answer((delayMs, isRight, indexes) => this.handleAnswerClosure(isRight, indexes, delayMs));
  }

  protected getAnswerEventDescription() {
    return this._letterOf(this.selectedIndexes[0] ?? 0);
  }

  protected answerForExplain() {
    return MessageModel.text(this.getAnswerEventDescription(), SENT);
  }

  protected rightAnswer() {
    return this._letterOf(this.exercise.answerIndex);
  }

  private _letterOf(index: number): string {
    // Letters come from the view's options, so these must keep the order that `answerIndex` and
    // `selectedIndexes` refer to. An index out of range gives an empty string.
    return this.optionView.options[index]?.letter ?? '';
  }
}

export const SingleChoiceText = view(SingleChoiceTextState);
export const SingleChoicePicMain = view(SingleChoicePicMainState);
export const SingleChoiceAudioMain = view(SingleChoiceAudioMainState);
