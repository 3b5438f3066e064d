/**
 * The tester's API for the stand-in host and its device: `window.standIn`. Properties persist across reloads; `reset()`
 * restores the defaults.
 */
import type { Connection, DevicePlatform, Insets, LifecycleState } from '@/platform';
import type { ControlGroup } from './controls';

export interface SwitchValues {
  /** Takes effect on the next restart. */
  platform: DevicePlatform;
  /** The user of a fresh device: 小明, logged in and midway through the course, or a first-time user. */
  owner: 'learner' | 'new user';
  projectMode: boolean;
  /** The API server selected in the developer tools; empty for the release server. */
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
  /** With 'account_without_phone', an identity that nobody has bound logs in to an account that has no number. */
  thirdPartySignIn: 'grants' | 'account_without_phone' | 'refuses';
  /** 'fails_once' fails every other attempt. */
  oneTap: 'works' | 'fails_once' | 'fails';
  /** The carrier of the device's number, for one-tap login. */
  carrier: 'mobile' | 'unicom' | 'telecom' | 'none';
  /** The device's own number. */
  phone: string;
  /** The code in every SMS. */
  smsCode: string;
  /** The captcha text required before an SMS code is sent; empty for no captcha. */
  captcha: string;
  /** Remote settings by key. */
  settings: Record<string, unknown>;
  /** The update notice, if the app is out of date. */
  update: { title: string; content: string; version: string; forceUpdate: boolean } | null;
  /**
   * How clips behave from the next play on. 'stalls' and 'breaks_off' play for two seconds first; 'fails_with_cache'
   * plays once the app retries without the cache.
   */
  video: 'plays' | 'buffers' | 'never_starts' | 'stalls' | 'breaks_off' | 'fails' | 'fails_with_cache';
  /** What the picker returns: a file from the browser's dialog, a generated sample image, or nothing. */
  picker: 'dialog' | 'sample' | 'cancels';
  /** Enables speech and tones. Without it, what is said appears as a caption. */
  sound: boolean;
}

/** One scripted speech result. Numbers are word scores in order; the last one repeats for the remaining words. */
export type SpeechResult = number[] | 'empty' | 'malformed' | 'late' | 'error' | 'never';

export interface HostCall {
  channel: string;
  method: string;
  args: any;
}

/** The screen settings that the app has requested. */
export interface ScreenState {
  statusBarIcons: 'light' | 'dark';
  orientation: 'portrait' | 'landscape' | 'all';
  awake: boolean;
}

export interface StandIn extends SwitchValues {
  /** Every call that the app made, oldest first. */
  readonly calls: HostCall[];
  /** The messages, in either direction, that are not as the channel reference says. */
  readonly mismatches: readonly string[];
  readonly screen: ScreenState;
  readonly lifecycle: LifecycleState;
  /** Queued speech results. Once it is empty, results are good. */
  readonly speech: SpeechResult[];

  /** The next call of this method fails with a `PlatformError` of this code. */
  failNext(channel: string, method: string, error?: { code?: string; message?: string; details?: unknown }): void;
  /** Delays the reply to the next call of this method. */
  delayNext(channel: string, method: string, milliseconds: number): void;
  /** The next call of this method never gets a reply. */
  ignoreNext(channel: string, method: string): void;
  /** The next call of this method gets this reply, valid or not. */
  answerNext(channel: string, method: string, reply: unknown): void;

  /** The device's back button or gesture. */
  back(): void;
  background(): void;
  foreground(): void;
  /** Sends a push message that announces updates on these notice channels. */
  push(noticeChannels: number[], messageId?: bigint): void;
  dropConnection(): void;
  restoreConnection(): void;
  /** Opens a page as a tapped notification does. */
  openRoute(url: string): void;
  /** Locks the screen; `foreground` unlocks it. */
  lock(): void;
  /** A button of the lock screen's player. */
  lockScreen(button: 'play' | 'pause' | 'previous' | 'next'): void;
  /** Logs in with the device's own number, as a login page would. */
  logIn(): void;
  /** Expires the session on the server; the app is notified by an event. */
  expireSession(): void;

  /** Reloads the page. */
  restart(): void;
  /** Resets accounts, preferences and all other switches to their first-launch state, and restarts the app. */
  reset(switches?: Partial<SwitchValues>): void;
  /** The same switches and actions, as controls for a panel. */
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
  thirdPartySignIn: 'grants',
  oneTap: 'works',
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
