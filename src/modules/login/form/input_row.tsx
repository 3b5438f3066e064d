/** The pieces of the pill-shaped input rows on the login and binding pages. */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { latin, latinBold, regular } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import {
  Box,
  type Color,
  type Edges,
  Expanded,
  MediaInfo,
  Padding,
  Picture,
  Row,
  Text,
  TextField,
  type TextFieldProps,
  useBuildContext,
} from '@/toolkit';

/**
 * Half of it is the corner radius, 28, which makes the ends round. The pieces pad themselves by 16
 * above and below, which leaves 24 for their content.
 */
const HEIGHT = 56;

/** Narrow phones get tighter rows, or the countdown would cut off the number. */
function useSpacing() {
  // A width of exactly 360 still gets the wide spacing. At 320 the edges shrink from 16 to 10,
  // which alone gives the field 12 more.
  const isNarrow = MediaInfo.of(useBuildContext()).size.width < 360;
  return isNarrow ? { edge: 10, gap: 4, actionFontSize: 12 } : { edge: 16, gap: 12, actionFontSize: 14 };
}

export function InputRow({ margin, children }: { margin?: Edges; children: ReactNode }) {
  const { edge } = useSpacing();
  return (
    <Box
      height={HEIGHT}
      margin={margin}
      padding={{ left: edge, right: edge }}
      radius={HEIGHT / 2}
      color={Palette.background}
    >
      <Row>{children}</Row>
    </Box>
  );
}

/** Takes the row's free width. A tap anywhere in its height focuses it. */
export function RowField(props: TextFieldProps) {
  // The detector also covers the padding, where the text field itself wouldn't get the tap.
  // Without a `focusNode` such a tap does nothing. `props` is spread last, so a caller can replace
  // each default, for example the phone keyboard.
  return (
    <Expanded>
      <VTGestureDetector behavior="opaque" excludeFromSemantics onTap={() => props.focusNode?.requestFocus()}>
        <Padding padding={{ top: 16, bottom: 16 }}>
          <TextField
            keyboardType="phone"
            style={latin(16)}
            hintStyle={regular(16, Palette.textDisabled)}
            cursorColor={Palette.green}
            scrollMargin={180}
            {...props}
          />
        </Padding>
      </VTGestureDetector>
    </Expanded>
  );
}

/**
 * `code` comes without its plus sign, as `chooseCountryCode` returns it; the sign is drawn
 * separately in a smaller size. The padding, with the gap to the number, lies inside the detector
 * and so belongs to the tap area.
 */
export function AreaCode({ code, onTap }: { code: string; onTap(): void }) {
  const { gap } = useSpacing();
  return (
    <VTGestureDetector behavior="opaque" semanticsLabel={`国家地区 +${code}`} onTap={onTap}>
      <Padding padding={{ top: 16, bottom: 16, right: gap }}>
        <Row mainSize="min" gap={2}>
          <Text style={latinBold(12)}>+</Text>
          <Text style={latin(16)}>{code}</Text>
          <Picture src="assets/images/arrow_down.png" width={10} height={8} />
        </Row>
      </Padding>
    </VTGestureDetector>
  );
}

/** A tappable text at the end of the row, behind a divider. */
export function RowAction({ text, color = Palette.green, onTap }: { text: string; color?: Color; onTap(): void }) {
  // The gap lies between the divider and the text but inside the detector, so the tap area starts
  // at the divider and is taller than the text. Narrow phones also get a smaller font, 12 instead
  // of 14.
  const { gap, actionFontSize } = useSpacing();
  return (
    <>
      <Box width={UIUtil.pixel} height={16} margin={{ left: 4 }} color={Palette.textDisabled} />
      <VTGestureDetector behavior="opaque" onTap={onTap}>
        <Padding padding={{ left: gap, top: 16, bottom: 16 }}>
          <Text style={regular(actionFontSize, color)}>{text}</Text>
        </Padding>
      </VTGestureDetector>
    </>
  );
}
