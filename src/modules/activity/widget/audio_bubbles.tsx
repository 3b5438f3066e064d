/** Chat bubbles with a speaker button. */
import { Palette } from '@/constants/palette';
import type { AudioPlayState } from '@/infra/audio/audio_play';
import { HornPlay, type HornPlayProps } from '@/infra/audio/horn_play_widget';
import { JsonRichText } from '@/infra/widget/text/json_rich_text';
import { LanguageText } from '@/infra/widget/text/language_text';
import { regular } from '@/infra/widget/text/text_styles';
import type { VideoStruct } from '@/protocol/common';
import {
  Column,
  type GlobalKey,
  type InlineSpan,
  Padding,
  RichText,
  Row,
  Text,
  TextSpan,
  ViewSpan,
  withOpacity,
} from '@/toolkit';
import { Bubble, chatEnglishStyle, chatTextStyle, maxBubbleWidth } from './message/bubble';

/** A clip's length as the chat shows it: at least one second. */
export function clipSeconds({ duration }: VideoStruct): number {
  return Math.max(1, Number(duration));
}

/** How much of the widest bubble a clip fills: all of it from one minute on. */
export function clipShare(audio: VideoStruct): number {
  return Math.min(1, clipSeconds(audio) / 60);
}

/** A speaker that follows the last word of a text. */
function speakerSpan(horn: HornPlayProps): InlineSpan {
  return new ViewSpan(
    <Padding padding={{ left: 10 }}>
      <HornPlay {...horn} />
    </Padding>,
    'middle',
  );
}

export interface SpeakerProps {
  /** Lets the owner play or stop the speaker. */
  audioKey?: GlobalKey<AudioPlayState>;
  /** Default true. */
  autoPlay?: boolean;
  onAudioPlayComplete?(): void;
  /** Called when the speaker is tapped. */
  onTap?(): void;
}

export function hornProps(
  vid: string,
  { audioKey, autoPlay = true, onAudioPlayComplete, onTap }: SpeakerProps,
): HornPlayProps {
  return { vid, globalKey: audioKey, autoPlay, onPlayComplete: onAudioPlayComplete, onTap, supportTabPause: false };
}

export interface TextAudioProps extends SpeakerProps {
  text: string;
  /** Without it there is no speaker. */
  vid?: string;
  /** Whether `text` is in the server's rich text format. */
  isRichText?: boolean;
}

export function TextAudio({ text, vid, isRichText, ...speaker }: TextAudioProps) {
  const horn = vid ? [speakerSpan(hornProps(vid, speaker))] : [];
  return (
    <Bubble>
      {isRichText ? (
        <JsonRichText jsonValue={text} wholeStyle={chatTextStyle} position="bubble" spanList={horn} />
      ) : (
        <LanguageText text={text} style={chatTextStyle} textSpanClosure={(spans) => [...spans, ...horn]} />
      )}
    </Bubble>
  );
}

/** The content of a voice bubble: the speaker on the left, the clip's length on the right. */
export function VoiceRow({ audio, horn }: { audio: VideoStruct; horn: HornPlayProps }) {
  return (
    <Row main="spaceBetween">
      <HornPlay {...horn} />
      <Text style={chatEnglishStyle}>{`${clipSeconds(audio)}″`}</Text>
    </Row>
  );
}

/** A voice bubble that is the wider the longer its clip is. */
export function AudioCell({ audio, ...speaker }: SpeakerProps & { audio: VideoStruct }) {
  return (
    <Bubble width={Math.max(112, maxBubbleWidth() * clipShare(audio))}>
      <VoiceRow audio={audio} horn={hornProps(audio.vid, speaker)} />
    </Bubble>
  );
}

const translationStyle = regular(14, withOpacity(Palette.slate, 0.6));

function EnglishChineseText({ originSpan, chinese }: { originSpan: InlineSpan; chinese?: string }) {
  return (
    <Bubble>
      <Column mainSize="min" cross="start">
        <RichText text={originSpan} />
        {chinese && <Text style={translationStyle}>{chinese}</Text>}
      </Column>
    </Bubble>
  );
}

export function englishChineseAudioWithVid(
  english: string,
  chinese?: string,
  vid?: string,
  { autoPlayAudio = true } = {},
) {
  const children = vid ? [speakerSpan({ vid, autoPlay: autoPlayAudio })] : [];
  const span = new TextSpan({ text: english, style: chatEnglishStyle, children });
  return <EnglishChineseText originSpan={span} chinese={chinese} />;
}

/** The speaker plays the local recording at `audioPath`. */
export function englishChineseAudioWithPath(span: InlineSpan, chinese?: string, audioPath?: string) {
  const children = audioPath ? [span, speakerSpan({ file: { path: audioPath } })] : [span];
  return <EnglishChineseText originSpan={new TextSpan({ children })} chinese={chinese} />;
}
