/** The learner's own line of the dialogue, before and after it is answered. */
import type { ReactNode } from 'react';
import { swiftCurve } from '@/constants/movements';
import { Palette } from '@/constants/palette';
import { HornPlay, type HornPlayProps } from '@/infra/audio/horn_play_widget';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { FlareView } from '@/infra/widget/animation/flare_view';
import { regular } from '@/infra/widget/text/text_styles';
import {
  AnimatedBox,
  AnimatedOpacity,
  Box,
  measureText,
  Positioned,
  RichText,
  Stack,
  State,
  Text,
  type TextSize,
  TextSpan,
  view,
} from '@/toolkit';
import { BUBBLE_PADDING, Bubble, BubbleButton, ButtonSeparator, IconLabel } from './bubble_parts';
import { getStarByWidth, lineStyle } from './star_mask';

const MAX_TEXT_WIDTH = 240;
const MIN_TEXT_WIDTH = 200 - 2 * BUBBLE_PADDING;
const REVEAL_MS = 2000;
const RESIZE_MS = 300;
const FADE_MS = 60;

const chineseStyle = regular(14, Palette.textSecondary);

interface MeasuredLine extends TextSize {
  span: TextSpan;
}

function measure(text: string): MeasuredLine {
  const span = new TextSpan({ text, style: lineStyle });
  return { span, ...measureText(span, { maxWidth: MAX_TEXT_WIDTH }) };
}

function logShow(type: string): void {
  void TallyoUtil.onEventV3('show', { content: 'answer_card', type });
}

function SpeakFillStemBubble({
  chinese,
  buttons,
  children,
}: {
  chinese: string;
  buttons: ReactNode;
  children: ReactNode;
}) {
  return (
    <Box minWidth={MIN_TEXT_WIDTH + 2 * BUBBLE_PADDING} maxWidth={MAX_TEXT_WIDTH + 2 * BUBBLE_PADDING}>
      <Bubble buttons={buttons}>
        {children}
        <Text style={chineseStyle}>{chinese}</Text>
      </Bubble>
    </Box>
  );
}

interface BeforeAnswerProps {
  stem: string;
  answer: string;
  chinese: string;
  /** Starts with the stem masked by stars. */
  needHide: boolean;
}

/** Shows the stem, which can be masked, and reveals the full answer for a moment on request. */
class BubbleBeforeAnswerState extends State<BeforeAnswerProps> {
  private _reveal: 'never' | 'showing' | 'over' = 'never';
  private _isTextHidden = false;
  private _stem!: MeasuredLine;
  private _answer!: MeasuredLine;
  /** The stars stand on one line, however long the stem is. */
  private _starHeight = 0;

  override initState() {
    this._isTextHidden = this.widget.needHide;
    this._stem = measure(this.widget.stem);
    this._answer = measure(this.widget.answer);
    this._starHeight = measure('*').height;
    logShow('before_answer');
  }

  build() {
    const isShowingAnswer = this._reveal === 'showing';
    const { width, height } = isShowingAnswer ? this._answer : this._stem;
    const hasStars = this._isTextHidden && !isShowingAnswer;
    const stem = this._isTextHidden ? (
      <RichText text={getStarByWidth(this._stem.width)} softWrap={false} />
    ) : (
      <RichText text={this._stem.span} />
    );
    return (
      <SpeakFillStemBubble chinese={this.widget.chinese} buttons={this._buttons(!isShowingAnswer)}>
        <AnimatedBox
          duration={RESIZE_MS}
          curve={swiftCurve}
          width={width}
          height={hasStars ? this._starHeight : height}
        >
          <Stack clip>
            {this._layer(!isShowingAnswer, stem)}
            {this._layer(isShowingAnswer, this._reveal !== 'never' && <RichText text={this._answer.span} />)}
          </Stack>
        </AnimatedBox>
      </SpeakFillStemBubble>
    );
  }

  /** Has a fixed width, so that the text doesn't rewrap while the bubble changes size. */
  private _layer(shown: boolean, text: ReactNode): ReactNode {
    return (
      <Positioned left={0} top={0} width={MAX_TEXT_WIDTH}>
        <AnimatedOpacity duration={FADE_MS} opacity={shown ? 1 : 0}>
          {text}
        </AnimatedOpacity>
      </Positioned>
    );
  }

  private _buttons(enabled: boolean): ReactNode {
    const hidden = this._isTextHidden;
    const toggleMask = () => this.setState(() => (this._isTextHidden = !hidden));
    return (
      <>
        <BubbleButton
          icon={enabled ? 'ic_oral_tip_able' : 'ic_oral_tip_unable'}
          iconSize={15}
          label="查看全文"
          onTap={enabled ? () => this._revealAnswer() : undefined}
        />
        <ButtonSeparator />
        <BubbleButton
          icon={`${hidden ? 'ic_oral_eye_close' : 'ic_oral_eye_open'}${enabled ? '' : '_disable'}`}
          label={hidden ? '显示提示' : '隐藏提示'}
          onTap={enabled ? toggleMask : undefined}
        />
      </>
    );
  }

  private _revealAnswer(): void {
    this._reveal = 'showing';
    this.setState();
    this.after(REVEAL_MS, () => {
      this._reveal = 'over';
      this.setState();
    });
  }
}

export const BubbleBeforeAnswer = view(BubbleBeforeAnswerState);

interface AfterAnswerProps {
  colouredSentence: TextSpan;
  chinese: string;
  /** The id of the model recording. */
  originAudioPath: string;
  /** The learner's recording on the device. */
  mineAudioPath: string | undefined;
  /** Disables both speakers. */
  isRecording: boolean;
}

/** Shows the scored sentence and plays the model recording or the learner's own. */
class BubbleAfterAnswerState extends State<AfterAnswerProps> {
  override initState() {
    logShow('after_answer');
  }

  build() {
    const { colouredSentence, chinese, originAudioPath, mineAudioPath } = this.widget;
    const buttons = (
      <>
        {this._voiceButton('听原声', 'listen_acou', { vid: originAudioPath })}
        <ButtonSeparator />
        {this._voiceButton('我的语音', 'listen_mine', { file: mineAudioPath ? { path: mineAudioPath } : undefined })}
      </>
    );
    return (
      <SpeakFillStemBubble chinese={chinese} buttons={buttons}>
        <RichText text={colouredSentence} />
      </SpeakFillStemBubble>
    );
  }

  private _voiceButton(label: string, content: string, source: HornPlayProps): ReactNode {
    if (this.widget.isRecording) return <BubbleButton icon="speaker_disabled" iconSize={14} label={label} />;
    return (
      <HornPlay
        {...source}
        onTap={() => void TallyoUtil.onEventV3('click', { content, type: 'after_answer' })}
        builder={(isPlaying) => (
          <IconLabel icon={<FlareView.hornBlack isPlaying={isPlaying} width={16} height={16} />} label={label} />
        )}
      />
    );
  }
}

export const BubbleAfterAnswer = view(BubbleAfterAnswerState);
