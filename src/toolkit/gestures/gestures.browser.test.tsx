/*
 * Mounts small trees of detectors and listeners, drives them with simulated fingers and checks
 * which callbacks ran, in what order. Each callback appends a word to the shared log `heard`, so
 * an expected array states order and absence at once. `shown` holds the mounted tree, which `at`
 * searches for a finger's target. Both are module variables, so a test must mount its tree before
 * looking up elements, and it empties the log itself when it checks a second gesture.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { AbsorbPointer, GestureDetector, type GestureDetectorProps, IgnorePointer, PointerListener } from '@/toolkit';
import { errorHooks } from '../core/errors';
import { Finger, holdTime, type Shown, settle, show, tap, wait } from '../testing';

holdTime();

let shown: Shown;
let heard: string[] = [];
beforeEach(() => {
  heard = [];
});
afterEach(() => vi.restoreAllMocks());

/**
 * The callback looks up `heard` when it runs, not when it is created. A test can therefore assign
 * a new array halfway through and the mounted callbacks write to that one.
 */
const say = (what: string) => () => void heard.push(what);
const taps = (name = ''): GestureDetectorProps => ({
  onTapDown: say(`${name}down`),
  onTapUp: say(`${name}up`),
  onTap: say(`${name}tap`),
  onTapCancel: say(`${name}cancel`),
});
const drags = (name = ''): GestureDetectorProps => ({
  onHorizontalDragStart: say(`${name}start`),
  onHorizontalDragUpdate: ({ delta }) => heard.push(`${name}${delta.x},${delta.y}`),
  // Only the direction of the release velocity is logged, as the exact speed depends on event
  // times. A finger that stood still gives `end 0`.
  onHorizontalDragEnd: ({ velocity }) => heard.push(`${name}end ${Math.sign(velocity.x)}`),
  onHorizontalDragCancel: say(`${name}no drag`),
});
/**
 * The `tk-hit` class makes the box count as painted, so it can be hit without a `behavior` on the
 * detector around it.
 */
const Paint = ({ name = 'a', size = 100, children }: { name?: string; size?: number; children?: any }) => (
  <div className="tk-hit" data-name={name} style={{ width: size, height: size, position: 'relative' }}>
    {children}
  </div>
);
const at = (name: string) => shown.element.querySelector(`[data-name="${name}"]`)!;

