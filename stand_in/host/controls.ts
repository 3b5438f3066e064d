/** The switches as a list of controls for a panel. Each control reads its switch on every render. */
import { steerServer } from '../server/control';
import type { StandIn, SwitchValues } from './switches';

/**
 * Describes the tester's panel as plain data: titled groups of labelled controls whose functions
 * act on one shared `StandIn`. The `kind` decides which functions a control has, so code must
 * narrow on it before calling them. Values are read from the switches when asked for and not
 * stored in the control, which keeps the panel right when a switch changes elsewhere. Some
 * controls do more than set a switch: they restart or reset the app, or steer the server first and
 * go on once it has answered.
 */
export type Control = { label: string } & (
  | { kind: 'toggle'; isOn(): boolean; set(on: boolean): void }
  | { kind: 'choice'; options: readonly string[]; chosen(): string; choose(option: string): void }
  | { kind: 'text'; text(): string; set(text: string): void }
  | { kind: 'button'; press(): void }
  | { kind: 'note' }
);

export interface ControlGroup {
  title: string;
  controls: Control[];
}

/**
 * The switches whose values fit `T`: each key maps to itself or to `never`, and the final lookup
 * drops the `never` ones. `NamesOf<boolean>` thus includes `sound` but not `network`.
 */
type NamesOf<T> = { [K in keyof SwitchValues]: SwitchValues[K] extends T ? K : never }[keyof SwitchValues];

const NOTCH = { top: 44, bottom: 34, left: 0, right: 0 };
const NO_INSETS = { top: 0, bottom: 0, left: 0, right: 0 };
/** So that a new user's one-tap login creates an account. */
const UNREGISTERED_PHONE = '13900000100';
const NEWER_VERSION = { title: '发现新版本', content: '1. 学习地图更流畅\n2. 修复了一些问题', version: '2.0.0' };

/**
 * The helpers cover controls that only read and write one switch. Those that also restart, or that
 * derive their value from a switch, are written out in the list.
 */
