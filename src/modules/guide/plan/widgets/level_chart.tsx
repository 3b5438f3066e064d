/** The level selector's chart: one line for each position of the course under a rising curve, with its markers. */
import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { LanguageText } from '@/infra/widget/text/language_text';
import { styleIn } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import {
  Box,
  type Color,
  Column,
  CustomPaint,
  cssColor,
  Expanded,
  IgnorePointer,
  OverflowBox,
  type Painter,
  Picture,
  Positioned,
  SizedBox,
  Stack,
  Text,
  Transform,
  type ValueNotifier,
} from '@/toolkit';
import {
  CONTROL_POINT,
  gradeName,
  HIGHEST_TOP,
  INSET,
  type LevelChoices,
  LOWEST_TOP,
  type SelectorGeometry,
} from './level_selector_model';
import { OwnLayer } from './own_layer';

/**
 * Height kept at the foot of a line for its slanted label. `LevelLine` reserves it and the chosen
 * marker starts above it, so both must use the same value or the green bar would run through the
 * label.
 */
const LABEL_BAND = 22;

const semibold = TextFont.PingFangSCSemibold;
const labelStyle = styleIn(semibold, 9, 0xff4c5059);
const tagStyle = new VTTextStyle({ fontSize: 12, lineHeight: 16, font: semibold, color: Palette.white });
const tagEnglishStyle = new VTTextStyle({
  fontSize: 12,
  lineHeight: 16,
  font: TextFont.AvenirNextBold,
  color: Palette.white,
});

export interface LevelChartProps {
  choices: LevelChoices;
  geometry: SelectorGeometry;
  /** Only the markers re-render when it changes. */
  chosenIndex: ValueNotifier<number>;
  /** Drawn between the curve and the lines. */
  arrow: ReactNode;
  /**
   * Gets the index of the tapped line as it is, even for the current item or one before it.
   * `nearestChoice` isn't applied here.
   */
  onTapLine(index: number): void;
}

/**
 * The order of the stack's children is the paint order: backdrop, curve, arrow, lines, the dot of
 * the current level, and last the markers in their own layer. The chart must be `HIGHEST_TOP`
 * tall, because the curve's box hangs from the top (202 - 155 = 47 above the bottom) while lines
 * and markers are placed from the bottom.
 */
export function LevelChart({ choices, geometry, chosenIndex, arrow, onTapLine }: LevelChartProps) {
  const { items, currentIndex, recommendIndex, lastIndex } = choices;
  // `y` counts upwards from the bottom edge, so it serves directly as a line's height or as a
  // `bottom` offset.
  const pointOf = (index: number): LineTop => ({ x: geometry.centreOf(index), y: geometry.topOf(index) });
  const [first, last, current] = [pointOf(0), pointOf(lastIndex), pointOf(currentIndex)];
  const { slotWidth } = geometry;
  // Reads `chosenIndex.value` on each call, so the layer can run it again without rendering the
  // lines and the curve. The green bar covers the chosen line from the label band up to the curve,
  // 25 high for the first of several items and 180 for the last. The recommendation is left out if
  // there is none, or if it is the chosen item, whose dot would share its place.
  const buildMarkers = () => {
    const index = chosenIndex.value;
    const at = pointOf(index);
    return (
      <Stack>
        <Marker left={at.x - 1} bottom={LABEL_BAND} width={2} height={at.y - LABEL_BAND}>
          <Box radius={1} color={Palette.green} />
        </Marker>
        <Dot at={at} size={9} ring={Palette.green} />
        <ChosenTag at={at} text={gradeName(items[index])} isLast={index === lastIndex} />
        {recommendIndex >= 0 && recommendIndex !== index && <Recommendation at={pointOf(recommendIndex)} />}
      </Stack>
    );
  };
  // With a single item the first and last points coincide, so the curve's box has no width and
  // nothing is painted in it. `current.y` is reduced by `LOWEST_TOP` because the painter measures
  // from the bottom of that box.
  return (
    <Stack>
      <Positioned left={INSET} right={INSET} top={-20} bottom={LOWEST_TOP}>
        <Picture src="assets/images/guide/learn_plan_level_selector_bg.png" fit="fill" />
      </Positioned>
      <Positioned left={first.x} width={last.x - first.x} top={0} height={HIGHEST_TOP - LOWEST_TOP}>
        {lastIndex > 0 && <CustomPaint painter={curvePainter(current.y - LOWEST_TOP)} bleed={1} />}
      </Positioned>
      {arrow}
      {items.map(({ levelId, stoneId, levelName, stoneName }, index) => {
        // The slot is centred on the point and as high as the curve is there, which makes each
        // line end on the curve.
        const { x, y } = pointOf(index);
        return (
          <Positioned key={`${levelId}#${stoneId}`} left={x - slotWidth / 2} bottom={0} width={slotWidth} height={y}>
            <LevelLine label={levelName + stoneName} onTap={() => onTapLine(index)} />
          </Positioned>
        );
      })}
      <Dot at={current} size={6} />
      <OwnLayer by={chosenIndex}>{buildMarkers}</OwnLayer>
    </Stack>
  );
}