describe('a tap', () => {
  it('fires down, up, tap; down immediately when there is no other contender', async () => {
    shown = await show(
      <GestureDetector {...taps()}>
        <Paint />
      </GestureDetector>,
    );
    // A lone contender wins on pointer down, and `won` reports the tap down without waiting for
    // the 100 ms timer.
    const finger = new Finger().down(at('a'));
    expect(heard).toEqual(['down']);
    finger.up();
    expect(heard).toEqual(['down', 'up', 'tap']);
  });

  it('goes to the innermost of nested detectors; the others get onTapCancel', async () => {
    shown = await show(
      <GestureDetector {...taps('outer ')}>
        <Paint>
          <GestureDetector>
            <GestureDetector {...taps('inner ')}>
              <Paint name="b" size={50} />
            </GestureDetector>
          </GestureDetector>
        </Paint>
      </GestureDetector>,
    );
    // A quick tap ends before the outer detector's 100 ms timer, so it never reported a down and
    // owes no cancel.
    await tap(at('b'));
    expect(heard).toEqual(['inner down', 'inner up', 'inner tap']);
    heard = [];
    const finger = new Finger().down(at('b'));
    // After 130 ms both detectors have reported a down. The inner one still wins on release, and
    // the outer one must now take its down back with a cancel.
    await wait(130);
    finger.up();
    expect(heard).toEqual(['inner down', 'outer down', 'inner up', 'inner tap', 'outer cancel']);
    heard = [];
    // This point lies outside the 50 pixel inner box but within the 100 pixel outer one.
    await tap({ x: 90, y: 90 });
    expect(heard).toEqual(['outer down', 'outer up', 'outer tap']);
  });

  it.each<[string, (finger: Finger) => void]>([
    ['the finger moves past the slop', (finger) => finger.move(10).move(10).up()],
    ['the browser scrolls', (finger) => finger.cancel()],
  ])('is cancelled when %s', async (_, end) => {
    shown = await show(
      <GestureDetector {...taps()}>
        <Paint />
      </GestureDetector>,
    );
    // The moves add up: 10 and 10 make 20 pixels, which is past the slop, so the tap gives up
    // before the finger lifts.
    end(new Finger().down(at('a')));
    expect(heard).toEqual(['down', 'cancel']);
    // A cancelled pointer must leave no state that blocks the next tap; `slice(2)` skips the first
    // down and cancel.
    await tap(at('a'));
    expect(heard.slice(2)).toEqual(['down', 'up', 'tap']);
  });

  it('fires once for two fingers, and uses the latest callbacks', async () => {
    const button = (name: string) => (
      <GestureDetector onTap={say(name)}>
        <Paint />
      </GestureDetector>
    );
    shown = await show(button('old'));
    const [one, two] = [new Finger().down(at('a')), new Finger().down(at('a'))];
    // Rendering again between down and up shows that the recognizer asks for its callbacks when it
    // fires. Had it kept those from pointer down, `old` would be logged.
    await shown.show(button('new'));
    two.up();
    one.up();
    expect(heard).toEqual(['new']);
  });

  it('fires nothing after unmount, and survives a callback that throws', async () => {
    const report = vi.spyOn(errorHooks, 'onError').mockImplementation(() => {});
    const fail = () => {
      throw new Error('no');
    };
    shown = await show(
      <GestureDetector {...taps()} onTapUp={fail}>
        <Paint />
      </GestureDetector>,
    );
    // The throwing `onTapUp` is reported once to `errorHooks`, and `onTap` still runs after it.
    await tap(at('a'));
    expect([heard, report.mock.calls.length]).toEqual([['down', 'tap'], 1]);
    // The third `down` comes at once, as the tap has no rival. The tree is then removed with the
    // finger still on it, and neither a tap nor a cancel may follow.
    const finger = new Finger().down(at('a'));
    await shown.show(null);
    finger.up();
    expect(heard).toEqual(['down', 'tap', 'down']);
  });

  it('is left to a text field inside', async () => {
    shown = await show(
      <GestureDetector behavior="opaque" {...taps()}>
        <div>
          <input className="tk-hit" data-name="field" />
        </div>
      </GestureDetector>,
    );
    // `hitTest` adds a native area for the input, which beats even an opaque detector, so not so
    // much as a down is heard.
    await tap(at('field'));
    expect(heard).toEqual([]);
  });

  it('also fires for a click without a pointer', async () => {
    shown = await show(
      <GestureDetector onTap={say('tap')}>
        <Paint />
      </GestureDetector>,
    );
    // `click()` dispatches a click event with no pointer events before it, so no recognizer sees a
    // down here and the tap has to come from the click itself.
    (at('a') as HTMLElement).click();
    expect(heard).toEqual(['tap']);
  });
});

