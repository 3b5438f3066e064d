/** What a tester can change about the pages behind the mine tab, and shortcuts to those that have no row. */

import type { ControlGroup } from '../../host/controls';
import type { StandIn } from '../../host/switches';
import { steerServer } from '../../server/control';

export const controls = (standIn: StandIn): ControlGroup => ({
  title: 'Mine tab',
  controls: [
    { kind: 'button', label: 'Open the purchase records', press: () => standIn.openRoute('//member_purchase_record') },
    { kind: 'button', label: 'Open the feedback form', press: () => standIn.openRoute('//feed_back') },
    { kind: 'button', label: 'Give a coupon', press: () => steerServer({ wallet: 'add_coupon' }) },
    { kind: 'button', label: 'No coupons or purchases', press: () => steerServer({ wallet: 'empty' }) },
  ],
});
