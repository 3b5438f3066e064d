/*
 * Drives the in-browser host through the same platform API that the app uses, and changes the
 * simulated device through `window.standIn`. Before each test the stored data is cleared and a new
 * host is installed and connected, so logins, switches and queued faults do not carry over. Calls
 * and events cross between app and host in later tasks, so a test must wait for a reply, poll, or
 * settle before it checks an effect. The player tests that measure time switch to a fake clock,
 * which also holds back the host's messages.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { parseExactJsonObject } from '@/packages/vt_value';
import {
  connectHost,
  EventChannel,
  imagePicker,
  lifecycle,
  MethodChannel,
  MissingHandlerError,
  Preferences,
  platformViews,
  saveTemporaryFile,
  systemBack,
  textures,
} from '@/platform';
import { installStandInHost } from '.';
import { Overlay } from './overlay';
import { appCalls } from './reference';
import { forgetStored } from './stored';

/**
 * These channel objects outlive the hosts: each test installs a new one, and the same objects then
 * reach it by channel name.
 */
const account = new MethodChannel('plugins.vantoria.io/account_method');
const speech = new MethodChannel('voice_test_plugin');
const player = new MethodChannel('plugins.vantoria.io/videoPlayer');
const network = new MethodChannel('vl_network');

/** Simulates a page reload for the app and its host. */
async function restart(): Promise<void> {
  // The app's side forgets what it holds in memory, as a reload would make it do. Otherwise a
  // later `Preferences.open()` could answer from memory and prove nothing about storage.
  Preferences.forget();
  // Installing replaces both `pageHostPort` and `window.standIn`, so it has to come before
  // connecting and before any switch is set.
  installStandInHost();
  // Tests run silent unless they turn sound on themselves. The switch is set on the new `standIn`,
  // and being a switch it is also stored.
  window.standIn.sound = false;
  await connectHost();
}

