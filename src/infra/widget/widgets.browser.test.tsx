import { beforeEach, describe, expect, it } from 'vitest';
import { cdp } from 'vitest/browser';
import {
  type BuildContext,
  GlobalKey,
  MediaInfo,
  Navigator,
  type NavigatorState,
  Overlay,
  OverlayEntry,
  PageRouteBuilder,
  Text,
  useBuildContext,
} from '@/toolkit';
import { Finger, findText, holdTime, type Shown, settle, show, tap, wait } from '@/toolkit/testing';
import { EmptyView, NetErrorView, ServerErrorView } from './loading/error';
import { LoadingBar } from './loading/loading_bar';
import { VTButton } from './vt_button';
import { VTGestureDetector } from './vt_gesture_detector';
import { VTOverlay } from './vt_overlay';

holdTime();

let shown: Shown;
let heard: unknown[] = [];
beforeEach(() => {
  heard = [];
});

const say = (what: string) => () => void heard.push(what);
const text = (what: string) => findText(what, shown.element)!;

describe('VTButton', () => {
  it('looks pressed while touched, including its empty areas, and calls onTap once', async () => {
    const look = () => getComputedStyle(text('go')).color;
    shown = await show(
      <VTGestureDetector onTap={say('card')}>
        <VTButton.greenBorder text="go" width={200} onTap={() => heard.push(look())} />
      </VTGestureDetector>,
    );
    const plain = look();
    const finger = new Finger().down({ x: 20, y: 24 });
    await wait(130);
    expect(look()).toBe('rgba(12, 204, 140, 0.7)');
    finger.up();
    await settle();
    expect([look(), heard.length]).toEqual([plain, 1]);
    const strayed = new Finger().down(text('go')).move(30);
    await settle();
    strayed.up();
    expect([look(), heard.length]).toEqual([plain, 1]);
  });

  it('keeps the tail of a label that is too long, clear of the rounded ends', async () => {
    shown = await show(<VTButton.green text={'很长的标签'.repeat(10)} tail="（3）" />);
    const { right } = text('（3）').getBoundingClientRect();
    expect([right <= 363, getComputedStyle(text('很长的标签'.repeat(10))).textOverflow]).toEqual([true, 'ellipsis']);
  });

  it('ignores taps while disabled, even a press that began earlier', async () => {
    const button = (enable: boolean) => <VTButton.green text="go" enable={enable} onTap={say('go')} />;
    shown = await show(button(true));
    const look = () => getComputedStyle(text('go')).color;
    const finger = new Finger().down(text('go'));
    await shown.show(button(false));
    await tap(text('go'));
    expect([look(), heard]).toEqual(['rgba(255, 255, 255, 0.6)', []]);
    await shown.show(button(true));
    finger.up();
    expect([look(), heard]).toEqual(['rgb(255, 255, 255)', []]);
    await tap(text('go'));
    expect(heard).toEqual(['go']);
  });

  it('is released when a second mouse button is pressed', async () => {
    shown = await show(<VTButton.green text="go" onTap={say('go')} />);
    const place = { clientX: 187, clientY: 24, pointerId: 1, pointerType: 'mouse', bubbles: true };
    const mouse = (type: string, button: number) =>
      text('go').dispatchEvent(new PointerEvent(type, { ...place, button }));
    mouse('pointerdown', 0);
    await settle();
    mouse('pointerup', 2);
    await settle();
    expect([getComputedStyle(text('go')).color, heard]).toEqual(['rgb(255, 255, 255)', []]);
  });
});

describe('VTOverlay', () => {
  interface Touch {
    send(method: 'Input.dispatchTouchEvent', params: { type: string; touchPoints: object[] }): Promise<void>;
  }

  /** Dispatches a real touch, including the click that the browser synthesises. */
  async function touch(on: HTMLElement): Promise<void> {
    const { left, top, width } = on.getBoundingClientRect();
    const frame = window.frameElement!.getBoundingClientRect();
    const scale = frame.width / window.innerWidth;
    const touchPoints = [{ x: frame.left + (left + width / 2) * scale, y: frame.top + (top + 5) * scale }];
    const { send } = cdp() as unknown as Touch;
    await send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints });
    await send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
    await wait(100);
  }

  it.each([
    [false, ['next']],
    [true, ['next', 'focus']],
  ])('closes on the first touch, which reaches the page only if translucent: %s', async (translucent, all) => {
    let context!: BuildContext;
    function Page() {
      context = useBuildContext();
      return <input className="tk-hit" style={{ height: 40 }} onFocus={say('focus')} />;
    }
    shown = await show(<Overlay initialEntries={[new OverlayEntry(() => <Page />)]} />);
    const hint = new VTOverlay({ child: <Text>hint</Text>, translucent, onTap: say('next') });
    hint.show(context);
    hint.show(context);
    await settle();
    expect(shown.element.textContent).toBe('hint');
    await touch(shown.element.querySelector('input')!);
    expect([shown.element.textContent, heard]).toEqual(['', all]);
  });
});

it('the loading bar cycles through three frames while a descendant shows it', async () => {
  let context!: BuildContext;
  let builds = 0;
  function Video() {
    context = useBuildContext();
    builds++;
    return <Text>video</Text>;
  }
  const frame = () => shown.element.querySelector('img')?.srcset.match(/light_(\d)/)?.[1];
  const video = <Video />;
  shown = await show(<LoadingBar>{video}</LoadingBar>);
  const bar = LoadingBar.of(context)!;
  expect([frame(), LoadingBar.of(null)]).toEqual([undefined, undefined]);
  bar.showLoading();
  const frames = new Set<string | undefined>();
  for (let i = 0; i < 12; i++) {
    await wait(90);
    frames.add(frame());
  }
  expect([...frames]).toEqual(['1', '2', '3']);
  bar.hideLoading();
  await settle();
  expect([frame(), builds]).toEqual([undefined, 1]);
});

it('the error views show a back button only if there is somewhere to go back to', async () => {
  const key = new GlobalKey<NavigatorState>();
  const page = (content: React.ReactNode, name?: string) =>
    new PageRouteBuilder(() => content, { settings: { name }, duration: 0 });
  shown = await show(<Navigator globalKey={key} initialRoutes={() => [page(<NetErrorView />, 'home')]} />);
  expect(text('点击返回')).toBeUndefined();
  const navigator = key.currentState!;
  void navigator.push(page(<ServerErrorView retryClosure={say('retry')} />)).then(say('back'));
  await settle();
  await tap(text('点击重试'));
  await tap(text('点击返回'));
  expect(heard).toEqual(['retry', 'back']);
  void navigator.pushReplacement(page(<ServerErrorView backClosure={say('own way')} />));
  await settle();
  await tap(text('点击返回'));
  expect(heard.at(-1)).toBe('own way');
});

it('the empty view keeps its image at a fixed screen position below an app bar', async () => {
  const media = { ...MediaInfo.read(null), viewPadding: { left: 0, top: 44, right: 0, bottom: 0 } };
  shown = await show(
    <MediaInfo.Provider value={{ ...media, size: { width: 375, height: 800 } }}>
      <EmptyView />
    </MediaInfo.Provider>,
  );
  expect(shown.element.querySelector('img')!.getBoundingClientRect().top).toBe(162);
});
