/*
 * Draws the animated banner for a run of equal verdicts. The question view creates it with a
 * finished `Streak` after an answer, and `bannerSize` gives the parent the room to reserve. On
 * mounting, it fades in while a spring moves it up into place, and it decides once whether to show
 * the consoling line, using a flag on the exam that outlives the banner.
 */
import { FlareView } from '@/infra/widget/animation/flare_view';
import { VTImage } from '@/infra/widget/image/vt_image';
import {
  AnimationController,
  Column,
  IgnorePointer,
  Moving,
  Row,
  SizedBox,
  SpringSimulation,
  State,
  view,
} from '@/toolkit';
import { ExamInherited } from '../exam_inherited';

/**
 * The damping is well below the critical value of about 34.6 (2 × √299.62), so the banner swings
 * past its resting place before it settles. From 20 it overshoots by roughly 4, inside the bounds
 * of `_drop`.
 */
const SPRING = { mass: 1, stiffness: 299.62, damping: 15.02 };
const HEIGHT = 58;

/** The latest verdict, and how many answers in a row had it. */
export interface Streak {
  correct: boolean;
  /**
   * Includes the latest answer, so 1 means that the verdict has just changed and no banner is
   * drawn.
   */
  count: number;
}

/**
 * The width grows by 18 for each digit image: a count of 5 gives 186.7, a count of 12 gives 204.7.
 */
export function bannerSize({ correct, count }: Streak) {
  return { width: correct ? 168.7 + 18 * String(count).length : 189, height: 57 };
}

const image = (name: string, width: number, height: number, key?: number) => (
  <VTImage.asset key={key} url={`assets/images/exam/${name}.png`} width={width} height={height} fit="contain" />
);

/** "Great" or "come on" from the second answer of a streak on. Place it in a `Positioned` of `bannerSize`. */
class GradingGreatAnimationState extends State<Streak> {
  private readonly _fade = this.own(new AnimationController({ duration: 60 }));
  private readonly _drop = this.own(new AnimationController({ lowerBound: -20, upperBound: 30, value: 20 }));
  /** The first time that three answers in a row are wrong, a second line consoles the learner. */
  private _consoles = false;

  override initState() {
    void this._drop.animateWith(new SpringSimulation(SPRING, 20, 0, 0));
    void this._fade.forward();
    const exam = ExamInherited.read(this.context);
    // Exactly 3, so a longer run of wrong answers does not bring the line back.
    if (!exam || exam.hadShowTripleWrong || this.widget.correct || this.widget.count !== 3) return;
    exam.hadShowTripleWrong = true;
    // The flag above is used up even when this turns out false.
    this._consoles = exam.abEnableDefineTest;
  }

  private readonly _style = () => ({ opacity: this._fade.value, transform: `translateY(${this._drop.value}px)` });

  build() {
    const { correct, count } = this.widget;
    if (count < 2) return null;
    return (
      <IgnorePointer>
        <Moving by={[this._fade, this._drop]} style={this._style}>
          <Row mainSize="min">{correct ? this._great() : this._comeOn()}</Row>
        </Moving>
      </IgnorePointer>
    );
  }

  /**
   * Digits are keyed by position, because a count such as 11 repeats the same image.
   */
  private _great() {
    return (
      <>
        {image('exam_great', 74, HEIGHT)}
        {[...String(this.widget.count)].map((digit, at) => image(`exam_great_${digit}`, 18, HEIGHT, at))}
        <SizedBox width={8} />
        <FlareView path="assets/flare/grading_test_great.flr" name="great" width={66.7} height={HEIGHT} fit="cover" />
      </>
    );
  }

  private _comeOn() {
    return (
      <>
        {this._consoles ? (
          <Column mainSize="min" cross="start" gap={4}>
            {image('exam_come_on', 86, 20)}
            {image('Vector', 128, 13)}
          </Column>
        ) : (
          image('exam_come_on', 103, HEIGHT)
        )}
        <FlareView path="assets/flare/grading_test_come_on.flr" name="come on" width={58} height={HEIGHT} fit="cover" />
      </>
    );
  }
}

export const GradingGreatAnimation = view(GradingGreatAnimationState);