beforeEach(async () => {
  // Clearing comes first because installing reads the stored switches. In the other order, one
  // test's platform or network would leak into the next.
  forgetStored();
  await restart();
});
afterEach(() => {
  // Runs after a failed test too. With fake timers left on, the next `restart` would wait forever,
  // because the host delivers its messages through `setTimeout`.
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * Returns a live array that keeps growing. Errors land in the same array as events, in order of
 * arrival, so a test can match an error by its `code` among the events.
 */
function collect(channel: string): any[] {
  const events: any[] = [];
  new EventChannel(channel).listen(
    (event) => events.push(event),
    (error) => events.push(error),
  );
  return events;
}

/**
 * Gives messages in both directions time to arrive, as each is delivered in a task of its own. It
 * needs the real clock: under fake timers it resolves only when the test advances them.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve, 20));

describe('the device', () => {
  test('persists switches and preferences across a restart, until reset', async () => {
    window.standIn.platform = 'ios';
    window.standIn.settings = { feature_gating: { oral_sorvex: 0 } };
    // Doubles of this size are 1024 apart, so the value would change if any step between the app
    // and storage turned the bigint into a number.
    await (await Preferences.open()).setInt('wsMsgId', 7251234567890123456n);
    await restart();
    expect(window.standIn.platform).toBe('ios');
    // The handler returns the entry as JSON text, not as an object, hence the comparison with a
    // string.
    const setting = await new MethodChannel('common').invoke('getAppSettingItemByKey', { key: 'feature_gating' });
    expect(setting).toBe('{"oral_sorvex":0}');
    const preferences = await Preferences.open();
    expect(preferences.getInt('wsMsgId')).toBe(7251234567890123456n);

    // Repeats what a reset does: storage is cleared while the old host still runs. A preference
    // saved after that must not survive into the next start.
    forgetStored();
    await preferences.setBool('saved while the page closes', true);
    await restart();
    // The platform is back at its initial value because the stored `ios` is gone.
    expect(window.standIn.platform).toBe('android');
    const fresh = await Preferences.open();
    expect([fresh.get('wsMsgId'), fresh.get('saved while the page closes')]).toEqual([undefined, undefined]);
  });

  test('goes to the background and back; sends the back button to an app that subscribed', async () => {
    const states: string[] = [];
    lifecycle.listen((state) => states.push(state));
    const handled = vi.fn();
    const back = systemBack.listen(handled);
    // The host learns of the subscription in a later task. Without this wait `back()` would find
    // no subscriber and send the app to the background.
    await settle();
    window.standIn.back();
    await settle();
    expect(handled).toHaveBeenCalledOnce();
    back.cancel();
    // Cancelling has to reach the host as well, or the second `back()` would still go to the
    // cancelled listener.
    await settle();
    window.standIn.back();
    window.standIn.foreground();
    await settle();
    // Four states, all from the second press and the return. The first press added none, since the
    // app handled it.
    expect(states).toEqual(['inactive', 'paused', 'inactive', 'resumed']);
  });

  test('stays in the background when a prompt closes there', async () => {
    const states: string[] = [];
    lifecycle.listen((state) => states.push(state));
    window.standIn.microphone = 'undecided';
    expect(await speech.invoke('reqRecordPermission')).toBe(true);
    window.standIn.background();
    // Leaves time for a resume caused by the closing prompt. It would show up as an extra state
    // after `paused`.
    await new Promise((resolve) => setTimeout(resolve, 200));
    expect(states).toEqual(['inactive', 'paused']);
  });

  test('a fault only affects the next call of its method', async () => {
    const common = new MethodChannel('common');
    // Faults for one method queue up in the order they were added, and each is removed when used.
    // The three calls of `getVersion` below therefore meet the error, then 7, then the real
    // handler.
    window.standIn.failNext('common', 'getVersion', { code: 'busy' });
    window.standIn.answerNext('common', 'getVersion', 7);
    window.standIn.ignoreNext('common', 'getUserAgent');
    // Not awaited, since an ignored call never settles. The calls after it still get their
    // replies, so one silent call does not block the channel.
    void common.invoke('getUserAgent');
    await expect(common.invoke('getVersion')).rejects.toMatchObject({ code: 'busy' });
    expect(await common.invoke('getVersion')).toBe(7);
    expect(await common.invoke('getVersion')).toBe('1.9.0');
    await expect(common.invoke('getNothing')).rejects.toBeInstanceOf(MissingHandlerError);
    // The host logs a call before it looks for a fault or a handler, so even the method without a
    // handler is on record.
    expect(window.standIn.calls.slice(-2).map(({ method }) => method)).toEqual(['getVersion', 'getNothing']);
  });

  test('a picked image keeps its aspect ratio within the limits and uploads as a file', async () => {
    window.standIn.picker = 'sample';
    // The width is the tighter limit. The square result of 400 by 400 shows that the height
    // follows the width and is not stretched to 1334.
    const picked = await imagePicker.pick({ source: 'gallery', maxWidth: 400, maxHeight: 1334 });
    // The returned path has two uses: the page can fetch it, and the text after its last dot is
    // the file extension.
    const picture = await createImageBitmap(await (await fetch(picked!.path)).blob());
    expect([picture.width, picture.height, picked!.path.split('.').pop()]).toEqual([400, 400, 'png']);
    window.standIn.photos = false;
    await expect(imagePicker.pick({ source: 'gallery' })).rejects.toMatchObject({ code: 'photo_access_denied' });
  });
});

describe('the account service', () => {
  const logIn = (SMSCode = '123456') =>
    account.invoke<any>('loginWithPhoneAndSMSCode', { phone: '+8613900000009', SMSCode });

  test('a login creates the account, emits an event and persists', async () => {
    const events = collect('plugins.vantoria.io/account_event');
    // A wrong code rejects with an error code. The event list at the end has a single entry, so
    // this attempt emitted nothing.
    await expect(logIn('000000')).rejects.toMatchObject({ code: '1202' });
    const reply = await logIn();
    expect(reply).toMatchObject({ success: true, status: true, mobile: '13900000009', newUser: true, connects: [] });
    // Above 2^53 a double can no longer hold every integer, so the app must carry such ids as
    // bigints.
    expect(reply.userID).toBeGreaterThan(2n ** 53n);
    expect(reply).not.toHaveProperty('password');
    await restart();
    expect(await account.invoke('getUserProfile')).toMatchObject({ status: true, userID: reply.userID });
    // `toMatchObject` also compares the length of an array, so this fails on a second event as
    // well as on a wrong one.
    expect(events).toMatchObject([{ type: 1, statusReason: 3, status: true, userID: reply.userID }]);
  });

  test('an expired session logs out with an event', async () => {
    await logIn();
    // Listening starts after the login, which keeps the login's own event out of the list. The
    // wait that follows lets the subscription reach the host before the session expires.
    const events = collect('plugins.vantoria.io/account_event');
    await settle();
    window.standIn.expireSession();
    await settle();
    expect(events).toMatchObject([{ type: 1, statusReason: 9, status: false }]);
    await expect(account.invoke('renewAccountSession')).rejects.toMatchObject({ code: 'session_expired' });
  });

  test('WeChat: unknown at first, bound on registration, rejected for a second account', async () => {
    // An unknown WeChat user gets a `profileKey` instead of a login. Passing that key along with
    // the phone login is what binds the two.
    const { profileKey } = await account.invoke<any>('wechatLoginOnly');
    expect(profileKey).toBeTruthy();
    const phone = { phone: '+8613900000009', SMSCode: '123456', profileKey };
    expect(await account.invoke('wechatLoginWithPhone', phone)).toEqual({ success: true });
    await account.invoke('logout', { scene: 0 });
    // The same call as at the start now logs in directly and returns no key, because the binding
    // outlived the logout.
    expect(await account.invoke('wechatLoginOnly')).toEqual({ success: true });
    expect(await account.invoke('getUserProfile')).toMatchObject({ connects: [{ platform: 'weixin' }] });
    // Logs in to a different account, to which the already bound WeChat user cannot be bound. The
    // refusal is an ordinary reply with `success: false`, not a rejection.
    await account.invoke('oneKeyLogin');
    expect(await account.invoke('wechatBinding')).toEqual({ success: false, errorCode: 1030 });
  });

  test('a taken number causes a conflict, and only its ticket can cancel an account', async () => {
    await logIn();
    const taken = { phone: '+8613800000002', SMSCode: '123456' };
    const request = { ...taken, codeType: 8, bind: false };
    // The same number is refused for one `codeType` and accepted for the other, so the check
    // depends on the purpose of the code and not on the number alone.
    await expect(account.invoke('sendSMSCode', request)).rejects.toMatchObject({ code: '1057' });
    expect(await account.invoke('sendSMSCode', { ...request, codeType: 26 })).toMatchObject({ success: true });
    expect(await account.invoke('phoneChange', taken)).toEqual({ success: false, errorCode: 1041 });
    // The reply is JSON text. Plain `JSON.parse` would round an id above 2^53, and the `uid` sent
    // back would then name no account.
    const { data } = parseExactJsonObject(await account.invoke('getUserWorth', taken))!;
    const cancel = {
      mobile: data.conflict_user.mobile,
      uid: String(data.conflict_user.app_user_id),
      ticket: data.ticket,
    };
    // The refused attempt comes first, so the success after it also shows that a refusal leaves
    // the conflict and its ticket in place.
    expect(await account.invoke('quickCancel', { ...cancel, ticket: '' })).toBe('{"message":"error"}');
    expect(await account.invoke('quickCancel', cancel)).toBe('{"message":"success"}');
    // Cancelling the other account hands its number to the one that is logged in.
    expect(await account.invoke('getUserProfile')).toMatchObject({ mobile: '13800000002' });
  });
});

describe('the speech engine', () => {
  const request = { refText: "I'm fine, thanks!", engineType: 1, coreType: 0, recordDuration: 40000 };
  // The promise stays open for as long as the recording runs, so a test must call `stop` before it
  // awaits the result. Request and result both travel as JSON text.
  const start = () => speech.invoke<string>('start', { request: JSON.stringify(request) });

  test('scores words by their position in the text, once the recording has ended', async () => {
    // Two scores for three words: the last score is reused for the rest, giving 90, 40, 40.
    window.standIn.speech.push([90, 40]);
    const result = start();
    // `settle` resolves to undefined after 20 ms. Any other value would mean that the engine
    // answered while still recording.
    const early = await Promise.race([result, settle()]);
    expect(early).toBeUndefined();
    await speech.invoke('stop');
    const { words, engineName, rawJsonText } = JSON.parse(await result);
    expect(engineName).toBe('sorvex');
    expect(words.map((word: any) => [word.refWord, word.startIndex, word.endIndex, word.score])).toEqual([
      ["I'm", 0, 2, 90],
      ['fine', 4, 7, 40],
      ['thanks', 10, 15, 40],
    ]);
    // The overall score is the rounded mean: (90 + 40 + 40) / 3 = 56.67, so 57. It sits in a JSON
    // string within the JSON result, hence the second parse.
    expect(JSON.parse(rawJsonText).overall).toBe(57);
  });

  test('start fails without microphone permission', async () => {
    window.standIn.microphone = 'denied';
    expect(await speech.invoke('hasAudioPermission')).toBe(0);
    await expect(start()).rejects.toMatchObject({ code: 'no_permission' });
  });
});

describe('players', () => {
  async function openClip(duration: number) {
    // Stubbed before `create`, because loading starts without waiting for `play`. The response
    // describes the clip, so no real media is needed.
    vi.stubGlobal('fetch', async () => Response.json({ duration, width: 720, height: 1280 }));
    const { textureId } = await player.invoke<any>('create', { type: 'videoId', videoId: 'hello' });
    // Each player has an event channel of its own, named after its texture id, so listening is
    // possible only after `create` has replied.
    const events = collect(`plugins.vantoria.io/videoPlayer/videoEvents${textureId}`);
    await vi.waitFor(() => expect(events[0]).toMatchObject({ event: 'initialized', duration }));
    // Empties the array in place, because the listener keeps pushing into this same one. Tests
    // then see only what follows the load.
    events.length = 0;
    return { textureId, events };
  }

  /** Calls the player on the fake clock, which also holds the host's reply. */
  async function call(method: string, args: object): Promise<unknown> {
    // The reply must not be awaited before the clock is advanced, or the test would hang.
    // Advancing by 0 runs the timers that are due without adding to the playing time.
    const reply = player.invoke(method, args);
    await vi.advanceTimersByTimeAsync(0);
    return reply;
  }

  test('follow the clock: position, speed, loop, end', async () => {
    const { textureId, events } = await openClip(3000);
    const place = document.createElement('div');
    textures.mount(textureId, place);
    expect(place.childElementCount).toBe(1);
    // The fake clock takes over after loading and before `play`, so the whole playing time is
    // measured on it.
    vi.useFakeTimers();
    await call('play', { textureId });
    await vi.advanceTimersByTimeAsync(1000);
    expect(await call('position', { textureId })).toBe(1000);
    await call('setSpeed', { textureId, speed: 2 });
    await call('setLooping', { textureId, looping: true });
    // At double speed 1500 ms cover 3000 ms of the clip, exactly one round: 1000 + 3000 = 4000,
    // which wraps to 1000.
    await vi.advanceTimersByTimeAsync(1500);
    expect(await call('position', { textureId })).toBe(1000);
    await call('setLooping', { textureId, looping: false });
    // The remaining 2000 ms of the clip take 1000 ms at double speed; the extra 10 ms carry it
    // past the end. Without looping it stops and goes back to 0.
    await vi.advanceTimersByTimeAsync(1010);
    expect(events).toMatchObject([
      { event: 'playbackState', state: 'playing' },
      { event: 'completed', isLoop: true },
      { event: 'completed', isLoop: false },
      { event: 'playbackState', state: 'stopped' },
    ]);
    expect(await call('position', { textureId })).toBe(0);
  });

  test('a clip paused before it loads does not start', async () => {
    // Holds the response back for 20 ms, so that both `play` and `pause` reach the host while the
    // clip is still loading.
    vi.stubGlobal('fetch', async () => {
      await settle();
      return Response.json({ duration: 1000 });
    });
    const { textureId } = await player.invoke<any>('create', { type: 'videoId', videoId: 'hello' });
    const events = collect(`plugins.vantoria.io/videoPlayer/videoEvents${textureId}`);
    // Awaited only after `pause` has been sent, since its reply may take as long as the load.
    const playing = player.invoke('play', { textureId });
    await player.invoke('pause', { textureId });
    await playing;
    await settle();
    expect(events.filter(({ event }) => event === 'playbackState')).toEqual([
      { event: 'playbackState', state: 'paused' },
    ]);
  });

  test.each([
    { type: 'videoId', videoId: 'unknown' },
    { type: 'asset', asset: 'assets/audio/missing.mp3' },
    { type: 'file', uri: 'clip:99.wav' },
  ])('a $type that does not exist fails, also when played again', async (source) => {
    vi.stubGlobal('fetch', async () => new Response('', { status: 404 }));
    const { textureId } = await player.invoke<any>('create', source);
    const events = collect(`plugins.vantoria.io/videoPlayer/videoEvents${textureId}`);
    // This first error comes from loading in `create`, before anything is played.
    await vi.waitFor(() => expect(events).toHaveLength(1));
    // Playing tries to load again and reports a second error. The call itself resolves; the
    // failure arrives only on the event channel.
    await player.invoke('play', { textureId });
    await vi.waitFor(() => expect(events).toMatchObject([{ code: '-1' }, { code: '-1' }]));
  });

  test('a clip that breaks off loads again and plays on from there', async () => {
    const { textureId, events } = await openClip(9000);
    vi.useFakeTimers();
    // Set after the clip has loaded, so the break happens during playback and not on opening.
    window.standIn.video = 'breaks_off';
    await call('play', { textureId });
    await vi.advanceTimersByTimeAsync(5000);
    expect(events).toMatchObject([{ state: 'playing' }, { code: '-1' }]);
    window.standIn.video = 'plays';
    await call('play', { textureId });
    await vi.advanceTimersByTimeAsync(1000);
    expect(events.slice(2)).toMatchObject([
      { event: 'initialized', duration: 9000 },
      { event: 'bufferingUpdate' },
      { state: 'playing' },
    ]);
    // Only 1000 ms have passed since the second `play`, so 3000 means that it resumed at 2000,
    // where it broke off. A restart would give 1000.
    expect(await call('position', { textureId })).toBe(3000);
  });

  describe('speech', () => {
    async function playLine(text: string) {
      // The single line spans the whole minute, so it is still being spoken when the test pauses
      // or disposes of the player.
      vi.stubGlobal('fetch', async () => Response.json({ duration: 60_000, lines: [{ start: 0, end: 60_000, text }] }));
      const { textureId } = await player.invoke<any>('create', { type: 'videoId', videoId: text });
      await player.invoke('play', { textureId });
      return textureId;
    }

    test('pausing one player does not silence another', async () => {
      const queue: string[] = [];
      vi.stubGlobal('speechSynthesis', {
        getVoices: () => [{ lang: 'en-GB' }],
        speak: ({ text }: SpeechSynthesisUtterance) => queue.push(text),
        // As in a browser, `cancel` empties the one queue that all players share. A pause that
        // merely cancelled would leave nothing, and the check for `two` would fail.
        cancel: () => queue.splice(0),
      });
      window.standIn.sound = true;
      const [first, second] = [await playLine('one'), await playLine('two')];
      await player.invoke('pause', { textureId: first });
      expect(queue).toEqual(['two']);
      await player.invoke('dispose', { textureId: second });
      expect(queue).toEqual([]);
    });

    test('appears as a caption where the browser has no voice', async () => {
      vi.stubGlobal('speechSynthesis', { getVoices: () => [] });
      // Spies on the prototype because the host created its overlay in `beforeEach`, before the
      // spy existed.
      const caption = vi.spyOn(Overlay.prototype, 'caption');
      window.standIn.sound = true;
      await player.invoke('dispose', { textureId: await playLine('How much is it?') });
      expect(caption).toHaveBeenCalledExactlyOnceWith('How much is it?', expect.any(Number));
    });
  });

  test('a clip that fails with the cache plays without it', async () => {
    const { textureId, events } = await openClip(1000);
    window.standIn.video = 'fails_with_cache';
    await player.invoke('play', { textureId });
    await player.invoke('setNoCache', { textureId });
    await player.invoke('play', { textureId });
    await settle();
    // The first event is the error from the failed attempt, and the last shows the clip playing
    // once `setNoCache` has been called.
    expect([events[0], events.at(-1)]).toMatchObject([{ details: { useCache: false } }, { state: 'playing' }]);
    // This clip runs on the real clock, so it is disposed of here instead of playing on into the
    // next test.
    await player.invoke('dispose', { textureId });
  });
});

