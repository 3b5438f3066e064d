import { Fragment, type ReactNode } from 'react';
import { AlphaAnimationWidget } from '@/infra/widget/animation/alpha_animation_widget';
import { CellAppearAnimation } from '@/infra/widget/animation/cell_appear_animation';
import { unwatched } from '@/platform';
import { type Activity, ActivityType, type AiTip, ExerciseAnswer, ExerciseTypeV2 } from '@/protocol/common';
import {
  type BuildContext,
  Column,
  Padding,
  Positioned,
  ScrollController,
  ScrollView,
  Stack,
  State,
  view,
} from '@/toolkit';
import { isReviewIntroDue, showReviewIntro } from '../../activites/review_intro';
import type { ActivityModel } from '../../data/activity_model';
import { headerBottom } from '../../header/header_height';
import { ExerciseAudioPlayer } from '../../video/exercise_audio_player';
import { englishChineseAudioWithPath } from '../../widget/audio_bubbles';
import { UserAvatarWidget } from '../../widget/avatars';
import { delayedInsert, MESSAGE_INTERVAL_MS, scrollToBottom } from '../../widget/message/chat_timing';
import { LearnerSide, TeacherSide } from '../chat_sides';
import { DelayFutureStack } from '../delay_future_stack';
import { OralResultMixin } from '../feedback/oral_result_mixin';
import { RetryCell } from '../feedback/retry_cell';
import { showOralIntro } from '../oral_intro_view';
import { answerOf, OralAttempts, type OralResult } from '../oral_result';
import { recordBottomH } from '../record/record_bottom';
import type { OralExerciseAbstract } from './oral_exercise';
import { ReadAfterBottom } from './read_after_bottom';
import { SkipOral } from './skip_oral';

const LOG_POSITION = 'oral_exercise';
const FADE_OUT_MS = 120;
const REVIEW_INTRO_PAUSE_MS = 640;

interface Cell {
  key: number;
  view: ReactNode;
  /** Goes when the chat is cleaned for another attempt. */
  isTemporary: boolean;
}

interface Props {
  data: Activity;
  model: ActivityModel;
  oralExercise: OralExerciseAbstract;
}

/**
 * The page of the read-after, oral cloze and listen-and-repeat exercises: the stem, then for each scored recording the
 * learner's coloured sentence and the teacher's verdict and tips.
 */
class ReadAfterMainState extends OralResultMixin(State<Props>) {
  /**
   * `recording` lasts until the next result; `scored` is a wrong one with attempts left; `done` offers the next button
   * and an extra try.
   */
  private _phase: 'opening' | 'ready' | 'recording' | 'scored' | 'done' = 'opening';
  private _items: Cell[] = [];
  private _nextKey = 0;
  private _listHidden = false;
  private _attempts!: OralAttempts;
  /** The server's comment on the previous answer. */
  private _feedbackTip?: AiTip;
  private readonly _scroll = this.own(new ScrollController());
  private readonly _delayTasks = this.own(new DelayFutureStack());

  private get _exercise() {
    return this.widget.data.exerciseActivity.exercise;
  }

  override initState() {
    super.initState();
    this._attempts = new OralAttempts(this.widget.oralExercise.maxAnswerTimes);
    this._initItems();
  }

  build(context: BuildContext) {
    return (
      <Padding padding={{ top: headerBottom(context) }}>
        <Stack fit="expand">
          <AlphaAnimationWidget show={!this._listHidden}>
            <ScrollView controller={this._scroll} padding={{ horizontal: 16, bottom: recordBottomH(context) + 24 }}>
              <Column cross="stretch">
                {this._items.map(({ key, view }) => (
                  <Fragment key={key}>{view}</Fragment>
                ))}
              </Column>
            </ScrollView>
          </AlphaAnimationWidget>
          <Positioned left={0} right={0} bottom={0}>
            <ReadAfterBottom
              recoordParams={this.widget.oralExercise.recordParams}
              visible={this._phase !== 'opening'}
              showNext={this._phase === 'done'}
              onOralEngineResultReturn={(result) => this._onOralEngineResultReturn(result)}
              onRecordingCallBack={(isRecording) => isRecording && this._onRecordingStart()}
            />
          </Positioned>
        </Stack>
      </Padding>
    );
  }

