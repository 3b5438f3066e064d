import { beforeEach, describe, expect, it } from 'vitest';
import { Account } from '@/packages/account';
import { switchUser } from '@/packages/account/testing';
import { type FakeHost, fakeHost } from '@/platform/testing';
import {
  BackScope,
  Box,
  type BuildContext,
  GlobalKey,
  MediaInfo,
  Navigator,
  type NavigatorState,
  PageRouteBuilder,
  Text,
  view,
} from '@/toolkit';
import { Finger, findText, holdTime, type Shown, settle, show, tap, wait } from '@/toolkit/testing';
import { VTGestureDetector } from '../vt_gesture_detector';
import { showDialog } from './dialog';
import { dialogOwnerObserver } from './dialog_owner';
import { Direction, type SheetOptions, showKXModalBottomSheet } from './modal_bottom_sheet';
import { showPermissionRefuseDialog } from './permission_refuse_dialog';
import { VTDialog, type VTDialogProps, VTDialogState } from './vt_dialog';

holdTime();

let host: FakeHost;
let shown: Shown;
let navigator: NavigatorState;
let context: BuildContext;
let heard: unknown[];

const say = (what: string) => () => void heard.push(what);
const text = (what: string) => findText(what, shown.element)!;
const open = () => navigator.routes.length - 1;

beforeEach(async () => {
  host = fakeHost();
  Account.forget();
  heard = [];
  const key = new GlobalKey<NavigatorState>();
  const keyboard = { ...MediaInfo.read(null), viewInsets: { left: 0, top: 0, right: 0, bottom: 300 } };
  const home = new PageRouteBuilder(() => <VTGestureDetector onTap={say('page')} behavior="opaque" />);
  shown = await show(
    <MediaInfo.Provider value={keyboard}>
      <Navigator globalKey={key} observers={[dialogOwnerObserver]} initialRoutes={() => [home]} />
    </MediaInfo.Provider>,
  );
  navigator = key.currentState!;
  context = home.pageContext!;
});

it('a dialog closes when another learner logs in, but not for a guest or for the same learner', async () => {
  const become = async (userID?: number) => {
    await switchUser(host, userID);
    await wait(250);
    return open();
  };
  void showDialog(context, () => <p>log in</p>);
  expect(await become(7)).toBe(1);
  void showKXModalBottomSheet(context, () => <p>unbind?</p>);
  expect([await become(), await become(7), await become(8)]).toEqual([2, 2, 0]);
});

it.each([
  ['opens for the same learner', [7, undefined, 7], true],
  ['is dropped for another one', [7, undefined, 8], false],
  ['is dropped when another one logs in for a moment', [7, 8, 7], false],
  ['opens for the user as whom a guest has logged in', [undefined, 7], true],
])('a dialog that waits for a page above its own to close %s', async (_, [owner, ...next], isOpened) => {
  await switchUser(host, owner);
  void navigator.push(new PageRouteBuilder(() => <p>login</p>));
  void showDialog(context, () => <p>unbind?</p>).then(say('dismissed'));
  void showKXModalBottomSheet(context, () => <p>unbind?</p>).then(say('dismissed'));
  for (const userID of next) await switchUser(host, userID);
  await wait(250);
  expect([open(), heard]).toEqual([1, isOpened ? [] : ['dismissed', 'dismissed']]);
  navigator.pop();
  await wait(250);
  expect(open()).toBe(isOpened ? 2 : 0);
});

