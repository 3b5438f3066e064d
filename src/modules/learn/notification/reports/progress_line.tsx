import { swiftCurve } from '@/constants/movements';
import { Palette } from '@/constants/palette';
import { latinBold } from '@/infra/widget/text/text_styles';
import {
  AnimatedBuilder,
  AnimationController,
  Box,
  FadeTransition,
  Picture,
  Row,
  ScaleTransition,
  SpringSimulation,
  State,
  Text,
  view,
} from '@/toolkit';

/** In percent. */
export interface ProgressLineProps {
  startValue: number;
  endValue: number;
}

const LINE_WIDTH = 183;
const MS_PER_PERCENT = 10;
const FALL_MARK_MS = 120;
const RISE_SPRING = { mass: 1, stiffness: 193.414, damping: 16.044 };
const numberStyle = latinBold(12, Palette.textSecondary);

/** A bar and a number that move from one percentage to another, followed by a mark for the direction. */
class ProgressLineState extends State<ProgressLineProps> {
  private readonly _progress = this.own(new AnimationController());
  private readonly _riseMark = this.own(new AnimationController({ upperBound: 1.5 }));
  private readonly _fallMark = this.own(new AnimationController({ duration: FALL_MARK_MS }));

  override initState() {
    const duration = Math.abs(this._diff) * MS_PER_PERCENT;
    void this._progress.animateTo(1, { duration });
    this.after(duration, () => {
      if (this._diff > 0) void this._riseMark.animateWith(new SpringSimulation(RISE_SPRING, 0, 1, 0));
      else void this._fallMark.forward();
    });
  }

  build() {
    return (
      <Row gap={2}>
        <AnimatedBuilder by={this._progress}>{() => this._line()}</AnimatedBuilder>
        {this._diff > 0 && (
          <ScaleTransition by={this._riseMark}>
            <Picture src="assets/images/lesson/increase_icon.png" width={13} height={12} label="上升" />
          </ScaleTransition>
        )}
        {this._diff < 0 && (
          <FadeTransition by={this._fallMark}>
            <Picture src="assets/images/lesson/decrease_icon.png" width={13} height={12} label="下降" />
          </FadeTransition>
        )}
      </Row>
    );
  }

  private get _diff(): number {
    return this.widget.endValue - this.widget.startValue;
  }

  private _line() {
    const at = (t: number) => this.widget.startValue + this._diff * t;
    const { value } = this._progress;
    return (
      <Row mainSize="min" gap={12}>
        <Box width={LINE_WIDTH} height={3} radius={3} color={Palette.dividerLight} alignment="centerLeft">
          <Box width={(at(swiftCurve(value)) / 100) * LINE_WIDTH} height={3} radius={3} color={0xff57e6ad} />
        </Box>
        <Text style={numberStyle}>{`${Math.round(at(value))}%`}</Text>
      </Row>
    );
  }
}

export const ProgressLine = view(ProgressLineState);