describe('hit testing', () => {
  const behind = (
    <GestureDetector key="behind" onTap={say('behind')}>
      <div className="tk-hit" style={{ position: 'absolute', width: 100, height: 100 }} />
    </GestureDetector>
  );
  // Without `tk-hit` this box paints nothing, so only the `behavior` of the area around it decides
  // whether it is hit.
  const empty = <div style={{ position: 'absolute', width: 100, height: 100 }} />;
  const listener = (behavior?: 'translucent' | 'opaque') => (
    <PointerListener key="front" behavior={behavior} onPointerUp={say('lift')}>
      {empty}
    </PointerListener>
  );

  // Each row gives the front view and the log expected from one tap. With a translucent front,
  // `hitTest` collects its area and goes on to the view behind: a detector in front wins as the
  // first one found, whereas a listener enters no contender, so `lift` is followed by `behind`. An
  // opaque front ends the search at the first element.
  it.each<[string, any, string[]]>([
    [
      'an empty box is not hit',
      <GestureDetector key="f" onTap={say('front')}>
        {empty}
      </GestureDetector>,
      ['behind'],
    ],
    [
      'a translucent one is, and wins',
      <GestureDetector key="f" behavior="translucent" onTap={say('front')}>
        {empty}
      </GestureDetector>,
      ['front'],
    ],
    ['a raw listener does not compete', listener('translucent'), ['lift', 'behind']],
    ['an opaque one hides what is behind', listener('opaque'), ['lift']],
    [
      'IgnorePointer lets the touch through',
      <IgnorePointer key="f">
        <Paint />
      </IgnorePointer>,
      ['behind'],
    ],
    [
      'a detector around IgnorePointer gets the touch',
      <GestureDetector key="f" behavior="opaque" onTap={say('front')}>
        <IgnorePointer>
          <GestureDetector onTap={say('ignored')}>
            <Paint />
          </GestureDetector>
        </IgnorePointer>
      </GestureDetector>,
      ['front'],
    ],
    [
      'absorbed touches reach nothing inside or behind',
      <AbsorbPointer key="f">
        <GestureDetector onTap={say('absorbed')}>
          <Paint />
        </GestureDetector>
      </AbsorbPointer>,
      [],
    ],
  ])('%s', async (_, front, expected) => {
    // Both boxes are positioned absolutely and so overlap; the later sibling lies on top.
    const place = (
      <div key="front" style={{ position: 'absolute' }}>
        {front}
      </div>
    );
    shown = await show([behind, place]);
    await tap({ x: 50, y: 50 });
    expect(heard).toEqual(expected);
  });
});

describe('a drag', () => {
  it('wins over the tap once the finger has moved past the slop on its axis', async () => {
    shown = await show(
      <GestureDetector {...taps()} {...drags()}>
        <Paint />
      </GestureDetector>,
    );
    const finger = new Finger().down(at('a'));
    await wait(130);
    // The first 15 pixels stay within the slop; the next move makes 25 and the drag claims the
    // pointer, so the tap is cancelled before `start`. The way up to there is not reported as an
    // update. The last move of 5,4 loses its vertical part and arrives as `5,0`.
    finger.move(15).move(10, 3).move(5, 4).up();
    expect(heard).toEqual(['down', 'cancel', 'start', '5,0', 'end 1']);
    heard = [];
    // Without movement the drag gives up on release, which leaves the tap as winner; hence `no
    // drag` comes before `down`.
    new Finger().down(at('a')).up();
    expect(heard).toEqual(['no drag', 'down', 'up', 'tap']);
  });

  it('goes to the parent when the child drags on the other axis', async () => {
    const vertical = { onVerticalDragStart: say('vertical'), onVerticalDragEnd: say('vertical end') };
    shown = await show(
      <GestureDetector {...vertical}>
        <Paint>
          <GestureDetector {...drags()}>
            <Paint name="b" />
          </GestureDetector>
        </Paint>
      </GestureDetector>,
    );
    // The child counts only horizontal movement, which stays 0, while the parent sees 30 pixels
    // and claims. The child's `no drag` precedes the parent's start.
    new Finger().down(at('b')).move(0, 30).move(0, 5).up();
    expect(heard).toEqual(['no drag', 'vertical', 'vertical end']);
  });

  it('starts immediately when it is the only contender, and a long press wins over the tap', async () => {
    shown = await show([
      <GestureDetector key="1" {...drags()}>
        <Paint />
      </GestureDetector>,
      <GestureDetector key="2" {...taps()} onLongPress={say('long')}>
        <Paint name="b" />
      </GestureDetector>,
    ]);
    // With no rival the drag starts on pointer down, so even 3 pixels, well within the slop,
    // arrive as an update.
    const slow = new Finger().down(at('a')).move(3);
    // A pause of more than 40 ms before the release counts as a standstill, so the velocity is
    // zero.
    await wait(60);
    slow.up();
    expect(heard).toEqual(['start', '3,0', 'end 0']);
    heard = [];
    const finger = new Finger().down(at('b'));
    // The tap reports its down after 100 ms; at 500 ms the long press claims the pointer, which
    // cancels the tap before `long` is logged. The release then adds nothing.
    await wait(520);
    finger.up();
    await settle();
    expect(heard).toEqual(['down', 'cancel', 'long']);
  });
});
