import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { FlareView } from '@/infra/widget/animation/flare_view';
import { DialogBody } from '@/infra/widget/dialog/dialog_body';
import { latin, latinBold, regular } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { debugPrint } from '@/platform';
import type { Activity } from '@/protocol/common';
import { Box, Column, Padding, RichText, Row, State, Text, Transform, view } from '@/toolkit';
import { ActivityInheritedMixin } from '../../activity_inherited';
import { audioAnswerOf, type OralResult } from '../../oral/oral_result';
import { recordParamsOf } from '../../oral/record/sentence_record_state';
import { toVideoSpan } from '../common_video_util';
import { ExerciseAudioPlayer } from '../exercise_audio_player';
import { submitVideoAnswer } from './video_answer';
import { RECORD_BAR_HEIGHT, VideoRecordBar } from './video_record_bar';

interface Props {
  activity: Activity;
  /** Closes the question. */
  next(): void;
}

const VERDICT_MS = 1500;

const englishStyle = latin(20);
const chineseStyle = regular(14, Palette.textSecondary);
const bubbleStyle = latinBold(16, Palette.white);

/** Asks the learner to read a sentence aloud, up to `maxAnswerTimes` times. */
class VideoReadAfterState extends ActivityInheritedMixin(State<Props>) {
  private _answerCount = 0;
  /** Shown in place of the record bar. */
  private _result?: OralResult;
  private _cancelVerdict?: () => void;

  private get _hasAttemptsLeft(): boolean {
    return this._answerCount < this.widget.activity.exerciseActivity.maxAnswerTimes;
  }

  build() {
    const { activity, next } = this.widget;
    const { readAfter } = activity.exerciseActivity.exercise;
    const result = this._result;
    return (
      <Padding padding={{ top: 20, bottom: 16 }}>
        <Column mainSize="min" cross="stretch">
          <DialogBody>
            <Padding padding={{ horizontal: 20 }}>
              <Column mainSize="min" cross="start" gap={4}>
                {result ? (
                  <RichText text={toVideoSpan(result.textSpan)} />
                ) : (
                  <Text style={englishStyle}>{readAfter.englishStem}</Text>
                )}
                <Text style={chineseStyle}>{readAfter.chineseStem}</Text>
              </Column>
            </Padding>
          </DialogBody>
          {result ? (
            this._bubble(result)
          ) : (
            <VideoRecordBar
              recordParams={recordParamsOf(readAfter.englishStem, readAfter)}
              isRetry={this._answerCount > 0}
              onOralEngineResultReturn={this._onOralEngineResultReturn}
              next={next}
            />
          )}
        </Column>
      </Padding>
    );
  }

  private _bubble({ score, isCorrect }: OralResult): ReactNode {
    const comment = isCorrect ? '发音很棒！' : this._hasAttemptsLeft ? '再试一次！' : '下次会更好！';
    const animation = isCorrect
      ? { path: 'assets/flare/correct1.flr', name: 'correct-one' }
      : { path: 'assets/flare/correct-wrong-video.flr', name: 'correct-wrong' };
    return (
      <VTGestureDetector behavior="opaque" onTap={isCorrect ? undefined : this._onTapAgain}>
        <Box height={RECORD_BAR_HEIGHT} padding={{ left: 20 }}>
          <Row>
            <Box radius={8} color={isCorrect ? 0x7f00e586 : 0x7fff7272} padding={{ left: 12, vertical: 9, right: 32 }}>
              <Text style={bubbleStyle} maxLines={1} overflow="ellipsis">{`${Math.trunc(score)}分，${comment}`}</Text>
            </Box>
            <Transform x={-47}>
              <FlareView {...animation} width={94} height={94} fit="contain" />
            </Transform>
          </Row>
        </Box>
      </VTGestureDetector>
    );
  }

  private readonly _onOralEngineResultReturn = (result: OralResult) => {
    const { isCorrect, score } = result;
    debugPrint(`result overall: ${score}`);
    this._answerCount++;
    this.setState(() => (this._result = result));
    ExerciseAudioPlayer.playAnswer(isCorrect, this.context);
    const isFinal = !this._hasAttemptsLeft;
    const audioAnswer = audioAnswerOf({ ...result, keyWords: [], specialWords: [] });
    submitVideoAnswer(this.activityInherited, this.widget.activity, { audioAnswer }, { isCorrect, isFinal });
    this._cancelVerdict = this.after(VERDICT_MS, isCorrect || isFinal ? () => this.widget.next() : this._onTapAgain);
  };

  private readonly _onTapAgain = () => {
    if (!this._hasAttemptsLeft) return;
    // After an early tap, the timer would hide the verdict of the next attempt.
    this._cancelVerdict?.();
    this.setState(() => (this._result = undefined));
  };
}

export const VideoReadAfter = view(VideoReadAfterState);
