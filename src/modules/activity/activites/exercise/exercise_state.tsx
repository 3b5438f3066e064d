import { SpKeys } from '@/constants/sp_keys';
import { unixSeconds } from '@/infra/util/date_utils';
import { LessonMonitor } from '@/infra/util/log/lesson_monitor';
import { SpUtil } from '@/infra/util/sp_util';
import { logLessonType } from '@/modules/lesson/lesson_entry';
import { Account } from '@/packages/account';
import {
  type Activity,
  type AiTip,
  type BilingualText,
  ExerciseActivity,
  ExerciseAnswer,
  ExerciseScene,
  type ExerciseV2,
  type IMLessonType,
  type OptionAnswer,
  type RespOfSubmitUserAnswerV2,
} from '@/protocol/common';
import {
  type BuildContext,
  isDoubleTap,
  MediaInfo,
  Padding,
  Positioned,
  ScrollController,
  ScrollView,
  Stack,
  State,
} from '@/toolkit';
import { ActivityInherited } from '../../activity_inherited';
import { headerBottom } from '../../header/header_height';
import { activityType } from '../../monitor/activity_log';
import type { AnswerWidget } from '../../widget/answer/answer_base';
import type { MessageButtonProps } from '../../widget/chat_buttons';
import { MESSAGE_INTERVAL_MS, MessageCorrectFlare, quickScrollToBottom } from '../../widget/message/chat_timing';
import { MessageCellType, MessageModel } from '../../widget/message/message_model';
import { AnswerExplainWidget, type RightAnswer } from '../../widget/others/answer_explain';
import { AnswerTipDialogWidget } from '../../widget/others/answer_tip_dialog';
import { isReviewIntroDue, showReviewIntro } from '../review_intro';
import { bottomAreaHeight, ExerciseBottomArea } from './exercise_bottom_area';
import { CHAT_BOTTOM_GAP, ExerciseChat } from './exercise_chat';

export interface ExerciseProps {
  activity: Activity;
}

const DEFAULT_MAX_ANSWER_TIMES = 2;
const OPENING_LINE = '精细设计的练习可以帮助你加深记忆';

const FIRST_MESSAGE_MS = 300;
const REVIEW_INTRO_DELAY_MS = 640;
const EXPLANATION_DELAY_MS = 333;
const AUTO_TIP_DELAY_MS = 1000;
const DATA_ALARM_DELAY_MS = 1000;

/** Where the learner stands with the exercise. Only `retryable` leads back to `open`. */
type Outcome = 'open' | 'right' | 'retryable' | 'failed';

/** Places a message on the learner's side. */
export const SENT = { isReceived: false } as const;

/**
 * Plays an exercise as a chat: the opening lines, the stem and the answer view appear one by one; each answer is
 * counted, submitted and met with praise, a tip or the explanation. A subclass supplies the answer view and the
 * wording for its kind of exercise, and calls `handleAnswerClosure` once for each attempt.
 */
export abstract class ExerciseState<V extends AnswerWidget> extends State<ExerciseProps> {
  /** Whether the answer is given with an ever-present "提交" button, rather than by a tap on an option. */
  protected readonly isBottomCommitStyle: boolean = false;
  /** Whether the teacher's avatar precedes the next message of `playNextClosure`. */
  protected onceAvatarShowed = true;
  protected readonly chat = new ExerciseChat();
  protected optionView!: V;
  /** The option indexes of the last answer. */
  protected selectedIndexes: number[] = [];

  private _player!: ActivityInherited;
  private readonly _scrollController = this.own(new ScrollController());
  /** When the last scheduled message appears. A burst of messages is scheduled at once, so the delays add up. */
  private _messageDelay = FIRST_MESSAGE_MS - MESSAGE_INTERVAL_MS;
  private _outcome: Outcome = 'open';
  /** Updated only by `layoutInterface`, so that a double tap on "提交" doesn't hit the button that replaces it. */
  private _bottom: { outcome: Outcome; hasTipEntry: boolean } = { outcome: 'open', hasTipEntry: false };
  private _answerTimes = 0;
  private _lastAnswerMs = 0;
  private _commitEnable = false;
  /** The teacher is still reacting to an answer, and the chat can't be scrolled by hand. */
  private _answering = false;
  private _bottomVisible = false;
  private _explainShown = false;
  private _feedbackTip?: AiTip;
  private _pageActive = true;

