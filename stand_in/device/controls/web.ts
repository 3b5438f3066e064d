/** Opens the sample server's web pages. */
import type { Control, ControlGroup } from '../../host/controls';
import type { StandIn } from '../../host/switches';
import { IMMERSIVE, pageRoute, UNTRUSTED_BRIDGE_URL } from '../../server/addresses';

export function controls(standIn: StandIn): ControlGroup {
  const opening = (label: string, route: string): Control => ({
    kind: 'button',
    label,
    press: () => standIn.openRoute(route),
  });
  return {
    title: 'Web pages',
    controls: [
      opening('Every bridge method', pageRoute('bridge')),
      opening('The same on an untrusted host', `//webview?url=${UNTRUSTED_BRIDGE_URL}`),
      opening('A page that takes over back', pageRoute('own-back')),
      opening('A page that fails to load', '//webview?url=ftp://files.example/'),
      opening('The latest lesson report', pageRoute('report', IMMERSIVE)),
      opening('The latest test result', pageRoute('test-result', IMMERSIVE)),
      opening('The camp', pageRoute('camp')),
      opening('The study group', pageRoute('add-group')),
    ],
  };
}
