import { type ExerciseActivity, OptionAnswer } from '@/protocol/common';
import { view } from '@/toolkit';
import { AnswerDispelWidget } from '../../widget/answer/answer_dispel';
import { MessageModel } from '../../widget/message/message_model';
import { ExerciseState, SENT } from './exercise_state';

/** The matching exercise. Its stems are tiles of the answer view, so the chat has no stem messages. */
class ClickMatchState extends ExerciseState<AnswerDispelWidget> {
  protected override readonly isBottomCommitStyle = true;
  protected override onceAvatarShowed = false;

  private get _exercise() {
    return this.exerciseV2.matchVocabulary;
  }

  protected createOptionView(activity: ExerciseActivity) {
    const tiles = new AnswerDispelWidget(activity);
    tiles.enableCallback = () => this.setCommitEnable(true);
    tiles.disableCallback = () => this.setCommitEnable(false);
    return tiles;
  }

  protected override execCommitAnswer() {
    this.optionView.answer((delayMs, isRight, indexes) => this.handleAnswerClosure(isRight, indexes, delayMs));
  }

  protected getUseAnswer() {
    const { options, answer } = this._exercise;
    return OptionAnswer.from({ options, refOptAnswer: answer, userOptAnswer: this.selectedIndexes });
  }

  protected getAnswerEventDescription() {
    return this.selectedIndexes.join('');
  }

  protected answerForExplain() {
    return MessageModel.text(this.rightAnswer(), SENT);
  }

  protected rightAnswer() {
    const { stems, options, answer } = this._exercise;
    return answer.map((option, stem) => `${stems[stem] ?? ''} - ${options[option]?.text ?? ''}`).join('\n');
  }

  protected override reportExceptionRequired() {
    const { stems, options, answer } = this._exercise;
    return (
      super.reportExceptionRequired() || answer.length === 0 || stems.length === 0 || stems.length !== options.length
    );
  }
}

export const ClickMatchMain = view(ClickMatchState);