  protected abstract createOptionView(activity: ExerciseActivity): V;
  protected abstract getUseAnswer(): OptionAnswer;
  /** The last answer as text for the close event. */
  protected abstract getAnswerEventDescription(): string;
  /** The learner's right answer as a message. */
  protected abstract answerForExplain(): MessageModel;
  /** The right answer as the explanation shows it. */
  protected abstract rightAnswer(): RightAnswer;

  /** Schedules the stem through `playNextClosure`, in display order. */
  protected addMessage(): void {}

  /** Whether the exercise's data is faulty. A subclass adds the checks of its own content. */
  protected reportExceptionRequired(): boolean {
    return !this.exerciseV2.has('exerciseId') || !this.exerciseV2.has('exerciseType');
  }

  /** The "提交" action. */
  protected execCommitAnswer(): void {}

  /** Called once the answer view is scheduled to appear in `delayMs`. */
  protected playOptionMessage(_delayMs: number): void {}

  /** Whether the content allows an answer. Without one, the learner may go on at once. */
  protected get isAnswerable(): boolean {
    return !this.optionView.isEmpty;
  }

  protected get exerciseV2(): ExerciseV2 {
    return this.widget.activity.exerciseActivity.exercise;
  }

  /** The verdict on the current attempt; `undefined` while it is open. */
  protected get answerResult(): boolean | undefined {
    return this._outcome === 'open' ? undefined : this._outcome === 'right';
  }

  private get _teacherAvatar(): string {
    return this._player.data.teacherIcon.url;
  }

  private get _lessonType(): IMLessonType {
    return this._player.data.id.type;
  }

  private get _isLastAnswer(): boolean {
    return this._answerTimes >= this.widget.activity.exerciseActivity.maxAnswerTimes;
  }

  override initState() {
    const { activity } = this.widget;
    this._player = ActivityInherited.of(this.context)!;
    if (this.reportExceptionRequired()) this.after(DATA_ALARM_DELAY_MS, () => this._reportExceptionData());
    // The answer view counts against the same field.
    if (!activity.has('exerciseActivity')) activity.exerciseActivity = new ExerciseActivity();
    if (activity.exerciseActivity.maxAnswerTimes < 1)
      activity.exerciseActivity.maxAnswerTimes = DEFAULT_MAX_ANSWER_TIMES;
    this.optionView = this.createOptionView(activity.exerciseActivity);
    void this._messagePlay();
  }

  /** Returns a message with whichever languages `text` has. */
  protected translateText(text: BilingualText): MessageModel | undefined {
    if (text.english && text.chinese) return { type: MessageCellType.translateText, translation: text };
    const only = text.english || text.chinese;
    return only ? MessageModel.text(only) : undefined;
  }

  protected setCommitEnable(enable: boolean): void {
    this._commitEnable = enable;
    this.layoutInterface();
  }

  protected layoutInterface(): void {
    const isBetweenAttempts = this._answerTimes > 0 && !this._isLastAnswer && this._outcome !== 'right';
    this._bottom = { outcome: this._outcome, hasTipEntry: isBetweenAttempts && this.exerciseV2.tips !== '' };
    this.setState();
    quickScrollToBottom(this._scrollController);
  }

  private async _messagePlay(): Promise<void> {
    const { aiTip } = this.exerciseV2;
    const preferences = await SpUtil.getInstance();
    if (!this.mounted) return;
    const lines = [...this.widget.activity.exerciseActivity.intros];
    if (!preferences.getBool(SpKeys.introExercise, false)) {
      lines.unshift(OPENING_LINE);
      void preferences.putBool(SpKeys.introExercise, true);
    }
    lines.forEach((line, index) => {
      this._schedule(MessageModel.text(line), index === 0 ? this._avatarWithTip(aiTip) : undefined);
    });

    if (await isReviewIntroDue(this._lessonType, aiTip)) {
      await new Promise<void>((resolve) => this.after(this._messageDelay + REVIEW_INTRO_DELAY_MS, resolve));
      this._messageDelay = 0;
      await showReviewIntro(this.context, aiTip.tips);
    }
    if (!this.mounted) return;

    this.addMessage();
    this.playNextClosure({ type: MessageCellType.answerOption, view: this.optionView.render() });
    this.playOptionMessage(this._messageDelay);
    if (!this.isAnswerable) this.after(this._messageDelay, () => this.offerNext());
  }

