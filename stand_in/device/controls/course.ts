/** Panel controls for the current user's course. */
import type { Control, ControlGroup } from '../../host/controls';
import type { StandIn } from '../../host/switches';
import { steerServer } from '../../server/control';
import type { CourseOrder } from '../../server/course';
import { HOME_OFFERS } from '../../server/course/offer_names';

export function controls(standIn: StandIn): ControlGroup {
  const restartWith = async (course: CourseOrder) => {
    await steerServer({ course });
    standIn.restart();
  };
  const restarting = (label: string, course: CourseOrder): Control => ({
    kind: 'button',
    label,
    press: () => restartWith(course),
  });
  return {
    title: 'Course',
    controls: [
      {
        kind: 'button',
        label: 'Complete the lesson (seen on the way back to the map)',
        press: () => steerServer({ course: { complete: true } }),
      },
      {
        kind: 'choice',
        label: 'Card under the map',
        options: ['', 'lesson', ...HOME_OFFERS],
        chosen: () => '',
        choose: (offer) => offer && restartWith({ offer: offer as CourseOrder['offer'] }),
      },
      restarting('A thousand nodes', { length: 'long' }),
      restarting('The usual course', { length: 'sample' }),
    ],
  };
}
