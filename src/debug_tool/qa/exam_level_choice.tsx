import { pushPage } from '@/infra/router/push_page';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { ListTile, view } from '@/toolkit';
import { Divided, ScrollingColumn, ToolPage } from '../tool_page';
import { SummaryPageState } from './course_summary';
import { debugExam, TEST_TITLES, type TestType, testActivities } from './debug_exam';

/** Lists the milestones; a tap runs all test questions of one. */
class LevelChoiceState extends SummaryPageState<{ type: TestType }> {
  build() {
    return (
      <ToolPage title={TEST_TITLES[this.widget.type]}>
        <ScrollingColumn>
          {this.milestones.map(({ milestoneId, milestoneTitle }) => (
            <Divided key={milestoneId}>
              <ListTile title={milestoneTitle} onTap={() => void this.guard.run(() => this._getExam(milestoneId))} />
            </Divided>
          ))}
        </ScrollingColumn>
      </ToolPage>
    );
  }

  private async _getExam(milestoneId: bigint): Promise<void> {
    const { type } = this.widget;
    const activities = await testActivities(milestoneId, type);
    if (activities.length > 0) void pushPage(this.context, debugExam(type, activities));
    else ToastUtil.showShortToast('该等级没有题或网络错误');
  }
}

export const ExamLevelChoice = view(LevelChoiceState);