  /** Lets the learner go on without an answer. `execRetryAnswer` takes it back. */
  protected offerNext(): void {
    this.optionView.answered = true;
    this._outcome = 'failed';
    // The button may appear under a finger that keeps tapping a picture's reload.
    this._lastAnswerMs = Date.now();
    this._endReaction(true);
  }

  /** Shows `message` one interval after the message that was scheduled last. */
  protected playNextClosure(message: MessageModel | undefined): void {
    if (!message) return;
    this._schedule(message, this.onceAvatarShowed ? this._avatar() : undefined);
    this.onceAvatarShowed = false;
  }

  private _schedule(message: MessageModel, avatar: MessageModel | undefined): void {
    this._messageDelay += MESSAGE_INTERVAL_MS;
    this.after(this._messageDelay, () => {
      if (avatar) this.chat.add(avatar);
      this.chat.add(message);
      this.layoutInterface();
    });
  }

  private _avatar(): MessageModel {
    return MessageModel.avatar(this._teacherAvatar, this._lessonType);
  }

  private _avatarWithTip(tip: AiTip | undefined): MessageModel {
    return MessageModel.avatarText(this._teacherAvatar, this._lessonType, tip);
  }

  /** @param optionsAnimatedEndingRemain how long the answer view's result animation still runs, in milliseconds */
  protected handleAnswerClosure(correct: boolean, indexes: number[], optionsAnimatedEndingRemain = 0): void {
    this.selectedIndexes = indexes;
    this._answerTimes++;
    this._lastAnswerMs = Date.now();
    this._commitEnable = false;
    this.setState(() => (this._answering = true));
    if (correct) {
      this._outcome = 'right';
      this._commitAnswer((streak) => this._praise(streak, optionsAnimatedEndingRemain));
    } else if (this._isLastAnswer) {
      this._outcome = 'failed';
      this._commitAnswer();
      this._explain();
    } else {
      this._outcome = 'retryable';
      this._commitAnswer();
      this._offerRetry();
    }
  }

  /** `onStreak` is called before the request is sent, so the chat never waits for the server. */
  private _commitAnswer(onStreak?: (streak: number) => void): void {
    const { activity } = this.widget;
    const { exerciseId, exerciseType, isAdaptiveExercise } = this.exerciseV2;
    const isFinal = this._outcome !== 'retryable';
    const answer = ExerciseAnswer.from({
      exerciseId,
      activityId: activity.id,
      exerciseType,
      activityType: activity.type,
      answerTime: this._answerTimes,
      answerTimestampUnixSec: BigInt(unixSeconds()),
      optionAnswer: this.getUseAnswer(),
      exerciseScene: ExerciseScene.EXERCISE_SCENE_ACTIVITY,
    });
    void this._player.submitAnswer(answer, {
      isCorrect: this._outcome === 'right',
      isFinal,
      isAdaptiveExercise,
      severalCorrectCallback: onStreak,
      submitCallback: (response) => isFinal && this._onSubmitted(response),
    });
  }

  private _onSubmitted(response: RespOfSubmitUserAnswerV2 | undefined): void {
    if (response?.errNo !== 0) return;
    this._feedbackTip = response.feedbackTip;
    if (!this._explainShown) return;
    this.chat.replaceLast(this._avatarWithTip(this._feedbackTip));
    if (!this._answering) this.layoutInterface();
  }

  private _praise(count: number, startMs: number): void {
    const praiseMs = startMs + MessageCorrectFlare.kInterval;
    const learner = MessageModel.avatar(Account.instance.avatar, this._lessonType, SENT);
    this.after(startMs, () => this._post(learner, this.answerForExplain()));
    this.after(praiseMs, () => this._post(this._avatar(), MessageModel.severalCorrect({ count })));
    this.after(praiseMs + EXPLANATION_DELAY_MS, () => this._explain());
  }

  private _explainWidget() {
    const { knowledgePoints, explanation } = this.exerciseV2;
    return (
      <AnswerExplainWidget
        result={this.answerResult}
        knowledgePoints={knowledgePoints}
        answer={this.rightAnswer()}
        explain={explanation}
      />
    );
  }

