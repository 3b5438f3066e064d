import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { AlphaAnimationWidget } from '@/infra/widget/animation/alpha_animation_widget';
import { CellAlphaAppearAnimation } from '@/infra/widget/animation/cell_appear_animation';
import type { VideoPlayerController } from '@/packages/vt_video_player';
import { unwatched } from '@/platform';
import { type Activity, ActivityType, ExerciseAnswer } from '@/protocol/common';
import {
  Align,
  type BuildContext,
  MediaInfo,
  OpacityMask,
  Padding,
  Positioned,
  ScrollController,
  Stack,
  State,
  view,
} from '@/toolkit';
import { headerBottom } from '../../header/header_height';
import { LessonIntro, tryShowLessonIntro } from '../../intro/lesson_intro';
import { LessonIntroType } from '../../intro/lesson_intro_flags';
import { ExerciseAudioPlayer } from '../../video/exercise_audio_player';
import { TextAudio } from '../../widget/audio_bubbles';
import { activityBottomButtonH } from '../../widget/chat_buttons';
import { scrollToBottom } from '../../widget/message/chat_timing';
import { TeacherSide } from '../chat_sides';
import { OralResultMixin } from '../feedback/oral_result_mixin';
import { RetryCell } from '../feedback/retry_cell';
import { answerOf, type OralResult } from '../oral_result';
import { recordBottomH } from '../record/record_bottom';
import { RecordOrNextBar } from '../record/record_or_next_bar';
import { recordParamsOf } from '../record/sentence_record_state';
import { BottomSingleChildScrollView } from './bottom_scroll_view';
import { type DialogueItem, SpeakFillDialogue } from './speak_fill_dialogue';
import { SpeakFillRecordBottom } from './speak_fill_record_bottom';
import { BubbleAfterAnswer, BubbleBeforeAnswer } from './stem_bubble';
import { SpeakFillSubtitleBubble } from './subtitle_bubble';

/** Lessons beyond this milestone start with their texts masked. */
const LAST_UNMASKED_MILESTONE = 22030;
const INTRO_DELAY_MS = 20;
const APPEAR_DELAY_MS = 100;
/** The part of the video below the header that the chat leaves free. */
const FREE_HEIGHT = 237;
/** On a short screen the chat takes this much anyway, or the learner's own line would lie in its faded top edge. */
const MIN_CHAT_HEIGHT = 260;

interface Props {
  data: Activity;
  /** The dialogue video's. This view starts it; the page owns it. */
  controller: VideoPlayerController;
  tapNextComplete(result?: OralResult): void;
}

/** Draws a `SpeakFillDialogue` over its video and connects it to the lesson player. */
class SpeakFillMessageState extends OralResultMixin(State<Props>) {
  private readonly _scroll = this.own(new ScrollController());
  private _dialogue!: SpeakFillDialogue<ReactNode>;
  private readonly _retryCell = <RetryCell needAvatar={false} onRetryTap={() => this._dialogue.retry()} />;

  private get _content() {
    return this.widget.data.oralDialogueActivity;
  }

  override initState() {
    super.initState();
    const { controller } = this.widget;
    this._dialogue = this.own(
      new SpeakFillDialogue<ReactNode>(this._content, {
        submit: (result, answer) => this._submitAnswers(result, answer),
        giveFeedback: (result) => this._giveFeedback(result),
        scrollToEnd: ({ animated }) =>
          animated ? scrollToBottom(this._scroll) : this._scroll.jumpTo(this._scroll.maxExtent),
        leave: (result) => this.widget.tapNextComplete(result),
      }),
    );
    this._dialogue.addListener(() => this.setState());
    // A video that was interrupted will play on, perhaps after buffering, so it is not over.
    let isInterrupted = false;
    this.own(
      controller.listen(() => {
        const { gate, value } = controller;
        isInterrupted = gate.isWaiting || (isInterrupted && gate.isStarted && !value.isPlaying);
        if (!isInterrupted) this._dialogue.onVideoChanged(value);
      }),
    );
    this.own(controller.addStatusListener({ onFailed: () => this._dialogue.onVideoFailed() }));
    this.after(INTRO_DELAY_MS, () => this._tryShowIntroOrPlay());
  }

  build(context: BuildContext) {
    const dialogue = this._dialogue;
    return (
      <Stack fit="expand">
        {this._messageList(context)}
        <Positioned left={0} right={0} bottom={0}>
          <RecordOrNextBar visible={dialogue.showBottomBar} showNext={dialogue.lineDone} onNext={() => dialogue.next()}>
            <SpeakFillRecordBottom
              recordParams={recordParamsOf(this._content.englishAnswer, this._content)}
              onOralEngineResultReturn={(result) => dialogue.onResult(result)}
              onRecordingCallBack={(isRecording) => dialogue.didSetRecording(isRecording)}
            />
          </RecordOrNextBar>
        </Positioned>
      </Stack>
    );
  }

