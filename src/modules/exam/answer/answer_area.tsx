import { ANSWER_MARGIN, type AnswerWidget } from '@/modules/activity/answer_views';
import { Column, GlobalKey, IgnorePointer, MediaInfo, Padding, Positioned, Stack, State, view } from '@/toolkit';
import { ExamInherited } from '../exam_inherited';
import { SIDE_MARGIN } from '../exam_look';
import { bannerSize, GradingGreatAnimation, type Streak } from '../question/grading_great_animation';
import { Inset } from '../question/question_layout';
import { DoNotKnowAnswerIntro } from './do_not_know_answer_intro';
import { refuseAnswerWidget } from './refuse_answer';

const INTRO_CHECK_MS = 100;
const INTRO_DELAY_MS = 3000;
const REFUSAL_GUARD_MS = 600;

export interface ExamAnswerWidget extends AnswerWidget {
  /**
   * Where the streak banner stands, measured from the screen's left edge and the top of the options; undefined for no
   * banner.
   */
  bannerPlace(bannerWidth: number, screenWidth: number): { left: number; bottom: number } | undefined;
}

export function centredAbove(bannerWidth: number, screenWidth: number) {
  return { left: (screenWidth - bannerWidth) / 2, bottom: -4 };
}

interface AnswerAreaProps {
  answer: ExamAnswerWidget;
  isLocked: boolean;
  streak: Streak | undefined;
  /** Adds the don't-know button. */
  onRefuse?(): void;
  /** Points that button out if this is the first question of a placement test. */
  introducesRefusal?: boolean;
}

/** A question's options, the don't-know button and the streak banner. */
class AnswerAreaState extends State<AnswerAreaProps> {
  private readonly _refusal = new GlobalKey();
  private _canRefuse = false;

  override initState() {
    // The second tap of a double tap lands on the next question's button, which is in the same place.
    this.after(REFUSAL_GUARD_MS, () => (this._canRefuse = true));
    if (!this.widget.introducesRefusal) return;
    this.after(INTRO_CHECK_MS, () => {
      const exam = ExamInherited.read(this.context);
      if (!exam?.isCutDown || !exam.abEnableDefineTest) return;
      this.after(INTRO_DELAY_MS, () => DoNotKnowAnswerIntro.showAnswerIntroDialog(this._refusal, this.context));
    });
  }

  build() {
    const { answer, isLocked, onRefuse } = this.widget;
    return (
      <IgnorePointer ignoring={isLocked}>
        <Stack>
          <Column globalKey={this._refusal} mainSize="min" cross="stretch">
            <Padding padding={{ horizontal: SIDE_MARGIN - ANSWER_MARGIN }}>{answer.render()}</Padding>
            {onRefuse && <Inset top={12}>{refuseAnswerWidget(() => this._canRefuse && onRefuse())}</Inset>}
          </Column>
          {this._banner()}
        </Stack>
      </IgnorePointer>
    );
  }

  private _banner() {
    const { answer, streak } = this.widget;
    if (!streak) return null;
    const { width, height } = bannerSize(streak);
    const place = answer.bannerPlace(width, MediaInfo.of(this.context).size.width);
    return (
      place && (
        <Positioned left={place.left} top={place.bottom - height} width={width} height={height}>
          <GradingGreatAnimation {...streak} />
        </Positioned>
      )
    );
  }
}

export const AnswerArea = view(AnswerAreaState);
