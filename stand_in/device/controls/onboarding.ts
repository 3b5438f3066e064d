/** Panel controls for onboarding, the learning plan and its reminders. */
import type { Control, ControlGroup } from '../../host/controls';
import type { StandIn } from '../../host/switches';
import { pageUrl } from '../../server/addresses';
import { type Orders, steerServer } from '../../server/control';
import type { OnboardingOrder } from '../../server/onboarding';

export function controls(standIn: StandIn): ControlGroup {
  const opening = (label: string, route: string, orders: Orders = {}): Control => ({
    kind: 'button',
    label,
    press: async () => {
      await steerServer(orders);
      standIn.openRoute(route);
    },
  });
  const campLogin = (label: string, groupRoute: OnboardingOrder['groupRoute']): Control => ({
    kind: 'button',
    label,
    press: async () => {
      await steerServer({ onboarding: { groupRoute } });
      standIn.expireSession();
      standIn.openRoute(`//join_camp?${new URLSearchParams({ camp_url: pageUrl('camp?new_landing=true') })}`);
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
      campLogin('Camp, logged out: back to the map after login', false),
      campLogin('Camp, logged out: on to the group after login', 'join_wechat?new_landing=true'),
      campLogin("Camp, logged out: on to the group's plain page", 'join_wechat'),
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
