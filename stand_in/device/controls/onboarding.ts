/** Panel controls for onboarding, the learning plan and its reminders. */
import type { Control, ControlGroup } from '../../host/controls';
import type { StandIn } from '../../host/switches';
import { type Orders, steerServer } from '../../server/control';

export function controls(standIn: StandIn): ControlGroup {
  const opening = (label: string, route: string, orders: Orders = {}): Control => ({
    kind: 'button',
    label,
    press: async () => {
      await steerServer(orders);
      standIn.openRoute(route);
    },
  });
  const binding = (label: string, isBindWx: boolean): Control => ({
    kind: 'button',
    label,
    press: () => steerServer({ plan: { isBindWx } }),
  });
  return {
    title: 'Onboarding and plan',
    controls: [
      opening('Study group: in the app', '//join_wechat', { onboarding: { groupOnWeb: false } }),
      opening('Study group: on the web', '//join_wechat', { onboarding: { groupOnWeb: true } }),
      opening('Study group of year members', '//join_wechat?member_group=true'),
      opening('Plan guidance', '//plan_guide', { plan: { hasJustFinished: false } }),
      opening('Plan guidance with a new medal', '//plan_guide', { plan: { hasJustFinished: true } }),
      binding("Send the reminder's code in WeChat", true),
      binding('Unfollow the service account', false),
    ],
  };
}
