/** The list from which a debug run jumps to any of its questions. */
import { Palette } from '@/constants/palette';
import { Dialog, showDialog } from '@/infra/widget/dialog/dialog';
import { regular } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import type { Activity } from '@/protocol/common';
import {
  Box,
  type BuildContext,
  Column,
  Padding,
  Positioned,
  ScrollView,
  SizedBox,
  Text,
  useBuildContext,
} from '@/toolkit';
import { type ExamType, examTypeOf } from '../exam_type';
import type { ExamRun } from '../run/exam_run';

/**
 * Typed as a Record, so a new ExamType doesn't compile until it has a name here.
 */
const ACTIVITY_NAMES: Record<ExamType, string> = {
  choice1: '图片单选题（题干图文）',
  choice2: '图片单选题（四张图片、题干文本）',
  choice3: '图片单选题（四张图片、音频文本题干）',
  choice4: '文本单选题（题干音频文本题干）',
  audioChoice: '音频单选题',
  fillWord: '选词填空',
  fillChar: '单词拼写',
  clickMatch: '消消乐',
  readAfter: '口语跟读',
  oralCloze: '口语填空',
  listeningRepeat: '口语复述',
  empty: '未知',
};

/**
 * Takes the run itself and not its values, since the button can stay on screen while the run moves
 * on.
 */
export function DebugListButton({ run }: { run: ExamRun }) {
  const context = useBuildContext();
  // The list and the index are read on each tap, so the dialog marks the question that is current
  // when it opens.
  const open = () =>
    showExamActivityListDialog(context, {
      activities: run.activities,
      currentIndex: run.index,
      // The row's index is passed on unchanged, so the rows have to keep the order of
      // run.activities.
      onTap: (index) => run.changePage(index),
    });
  return (
    <Positioned right={20} bottom={20}>
      <VTGestureDetector semanticsLabel="题目列表" onTap={open}>
        <Box width={40} height={40} shape="circle" color={Palette.green}>
          <Column main="center" gap={3}>
            {[0, 1, 2].map((line) => (
              <Box key={line} width={16} height={2} color={Palette.white} />
            ))}
          </Column>
        </Box>
      </VTGestureDetector>
    </Positioned>
  );
}

/**
 * A snapshot taken when the dialog opens; it isn't updated while the dialog is on screen.
 */
interface DebugActivityListProps {
  activities: readonly Activity[];
  /**
   * Counts from 0, like the number shown in each row, and only decides which row is highlighted.
   */
  currentIndex: number;
  /** Called after the dialog has closed. */
  onTap(index: number): void;
}

function showExamActivityListDialog(context: BuildContext, props: DebugActivityListProps): void {
  // The dialog's promise is dropped, because the choice comes back through onTap. Closing the
  // dialog without a choice therefore calls nothing.
  void showDialog(context, () => <DebugActivityList {...props} />);
}

function DebugActivityList({ activities, currentIndex, onTap }: DebugActivityListProps) {
  // The context of the dialog's own content, not the one it was opened with, so that closing its
  // route takes away the dialog and leaves the test page.
  const context = useBuildContext();
  const row = (activity: Activity, index: number) => {
    const { exerciseId, explanation } = activity.exerciseActivity.exercise;
    const color = index === currentIndex ? 0xffff9f52 : Palette.black;
    // Closes first and jumps second, so the page changes when the dialog is no longer the route on
    // top.
    const select = () => {
      context.route?.close();
      onTap(index);
    };
    // Opaque makes the blank space beside the short lines take the tap too, not just the text.
    return (
      <VTGestureDetector key={index} behavior="opaque" onTap={select}>
        <Padding padding={10}>
          <Column mainSize="min" cross="start">
            <Text style={regular(16, color)}>{`${index}-${exerciseId}: ${activityName(activity)}`}</Text>
            <Text style={regular(14, color)}>{explanation}</Text>
          </Column>
        </Padding>
      </VTGestureDetector>
    );
  };
  // The height is fixed and the rows scroll inside it, so a long test doesn't make the dialog
  // grow.
  return (
    <Dialog>
      <SizedBox height={450}>
        <ScrollView>
          <Column mainSize="min" cross="stretch">
            {activities.map(row)}
          </Column>
        </ScrollView>
      </SizedBox>
    </Dialog>
  );
}

/**
 * Goes through examTypeOf, as ExamCommonView does, so the name shown here matches the view that
 * the question gets.
 */
function activityName(activity: Activity): string {
  return ACTIVITY_NAMES[examTypeOf(activity)];
}