describe('VTDialog', () => {
  const ask = async (props: Partial<VTDialogProps>, options?: { barrierDismissible?: boolean }) => {
    const answers = { negative: 'no', positive: 'yes', negativeCallBack: say('no'), positiveCallBack: say('yes') };
    void showDialog(context, () => <VTDialog title="Leave?" {...answers} {...props} />, options).then(say('closed'));
    await wait(250);
  };

  it('closes before calling the callback, which may open another dialog', async () => {
    await ask({
      positiveCallBack: () =>
        void heard.push(
          `${open()} open`,
          showDialog(context, () => <p>next</p>),
        ),
    });
    new Finger().down(text('yes')).up();
    expect(heard).toEqual([]);
    await settle();
    expect(heard.slice(0, 2)).toEqual(['closed', '0 open']);
    expect(open()).toBe(1);
  });

  it('accepts only one of two simultaneous taps', async () => {
    await ask({});
    const [one, other] = [new Finger().down(text('yes')), new Finger().down(text('no'))];
    one.up();
    other.up();
    await settle();
    expect(heard).toEqual(['closed', 'yes']);
  });

  it('stays open when automaticPop is false', async () => {
    await ask({ automaticPop: false });
    await tap(text('no'));
    expect([heard, open()]).toEqual([['no'], 1]);
  });

  it('closes on a tap at the screen edge but not on one right next to its card', async () => {
    await ask({});
    const card = text('Leave?').getBoundingClientRect();
    await tap({ x: card.left, y: card.top - 60 });
    expect(open()).toBe(1);
    await tap({ x: 5, y: card.top });
    expect([open(), heard]).toEqual([0, ['closed']]);
    await ask({}, { barrierDismissible: false });
    await tap({ x: 5, y: card.top });
    expect(open()).toBe(1);
  });

  it('can be dismissed with a screen reader', async () => {
    await ask({});
    shown.element.querySelector<HTMLElement>('[role="dialog"] [aria-label="关闭"]')!.click();
    await settle();
    expect([open(), heard]).toEqual([0, ['closed']]);
  });

  it('is centred above the keyboard; a single button fills the row', async () => {
    await ask({ negative: undefined, content: '' });
    const { top, bottom } = text('Leave?').getBoundingClientRect();
    const height = 32 + 24 + 32 + 1 + 56;
    expect([top, bottom]).toEqual([24 + (812 - 300 - 48 - height) / 2 + 32, expect.any(Number)]);
    await tap({ x: 50, y: bottom + 32 + 28 });
    expect(heard).toEqual(['closed', 'yes']);
  });

  it('lets a subclass override the content and the positive button', async () => {
    class CodeDialogState extends VTDialogState {
      protected override content = () => <Text>picture</Text>;
      protected override positiveButtonPressed = () => this.context.navigator!.pop('code');
    }
    const CodeDialog = view(CodeDialogState);
    const code = showDialog(context, () => <CodeDialog title="Code" positive="send" positiveCallBack={say('never')} />);
    await wait(200);
    expect(text('picture')).toBeDefined();
    await tap(text('send'));
    expect([await code, heard]).toEqual(['code', []]);
  });

  it('opens the settings for a denied permission', async () => {
    // If the dialog left this rejection unhandled, the test run would fail.
    const host = fakeHost({ voice_test_plugin: { openPermissionSetting: () => Promise.reject(new Error('refused')) } });
    for (const [answer, calls] of [
      ['暂时不用', 0],
      ['去设置', 1],
    ] as const) {
      showPermissionRefuseDialog(context, '麦克风');
      await wait(200);
      await tap({ x: 5, y: 100 });
      expect(open()).toBe(1);
      await tap(text(answer));
      expect([open(), host.calls.length]).toEqual([0, calls]);
      await wait(200);
    }
  });
});

describe('a modal sheet', () => {
  const HEIGHT = 400;
  const openSheet = async (options?: SheetOptions) => {
    const content = () => (
      <BackScope onBack={() => false}>
        <Box height={HEIGHT} width={300} color={0xffffffff} alignment="topCenter">
          <VTGestureDetector onTap={say('button')}>
            <Text>button</Text>
          </VTGestureDetector>
        </Box>
      </BackScope>
    );
    void showKXModalBottomSheet(context, content, options).then(say('closed'));
    await wait(250);
  };
  const top = () => text('button').getBoundingClientRect().top;
  const empty = { x: 100, y: 812 - 50 };

  it('closes on a tap on an empty area, regardless of its barrier and back guards', async () => {
    await openSheet({ barrierDismissibleFlag: false });
    await tap(text('button'));
    await tap({ x: 100, y: 100 });
    expect([heard, open()]).toEqual([['button'], 1]);
    await tap(empty);
    expect([heard, open()]).toEqual([['button', 'closed'], 0]);
  });

  it.each([
    ['android', '对话框'],
    ['ios', ''],
  ] as const)('on %s has the label "%s"', async (platform, label) => {
    fakeHost({}, { platform });
    await openSheet();
    expect(shown.element.querySelector('[role=dialog]')!.getAttribute('aria-label')).toBe(label);
  });

  it('consults its back guards when the barrier is tapped', async () => {
    await openSheet();
    await tap({ x: 100, y: 100 });
    expect(open()).toBe(1);
  });

  // The touch slop, here a quarter of the distance, doesn't move the sheet.
  it.each([
    { dragged: 'slowly, less than half', by: 240, slowly: true, stays: true },
    { dragged: 'slowly, more than half', by: 300, slowly: true, stays: false },
    { dragged: 'fast', by: 80, slowly: false, stays: false },
    { dragged: 'when it must not be', by: 300, slowly: true, stays: true, enableDrag: false },
  ])('dragged down $dragged', async ({ by, slowly, stays, enableDrag }) => {
    await openSheet({ enableDrag });
    const start = top();
    const finger = new Finger().down(empty);
    for (let i = 0; i < 4; i++) {
      finger.move(0, by / 4);
      await wait(10);
    }
    expect(top() - start).toBeCloseTo(enableDrag === false ? 0 : (by * 3) / 4, 0);
    await wait(120);
    if (!slowly) finger.swipe(0, 100);
    finger.up();
    await wait(250);
    expect(open()).toBe(stays ? 1 : 0);
    if (stays) expect(top()).toBe(start);
  });

  it('slides in from the right at its content width', async () => {
    await openSheet({ direction: Direction.right });
    const { left, top } = text('button').closest('.tk-hit.tk-align')!.getBoundingClientRect();
    expect([left, top]).toEqual([75, 0]);
  });
});
