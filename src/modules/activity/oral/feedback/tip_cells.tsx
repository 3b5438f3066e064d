/** The teacher's pronunciation tips: words to practise, or one word's phonemes. Each links to its correction page. */
import { Fragment, type ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { HornPlay } from '@/infra/audio/horn_play_widget';
import { FlareView } from '@/infra/widget/animation/flare_view';
import { latin, medium, regular, styleIn } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import type { PhonemeTip, SingleWordTip, WordTip } from '@/protocol/common';
import {
  Box,
  type BoxProps,
  type Color,
  Column,
  Expanded,
  Flexible,
  Hairline,
  type ModalRoute,
  Padding,
  Picture,
  pushOver,
  RichText,
  Row,
  Text,
  TextSpan,
  useBuildContext,
  withOpacity,
} from '@/toolkit';
import { PhoneticSymbol } from '../correct/phonetic_symbol';
import { WordCorrect } from '../correct/word_correct';
import { addPhoneticSlash, markPhonemes } from './phonetics';

const MAX_WORD_ROWS = 3;

const titleStyle = regular(16, Palette.text);
const wordStyle = styleIn(TextFont.AvenirNextBold, 16, Palette.text);
const phonemeStyle = latin(16, Palette.text);
const phoneticStyle = (color: Color) => regular(14, color);
const dividerColor = (isSpeakWithFill: boolean) =>
  isSpeakWithFill ? withOpacity(Palette.white, 0.6) : Palette.divider;

interface TipCellProps {
  /** The compact look, for the dialogue over a video. */
  isSpeakWithFill: boolean;
  onSpeakerTap(): void;
}

export function WordCorrectCell({ tips, isSpeakWithFill, onSpeakerTap }: TipCellProps & { tips: readonly WordTip[] }) {
  const row = ({ word, phonetic, audio }: WordTip) => {
    const title = <Text style={wordStyle}>{word}</Text>;
    const symbols = <Text style={phoneticStyle(Palette.textHint)}>{addPhoneticSlash(phonetic)}</Text>;
    return isSpeakWithFill ? (
      <Column cross="start">
        <Row>
          <Flexible>{title}</Flexible>
          <Speaker vid={audio.vid} onTap={onSpeakerTap} />
        </Row>
        {symbols}
      </Column>
    ) : (
      <Row>
        <Expanded>
          <Column cross="start">
            {title}
            {symbols}
          </Column>
        </Expanded>
        <Speaker vid={audio.vid} onTap={onSpeakerTap} large />
      </Row>
    );
  };
  return (
    <TipCard
      title="注意以下单词的发音哦"
      link={`去纠正${tips.length}个单词发音吧`}
      route={() => WordCorrect.pageRoute(tips)}
      isSpeakWithFill={isSpeakWithFill}
    >
      {tips.slice(0, isSpeakWithFill ? 1 : MAX_WORD_ROWS).map((tip, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the list never changes, and a word may occur twice
        <Padding key={index} padding={{ top: 16 }}>
          {row(tip)}
        </Padding>
      ))}
    </TipCard>
  );
}

export function PhonemeCorrectCell({ tip, isSpeakWithFill, onSpeakerTap }: TipCellProps & { tip: SingleWordTip }) {
  const tips = tip.phonemeTips;
  const phoneme = ({ phoneme, video }: PhonemeTip) => (
    <>
      <Text style={phonemeStyle}>{addPhoneticSlash(phoneme)}</Text>
      <Speaker vid={video.vid} onTap={onSpeakerTap} />
    </>
  );
  const pair = (first: PhonemeTip, second: PhonemeTip | undefined) => (
    <Padding padding={{ top: 12 }}>
      <Row>
        {phoneme(first)}
        {second?.phoneme && (
          <Box width={0.5} height={12} margin={{ horizontal: 16 }} color={dividerColor(isSpeakWithFill)} />
        )}
        {second?.phoneme && phoneme(second)}
      </Row>
    </Padding>
  );
  return (
    <TipCard
      title={`注意以下${tips.length}个音标的发音哦`}
      link="查看发音讲解"
      route={() => PhoneticSymbol.pageRoute(tips)}
      isSpeakWithFill={isSpeakWithFill}
    >
      <Padding padding={{ top: 16 }}>
        <Text style={wordStyle}>{tip.word}</Text>
      </Padding>
      {tip.phonetic && <RichText text={markedPhonetic(tip)} />}
      {tips.map((first, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the list never changes
        <Fragment key={index}>{index % 2 === 0 && first.phoneme && pair(first, tips[index + 1])}</Fragment>
      ))}
    </TipCard>
  );
}

function markedPhonetic({ phonetic, phonemeTips }: SingleWordTip): TextSpan {
  const slash = new TextSpan({ text: '/' });
  const characters = markPhonemes(
    phonetic,
    phonemeTips.map((tip) => tip.phoneme),
  ).map(
    ({ character, marked }) =>
      new TextSpan({ text: character, style: phoneticStyle(marked ? Palette.red : Palette.green) }),
  );
  return new TextSpan({ style: phoneticStyle(Palette.textHint), children: [slash, ...characters, slash] });
}

function Speaker({ vid, onTap, large }: { vid: string; onTap(): void; large?: boolean }) {
  const frame: BoxProps = large
    ? { width: 48, height: 48, shape: 'circle', color: Palette.white }
    : { width: 26, height: 24 };
  const size = large ? 24 : 16;
  return (
    <HornPlay
      vid={vid}
      onTap={onTap}
      builder={(isPlaying) => (
        <Box {...frame} alignment="center">
          <FlareView.horn isPlaying={isPlaying} width={size} height={size} />
        </Box>
      )}
    />
  );
}

interface TipCardProps {
  title: string;
  link: string;
  route(): ModalRoute<void>;
  isSpeakWithFill: boolean;
  children: ReactNode;
}

function TipCard({ title, link, route, isSpeakWithFill, children }: TipCardProps) {
  const context = useBuildContext();
  // Not current: a first tap has already opened the page.
  const open = () => context.route?.isCurrent && void pushOver(context, route());
  return (
    <Box width={260} padding={{ horizontal: 16, top: 16 }} radius={12} color={Palette.background}>
      <Column cross="stretch" mainSize="min">
        <Text style={titleStyle}>{title}</Text>
        {children}
        <Padding padding={{ top: 16 }}>
          <Hairline color={dividerColor(isSpeakWithFill)} />
        </Padding>
        <VTGestureDetector behavior="opaque" onTap={open}>
          <Padding padding={{ vertical: 12 }}>
            <Row gap={4}>
              <Text style={medium(14, isSpeakWithFill ? Palette.text : Palette.green)}>{link}</Text>
              <Picture
                src={`assets/images/lesson/${isSpeakWithFill ? 'black' : 'green'}_right_arr.png`}
                width={16}
                height={16}
              />
            </Row>
          </Padding>
        </VTGestureDetector>
      </Column>
    </Box>
  );
}