  private _initItems(): void {
    const { model, oralExercise } = this.widget;
    const [intro, stem] = oralExercise.stemWidgets;
    const offerSkipOral = model.canShowSkipOral;
    model.showSkipOral();
    // The avatar comes together with the first step.
    const steps = [
      ...(offerSkipOral ? [this._cell(appearing(<SkipOral logPosition={LOG_POSITION} />))] : []),
      this._stemCell(intro, offerSkipOral ? 16 : 12),
      this._stemCell(stem, 16),
    ];
    const avatar = this._cell(appearing(this.teacherAvatarCell(this._exercise.aiTip)), false);
    steps.forEach((cell, index) => {
      const insert = () => this.setState(() => this._items.push(...(index === 0 ? [avatar, cell] : [cell])));
      this.own(delayedInsert(index + 1, insert));
    });
    this.after(steps.length * MESSAGE_INTERVAL_MS, () => {
      this._phase = 'ready';
      this.setState();
      void unwatched(showOralIntro(this.context));
    });
    const reviewIntroDelay = (steps.length - 1) * MESSAGE_INTERVAL_MS + steps.length * REVIEW_INTRO_PAUSE_MS;
    this.after(reviewIntroDelay, () => void unwatched(this._tryShowReviewIntro()));
  }

  private async _tryShowReviewIntro(): Promise<void> {
    const { aiTip } = this._exercise;
    const isDue = await isReviewIntroDue(this.lesson.id.type, aiTip);
    // A quick learner may be recording by now.
    if (isDue && this._phase === 'ready') await showReviewIntro(this.context, aiTip.tips);
  }

  private _cell(view: ReactNode, isTemporary = true): Cell {
    return { key: this._nextKey++, view, isTemporary };
  }

  private _stemCell(view: ReactNode, top: number): Cell {
    return this._cell(appearing(<TeacherSide top={top}>{view}</TeacherSide>), false);
  }

  private _append(...views: ReactNode[]): void {
    this.setState(() => this._items.push(...views.map((view) => this._cell(view))));
    scrollToBottom(this._scroll);
  }

  private _onRecordingStart(): void {
    if (this._phase === 'scored') this._startOver();
    this._phase = 'recording';
  }

  private _onOralEngineResultReturn(result: OralResult): void {
    this._delayTasks.cancel();
    if (this._listHidden) this._cleanStemItem();
    this._submitAnswers(result);
    ExerciseAudioPlayer.playAnswer(result.isCorrect, this.context);
    this._phase = this._attempts.isDone(result) ? 'done' : 'scored';
    this._append(
      appearing(
        <LearnerSide top={24}>
          <UserAvatarWidget diameter={40} />
        </LearnerSide>,
      ),
      appearing(
        <LearnerSide top={12}>{englishChineseAudioWithPath(result.textSpan, '', result.filePath)}</LearnerSide>,
      ),
    );

    const feedback = [
      ...this.correctPhoneCells(result, { aiTip: this._feedbackTip }),
      this.wordPhonemeCorrectCell(result),
    ];
    this._delayTasks.addDelayTask(MESSAGE_INTERVAL_MS, () => this._append(...feedback.filter(Boolean).map(appearing)));
    if (this._phase !== 'done') return;
    this._delayTasks.addDelayTask(2 * MESSAGE_INTERVAL_MS, () =>
      this._append(
        <AlphaAnimationWidget show>
          <RetryCell onRetryTap={() => this._onRetryTap()} logPosition={LOG_POSITION} top={result.isCorrect ? 8 : 24} />
        </AlphaAnimationWidget>,
      ),
    );
  }

  private _submitAnswers(result: OralResult): void {
    const { exerciseId, isAdaptiveExercise } = this._exercise;
    const answer = ExerciseAnswer.from({
      ...answerOf(result),
      exerciseId,
      activityId: this.widget.data.id,
      // The server expects this type for all three kinds.
      exerciseType: ExerciseTypeV2.EXERCISE_TYPE_READ_AFTER,
      activityType: ActivityType.ACTIVITY_TYPE_EXERCISE,
      answerTime: result.tryCount,
    });
    void this.activityInherited?.submitAnswer(answer, {
      isCorrect: result.isCorrect,
      isFinal: this._attempts.isFinal(result),
      isAdaptiveExercise,
      submitCallback: (response) => {
        if (response?.errNo === 0) this._feedbackTip = response.feedbackTip;
      },
    });
  }

  private _onRetryTap(): void {
    if (this._phase !== 'done') return;
    this._attempts.isRetry = true;
    this._startOver();
  }

  /** Fades the chat out, and in again with only its opening cells. */
  private _startOver(): void {
    this._delayTasks.cancel();
    this._phase = 'ready';
    this._listHidden = true;
    this.setState();
    this._delayTasks.addDelayTask(FADE_OUT_MS, () => this._cleanStemItem());
  }

  private _cleanStemItem(): void {
    this._items = this._items.filter((cell) => !cell.isTemporary);
    this._listHidden = false;
    this._scroll.jumpTo(0);
    this.setState();
  }
}

export const ReadAfterMain = view(ReadAfterMainState);

function appearing(view: ReactNode): ReactNode {
  return <CellAppearAnimation>{view}</CellAppearAnimation>;
}
