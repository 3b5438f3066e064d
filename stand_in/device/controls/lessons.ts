/** Shortcuts into the sample lessons. */
import type { Control, ControlGroup } from '../../host/controls';
import type { StandIn } from '../../host/switches';
import { steerServer } from '../../server/control';
import { type ActivityKind, activityKinds } from '../../server/lessons/kinds';

let kind: ActivityKind = activityKinds[0];

export function controls(standIn: StandIn): ControlGroup {
  const openLesson = (id = '', type = 'MAIN') =>
    standIn.openRoute(`//lesson_detail?lesson_id=${id}&lesson_type=LESSON_TYPE_${type}`);
  const opening = (label: string, id: string, type?: string): Control => ({
    kind: 'button',
    label,
    press: () => openLesson(id, type),
  });
  return {
    title: 'Lessons',
    controls: [
      {
        kind: 'choice',
        label: 'Activity',
        options: activityKinds,
        chosen: () => kind,
        choose: (option) => {
          kind = option as ActivityKind;
        },
      },
      {
        kind: 'button',
        label: 'Continue the current lesson at this activity',
        press: async () => {
          try {
            await steerServer({ lessons: { jumpTo: kind } });
          } finally {
            // Not every account's current lesson has every kind.
            openLesson();
          }
        },
      },
      opening('A lesson with others to switch to', '210200204'),
      opening('A B1 lesson: the dialogue hides its texts', '230100102'),
      opening('A review', '210200204', 'REVIEW'),
      opening('The experience review', '210100104', 'EXPERIENCE_REVIEW'),
      opening('The review before a level-up test', '210200304', 'ADVANCE_TEST_REVIEW'),
    ],
  };
}
