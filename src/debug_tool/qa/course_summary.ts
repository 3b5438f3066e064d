import type { DebugMilestone } from '@/protocol/common';
import { State, type ValueNotifier } from '@/toolkit';
import { BusyGuard } from './busy_guard';

/** The course's milestones; empty until the QA chooser has loaded them. */
export type CourseSummary = ValueNotifier<readonly DebugMilestone[]>;

/** A list page of the QA chooser. It may open before the summary has arrived, and rebuilds when it does. */
export abstract class SummaryPageState<Props = unknown> extends State<Props & { models: CourseSummary }> {
  protected readonly guard = new BusyGuard();

  protected get milestones(): readonly DebugMilestone[] {
    return this.widget.models.value;
  }

  override initState() {
    this.own(this.widget.models.listen(() => this.setState()));
  }
}
