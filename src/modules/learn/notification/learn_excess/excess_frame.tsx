/** The frame and the cards of the pop-ups that celebrate a check-in or an overtaken companion. */
import type { ReactNode } from 'react';
import { FlareView } from '@/infra/widget/animation/flare_view';
import {
  AnimationController,
  Box,
  DashedOutline,
  type LinearGradient,
  Moving,
  Positioned,
  PositionedFill,
  SpringSimulation,
  Stack,
  State,
  view,
} from '@/toolkit';
import { CloseNoticeBox } from './close_notice_box';

const WIDTH = 295;
const BURST = { width: 314, height: 316 };
const FADE_MS = 60;
const SPRING = { mass: 1, stiffness: 405.82, damping: 31.59 };
const CARD_GRADIENT: LinearGradient = { colors: [0xfffffae2, 0xfffffdf2], begin: 'topCenter', end: 'bottomCenter' };

/** Springs its child in from half its size, once. */
class DiologAnimationState extends State<{ children: ReactNode }> {
  private readonly _opacity = this.own(new AnimationController({ duration: FADE_MS }));
  private readonly _scale = this.own(new AnimationController({ value: 0.5, upperBound: 1.5 }));

  override initState() {
    void this._opacity.forward();
    void this._scale.animateWith(new SpringSimulation(SPRING, 0.5, 1, 0));
  }

  build() {
    const style = () => ({ opacity: this._opacity.value, transform: `scale(${this._scale.value})` });
    return (
      <Moving by={[this._opacity, this._scale]} className="tk-one" style={style}>
        {this.widget.children}
      </Moving>
    );
  }
}

export const DiologAnimation = view(DiologAnimationState);

export interface ExcessBackgroundProps {
  image: string;
  /** The animation that bursts over the top edge. */
  flrName: string;
  height: number;
  /** Positioned views. */
  children: ReactNode;
}

/** The illustrated pop-up, with its entry animation and its close mark. */
export function ExcessBackground({ image, flrName, height, children }: ExcessBackgroundProps) {
  return (
    <CloseNoticeBox width={WIDTH} height={height}>
      <DiologAnimation>
        <Stack>
          <Box width={WIDTH} height={height} radius={16} picture={{ src: image, fit: 'fill' }} />
          {children}
          <Positioned left={(WIDTH - BURST.width) / 2} top={-BURST.height / 2}>
            <FlareView path="assets/flare/tanchuang.flr" name={flrName} {...BURST} />
          </Positioned>
        </Stack>
      </DiologAnimation>
    </CloseNoticeBox>
  );
}

/** A pale card with a dashed outline; its children are stacked. */
export function PartnerBackground(props: { height: number; inset: number; children: ReactNode }) {
  return (
    <Box width={255} height={props.height} radius={12} gradient={CARD_GRADIENT} clip>
      <Stack fit="expand">
        <PositionedFill>
          <DashedOutline color={0x66ffae25} strokeWidth={0.5} radius={8} inset={props.inset} />
        </PositionedFill>
        {props.children}
      </Stack>
    </Box>
  );
}
