/**
 * The pending-review bubble under the user's avatar on the path. It can expand from its icon when the avatar arrives,
 * and rolls the old label up and away when the count changes.
 */

import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { livelySpring, smoothCurve, swiftCurve } from '@/constants/movements';
import { Palette } from '@/constants/palette';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import {
  type AnimationController,
  Box,
  Center,
  type LinearGradient,
  Opacity,
  OverflowBox,
  Picture,
  Positioned,
  Row,
  SpringSimulation,
  Stack,
  State,
  Text,
  view,
} from '@/toolkit';
import { Motion } from '../motion';

export interface LearnReviewInfoProps {
  /** 0 shows the label alone. */
  reviewCount: number;
  /** Whether to expand from the icon. */
  needExpand: boolean;
}

const ICON = 20;
const EXPAND_DURATION_MS = 300;
const LABEL_FADE_MS = 180;
const ROLL_DELAY_MS = 180;
/** Vertical distance between two labels. */
const LINE = 15;

const gradient: LinearGradient = {
  colors: [0xff3aacff, 0xff3fcefb, 0xff6236ff],
  stops: [0, 0.33, 1],
  begin: 'topRight',
  end: 'bottomLeft',
};
const style = (font: TextFont, width: number) =>
  new VTTextStyle({ font, fontSize: 10, foreground: { gradient, rect: { left: 0, top: 0, width, height: 20 } } });
const labelStyle = style(TextFont.PingFangSCSemibold, 30);
const countStyle = style(TextFont.AvenirNextDemiBold, 10);
const strutStyle = { fontSize: 10, leading: 0.5, forceStrutHeight: true };

const widthOf = (reviewCount: number) => (reviewCount > 0 ? 70 : 62);

class LearnReviewInfoState extends State<LearnReviewInfoProps> {
  private _motion?: Expansion | Roll;

  override initState() {
    super.initState();
    const { needExpand, reviewCount } = this.widget;
    if (needExpand) this._motion = new Expansion(reviewCount, () => this.setState());
    this.own(() => this._motion?.dispose());
  }

  override didUpdateWidget(old: LearnReviewInfoProps) {
    super.didUpdateWidget(old);
    const { needExpand, reviewCount } = this.widget;
    const isOther = reviewCount !== old.reviewCount;
    if (!isOther && needExpand === old.needExpand) return;
    this._motion?.dispose();
    const onTick = () => this.setState();
    if (needExpand) this._motion = new Expansion(reviewCount, onTick);
    else this._motion = isOther ? new Roll(old.reviewCount, reviewCount, onTick) : undefined;
  }

  build() {
    const { reviewCount } = this.widget;
    const motion = this._motion;
    return (
      <Box width={widthOf(reviewCount)}>
        <Center>
          <Box width={motion?.width ?? widthOf(reviewCount)} height={ICON}>
            <Stack>
              <Positioned left={1} top={0} right={0} height={ICON}>
                <Pill>{motion?.label(reviewCount) ?? <Label count={reviewCount} />}</Pill>
              </Positioned>
              <Positioned left={0} top={0}>
                <Picture src="assets/images/lesson/reivew_avatar.png" width={ICON} height={ICON} />
              </Positioned>
            </Stack>
          </Box>
        </Center>
      </Box>
    );
  }
}

export const LearnReviewInfo = view(LearnReviewInfoState);

/** Lays out the label to the right of the icon. */
function Pill({ children }: { children: ReactNode }) {
  return (
    <Box gradient={gradient} radius={10} padding={2} shadow={{ color: 0x80ffffff, x: -1, blur: 1 }}>
      <Box color={Palette.white} radius={8} padding={{ left: ICON - 3 }} clip>
        {children}
      </Box>
    </Box>
  );
}

function Label({ count }: { count: number }) {
  return (
    <OverflowBox>
      <Row mainSize="min" gap={2} cross="baseline">
        <Text style={labelStyle} strutStyle={strutStyle}>
          复习课
        </Text>
        {count > 0 && (
          <Text style={countStyle} strutStyle={strutStyle}>
            {`-${count}`}
          </Text>
        )}
      </Row>
    </OverflowBox>
  );
}

/** The bubble grows, then its label appears. */
class Expansion extends Motion {
  private readonly _fullWidth: number;
  private readonly _growth: AnimationController;
  private readonly _fade = this.controller({ duration: LABEL_FADE_MS });

  constructor(reviewCount: number, onTick: () => void) {
    super(onTick);
    this._fullWidth = widthOf(reviewCount);
    this._growth = this.controller({ value: ICON / this._fullWidth, duration: EXPAND_DURATION_MS });
    void this._growth.forward();
    this.after(EXPAND_DURATION_MS, () => void this._fade.forward());
  }

  get width(): number {
    const share = ICON / this._fullWidth;
    return this._fullWidth * (share + (1 - share) * swiftCurve(this._growth.value));
  }

  label(count: number): ReactNode {
    return (
      <Opacity opacity={swiftCurve(this._fade.value)}>
        <Label count={count} />
      </Opacity>
    );
  }
}

/** Rolls the old label out and the new one in. */
class Roll extends Motion {
  private readonly _way = this.controller({ duration: 760, upperBound: 1.5 });
  private readonly _growth = this.controller({ duration: LABEL_FADE_MS });

  constructor(
    private readonly _oldCount: number,
    private readonly _newCount: number,
    onTick: () => void,
  ) {
    super(onTick);
    this.after(ROLL_DELAY_MS, () => {
      void this._way.animateWith(new SpringSimulation(livelySpring, 0, 1, 0));
      void this._growth.forward();
    });
  }

  /** The width only animates from a label without a count to one with a count. */
  get width(): number {
    const full = widthOf(this._newCount);
    if (this._oldCount !== 0) return full;
    const least = widthOf(0);
    return least + (full - least) * smoothCurve(this._growth.value);
  }

  label(count: number): ReactNode {
    const y = -LINE * this._way.value;
    return (
      <Stack>
        <Positioned left={0} right={0} top={y} bottom={-y}>
          <Label count={this._oldCount} />
        </Positioned>
        <Positioned left={0} right={0} top={y + LINE} bottom={-y - LINE}>
          <Label count={count} />
        </Positioned>
      </Stack>
    );
  }
}
