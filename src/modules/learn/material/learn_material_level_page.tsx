import { riseCurve } from '@/constants/movements';
import { UIUtil } from '@/infra/util/ui_util';
import { type UserCourseUnit, UserLessonStatus } from '@/protocol/common';
import { type BuildContext, Column, ScrollController, ScrollView, State, view } from '@/toolkit';
import { UnitCard } from './unit_card';

const MEASURE_DELAY_MS = 20;
const SCROLL_DELAY_MS = 300;
const AUTO_SCROLL = { duration: 540, curve: riseCurve };

export interface LearnMaterialLevelPageProps {
  model: readonly UserCourseUnit[];
  /** Scrolls to the learner's position after it has appeared. */
  isFirstOpen: boolean;
}

/** The units of one milestone. */
class LearnMaterialLevelPageState extends State<LearnMaterialLevelPageProps> {
  private readonly _controller = this.own(new ScrollController());

  override initState() {
    this.after(MEASURE_DELAY_MS, () => {
      const { model, isFirstOpen } = this.widget;
      if (model.length === 0) return;
      const target = isFirstOpen ? Math.min(currentOffset(model), this._controller.maxExtent) : 0;
      // An animation that goes nowhere would still swallow the learner's first tap.
      if (Math.abs(target - this._controller.offset) <= 1) return;
      this.after(SCROLL_DELAY_MS, () => void this._controller.animateTo(target, AUTO_SCROLL));
    });
  }

  build(context: BuildContext) {
    const card = (unit: UserCourseUnit, index: number) =>
      unit.lessons.length > 0 && <UnitCard key={index} unit={unit} number={index + 1} />;
    const padding = { horizontal: 16, top: 16, bottom: 16 + UIUtil.getNotchBottomPadding(context) };
    return (
      <ScrollView controller={this._controller} padding={padding} alwaysScrollable>
        <Column mainSize="min" cross="stretch" gap={16}>
          {this.widget.model.map(card)}
        </Column>
      </ScrollView>
    );
  }
}

export const LearnMaterialLevelPage = view(LearnMaterialLevelPageState);

/** Estimates the top of the first unit with a locked lesson. Rows count as 30 of their 40, so it stops short. */
function currentOffset(units: readonly UserCourseUnit[]): number {
  let offset = 0;
  for (const { lessons } of units) {
    if (lessons.some(({ status }) => status === UserLessonStatus.USER_LESSON_STATUS_LOCKED)) break;
    offset += 108 + 30 * lessons.length;
  }
  return offset;
}
