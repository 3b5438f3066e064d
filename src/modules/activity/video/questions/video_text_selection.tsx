/** The two choice questions that a video can pose: one with a right answer, and a poll. */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { LanguageText } from '@/infra/widget/text/language_text';
import { latin, regular } from '@/infra/widget/text/text_styles';
import { type Activity, type BilingualText, type ExerciseOptionV2, OptionAnswer } from '@/protocol/common';
import { Column, Padding, State, view } from '@/toolkit';
import { ActivityInheritedMixin } from '../../activity_inherited';
import { AnsweredStatus } from '../../widget/answer/option_models';
import { ExerciseAudioPlayer } from '../exercise_audio_player';
import { submitVideoAnswer } from './video_answer';
import { VideoOptionRow } from './video_option_row';

interface Props {
  activity: Activity;
  dismiss?(): void;
}

/** From the tap. */
const COMMIT_MS = { right: 880, wrong: 300, lastWrong: 1060 };
const REVEAL_MS = 1000;
/** From the commit. */
const END_MS = 800;

const englishStyle = latin(20);
const chineseStyle = regular(14, Palette.textSecondary);

abstract class VideoTextSelectionState extends ActivityInheritedMixin(State<Props>) {
  /** The option chosen in the running attempt; taps are ignored while there is one. */
  private _answer?: number;
  private _answerCount = 0;
  private _isRevealed = false;

  protected abstract get question(): { textStem: BilingualText; options: ExerciseOptionV2[] };
  /** Undefined for a poll, in which every option is right. */
  protected abstract get answerIndex(): number | undefined;

  build() {
    const { textStem, options } = this.question;
    const { english, chinese } = textStem;
    return (
      <Padding padding={20}>
        <Column mainSize="min" cross="stretch" gap={12}>
          {(english || chinese) && (
            <Padding padding={{ bottom: 4 }}>
              <Column mainSize="min" cross="start" gap={4}>
                {english && <LanguageText text={english} style={englishStyle} />}
                {chinese && <LanguageText text={chinese} style={chineseStyle} />}
              </Column>
            </Padding>
          )}
          {options.map((option, index) => this._item(option, index))}
        </Column>
      </Padding>
    );
  }

  private _item(option: ExerciseOptionV2, index: number): ReactNode {
    const letter = String.fromCharCode(65 + index);
    return (
      <VideoOptionRow
        key={letter}
        letter={letter}
        option={option}
        status={this._statusOf(index)}
        animated={index === this._answer}
        isPoll={this.answerIndex === undefined}
        onTap={() => this._didSelectAnswer(index)}
      />
    );
  }

  private _isRight(index: number): boolean {
    return index === (this.answerIndex ?? index);
  }

  private _statusOf(index: number): AnsweredStatus {
    if (index === this._answer) return this._isRight(index) ? AnsweredStatus.correct : AnsweredStatus.wrong;
    return this._isRevealed && this._isRight(index) ? AnsweredStatus.correct : AnsweredStatus.unselected;
  }

  private _didSelectAnswer(index: number): void {
    if (this._answer !== undefined) return;
    const { activity } = this.widget;
    const { answerIndex, question } = this;
    const answerTime = ++this._answerCount;
    const isCorrect = this._isRight(index);
    const isFinal = answerIndex === undefined || answerTime >= activity.exerciseActivity.maxAnswerTimes;
    this.setState(() => (this._answer = index));
    ExerciseAudioPlayer.playAnswer(isCorrect, this.context);
    if (!isCorrect && isFinal) this.after(REVEAL_MS, () => this.setState(() => (this._isRevealed = true)));

    const optionAnswer = OptionAnswer.from({
      options: question.options,
      refOptAnswer: answerIndex === undefined ? [] : [answerIndex],
      userOptAnswer: [index],
    });
    const commitMs = COMMIT_MS[isCorrect ? 'right' : isFinal ? 'lastWrong' : 'wrong'];
    const commit = () =>
      submitVideoAnswer(this.activityInherited, activity, { answerTime, optionAnswer }, { isCorrect, isFinal });
    // Not owned: an answer that was given counts even if the learner leaves at once.
    setTimeout(commit, commitMs);
    this.after(commitMs + END_MS, () => {
      if (isCorrect || isFinal) this.widget.dismiss?.();
      else this.setState(() => (this._answer = undefined));
    });
  }
}

/** Allows `maxAnswerTimes` attempts, and shows the right option after the last wrong one. */
class VideoTextSingleSelectionState extends VideoTextSelectionState {
  protected get question() {
    return this.widget.activity.exerciseActivity.exercise.singleTextChoice;
  }

  protected get answerIndex() {
    return this.question.answerIndex;
  }
}

/** Takes one tap, then shows how many learners chose the same. */
class VideoTextAnySelectionState extends VideoTextSelectionState {
  protected readonly answerIndex = undefined;

  protected get question() {
    return this.widget.activity.exerciseActivity.exercise.selectAny;
  }
}

export const VideoTextSingleSelectionWidget = view(VideoTextSingleSelectionState);
export const VideoTextAnySelectionWidget = view(VideoTextAnySelectionState);
