/*
 * Draws the bar above a question and keeps its changing parts in its own state. Progress and
 * question number arrive as props, while the owner pushes the clock and the visibility of the
 * status through refresh and hideHint, so a tick rebuilds only the header. A change of the
 * question number can also start two timers, which show a hint bubble and take it away.
 */
import { Palette } from '@/constants/palette';
import { VTAppBarBackButton } from '@/infra/base';
import { UIUtil } from '@/infra/util/ui_util';
import { VTImage } from '@/infra/widget/image/vt_image';
import { latin, regular } from '@/infra/widget/text/text_styles';
import { LineProgress } from '@/modules/activity/answer_views';
import { Box, type BuildContext, MediaInfo, Positioned, Row, Stack, State, Text, view, withOpacity } from '@/toolkit';
import { ExamInherited } from './exam_inherited';
import { ExamColors, HEADER_HEIGHT } from './exam_look';

/**
 * Compared with exerciseSeq for equality, so a test that skips this number shows no hint.
 */
const HINT_QUESTION = 19;
const HINT_FROM_MS = 1200;
/**
 * Both times count from the start of the question, so the bubble is visible for 3000 - 1200 = 1800
 * ms.
 */
const HINT_UNTIL_MS = 3000;
const BUBBLE = { width: 121, height: 28 };
const POINTER = { width: 10, height: 6 };
const LINE_HEIGHT = 6;

interface ExamHeaderProps {
  /** From 0 to 1. */
  progress: number;
  /** The seconds on the clock until the first `refresh`. */
  initialTime: number;
  exerciseSeq: number;
  onClose(): void;
}

/** The close button, the progress line and the question's clock. */
export class ExamHeaderState extends State<ExamHeaderProps> {
  /**
   * Warning and time are replaced as one object, so the colour and the number change in the same
   * build.
   */
  private _clock = { warning: false, time: 0 };
  private _showStatus = true;
  private _showsHint = false;

  /**
   * Also schedules the hint, because didUpdateWidget doesn't run for the props that the header is
   * created with.
   */
  override initState() {
    this._clock.time = this.widget.initialTime;
    this._scheduleHint();
  }

  override didUpdateWidget(old: ExamHeaderProps) {
    // The header is rebuilt with new props for other reasons too; without this comparison each of
    // those would start the timers again.
    if (old.exerciseSeq !== this.widget.exerciseSeq) this._scheduleHint();
  }

  refresh(warning: boolean, time: number): void {
    this.setState(() => (this._clock = { warning, time }));
  }

  /**
   * True shows and false hides, in spite of the name. It governs the progress line and the clock;
   * the close button and the bubble are not affected.
   */
  hideHint(isShown: boolean): void {
    this.setState(() => (this._showStatus = isShown));
  }

  /**
   * The timers only set the flag. Whether the bubble appears is decided in build, which also asks
   * for the experiment and for a test without the oral intro.
   */
  private _scheduleHint(): void {
    if (this.widget.exerciseSeq !== HINT_QUESTION) return;
    this.after(HINT_FROM_MS, () => this.setState(() => (this._showsHint = true)));
    this.after(HINT_UNTIL_MS, () => this.setState(() => (this._showsHint = false)));
  }

  build(context: BuildContext) {
    const { progress, onClose } = this.widget;
    const { width } = MediaInfo.of(context).size;
    const exam = ExamInherited.read(context);
    return (
      <Box margin={{ top: UIUtil.getNotchTopPadding(context) }} height={HEADER_HEIGHT}>
        <Stack fit="expand">
          <Positioned left={16} top={6}>
            <VTAppBarBackButton.closeIcon onLeadingTab={onClose} />
          </Positioned>
          {this._showStatus && (
            <>
              <Positioned left={0} bottom={0}>
                <LineProgress progress={Math.min(1, progress)} width={width} height={LINE_HEIGHT} />
              </Positioned>
              <Positioned right={16} top={6}>
                <Clock {...this._clock} />
              </Positioned>
            </>
          )}
          {this._showsHint && exam?.abEnableDefineTest && !exam.hasShowOralIntro && (
            <HintBubble reached={width * progress} width={width} />
          )}
        </Stack>
      </Box>
    );
  }
}

export const ExamHeader = view(ExamHeaderState);

/**
 * One colour drives the text and, at a quarter of its opacity, the border. A warning adds a tinted
 * background and the other icon.
 */
function Clock({ warning, time }: { warning: boolean; time: number }) {
  const color = warning ? ExamColors.wrong : ExamColors.grey;
  const border = { color: withOpacity(color, 0.25), width: UIUtil.pixel };
  return (
    <Box width={58} height={24} radius={12} border={border} color={warning ? 0x1fef7a7a : undefined}>
      <Row main="center" gap={4}>
        <VTImage.asset url={`assets/images/exam/exam_time_clock${warning ? '_warn' : ''}.png`} width={14} height={14} />
        <Text style={latin(13, color)}>{`${time}'`}</Text>
      </Row>
    </Box>
  );
}

/** Stands on the point that the line has reached, or as far right as the screen allows. */
function HintBubble({ reached, width }: { reached: number; width: number }) {
  // On a screen 375 wide, a line that has reached 200 gives 202 + 121 = 323, which fits, so left
  // is 202. At 300 the sum is 423, and left becomes 375 - 125 = 250, which leaves 4 free at the
  // edge. Progress above 1 isn't cut here as it is for the line, but it ends in the second case.
  const fits = reached + 2 + BUBBLE.width < width;
  const left = fits ? reached + 2 : width - 125;
  // The pointer is 10 wide and starts 5 before the bubble, so its middle lies on the bubble's left
  // edge. Both stand directly on top of the progress line.
  return (
    <>
      <Positioned left={left - 5} bottom={LINE_HEIGHT}>
        <VTImage.asset url="assets/images/rectangle.png" {...POINTER} />
      </Positioned>
      <Positioned left={left} bottom={LINE_HEIGHT}>
        <Stack alignment="center">
          <VTImage.asset url="assets/images/Union.png" {...BUBBLE} />
          <Text style={regular(12, Palette.white)}>时间越长，定级越准</Text>
        </Stack>
      </Positioned>
    </>
  );
}
