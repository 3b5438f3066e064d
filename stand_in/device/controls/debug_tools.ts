/** Ways into the developer tools, and the tester's end of the QA relay. */
import type { ControlGroup } from '../../host/controls';
import type { StandIn } from '../../host/switches';
import { steerServer } from '../../server/control';

export function controls(standIn: StandIn): ControlGroup {
  const relay = (send: string) => () => steerServer({ qaRelay: { send } });
  const start = () => {
    standIn.projectMode = true;
    standIn.restart();
  };
  return {
    title: 'Developer tools',
    controls: [
      { kind: 'button', label: 'Restart in project mode', press: start },
      { kind: 'button', label: 'Send 教研质检 a lesson id', press: relay('210200203') },
      { kind: 'button', label: 'Send it a knowledge point id', press: relay('1') },
    ],
  };
}
