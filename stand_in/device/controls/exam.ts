/** Shortcuts into the placement test and the level-up test. */
import type { Control, ControlGroup } from '../../host/controls';
import type { StandIn } from '../../host/switches';
import { steerServer } from '../../server/control';
import type { ExamOrder } from '../../server/exam';

export function controls(standIn: StandIn): ControlGroup {
  const opening = (label: string, route: string, exam: ExamOrder): Control => ({
    kind: 'button',
    label,
    press: async () => {
      await steerServer({ exam });
      standIn.openRoute(route);
    },
  });
  return {
    title: 'Level tests',
    controls: [
      opening('Placement test, with three chances', '//grading_test', { remainChance: 3 }),
      opening('Placement test, with no chance left', '//grading_test', { remainChance: 0 }),
      opening('Placement test, unfinished just before its oral part', '//grading_test', { placementAt: 18 }),
      opening('Resume a placement test at question 4', '//exam_continue', { placementAt: 4 }),
      opening('The next level-up test', '//upgrade_test_preview', { reach: 'test' }),
      opening('The next level-up test with a certificate', '//upgrade_test_preview', { reach: 'level_test' }),
    ],
  };
}