  private _explain(): void {
    this._explainShown = true;
    this._post(this._avatarWithTip(this._feedbackTip), { type: MessageCellType.custom, view: this._explainWidget() });
    this.after(MESSAGE_INTERVAL_MS, () => this._endReaction(true));
  }

  private _offerRetry(): void {
    const attempt = this._answerTimes;
    const hasTips = this.exerciseV2.tips !== '';
    // A quick learner may have answered again by then; the sheet's button would wipe that answer.
    const later = (ms: number, step: () => void) => this.after(ms, () => attempt === this._answerTimes && step());
    if (!hasTips && !this.isBottomCommitStyle) this.layoutInterface();
    later(MESSAGE_INTERVAL_MS, () => this._endReaction(!hasTips));
    if (!hasTips) return;
    later(AUTO_TIP_DELAY_MS, () => {
      // On a covered page, the learner finds the retry button and the entry to the hint instead.
      if (this.context.route?.isCurrent) this._showTip(true);
      else this._endReaction(true);
    });
  }

  private _post(avatar: MessageModel, message: MessageModel): void {
    this.chat.add(avatar, { animate: false });
    this.chat.add(message);
    this.layoutInterface();
  }

  private _endReaction(showBottom: boolean): void {
    this._bottomVisible = showBottom;
    this._answering = false;
    this.layoutInterface();
  }

  private _showTip(auto: boolean): void {
    AnswerTipDialogWidget.show(this.context, {
      avatar: this._teacherAvatar,
      tip: this.exerciseV2.tips,
      knowledgePoints: this.exerciseV2.knowledgePoints,
      auto,
      lessonType: this._lessonType,
      callback: () => auto && this.execRetryAnswer(),
    });
  }

  protected execRetryAnswer(): void {
    // A picture may still arrive after the learner has gone on without an answer.
    if (!this._pageActive) return;
    this._outcome = 'open';
    this._bottomVisible = false;
    this.optionView.reset();
    this.chat.replayVoices();
    this.setCommitEnable(false);
  }

  private _execNextExercise(): void {
    // After the last wrong answer, the button takes the place of "提交" at once.
    if (!this._pageActive || isDoubleTap(this._lastAnswerMs)) return;
    this._pageActive = false;
    const result = this._outcome === 'right' ? 1 : 0;
    this._player.closeLogActivity({ selectedAnswer: this.getAnswerEventDescription(), result });
    void this._player.next();
  }

  private _reportExceptionData(): void {
    const { activity } = this.widget;
    const { id } = this._player.data;
    const params = {
      lesson_id: id.id,
      lesson_type: logLessonType(id),
      activity_id: activity.id,
      activity_type: activityType(activity),
      exercise_id: activity.exerciseActivity.has('exercise') ? String(this.exerciseV2.exerciseId) : null,
    };
    LessonMonitor.reportAlarmInfo('exercise_data_exception', params, this.context);
  }

  build(context: BuildContext) {
    const inset = MediaInfo.of(context).padding.bottom;
    const { outcome, hasTipEntry } = this._bottom;
    const hasButton = this.isBottomCommitStyle || outcome !== 'open';
    const height = bottomAreaHeight(hasTipEntry, hasButton) + inset;
    return (
      <Padding padding={{ top: headerBottom(context) }}>
        <Stack fit="expand">
          <ScrollView
            controller={this._scrollController}
            userScroll={!this._answering}
            padding={{ bottom: CHAT_BOTTOM_GAP + height }}
          >
            {this.chat.render()}
          </ScrollView>
          {(this.isBottomCommitStyle || this._bottomVisible) && (
            <Positioned left={0} right={0} bottom={0}>
              <ExerciseBottomArea
                height={height}
                bottomInset={inset}
                button={this._button()}
                onTipTap={hasTipEntry ? () => this._showTip(false) : undefined}
                slidesIn={!this.isBottomCommitStyle}
              />
            </Positioned>
          )}
        </Stack>
      </Padding>
    );
  }

  private _button(): MessageButtonProps {
    switch (this._bottom.outcome) {
      case 'open':
        return {
          title: '提交',
          enable: this._commitEnable,
          callback: () => this._commitEnable && this.execCommitAnswer(),
        };
      case 'retryable':
        return { title: '重新答题', callback: () => this.execRetryAnswer() };
      case 'right':
      case 'failed':
        return { title: this._player.nextButtonContent(), callback: () => this._execNextExercise() };
    }
  }
}
