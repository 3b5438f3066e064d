/** Tests with real touch input, where the browser cancels the pointer as soon as it scrolls. */
import { expect, it, vi } from 'vitest';
import { cdp } from 'vitest/browser';
import {
  GestureDetector,
  NotificationListener,
  PageController,
  PageView,
  PointerListener,
  ScrollController,
  ScrollEndNotification,
  ScrollView,
} from '@/toolkit';
import { settle, show } from '../testing';

interface TouchScreen {
  send(method: 'Input.dispatchTouchEvent', event: { type: string; touchPoints: { x: number; y: number }[] }): unknown;
}
const touch = (type: string, ...touchPoints: { x: number; y: number }[]) =>
  (cdp() as unknown as TouchScreen).send('Input.dispatchTouchEvent', { type, touchPoints });

/**
 * Repeatedly adding 0.1 ends just below 1, so there are ten moves and the last covers practically
 * the whole distance. For a `dy` of -200 they run from 480 to 300 in steps of 20.
 */
async function swipe(dx: number, dy: number) {
  await touch('touchStart', { x: 250, y: 500 });
  for (let part = 0.1; part < 1; part += 0.1) {
    await touch('touchMove', { x: 250 + dx * part, y: 500 + dy * part });
    await settle(1);
  }
  // No touch points are passed, because no finger is left on the screen.
  await touch('touchEnd');
}

it('a scroll fires no tap, reports pointer up, and ends once', async () => {
  const controller = new ScrollController();
  const heard: string[] = [];
  const say = (what: string) => () => void heard.push(what);
  await show(
    <NotificationListener type={ScrollEndNotification} onNotification={say('rest')}>
      <PointerListener onPointerUp={say('lift')}>
        <ScrollView controller={controller}>
          <GestureDetector onTap={say('tap')}>
            <div className="tk-hit" style={{ height: 3000 }} />
          </GestureDetector>
        </ScrollView>
      </PointerListener>
    </NotificationListener>,
  );
  await swipe(0, -200);
  // The exact list also proves that the swipe caused no tap.
  await vi.waitFor(() => expect(heard).toEqual(['lift', 'rest']));
  expect(controller.offset).toBeGreaterThan(50);
  // The view has already reported its rest, so this touch does not catch a moving scroll and the
  // tap may win.
  await touch('touchStart', { x: 250, y: 500 });
  await touch('touchEnd');
  // A second `rest` from the swipe would show up here, as the comparison covers everything after
  // the first two entries.
  await vi.waitFor(() => expect(heard.slice(2)).toEqual(['lift', 'tap']));
});

it('a pager in a list takes horizontal drags, the list vertical ones', async () => {
  const [list, pager] = [new ScrollController(), new PageController()];
  await show(
    <ScrollView controller={list}>
      <div style={{ height: 3000 }}>
        <div className="tk-one tk-w tk-h" style={{ width: 375, height: 700 }}>
          <PageView controller={pager} itemCount={3} itemBuilder={(i) => <p>{i}</p>} />
        </div>
      </div>
    </ScrollView>,
  );
  // The swipe starts at 250, 500, inside the pager's 375 by 700 box, and its 200 pixels are more
  // than half a page.
  await swipe(-200, 0);
  await vi.waitFor(() => expect([pager.page, list.offset]).toEqual([1, 0]));
  // Starts on the pager again, so the list has to win a touch that both could take.
  await swipe(0, -200);
  await vi.waitFor(() => expect(list.offset).toBeGreaterThan(50));
  expect(pager.page).toBe(1);
});
