/*
 * Offers one row for each member of the exercise type enum, with a spinner in place of each row
 * until the milestones have arrived. A tap runs a guarded task that asks for the test questions of
 * one milestone after another, keeps those of the tapped type and opens them together as one exam.
 * The widget's `type` chooses the page title, the questions requested and the kind of exam.
 */
import { Palette } from '@/constants/palette';
import { pushPage } from '@/infra/router/push_page';
import { CircularProgress } from '@/infra/widget/loading/circular_progress';
import { debugPrint } from '@/platform';
import { type Activity, ExerciseTypeV2 } from '@/protocol/common';
import { enumMembers } from '@/protocol/message';
import { Center, ListTile, view } from '@/toolkit';
import { Divided, ScrollingColumn, ToolPage } from '../tool_page';
import { SummaryPageState } from './course_summary';
import { debugExam, TEST_TITLES, type TestType, testActivities } from './debug_exam';

/**
 * Partial on purpose: a type without an entry is titled '未知' by `TypeName`, and the enum name in
 * the row's subtitle still tells such rows apart.
 */
const TYPE_NAMES: Partial<Record<ExerciseTypeV2, string>> = {
  [ExerciseTypeV2.EXERCISE_TYPE_SINGLE_CHOICE]: '图片单选题（题干图文）和文本单选题（题干音频文本题干）',
  [ExerciseTypeV2.EXERCISE_TYPE_BANKED_CLOZE]: '选词填空',
  [ExerciseTypeV2.EXERCISE_TYPE_ASSEMBLE_VOCABULARY]: '单词拼写',
  [ExerciseTypeV2.EXERCISE_TYPE_MATCH_VOCABULARY]: '消消乐',
  [ExerciseTypeV2.EXERCISE_TYPE_READ_AFTER]: '口语跟读',
  [ExerciseTypeV2.EXERCISE_TYPE_SINGLE_IMAGE_CHOICE]: '图片单选题（四张图片、题干文本、音频文本题干）',
  [ExerciseTypeV2.EXERCISE_TYPE_SINGLE_AUDIO_CHOICE]: '音频选择题',
  [ExerciseTypeV2.EXERCISE_TYPE_ORAL_CLOZE]: '口语填空题',
  [ExerciseTypeV2.EXERCISE_TYPE_LISTENING_REPEAT]: '口语复述',
};

const TypeName = (type: ExerciseTypeV2) => TYPE_NAMES[type] ?? '未知';

/** Lists the exercise types; a tap runs the test questions of that type from all milestones. */
class ExamTypeChoiceState extends SummaryPageState<{ type: TestType }> {
  build() {
    return (
      <ToolPage title={TEST_TITLES[this.widget.type]}>
        <ScrollingColumn>
          {enumMembers(ExerciseTypeV2).map(([name, type]) => (
            <Divided key={name}>{this.milestones.length > 0 ? this._row(name, type) : <Waiting />}</Divided>
          ))}
        </ScrollingColumn>
      </ToolPage>
    );
  }

  private _row(name: string, type: ExerciseTypeV2) {
    const run = () => void this.guard.run(() => this._getAll(type));
    return <ListTile title={TypeName(type)} subtitle={name} onTap={run} />;
  }

  private async _getAll(type: ExerciseTypeV2): Promise<void> {
    // Read once, so that every request and the final exam agree on the test type across the
    // awaits.
    const testType = this.widget.type;
    const gathered: Activity[] = [];
    // Requests run one at a time, which keeps the questions in milestone order. A milestone that
    // fails adds nothing: with 1 and 3 answering and 2 failing, the result holds the matches from
    // 1, then those from 3.
    for (const { milestoneId } of this.milestones) {
      const activities = await testActivities(milestoneId, testType);
      // The page may have closed during the request; stopping here avoids further requests and a
      // push from a dead context.
      if (!this.mounted) return;
      gathered.push(...activities.filter(({ exerciseActivity }) => exerciseActivity.exercise.exerciseType === type));
    }
    debugPrint(gathered.join('\n'));
    // No match means no new page. The push is not awaited, so the guarded task ends without
    // waiting for the promise of the opened page.
    if (gathered.length > 0) void pushPage(this.context, debugExam(testType, gathered));
  }
}

export const ExamTypeChoice = view(ExamTypeChoiceState);

function Waiting() {
  return (
    <Center>
      <CircularProgress size={56} padding={16} strokeWidth={2} color={Palette.green} />
    </Center>
  );
}