export function controlsOf(standIn: StandIn): ControlGroup[] {
  const toggle = (label: string, name: NamesOf<boolean>): Control => ({
    kind: 'toggle',
    label,
    isOn: () => standIn[name],
    set: (on) => {
      standIn[name] = on;
    },
  });
  // `K` ties the options to the named switch, so a misspelt option doesn't compile.
  const choice = <K extends NamesOf<string>>(label: string, name: K, options: readonly SwitchValues[K][]): Control => ({
    kind: 'choice',
    label,
    options,
    chosen: () => standIn[name],
    choose: (option) => {
      // A control passes plain strings, so the compiler can't check this one; callers must pass
      // one of `options`.
      (standIn as SwitchValues)[name] = option as SwitchValues[K];
    },
  });
  // The names are listed because `NamesOf<string>` would also admit switches with a fixed set of
  // values, such as `network`.
  const text = (label: string, name: 'appVersion' | 'phone' | 'smsCode' | 'captcha' | 'serverHost'): Control => ({
    kind: 'text',
    label,
    text: () => standIn[name],
    set: (value) => {
      standIn[name] = value;
    },
  });
  const bringNews = async (channel: number) => {
    // The server has to create the notice first, because the push carries the message id from its
    // answer.
    const { messageId } = await steerServer({ notify: [channel] });
    standIn.push([channel], BigInt(messageId!));
  };
  const button = (label: string, press: () => void): Control => ({ kind: 'button', label, press });

  return [
    {
      title: 'Device',
      controls: [
        button('Back', () => standIn.back()),
        button('To the background', () => standIn.background()),
        button('Lock the screen', () => standIn.lock()),
        button('To the front', () => standIn.foreground()),
        choice('Network', 'network', ['wifi', 'mobile', 'none']),
        {
          kind: 'choice',
          label: 'System (restarts)',
          options: ['android', 'ios'],
          chosen: () => standIn.platform,
          choose: (option) => {
            // Set before the restart, so that the app comes up on the chosen system.
            standIn.platform = option as SwitchValues['platform'];
            standIn.restart();
          },
        },
        {
          kind: 'toggle',
          label: 'Notch',
          // Derived from the top inset alone: 44 reads as on, 0 as off.
          isOn: () => standIn.insets.top > 0,
          set: (on) => {
            standIn.insets = on ? NOTCH : NO_INSETS;
          },
        },
        toggle('Sound', 'sound'),
        {
          kind: 'choice',
          label: 'Owner (starts over)',
          options: ['learner', 'new user'],
          chosen: () => standIn.owner,
          choose: async (option) => {
            // Otherwise the server would resume from the progress of this device's previous new user.
            await steerServer({ reset: true });
            // For a learner this is `false`, and spreading that adds no property, so the reset
            // gets no phone number.
            const phone = option === 'new user' && { phone: UNREGISTERED_PHONE };
            // The platform is passed along to keep the chosen system across the reset; "A new
            // device" below passes nothing.
            standIn.reset({ platform: standIn.platform, owner: option as SwitchValues['owner'], ...phone });
          },
        },
        button('Restart', () => standIn.restart()),
        button('A new device', () => standIn.reset()),
      ],
    },
    {
      title: 'Permissions',
      controls: [
        choice('Microphone', 'microphone', ['granted', 'undecided', 'denied']),
        toggle('Notifications', 'notifications'),
        toggle('Camera', 'camera'),
        toggle('Photos', 'photos'),
        choice('Picture picker', 'picker', ['dialog', 'sample', 'cancels']),
      ],
    },
    {
      title: 'Account',
      controls: [
        toggle('WeChat installed', 'weChatInstalled'),
        toggle('Apple login', 'appleLogin'),
        choice('WeChat and Apple sign-in', 'thirdPartySignIn', ['grants', 'account_without_phone', 'refuses']),
        choice('One-tap login', 'oneTap', ['works', 'fails_once', 'fails']),
        choice('Carrier', 'carrier', ['mobile', 'unicom', 'telecom', 'none']),
        text('Own number', 'phone'),
        text('SMS code', 'smsCode'),
        text('Captcha', 'captcha'),
        button('Log in', () => standIn.logIn()),
        button('End the session', () => standIn.expireSession()),
      ],
    },
    {
      title: 'Speech and video',
      controls: [
        button('Next reading: good', () => standIn.speech.push([95])),
        button('Next reading: poor', () => standIn.speech.push([40])),
        button('Next reading: mixed', () => standIn.speech.push([95, 40, 75])),
        button('Next reading: no result', () => standIn.speech.push('empty')),
        button('Next reading: malformed', () => standIn.speech.push('malformed')),
        button('Next reading: fails', () => standIn.speech.push('error')),
        button('Next reading: late', () => standIn.speech.push('late')),
        button('Next reading: no answer', () => standIn.speech.push('never')),
        choice('Clips', 'video', [
          'plays',
          'buffers',
          'never_starts',
          'stalls',
          'breaks_off',
          'fails',
          'fails_with_cache',
        ]),
      ],
    },
    {
      title: 'Messages',
      controls: [
        ...[1, 2, 3, 4, 5].map((channel) => button(`News on channel ${channel}`, () => bringNews(channel))),
        button('Drop the connection', () => standIn.dropConnection()),
        button('Restore the connection', () => standIn.restoreConnection()),
        button('Open a page by notification', () => standIn.openRoute('//lesson_detail')),
      ],
    },
    {
      title: 'Developer build',
      controls: [
        toggle('Project mode', 'projectMode'),
        toggle('New-user mode', 'newUserMode'),
        text('Server', 'serverHost'),
        text('App version', 'appVersion'),
        {
          kind: 'text',
          label: 'Remote settings',
          text: () => JSON.stringify(standIn.settings),
          set: (value) => {
            // Invalid JSON throws before the assignment, so the earlier settings stay in place.
            standIn.settings = JSON.parse(value);
          },
        },
        {
          kind: 'choice',
          label: 'Newer version',
          options: ['none', 'offered', 'forced'],
          // No update reads as `none`; otherwise `forceUpdate` decides between the other two.
          chosen: () => (standIn.update ? (standIn.update.forceUpdate ? 'forced' : 'offered') : 'none'),
          choose: (option) => {
            // Choosing `offered` gives the version above with `forceUpdate: false`. The spread
            // makes a new object each time, so the shared constant stays unchanged.
            standIn.update = option === 'none' ? null : { ...NEWER_VERSION, forceUpdate: option === 'forced' };
          },
        },
      ],
    },
  ];
}
