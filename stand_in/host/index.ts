/**
 * An in-browser host. It implements every channel that the app uses, records every call, and lets a tester change the
 * device and inject faults through `window.standIn`.
 */

import { FILES_DATABASE } from '@/debug_tool/http_log/stored_file';
import type { LifecycleState } from '@/platform';
import { MissingHandlerError } from '@/platform';
import { PageHost } from '@/platform/link/page_host';
import { ACCOUNT_METHODS, accountChannel } from './channels/account';
import { Accounts } from './channels/accounts';
import { commonChannel } from './channels/common';
import { errorTraceChannel } from './channels/error_trace';
import { mirelChannel } from './channels/mirel';
import { monitorChannel } from './channels/monitor';
import { networkChannel } from './channels/network';
import { notificationChannel } from './channels/notification';
import { platformChannel } from './channels/platform';
import { preferencesChannel } from './channels/preferences';
import { projectModeChannel } from './channels/project_mode';
import { startRouter } from './channels/router';
import { shareChannel } from './channels/share';
import { tallyoChannel } from './channels/tallyo';
import { textToSpeechChannel } from './channels/text_to_speech';
import { VIDEO_PLAYER, videoPlayerChannel } from './channels/video_player';
import { imageChannel } from './channels/vl_image';
import { voiceChannel } from './channels/voice';
import { voiceTestChannel } from './channels/voice_test';
import { updateChannel } from './channels/vt_update';
import { LongConnection, WS_CHANNEL } from './channels/wschannel';
import { controlsOf } from './controls';
import { Faults, failing, late, silent } from './faults';
import { leaveApp, toBackground, toForeground } from './lifecycle';
import { LockScreen } from './lock_screen';
import { Overlay } from './overlay';
import { checkedPort } from './reference';
import { forgetStored, Stored } from './stored';
import { INITIAL_SWITCHES, type StandIn, type SwitchValues } from './switches';
import type { ChannelMethods, World } from './world';

/** Caps the call log; the oldest calls are dropped. */
const KEPT_CALLS = 20_000;

/** Call it before the app starts. Returns the handlers by channel. */
export function installStandInHost(): ReadonlyMap<string, ChannelMethods> {
  // One queue with two users: `createStandIn` adds faults to it, and the host takes them out as
  // calls arrive.
  const faults = new Faults();
  const { world, port } = createWorld(faults);
  // Shared by the `common`, `vl_network` and account channels, so a login through one is visible
  // to the others, for example in the account header of a request.
  const accounts = new Accounts(world.switches.owner);
  const account = accountChannel(world, accounts);
  const connection = new LongConnection(world);
  const lockScreen = new LockScreen(world);
  const channels: Record<string, ChannelMethods> = {
    common: commonChannel(world, accounts),
    error_trace: errorTraceChannel(world),
    mirel: mirelChannel(),
    monitor: monitorChannel(),
    notification: notificationChannel(world),
    platform: platformChannel(world),
    preferences: preferencesChannel(),
    project_mode: projectModeChannel(world),
    share: shareChannel(world),
    tallyo: tallyoChannel(),
    text_to_speech: textToSpeechChannel(world),
    vl_image: imageChannel(world),
    vl_network: networkChannel(world, accounts),
    voice: voiceChannel(lockScreen),
    voice_test_plugin: voiceTestChannel(world),
    vt_update: updateChannel(world),
    [ACCOUNT_METHODS]: account.methods,
    [VIDEO_PLAYER]: videoPlayerChannel(world),
    [WS_CHANNEL]: connection.methods,
  };
  // The host looks handlers up on each call, so filling the map after the host has been created is
  // enough.
  for (const [name, methods] of Object.entries(channels)) world.channels.set(name, methods);

  document.addEventListener('visibilitychange', () => (document.hidden ? toBackground : toForeground)(world));
  // Must be in place before the app connects. It is the checked port, so what passes through is
  // compared with the reference.
  globalThis.pageHostPort = port;
  window.standIn = createStandIn(world, faults, {
    connection,
    lockScreen,
    logIn: account.logIn,
    expireSession: account.expire,
  });
  // This is the live map, not a copy: channels added or removed later, such as those of web views,
  // show up in it.
  return world.channels;
}

