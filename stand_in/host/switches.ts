/**
 * What a tester can change about the stand-in host and its device: `window.standIn`. Properties keep their value when
 * the page is loaded anew; `reset()` brings everything back to the beginning.
 */
import type { Connection, DevicePlatform, Insets, LifecycleState } from '@/platform';
import type { ControlGroup } from './controls';

export interface SwitchValues {
  /** Taken up when the app starts again. */
  platform: DevicePlatform;
  /** Who uses a new device: 小明, logged in and in the middle of the course, or somebody who has never seen the app. */
  owner: 'learner' | 'new user';
  projectMode: boolean;
  /** The API server that the developer tools picked; empty for the release server. */
  serverHost: string;
  newUserMode: boolean;
  appVersion: string;
  network: Connection;
  insets: Insets;
  microphone: 'granted' | 'undecided' | 'denied';
  notifications: boolean;
  camera: boolean;
  photos: boolean;
  weChatInstalled: boolean;
  appleLogin: boolean;
  /** Who carries the device's own number, for the login with one tap. */
  carrier: 'mobile' | 'unicom' | 'telecom' | 'none';
  /** The device's own number. */
  phone: string;
  /** What every text message says. */
  smsCode: string;
  /** The account service asks for this text before it sends an SMS code; empty for no such check. */
  captcha: string;
  /** Remote settings by key. */
  settings: Record<string, unknown>;
  /** The update notice; none means that the app is new. */
  update: { title: string; content: string; version: string; forceUpdate: boolean } | null;
  /** How clips behave from the next play on. 'fails_with_cache' plays once the app gives up the cache. */
  video: 'plays' | 'buffers' | 'never_starts' | 'fails' | 'fails_with_cache';
  /** What the picker gives: the browser's own file dialog, a drawn sample picture, or nothing. */
  picker: 'dialog' | 'sample' | 'cancels';
  /** Speaks and plays tones. */
  sound: boolean;
}

/** One speech evaluation to come. Numbers are the words' scores in order; the last one stands for the rest. */
export type SpeechResult = number[] | 'empty' | 'malformed' | 'late' | 'error' | 'never';

export interface HostCall {
  channel: string;
  method: string;
  args: any;
}

/** What the app asked of the device's screen. */
export interface ScreenState {
  statusBarIcons: 'light' | 'dark';
  orientation: 'portrait' | 'landscape' | 'all';
  awake: boolean;
}

export interface StandIn extends SwitchValues {
  /** Every call that the app made, oldest first. */
  readonly calls: HostCall[];
  readonly screen: ScreenState;
  readonly lifecycle: LifecycleState;
  /** The next evaluations, in order. After them learners speak well. */
  readonly speech: SpeechResult[];

  /** The next call of this method fails with a `PlatformError` of this code. */
  failNext(channel: string, method: string, error?: { code?: string; message?: string; details?: unknown }): void;
  /** The next call of this method is answered this much later. */
  delayNext(channel: string, method: string, milliseconds: number): void;
  /** The next call of this method is never answered. */
  ignoreNext(channel: string, method: string): void;
  /** The next call of this method gets this reply, right or wrong. */
  answerNext(channel: string, method: string, reply: unknown): void;

  /** The device's back button or gesture. */
  back(): void;
  background(): void;
  foreground(): void;
  /** Sends a message over the long connection: "there is news on these notice channels". */
  push(noticeChannels: number[], messageId?: bigint): void;
  dropConnection(): void;
  restoreConnection(): void;
  /** Opens a page as a tapped notification does. */
  openRoute(url: string): void;
  /** A button of the lock screen's player. */
  lockScreen(button: 'play' | 'pause' | 'previous' | 'next'): void;
  /** Logs in who has the device's own number, as a login page does. */
  logIn(): void;
  /** Ends the login on the server's side: the app learns of it with an event. */
  expireSession(): void;

  /** Loads the page anew. */
  restart(): void;
  /** A new device: accounts, preferences and all other switches as at the very first start. Restarts the app. */
  reset(switches?: Partial<SwitchValues>): void;
  /** The same for a panel of plain controls. */
  readonly controls: ControlGroup[];
}

export const INITIAL_SWITCHES: SwitchValues = {
  platform: 'android',
  owner: 'learner',
  projectMode: false,
  serverHost: '',
  newUserMode: false,
  appVersion: '1.9.0',
  network: 'wifi',
  insets: { top: 44, bottom: 34, left: 0, right: 0 },
  microphone: 'granted',
  notifications: true,
  camera: true,
  photos: true,
  weChatInstalled: true,
  appleLogin: true,
  carrier: 'mobile',
  phone: '13800000001',
  smsCode: '123456',
  captcha: '',
  settings: {},
  update: null,
  video: 'plays',
  picker: 'dialog',
  sound: true,
};

declare global {
  interface Window {
    standIn: StandIn;
  }
}
