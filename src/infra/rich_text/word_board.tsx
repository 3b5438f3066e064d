/** The card for a tapped word, shown at the bottom of the screen. */

import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { Align, Box, MediaInfo, Text, useBuildContext } from '@/toolkit';

export interface WordBoardProps {
  word: string;
  /** The sentence in which the word was tapped. */
  sentence?: string;
  /** Shows a link to the word's detail page. */
  needWordDetail: boolean;
  needScreenKeep: boolean;
  /** Called just before the card closes. */
  onDismiss(): void;
}

const wordStyle = new VTTextStyle({ font: TextFont.AvenirNextBold, fontSize: 28, color: Palette.text });

export function WordBoard({ word, onDismiss }: WordBoardProps) {
  const context = useBuildContext();
  const { bottom } = MediaInfo.of(context).padding;
  const close = () => {
    onDismiss();
    context.navigator?.pop();
  };
  return (
    <VTGestureDetector behavior="opaque" onTap={close}>
      <Align alignment="bottomCenter">
        <VTGestureDetector excludeFromSemantics onTap={() => {}}>
          <Box
            width={Number.POSITIVE_INFINITY}
            color={Palette.white}
            radius={{ topLeft: 16, topRight: 16 }}
            padding={{ left: 16, top: 40, right: 16, bottom: bottom + 24 }}
            shadow={{ color: 0x291f2229, blur: 24 }}
          >
            <Text style={wordStyle} maxLines={1} overflow="ellipsis">
              {word}
            </Text>
          </Box>
        </VTGestureDetector>
      </Align>
    </VTGestureDetector>
  );
}