describe('the network', () => {
  test("requests go to the page's server, to the app's own hosts with the account header; offline they return status 0", async () => {
    // Builds a new response for each call, since a response body can be read only once.
    const server = vi.fn(async (_url: string, _request: RequestInit) => new Response(new Uint8Array([8, 0])));
    vi.stubGlobal('fetch', server);
    await account.invoke('oneKeyLogin');
    const request = {
      method: 'POST',
      url: 'https://api.quorvel.example/ryn/app/v1/home?a=1',
      body: new Uint8Array([1]),
    };
    expect(await network.invoke('send', request)).toMatchObject({ status_code: 200, body: new Uint8Array([8, 0]) });
    const [url, sent] = server.mock.calls[0];
    // Only the origin is replaced; the path and the query stay as the app sent them.
    expect(url).toBe(`${location.origin}/ryn/app/v1/home?a=1`);
    // The header holds percent-encoded JSON. The id is in quotes there, as a string, which keeps
    // all its digits.
    expect(decodeURIComponent((sent.headers as Headers).get('x-account')!)).toContain('"id":"7251234567890123456"');
    await network.invoke('send', { ...request, url: 'https://elsewhere.example/ryn/app/v1/home' });
    expect((server.mock.calls[1][1].headers as Headers).has('x-account')).toBe(false);
    window.standIn.network = 'none';
    // Being offline is reported as a normal reply with status 0, so the app must check the status
    // and not wait for a rejection.
    expect(await network.invoke('send', request)).toMatchObject({ status_code: 0 });
  });

  test('an upload sends the file behind a path', async () => {
    const path = await saveTemporaryFile('share.png', new Uint8Array([1, 2, 3]));
    // Kept from before the stub, because the host reads the file through `fetch` too. Calling
    // `fetch` inside the stub would call the stub itself.
    const browserFetch = fetch;
    let upload: FormData | undefined;
    vi.stubGlobal('fetch', async (url: string, request?: RequestInit) => {
      if (url.startsWith('blob:')) return browserFetch(url);
      upload = request!.body as FormData;
      return new Response();
    });
    await network.invoke('postMultiPart', {
      url: 'https://api.quorvel.example/upload',
      queryMap: null,
      headers: { 'Content-Type': null },
      stringParts: [],
      binaryParts: [],
      fileParts: [{ key: 'upfile', fileName: 'share.png', data: path, mimeType: 'image/png', type: 'file' }],
      timeout: null,
    });
    const file = upload!.get('upfile') as File;
    // A size of 3 shows that the bytes behind the path were sent, not the text of the path.
    expect([file.name, file.size, file.type]).toEqual(['share.png', 3, 'image/png']);
  });

  test('the push connection follows the network state and delivers messages', async () => {
    const events = collect('plugins.vantoria.io/wschannel.event');
    const connection = new MethodChannel('plugins.vantoria.io/wschannel');
    // Needs no wait: messages arrive in the order they were sent, so the host is configured before
    // it handles `connect`.
    void connection.invoke('configure', { configuration_struct: { urls: ['wss://ws.quorvel.example/ws/v2'] } });
    await connection.invoke('connect');
    window.standIn.push([1, 4]);
    window.standIn.network = 'none';
    window.standIn.network = 'wifi';
    await settle();
    // State changes carry a `connection_status` and messages a `payload` of bytes. Mapping both
    // into one list also checks their order relative to each other.
    const statuses = events.map(({ value }) => value.connection_status ?? new TextDecoder().decode(value.payload));
    // Connecting reports 1 and 4, then the pushed message arrives. Losing the network reports 2,
    // and its return reconnects by itself with 1 and 4.
    expect(statuses).toEqual([1, 4, '{"type":1,"content":"[1,4]"}', 2, 1, 4]);
  });
});

