/** Panel controls that call up the learn tab's pop-ups and notices. */
import type { ControlGroup } from '../../host/controls';
import type { StandIn } from '../../host/switches';
import { steerServer } from '../../server/control';
import type { HomeNoticeOrder } from '../../server/home_notices';
import { POP_UPS, type PopUpName } from '../../server/home_notices/pop_up_names';

export function controls(standIn: StandIn): ControlGroup {
  const restartWith = async (homeNotices: HomeNoticeOrder) => {
    await steerServer({ homeNotices });
    standIn.restart();
  };
  return {
    title: 'Pop-ups and notices (restart)',
    controls: [
      {
        kind: 'choice',
        label: 'Pop-up',
        options: ['', ...POP_UPS],
        chosen: () => '',
        choose: (name) => name && restartWith({ popUp: name as PopUpName }),
      },
      { kind: 'button', label: 'Top notice', press: () => restartWith({ topNotice: true }) },
      { kind: 'button', label: "Teacher's message", press: () => restartWith({ teacherMessage: true }) },
    ],
  };
}