/** From the chart's bottom left corner. */
interface LineTop {
  x: number;
  y: number;
}

/** Dashed, and solid up to the height that the learner has reached. */
function curvePainter(reached: number): Painter {
  return {
    paint(canvas, { width, height }) {
      // Canvas y grows downwards, so the unit curve is flipped: the control point (0.75, 0.25)
      // lands at 0.75 of the width and 0.75 of the height from the top.
      const curve = new Path2D();
      curve.moveTo(0, height);
      curve.quadraticCurveTo(width * CONTROL_POINT.x, height * (1 - CONTROL_POINT.y), width, 0);
      canvas.save();
      canvas.strokeStyle = cssColor(Palette.green);
      // The dashed stroke has to come before the clip, or its upper part would be lost. Clearing
      // the dashes then makes the second stroke solid.
      canvas.setLineDash([3, 3]);
      canvas.stroke(curve);
      canvas.setLineDash([]);
      // Limits the solid stroke to the lowest `reached` units. With three items and the second one
      // current, `topOf(1)` is about 87.9, so `reached` is about 40.9 and the clip starts about
      // 114.1 from the top of the 155 high box. For the first item it is 0 and no solid part
      // shows. `restore` removes the clip again.
      canvas.beginPath();
      canvas.rect(0, height - reached, width, reached);
      canvas.clip();
      canvas.stroke(curve);
      canvas.restore();
    },
  };
}

function LevelLine({ label, onTap }: { label: string; onTap(): void }) {
  // The detector wraps the whole slot, so a learner needn't hit the line itself, which is 1 wide.
  // The line takes the height left over by the label band.
  return (
    <VTGestureDetector behavior="opaque" onTap={onTap}>
      <Column>
        <Expanded>
          <Box width={1} picture={{ src: 'assets/images/line.png', repeat: 'repeatY' }} />
        </Expanded>
        <SizedBox height={LABEL_BAND}>
          <OverflowBox>
            <Transform rotate={-45} y={2}>
              <Text style={labelStyle}>{label}</Text>
            </Transform>
          </OverflowBox>
        </SizedBox>
      </Column>
    </VTGestureDetector>
  );
}

/** Lets taps through to the lines below. */
function Marker(props: { left: number; bottom: number; width: number; height: number; children: ReactNode }) {
  // The spread also carries `children`, but the nested JSX child replaces it, so the content
  // appears once, inside `IgnorePointer`.
  return (
    <Positioned {...props}>
      <IgnorePointer>{props.children}</IgnorePointer>
    </Positioned>
  );
}

/**
 * Centred on the point by half its size. With a ring it is white inside a coloured border, without
 * one plain green.
 */
function Dot({ at, size, ring }: { at: LineTop; size: number; ring?: Color }) {
  const look = ring ? { color: Palette.white, border: { color: ring, width: 2 } } : { color: Palette.green };
  return (
    <Marker left={at.x - size / 2} bottom={at.y - size / 2} width={size} height={size}>
      <Box shape="circle" {...look} />
    </Marker>
  );
}

/** Above the line, except for the last one, where there is only room beside it. */
function ChosenTag({ at, text, isLast }: { at: LineTop; text: string; isLast: boolean }) {
  // The last tag ends 8 left of the point (-55 + 47), clear of the dot's radius of 4.5, and is
  // centred on its height. The others start 10 above the point. The padding of 4 is on the side
  // that faces the point.
  const place = isLast
    ? { left: at.x - 55, bottom: at.y - 11.5, width: 47, height: 23 }
    : { left: at.x - 22, bottom: at.y + 10, width: 46, height: 25 };
  return (
    <Marker {...place}>
      <Box
        picture={{ src: `assets/images/guide/tag_cell_${isLast ? 'left' : 'top'}.png`, fit: 'fill' }}
        padding={isLast ? { right: 4 } : { bottom: 4 }}
      >
        <OverflowBox>
          <LanguageText text={text} style={tagStyle} englishStyle={tagEnglishStyle} />
        </OverflowBox>
      </Box>
    </Marker>
  );
}

/**
 * Hangs below the point, where the chosen tag never sits: its top edge is at -30 + 23 = -7, which
 * leaves 2.5 under the dot.
 */
function Recommendation({ at }: { at: LineTop }) {
  return (
    <>
      <Dot at={at} size={9} ring={Palette.amber} />
      <Marker left={at.x - 10} bottom={at.y - 30} width={20} height={23}>
        <Box picture={{ src: 'assets/images/guide/recommend_cell.png' }} padding={{ top: 2 }} alignment="center">
          <Text style={tagStyle}>荐</Text>
        </Box>
      </Marker>
    </>
  );
}