describe('a web view', () => {
  async function openPage(initialUrl: string, lastCall = 'onPageFinished') {
    const viewId = await platformViews.create('plugins.vantoria.io/webview', { initialUrl });
    const channel = new MethodChannel(`plugins.vantoria.io/webview_${viewId}`);
    const calls: [string, any][] = [];
    // Set before mounting, because a frame loads only once it is in the document. A later handler
    // could miss `onPageStarted`.
    channel.setHandler((method, args) => void calls.push([method, args]));
    textures.mount(viewId, document.body);
    await expect.poll(() => calls.at(-1)?.[0]).toBe(lastCall);
    const run = (script: string) => channel.invoke('evaluateJavascript', script);
    return { calls, run, close: () => platformViews.dispose(viewId) };
  }

  test('exchanges messages with its page, which cannot navigate the frames above it', async () => {
    const url = 'https://www.quorvel.example/m/user-protocol?a=1';
    const { calls, run, close } = await openPage(url);
    expect(calls.at(-1)).toEqual(['onPageFinished', { url }]);
    // The page's message reaches the app before the reply to this script does, so the next check
    // needs no wait.
    await run(`callMethodParams.postMessage('hello')`);
    expect(calls.at(-1)).toEqual(['javascriptChannelMessage', { channel: 'callMethodParams', message: 'hello' }]);
    // The script's last value becomes the reply, here the name of the error that the browser
    // throws.
    expect(await run(`try { top.location.hash = 'taken' } catch (error) { error.name }`)).toBe('SecurityError');
    await close();
    expect(document.querySelector('body > iframe')).toBeNull();
    await expect(run('1')).rejects.toBeInstanceOf(MissingHandlerError);
  });

  test('believes neither the URL that a foreign page claims nor messages from another origin', async () => {
    const { calls, run, close } = await openPage('https://www.quorvel.example/m/user-protocol');
    // Uses the frame's real window as the source, so the origin is the only thing that tells these
    // messages from genuine ones.
    const source = document.querySelector<HTMLIFrameElement>('body > iframe')!.contentWindow;
    const origin = 'https://foreign.test';
    const post = (data: object) => dispatchEvent(new MessageEvent('message', { source, origin, data }));
    calls.length = 0;
    post({ webView: 'message', channel: 'callMethodParams', message: 'hello' });
    post({ webView: 'started', url: 'https://www.quorvel.example/m/bridge' });
    // The messages were posted in order, so once the second has been reported, the first must have
    // been dropped. The app is told the real origin, not the URL that the page claimed.
    await expect.poll(() => calls).toEqual([['onPageStarted', { url: origin }]]);
    await close();
    await expect(run('1')).rejects.toThrow();
  });

  test("reports a page's HTTP error as a load error", async () => {
    const url = 'https://www.quorvel.example/m/no-such-page';
    const { calls, close } = await openPage(url);
    // The error comes between start and finish, so an app cannot take `onPageFinished` as a sign
    // of success.
    expect(calls).toEqual([
      ['onPageStarted', { url }],
      ['onPageReceivedError', { errorCode: 404, description: 'HTTP 404', url }],
      ['onPageFinished', { url }],
    ]);
    await close();
  });

  test.each(['javascript:top.hacked=1', 'data:text/html,a', '/m/camp', ''])('fails to load "%s"', async (url) => {
    const { close } = await openPage(url, 'onPageReceivedError');
    // Without a `src` the URL never reached the frame. A `javascript:` URL must not, because it
    // would run as a script.
    expect(document.querySelector('body > iframe')!.hasAttribute('src')).toBe(false);
    await close();
  });
});

test('the host has a handler for each documented method, and no others', async () => {
  // Installs over the host from `beforeEach` to get hold of the handler map, so it has to be
  // connected anew.
  const channels = installStandInHost();
  await connectHost();
  // A web view's channel exists only while the view is open. One is opened so that its methods are
  // in the map, which is read before `dispose`.
  const viewId = await platformViews.create('plugins.vantoria.io/webview', { initialUrl: 'about:blank' });
  // Turns the number at the end of a channel name into `ID`, the form used in the reference:
  // `webview_3` becomes `webview_ID`.
  const handled = [...channels].map(([name, methods]) => [name.replace(/\d+$/, 'ID'), Object.keys(methods).sort()]);
  await platformViews.dispose(viewId);
  const documented = Object.entries(appCalls).map(([name, methods]) => [name, Object.keys(methods).sort()]);
  expect(Object.fromEntries(handled)).toEqual(Object.fromEntries(documented));
});
