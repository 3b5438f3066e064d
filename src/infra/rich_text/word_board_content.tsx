/** What the word card shows: the word, or the state of its lookup. */
import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import type { AudioPlayState } from '@/infra/audio/audio_play';
import { HornPlay } from '@/infra/audio/horn_play_widget';
import { VTImage } from '@/infra/widget/image/vt_image';
import { LanguageText } from '@/infra/widget/text/language_text';
import { PartnerText } from '@/infra/widget/text/partner_text';
import { regular } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { PronounceType } from '@/protocol/common';
import {
  Box,
  Center,
  Column,
  Expanded,
  Flexible,
  type GlobalKey,
  MediaInfo,
  Padding,
  Row,
  type ScrollController,
  ScrollPhysics,
  ScrollView,
  SizedBox,
  Stack,
  useBuildContext,
} from '@/toolkit';
import type { FoundWord } from './word_lookup';

/** A tap on the rest of the page closes the card. */
const PAGE_ABOVE = 44;
/** The card passes its own drags on, since a drag at the top of the text moves the card. */
const physics = new ScrollPhysics();
const bodyStyle = regular(14);

/**
 * Only drawn. Drags on it are handled by the detector around the whole card.
 */
const handle = (
  <Box height={16} alignment="bottomCenter">
    <Box width={32} height={4} radius={2} color={Palette.background} />
  </Box>
);

/** Fills the card and centres its child. */
export function WordBoardStatus({ children }: { children: ReactNode }) {
  // The stack lays the handle over the centred child, so the child is centred in the full card and
  // not in the space below the handle.
  return (
    <Stack>
      {handle}
      <Center>{children}</Center>
    </Stack>
  );
}

export function WordBoardError({ text }: { text: string }) {
  return (
    <WordBoardStatus>
      <PartnerText text={text} size={14} color={Palette.textHint} />
    </WordBoardStatus>
  );
}

export interface WordBoardContentProps {
  /**
   * Changes in place when the word is collected or removed, so the owner has to render again to
   * show it.
   */
  word: FoundWord;
  /**
   * Lets the owner stop the pronunciation when the card closes.
   */
  audioKey: GlobalKey<AudioPlayState>;
  /** Scrolls the explanations if the card would be higher than the screen. */
  scrollController: ScrollController;
  onCollectTap(): void;
  /** Without it there is no link to the word's detail page. */
  onDetailTap?(): void;
}

/**
 * Short content keeps its natural height, which the owner measures to size the card. The limit
 * leaves 44 px of page free: on a screen 568 px high without a top inset it is 524 px. Beyond it
 * only the explanations shrink and scroll, as they are the flexible part, so the title and the
 * detail link stay visible. User scrolling is off because the owner moves the text through
 * `scrollController`; with both active, one drag could act twice.
 */
export function WordBoardContent(props: WordBoardContentProps) {
  const { word, audioKey, scrollController, onCollectTap, onDetailTap } = props;
  // The top inset lowers the height limit, and the bottom inset becomes empty space under the last
  // row.
  const { size, padding } = MediaInfo.of(useBuildContext());
  return (
    <Box maxHeight={size.height - padding.top - PAGE_ABOVE}>
      <Column mainSize="min" cross="stretch">
        {handle}
        <Padding padding={{ horizontal: 16, vertical: 24 }}>
          <Row gap={16}>
            <Expanded>
              <WordTitle word={word} audioKey={audioKey} />
            </Expanded>
            <CollectButton isCollected={word.isCollected} onTap={onCollectTap} />
          </Row>
        </Padding>
        <Flexible>
          <ScrollView controller={scrollController} physics={physics} userScroll={false}>
            <Padding padding={{ horizontal: 16 }}>
              <Column mainSize="min" cross="start" gap={12}>
                {word.info.explains.map((text, i) => (
                  // biome-ignore lint/suspicious/noArrayIndexKey: the list never changes
                  <LanguageText key={i} text={text} style={bodyStyle} maxLines={100} />
                ))}
              </Column>
            </Padding>
          </ScrollView>
        </Flexible>
        <SizedBox height={24} />
        {onDetailTap && <MoreButton onTap={onDetailTap} />}
        <SizedBox height={padding.bottom} />
      </Column>
    </Box>
  );
}

/**
 * A word without pronunciations shows only its spelling. The play button is then missing too, so
 * `audioKey` has no state and its users must allow for that. The label is 美 for the American type
 * and 英 for every other one. The flexible text gives way to the play button when the row is
 * narrow.
 */
function WordTitle({ word: { info, pronounce }, audioKey }: Pick<WordBoardContentProps, 'word' | 'audioKey'>) {
  return (
    <Column mainSize="min" cross="start" gap={4}>
      <PartnerText text={info.spell} font={TextFont.AvenirNextBold} size={28} color={Palette.text} />
      {pronounce && (
        <Row gap={8}>
          <Flexible>
            <PartnerText
              text={`${pronounce.type === PronounceType.PRONOUNCE_TYPE_US ? '美' : '英'} [${pronounce.pronounce}]`}
              size={14}
              color={Palette.textSecondary}
            />
          </Flexible>
          <HornPlay globalKey={audioKey} vid={pronounce.video.vid} supportTabPause={false} pausedWithState={false} />
        </Row>
      )}
    </Column>
  );
}

/**
 * Holds no state: the picture changes only when the owner renders it with a new `isCollected`. The
 * picture shows the present state, but the label names what a tap will do, so a collected word has
 * the 'save' picture and the label for removing it.
 */
export function CollectButton({ isCollected, onTap }: { isCollected: boolean; onTap(): void }) {
  return (
    <VTGestureDetector semanticsLabel={isCollected ? '从单词本移除' : '加入单词本'} onTap={onTap}>
      <Box
        width={48}
        height={48}
        radius={24}
        color={Palette.white}
        border={{ color: Palette.background }}
        alignment="center"
      >
        <VTImage.asset
          url={`assets/images/dialog/word_card_${isCollected ? 'save' : 'unsave'}.png`}
          width={24}
          height={24}
        />
      </Box>
    </VTGestureDetector>
  );
}

/**
 * The row is as wide as the card because the column stretches its children. The opaque behavior
 * makes the blank space beside the text tappable as well.
 */
function MoreButton({ onTap }: { onTap(): void }) {
  return (
    <VTGestureDetector behavior="opaque" onTap={onTap}>
      <Box height={48} border={{ top: { color: Palette.background, width: 0.5 } }}>
        <Row main="center" gap={4}>
          <PartnerText text="查看完整释义" size={14} color={Palette.green} />
          <VTImage.asset url="assets/images/green_arrow.png" width={16} height={16} />
        </Row>
      </Box>
    </VTGestureDetector>
  );
}
