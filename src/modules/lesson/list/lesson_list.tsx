import { Palette } from '@/constants/palette';
import { VTAppBar, VTLifecycleState, VTScaffold } from '@/infra/base';
import { waitingTap } from '@/infra/util/timing/waiting_tap';
import { confirm } from '@/infra/widget/dialog/confirm';
import { Learner } from '@/packages/account';
import type { LessonID, LessonSummary } from '@/protocol/common';
import { Column, ScrollView, view } from '@/toolkit';
import { startNewLesson } from '../lesson_requests';
import { LessonListItem } from './lesson_list_item';

export interface LessonListProps {
  data: readonly LessonSummary[];
  /** A lesson is under way, whose progress a switch discards. */
  isStudying: boolean;
  currentId: LessonID;
}

const DISCARD_PROGRESS = { title: '更换课程后之前的学习进度将会消失', negative: '再想想', positive: '更换课程' };

/** The lessons offered in place of the current one. Closes with the `LessonID` of the one that it has started. */
class LessonListState extends VTLifecycleState<LessonListProps> {
  private readonly _learner = new Learner();

  build() {
    const item = (lesson: LessonSummary, position: number) => (
      <LessonListItem key={position} data={lesson} onTap={() => void this._switchLesson(lesson.id)} />
    );
    return (
      <VTScaffold
        backgroundColor={Palette.background}
        appBar={<VTAppBar titleText="课程列表页" />}
        body={
          <ScrollView clamping padding={16}>
            <Column mainSize="min" cross="stretch" gap={16}>
              {this.widget.data.map(item)}
            </Column>
          </ScrollView>
        }
      />
    );
  }

  private readonly _switchLesson = waitingTap(async (id: LessonID) => {
    const { currentId, isStudying } = this.widget;
    // The list may be about a learner who has been logged out. The page below then reloads.
    if (!this._learner.isCurrent || id.equals(currentId)) return this.context.route?.close();
    if (isStudying && !(await confirm(this.context, DISCARD_PROGRESS))) return;
    if ((await startNewLesson(this._learner, id))?.errNo === 0) this.context.route?.close(id);
  });
}

export const LessonList = view(LessonListState);
