/** The plan's progress bar. The learner's avatar rides on the growing fill and gives way to a badge at the goal. */
import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { livelySpring, smoothCurve, swiftCurve } from '@/constants/movements';
import { Palette } from '@/constants/palette';
import { styleIn } from '@/infra/widget/text/text_styles';
import { Account } from '@/packages/account';
import {
  AnimatedBuilder,
  AnimationController,
  Box,
  ClipOval,
  clamp,
  Opacity,
  Picture,
  Positioned,
  Row,
  ScaleTransition,
  SizedBox,
  SpringSimulation,
  Stack,
  State,
  Text,
  Transform,
  view,
} from '@/toolkit';
import { VTImage } from '../image/vt_image';
import { UserPhoto } from './user_photo';

/** What the VIP badge takes from the track's width. */
export const VIP_BADGE_ROOM = 41;
const MS_PER_PERCENT = 10;
const RADIUS = 6.5;
const DOT_SIZE = 12;

const faintShadow = { color: 0x1f1f2229, y: 1, blur: 3 };
const percentStyle = styleIn(TextFont.AvenirNextBold, 12, Palette.white);

export interface StudyProgressCellProps {
  /** A percentage; it may exceed 100. */
  progress: number;
  lineHeight: number;
  lineWidth: number;
  showVIP: boolean;
}

class StudyProgressCellState extends State<StudyProgressCellProps> {
  private readonly _fill = this.own(new AnimationController());
  private readonly _finish = this.own(new AnimationController({ duration: 180 }));
  private readonly _badgeSpring = this.own(new AnimationController({ upperBound: 2 }));

  private get _progress(): number {
    return Math.abs(this.widget.progress);
  }

  private get _isFinished(): boolean {
    return this._progress >= 100;
  }

  private get _trackWidth(): number {
    return this.widget.lineWidth - (this.widget.showVIP ? VIP_BADGE_ROOM : 0);
  }

  /** Until the goal is reached, the fill stops short of the goal dot. */
  private get _barWidth(): number {
    const width = this._trackWidth;
    return this._isFinished ? width : clamp((this._progress * width) / 100, 12, width - 24);
  }

  override initState() {
    void this._restartAnimation();
  }

  override didUpdateWidget(old: StudyProgressCellProps) {
    if (old.progress !== this.widget.progress) void this._restartAnimation();
  }

  private async _restartAnimation(): Promise<void> {
    this._finish.reset();
    this._badgeSpring.reset();
    this._fill.duration = Math.trunc(this._progress * MS_PER_PERCENT);
    await this._fill.forward(0);
    if (!this._isFinished) return;
    void this._finish.forward();
    void this._badgeSpring.animateWith(new SpringSimulation(livelySpring, 0, 1, 0));
  }

  build() {
    const { lineWidth, lineHeight, showVIP } = this.widget;
    return (
      <SizedBox width={lineWidth}>
        <Row main="spaceBetween">
          <Box width={this._trackWidth} height={lineHeight} radius={RADIUS} color={0xffebf6f2}>
            <AnimatedBuilder by={[this._fill, this._finish]}>{() => this._buildBar()}</AnimatedBuilder>
          </Box>
          {showVIP && <Picture src="assets/images/progress_vip.png" width={31} height={21} />}
        </Row>
      </SizedBox>
    );
  }

  private _buildBar(): ReactNode {
    const { lineHeight, showVIP } = this.widget;
    const way = smoothCurve(this._fill.value);
    const fillWidth = way * this._barWidth;
    const dotLeft = (this._isFinished ? fillWidth : this._trackWidth) - DOT_SIZE;
    return (
      <Stack>
        <Positioned left={0} top={0} width={fillWidth} height={lineHeight}>
          <Box radius={RADIUS} gradient={{ colors: [Palette.greenStart, Palette.greenEnd] }}>
            <Box
              radius={RADIUS}
              picture={{ src: 'assets/images/diagonal_stripe.webp', fit: 'fitHeight', alignment: 'centerLeft' }}
            />
          </Box>
        </Positioned>
        <Positioned left={dotLeft} top={-1} width={DOT_SIZE} height={DOT_SIZE}>
          <Box
            shape="circle"
            color={Palette.white}
            border={{ color: showVIP ? 0xffc89571 : Palette.green, width: 3 }}
            shadow={faintShadow}
          />
        </Positioned>
        {this._isFinished && (
          <Positioned left={dotLeft - 2} top={-9}>
            <ScaleTransition by={this._badgeSpring}>
              <Picture src="assets/images/progress_finish.png" width={20.54} />
            </ScaleTransition>
          </Positioned>
        )}
        <Positioned left={fillWidth - 12} top={-7} width={23} height={23}>
          {this._buildAvatar(Math.trunc(way * this._progress))}
        </Positioned>
      </Stack>
    );
  }

  private _buildAvatar(percent: number): ReactNode {
    const gone = swiftCurve(this._finish.value);
    return (
      <Stack fit="expand">
        <Opacity opacity={1 - gone}>
          <Transform scale={1 - gone / 2}>
            <Box shape="circle" color={Palette.white} border={{ color: Palette.green, width: 2 }} shadow={faintShadow}>
              <ClipOval>
                <VTImage
                  url={Account.instance.avatar}
                  transform={false}
                  width={19}
                  height={19}
                  fit="cover"
                  placeHolder={<UserPhoto />}
                />
              </ClipOval>
            </Box>
          </Transform>
        </Opacity>
        <Positioned left={(23 - 54) / 2} top={-32} width={54} height={40}>
          <Transform scale={1 - gone}>
            <Box picture={{ src: 'assets/images/progress_cell.png' }} padding={{ bottom: 8 }} alignment="center">
              <Text style={percentStyle}>{`${percent}%`}</Text>
            </Box>
          </Transform>
        </Positioned>
      </Stack>
    );
  }
}

export const StudyProgressCell = view(StudyProgressCellState);