function createWorld(faults: Faults) {
  const host = new PageHost((channel, method, args) => {
    // Recorded before faults and lookup, so failed, ignored and unknown calls are in the log too.
    world.calls.push({ channel, method, args });
    // Call 20,001 removes the oldest 10,000 at once. The array is cut in place because
    // `standIn.calls` refers to the same one.
    if (world.calls.length > KEPT_CALLS) world.calls.splice(0, KEPT_CALLS / 2);
    return faults.apply(channel, method, () => {
      // Looked up only when the answer is asked for, so a fault can also reply for a method that
      // has no handler.
      const answer = world.channels.get(channel)?.[method];
      if (!answer) throw new MissingHandlerError(channel, method);
      return answer(args);
    });
  }, inLaterTasks());

  const switchActions: [keyof SwitchValues, () => void][] = [];
  const waiting: [channel: string, action: () => void][] = [];
  host.onListen = (channel, listening) => {
    if (!listening) return;
    const ready = waiting.filter(([name]) => name === channel);
    // The ready actions leave the list before they run, so each runs once, even if one of them
    // registers a new wait. Those for other channels keep their order.
    waiting.splice(0, waiting.length, ...waiting.filter(([name]) => name !== channel));
    for (const [, action] of ready) action();
  };

  let lastTexture = 0;
  const world: World = {
    switches: createSwitches((name) => {
      // Runs after the new value has been set and stored, so an action can read it from
      // `world.switches`.
      for (const [changed, action] of switchActions) if (changed === name) action();
    }),
    app: host,
    channels: new Map(),
    overlay: new Overlay(),
    calls: [],
    mismatches: [],
    screen: { statusBarIcons: 'dark', orientation: 'all', awake: false },
    speech: [],
    lifecycle: 'resumed' as LifecycleState,
    onSwitch: (name, action) => void switchActions.push([name, action]),
    whenFollowed: (channel, action) => {
      // Runs the action at once if the app already listens to the channel, otherwise once, when it
      // next starts to listen.
      if (host.isFollowed(channel)) action();
      else waiting.push([channel, action]);
    },
    // Ids start at 1 and are not reused while this host lives, so a late event cannot reach a
    // newer texture.
    nextTextureId: () => ++lastTexture,
  };
  const port = checkedPort(host.port, (mismatch) => {
    console.error(`Not as documented in docs/native_host.md: ${mismatch}`);
    world.mismatches.push(mismatch);
  });
  return { world, port };
}

/** As with a native host, everything that the app does in response to one message is done before the next arrives. */
function inLaterTasks(): (deliver: () => void) => void {
  // Each message adds one entry and one timer, so a timer that fires always finds an entry.
  // Messages thus keep their order whichever timer fires first.
  const waiting: (() => void)[] = [];
  return (deliver) => {
    waiting.push(deliver);
    // A nested timer may fire after a later one, so each takes whatever is next in line.
    setTimeout(() => waiting.shift()!());
  };
}

/** Exposes the switches as plain properties that persist when set. */
function createSwitches(onChange: (name: keyof SwitchValues) => void): SwitchValues {
  // Holds only the switches that were set; the others take their initial values at each start.
  const stored = new Stored<Partial<SwitchValues>>('switches', {});
  return new Proxy(
    { ...INITIAL_SWITCHES, ...stored.value },
    {
      // Only assigning a switch gets here. Changing an object inside one, such as a field of
      // `settings`, neither saves nor notifies. Assigning an equal value does both.
      set(values, name: keyof SwitchValues, value) {
        Object.assign(values, { [name]: value });
        Object.assign(stored.value, { [name]: value });
        stored.save();
        onChange(name);
        // Returning false would make the assignment throw in module code.
        return true;
      },
    },
  );
}

function createStandIn(
  world: World,
  faults: Faults,
  {
    connection,
    lockScreen,
    logIn,
    expireSession,
  }: { connection: LongConnection; lockScreen: LockScreen; logIn: () => void; expireSession: () => void },
): StandIn {
  const restart = () => location.reload();
  const background = () => leaveApp(world, 'The app is in the background.');
  const actions: Omit<StandIn, keyof SwitchValues | 'controls' | 'lifecycle'> = {
    calls: world.calls,
    mismatches: world.mismatches,
    screen: world.screen,
    speech: world.speech,
    failNext: (channel, method, error) => faults.add(channel, method, failing(error)),
    delayNext: (channel, method, milliseconds) => faults.add(channel, method, late(milliseconds)),
    ignoreNext: (channel, method) => faults.add(channel, method, silent),
    // Never calls the real handler, so the call has no effect in the host. Of these four faults
    // only `late` lets the handler run.
    answerNext: (channel, method, reply) => faults.add(channel, method, () => reply),
    back: () => {
      // As on a phone, back leaves the app unless it has subscribed to the button.
      if (world.app.isFollowed('platform/back')) world.app.emit('platform/back', null);
      else background();
    },
    background,
    foreground: () => toForeground(world),
    push: (channels, messageId) => connection.push(channels, messageId),
    dropConnection: () => connection.drop(),
    restoreConnection: () => connection.restore(),
    openRoute: startRouter(world),
    lock: () => lockScreen.lock(),
    lockScreen: (button) => lockScreen.press(button),
    logIn,
    expireSession,
    restart,
    reset: (switches = {}) => {
      // Comes before the save below, or it would remove the switches that the next start is meant
      // to have.
      forgetStored();
      // The app's own files, which go with an uninstall.
      indexedDB.deleteDatabase(FILES_DATABASE);
      // Stored before the reload, because the next install reads them: `reset({ platform: 'ios'
      // })` starts as iOS with every other switch at its initial value.
      new Stored('switches', switches).save();
      restart();
    },
  };
  // Has no `set` trap, so an assignment passes to the proxy behind it, which stores the value and
  // runs the actions.
  const standIn = new Proxy(world.switches, {
    get: (switches, name) => {
      // Read from the world on every access, as the state changes over time and a copy would go
      // stale.
      if (name === 'lifecycle') return world.lifecycle;
      if (name === 'controls') return controls;
      return Reflect.get(name in actions ? actions : switches, name);
    },
  }) as StandIn;
  // The controls need `standIn`, and `standIn` returns the controls. The getter refers to this
  // constant, so `standIn.controls` must not be read until `controlsOf` has returned.
  const controls = controlsOf(standIn);
  return standIn;
}
