/** Panel controls for the current user's course. */
import type { Control, ControlGroup } from '../../host/controls';
import type { StandIn } from '../../host/switches';
import { steerServer } from '../../server/control';
import type { CourseOrder } from '../../server/course';

export function controls(standIn: StandIn): ControlGroup {
  const restarting = (label: string, course: CourseOrder): Control => ({
    kind: 'button',
    label,
    press: async () => {
      await steerServer({ course });
      standIn.restart();
    },
  });
  return {
    title: 'Course',
    controls: [
      {
        kind: 'button',
        label: 'Complete the lesson (seen on the way back to the map)',
        press: () => steerServer({ course: { complete: true } }),
      },
      restarting('Offer the next lesson', { offer: 'lesson' }),
      restarting('Offer the level test', { offer: 'level_test' }),
      restarting('Offer no lesson: level too high', { offer: 'level_overflow' }),
      restarting('A thousand nodes', { length: 'long' }),
      restarting('The usual course', { length: 'sample' }),
    ],
  };
}
