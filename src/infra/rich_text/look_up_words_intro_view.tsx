/*
 * Draws a full-screen hint over a text: a line and a dot lead down to a highlighted copy of the
 * word, with a tip above them. All positions derive from the box of the element behind `introKey`,
 * or are fixed when there is no box.
 */
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { PartnerText } from '@/infra/widget/text/partner_text';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import {
  Align,
  Box,
  Column,
  type GlobalKey,
  MediaInfo,
  Picture,
  Positioned,
  Row,
  SizedBox,
  Stack,
  useBuildContext,
} from '@/toolkit';

export interface LookUpWordsIntroProps {
  word: string;
  /** Called on the tap that closes the hint. */
  callback?(): void;
  /** The element at whose top left corner the text begins. */
  introKey?: GlobalKey;
  /**
   * Moves the pointer, the word and the tip down together. It has no effect without an anchor box.
   */
  extraTopPadding?: number;
  /** True (the default) for a chat bubble, false for a video subtitle. */
  isFromBubble?: boolean;
}

/**
 * The chip covers the original word, so the inset, font and size here have to match how the text
 * below is drawn.
 */
const BUBBLE = { inset: { x: 14, y: 16 }, chipHeight: 24, font: TextFont.AvenirNextMedium, size: 16 };
const SUBTITLE = { inset: { x: 0, y: 0 }, chipHeight: 30, font: TextFont.AvenirNextDemiBold, size: 22 };
/** The line, the dot and the gap above the chip. */
const POINTER_HEIGHT = 54;
const TIP = { width: 240, height: 44 };

/** The first-use hint that words can be tapped: it highlights a text's first word. A tap anywhere closes its route. */
export function LookUpWordsIntroView(props: LookUpWordsIntroProps) {
  const { word, callback, introKey, extraTopPadding = 0, isFromBubble = true } = props;
  const context = useBuildContext();
  const { inset, chipHeight, font, size } = isFromBubble ? BUBBLE : SUBTITLE;
  const anchor = introKey?.box;
  const left = anchor ? anchor.left + inset.x : 60;
  // Subtracting the pointer's height puts the chip, not the line, on the word. For a bubble at top
  // 300, the column starts at 300 + 16 - 54 = 262 and the chip at 316.
  const top = anchor ? anchor.top + inset.y + extraTopPadding - POINTER_HEIGHT : 464;
  // The tip starts 18 to the left of the word but stays on the screen. On a width of 375 the limit
  // is 375 - 240 = 135, so a `left` of 214 gives 135 instead of 196, and a `left` of 0 gives 0.
  const tipLeft = Math.min(anchor ? Math.max(0, left - 18) : 0, MediaInfo.of(context).size.width - TIP.width);
  // The callback runs while the route is still open. If it throws, the hint isn't closed.
  const close = () => {
    callback?.();
    context.route?.close();
  };
  return (
    <VTGestureDetector behavior="opaque" onTap={close}>
      <Stack fit="expand" clip>
        <Positioned left={left} top={top}>
          <Column mainSize="min">
            <Box width={1} height={40} color={Palette.white} />
            <Box width={6} height={6} radius={3} color={Palette.white} />
            <Box height={chipHeight} margin={{ top: 8 }} padding={{ horizontal: 2 }} radius={4} color={Palette.green}>
              <Row mainSize="min">
                <PartnerText text={word} font={font} size={size} color={Palette.white} />
              </Row>
            </Box>
          </Column>
        </Positioned>
        <Positioned left={tipLeft} top={anchor ? top - TIP.height : 430} height={TIP.height}>
          <Row mainSize="min" gap={7}>
            <Flourish index={1} width={26} height={34} alignment="topCenter" />
            <PartnerText
              text="点击单词可以查询释义哦"
              font={TextFont.PingFangSCMedium}
              size={16}
              color={Palette.white}
            />
            <Flourish index={2} width={19} height={16} alignment="bottomCenter" />
          </Row>
        </Positioned>
      </Stack>
    </VTGestureDetector>
  );
}

interface FlourishProps {
  index: number;
  width: number;
  height: number;
  alignment: 'topCenter' | 'bottomCenter';
}

/**
 * The box is as tall as the tip, so `alignment` decides where the spare height goes: the 34 high
 * picture leaves 10 below it, the 16 high one 28 above.
 */
function Flourish({ index, width, height, alignment }: FlourishProps) {
  return (
    <SizedBox width={width} height={TIP.height}>
      <Align alignment={alignment}>
        <Picture src={`assets/images/dialog/loop_up_word_intro_bubble${index}.png`} width={width} height={height} />
      </Align>
    </SizedBox>
  );
}
