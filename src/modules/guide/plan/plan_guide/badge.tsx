/** A milestone's medal, with its level written on it. */
import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { GradientText } from '@/infra/widget/text/gradient_text';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { Mirel } from '@/packages/vt_mirel';
import {
  AnimationController,
  NamedAnimation,
  Picture,
  Positioned,
  PositionedFill,
  SizedBox,
  Stack,
  State,
  Transform,
  view,
} from '@/toolkit';
import { type BadgeText, badgeModelOf, DESIGN_SIZE, type Lettering } from './badge_looks';

const titleType = { font: TextFont.AvenirNextDemiBold, fontSize: 46.1, lineHeight: 63 };
const subtitleType = { font: TextFont.PingFangSCSemibold, fontSize: 19.6, lineHeight: 28 };

export interface BadgeProps {
  /** The milestone's id. */
  id: number;
  isEarned: boolean;
  size: number;
  /** The medal shines on mount if this is true, and an earned one when it becomes true. Omit it for a still medal. */
  isPlaying?: boolean;
}

class BadgeState extends State<BadgeProps> {
  /** Its duration is 0 until the animation has loaded. */
  private readonly _shine = this.own(new AnimationController({ duration: 0 }));

  override initState() {
    const { id, isEarned } = this.widget;
    const { look, title, subtitle } = badgeModelOf(id, isEarned);
    const model = JSON.stringify([title?.text, subtitle?.text, look.imagePath]);
    void Mirel.info('Badge', `{finishedID: ${isEarned ? id : 0}, medal: ${id} , model:${model}}`);
  }

  override didUpdateWidget(old: BadgeProps) {
    if (!old.isPlaying && this.widget.isEarned) this._play();
  }

  private _play(): void {
    if (this.widget.isPlaying && this._shine.duration > 0) void this._shine.forward(0);
  }

  private readonly _onLoaded = (duration: number) => {
    this._shine.duration = duration;
    this._play();
  };

  build() {
    const { id, isEarned, size, isPlaying } = this.widget;
    const { look, title, subtitle } = badgeModelOf(id, isEarned);
    return (
      <SizedBox width={size} height={size}>
        <Stack>
          <Picture src={look.imagePath} width={size} height={size} />
          {title && this._buildText(title, look.title, titleType)}
          {subtitle && this._buildText(subtitle, look.subtitle, subtitleType)}
          {isPlaying !== undefined && (
            <PositionedFill>
              <NamedAnimation path="assets/lottie/badge/data.json" controller={this._shine} onLoaded={this._onLoaded} />
            </PositionedFill>
          )}
        </Stack>
      </SizedBox>
    );
  }

  /** Lays the text out at the design size and scales it: web views enforce a minimum font size. */
  private _buildText({ text, x, y }: BadgeText, { colors, shadows }: Lettering, type: typeof titleType): ReactNode {
    const scale = this.widget.size / DESIGN_SIZE;
    return (
      <Positioned left={x * scale} top={y * scale}>
        <Transform scale={scale} alignment="topLeft">
          <GradientText
            data={text}
            gradient={{ colors, begin: 'bottomCenter', end: 'topCenter' }}
            style={new VTTextStyle({ ...type, letterSpacing: 0, shadows })}
          />
        </Transform>
      </Positioned>
    );
  }
}

export const Badge = view(BadgeState);