  private _messageList(context: BuildContext): ReactNode {
    const { items, isRebuilding, lineDone } = this._dialogue;
    const screenHeight = MediaInfo.of(context).size.height;
    const lowestTop = screenHeight - recordBottomH(context) - MIN_CHAT_HEIGHT;
    const top = Math.min(headerBottom(context) + FREE_HEIGHT, lowestTop);
    const bottom = lineDone ? activityBottomButtonH(context) : recordBottomH(context);
    const fadeHeight = screenHeight / 10;
    const stops = [0, fadeHeight / Math.max(fadeHeight, screenHeight - top - bottom)];
    return (
      <Positioned left={16} right={16} top={top} bottom={bottom}>
        <AlphaAnimationWidget show={!isRebuilding}>
          <OpacityMask
            gradient={{ colors: [Palette.transparent, Palette.black], stops, begin: 'topCenter', end: 'bottomCenter' }}
          >
            <BottomSingleChildScrollView controller={this._scroll} padding={{ bottom: 24 }} marginTop={fadeHeight}>
              {items.map((item) => (
                <CellAlphaAppearAnimation
                  key={item.id}
                  delay={APPEAR_DELAY_MS}
                  needAnim={item.kind !== 'answeredSubtitle'}
                >
                  {this._item(item)}
                </CellAlphaAppearAnimation>
              ))}
            </BottomSingleChildScrollView>
          </OpacityMask>
        </AlphaAnimationWidget>
      </Positioned>
    );
  }

  private _item(item: DialogueItem<ReactNode>): ReactNode {
    const { stem, englishAnswer, chineseAnswer, answerAudio } = this._content;
    const needHide = this.lesson.milestoneId > LAST_UNMASKED_MILESTONE;
    switch (item.kind) {
      case 'subtitle':
        return (
          <TeacherSide>
            <SpeakFillSubtitleBubble englishText={item.english} needHide={needHide} />
          </TeacherSide>
        );
      case 'answeredSubtitle':
        return (
          <TeacherSide>
            <TextAudio text={item.english} />
          </TeacherSide>
        );
      case 'stem':
        return onLearnerSide(
          <BubbleBeforeAnswer stem={stem} answer={englishAnswer} chinese={chineseAnswer} needHide={needHide} />,
        );
      case 'answeredStem':
        return onLearnerSide(
          <BubbleAfterAnswer
            colouredSentence={item.result.textSpan}
            chinese={chineseAnswer}
            originAudioPath={answerAudio.vid}
            mineAudioPath={item.result.filePath}
            isRecording={this._dialogue.isRecording}
          />,
        );
      case 'feedback':
        return item.cell;
      case 'retry':
        return this._retryCell;
    }
  }

  private _tryShowIntroOrPlay(): void {
    const intro = (
      <LessonIntro avatar={this.lesson.teacherIcon.url} text="学英语需要大声说出来！AI引擎会帮你纠正读音哦" />
    );
    const play = () => this.mounted && void unwatched(this.widget.controller.play());
    void unwatched(tryShowLessonIntro(this.context, intro, LessonIntroType.speakFillVideo, play));
  }

  private _submitAnswers(result: OralResult, { answerTime, isFinal }: { answerTime: number; isFinal: boolean }): void {
    const { id, exerciseActivity } = this.widget.data;
    const answer = ExerciseAnswer.from({
      ...answerOf(result),
      activityId: id,
      activityType: ActivityType.ACTIVITY_TYPE_ORAL_DIALOGUE,
      answerTime,
    });
    const { isAdaptiveExercise } = exerciseActivity.exercise;
    void this.activityInherited?.submitAnswer(answer, { isCorrect: result.isCorrect, isFinal, isAdaptiveExercise });
  }

  private _giveFeedback(result: OralResult): ReactNode[] {
    ExerciseAudioPlayer.playAnswer(result.isCorrect, this.context);
    const options = { isSpeakWithFill: true };
    return [...this.correctPhoneCells(result, options), this.wordPhonemeCorrectCell(result, options)].filter(Boolean);
  }
}

export const SpeakFillMessage = view(SpeakFillMessageState);

/** The stem bubble limits its own width. */
function onLearnerSide(bubble: ReactNode): ReactNode {
  return (
    <Padding padding={{ top: 24 }}>
      <Align alignment="topRight">{bubble}</Align>
    </Padding>
  );
}
