/** Ways into deep places: the controls that the areas put in the device's panel, and a few more. */
import { createElement } from 'react';
import { SAMPLE_TEST_ID } from '@/debug_tool/test_page/samples';
import { navigatorKey } from '@/global';
import { RouterUtil } from '@/infra/router/router_util';
import { UpgradeResult } from '@/modules/upgrade/upgrade_result';
import type { Control, ControlGroup } from '../../stand_in/host/controls';
import type { StandIn, SwitchValues } from '../../stand_in/host/switches';
import { type Orders, steerServer } from '../../stand_in/server/control';
import { activityKinds } from '../../stand_in/server/lessons/kinds';
import type { Random } from './random';
import { pushPage, REQUIRED } from './screen';

export interface Shortcut {
  label: string;
  /** What the device needs, if an episode opens with this shortcut. */
  switches?: Partial<SwitchValues>;
  take?(): void;
}

/** The server's controls are left to `Faults`: its delays are real ones. */
const panel = import.meta.glob<(standIn: StandIn) => ControlGroup>(
  ['/stand_in/device/controls/*.ts', '!**/server.ts'],
  { eager: true, import: 'controls' },
);

const NEW_USER = { owner: 'new user', phone: '13900000100' } as const;
const UPDATE = { title: '发现新版本', content: '修复了一些问题', version: '2.0.0', forceUpdate: false };

function opening(route: string, orders: Orders = {}, label = route): Shortcut {
  return { label, take: () => void steerServer(orders).then(() => window.standIn.openRoute(route)) };
}

function loggedOut(route: string): Shortcut {
  const take = () => {
    window.standIn.expireSession();
    setTimeout(() => window.standIn.openRoute(route), 500);
  };
  return { label: `${route}, logged out`, take };
}

/** Episodes open with these in turn, so that a walk gets everywhere whatever its seed. */
export const OPENINGS: Shortcut[] = [
  { label: 'the map' },
  { label: 'a new user', switches: NEW_USER },
  { label: 'a new user without one-tap login', switches: { ...NEW_USER, carrier: 'none' } },
  { label: 'project mode', switches: { projectMode: true } },
  { label: 'a newer version', switches: { update: UPDATE } },
  ...activityKinds.map((jumpTo) => opening('//lesson_detail', { lessons: { jumpTo } }, `the lesson at ${jumpTo}`)),
  opening('//grading_test', { exam: { remainChance: 3 } }),
  opening('//exam_continue', { exam: { placementAt: 18 } }),
  opening('//upgrade_test_preview', { exam: { reach: 'level_test' } }),
  { label: 'a level-up result', take: () => pushPage(() => createElement(UpgradeResult, { testId: SAMPLE_TEST_ID })) },
  opening('//lesson_profile?lesson_id=210200201'),
  opening('//words_book_detail?word=jacket'),
  ...['skip_test', 'join_camp', 'join_wechat', 'make_plan', 'plan_guide', 'learn_reminder', 'attendance']
    .concat('words_book_list', 'words_book_example_more', 'mine_coupon', 'member_purchase_record', 'feed_back')
    .concat('study_partner', 'reset_password', 'main?tab=mine')
    .map((name) => opening(`//${name}`)),
  ...['sms_pass_login', 'sms_pass_login_b_test', 'quick_login', 'quick_login_b_test', 'find_password'].map((name) =>
    loggedOut(`//${name}`),
  ),
];

/** Opens a page in place of all others, as a web page can. It has to lead on by itself: iOS has no back key. */
export function openAlone(random: Random): string | undefined {
  const route = random.pick(REQUIRED.routes.filter((one) => one !== '//main'));
  const context = navigatorKey.currentState?.context;
  if (!context) return undefined;
  void RouterUtil().navigator(context, route, { navigatorType: 'pushAndRemoveUntil', predicate: () => false });
  return `open ${route} in place of all pages`;
}

/** A random button, choice or toggle of the panel. */
export function panelShortcut(random: Random): Required<Omit<Shortcut, 'switches'>> {
  const controls: Control[] = Object.values(panel).flatMap((group) => group(window.standIn).controls);
  return random.pick(
    controls.flatMap((control) => {
      const { label } = control;
      if (control.kind === 'button') return [{ label, take: control.press }];
      if (control.kind === 'toggle') return [{ label, take: () => control.set(!control.isOn()) }];
      if (control.kind !== 'choice') return [];
      return control.options.map((option) => ({ label: `${label}: ${option}`, take: () => control.choose(option) }));
    }),
  );
}
