/*
 * Mounts scroll views, lists, pagers and wheels in a real browser and compares what their
 * controllers and callbacks report with the geometry in the DOM. The tests mount into a box of
 * fixed size, from which the expected offsets and row counts follow. They then drive the widget
 * through its controller or key, a simulated finger or a key press, and wait for frames,
 * animations and springs before reading the result. Waits must therefore outlast the delays and
 * durations they cover.
 */
import { flushSync } from 'react-dom';
import { describe, expect, it } from 'vitest';
import {
  AnimatedBuilder,
  BouncingScrollPhysics,
  Curves,
  FixedExtentScrollController,
  GestureDetector,
  GlobalKey,
  ListView,
  type ListViewState,
  NotificationListener,
  PageController,
  PageView,
  ScrollController,
  ScrollEndNotification,
  ScrollView,
  type ScrollViewProps,
  ValueNotifier,
  type VisibleItem,
  WheelView,
} from '@/toolkit';
import { Finger, holdTime, type Shown, settle, show, tap, wait } from '../testing';

holdTime();

let shown: Shown;

/**
 * A box 300 px wide and by default 200 px high. Its top left corner has to be at the window's
 * origin, since tests compare window coordinates with plain numbers such as 0 and -75.
 */
const Place = ({ height = 200, children }: { height?: number; children: any }) => (
  <div>
    <div className="tk-one tk-w tk-h" style={{ width: 300, height }}>
      {children}
    </div>
  </div>
);
/**
 * In the default box this leaves 1000 - 200 = 800 px to scroll, the `maxExtent` expected below.
 */
const long = <div style={{ height: 1000 }}>text</div>;
const animation = { duration: 60, curve: Curves.linear };

// Runs the same tests with and without physics, so both ways of scrolling have to meet the same
// expectations.
describe.each<[string, ScrollViewProps]>([
  ['with native scrolling', {}],
  ['with physics', { physics: new BouncingScrollPhysics() }],
])('a scroll view %s', (_, props) => {
  it('starts at its controller’s offset, jumps synchronously and reports each scroll end once', async () => {
    const controller = new ScrollController(50);
    const heard: number[] = [];
    let ends = 0;
    controller.addListener(() => heard.push(controller.offset));
    expect([controller.hasClients, controller.offset]).toEqual([false, 50]);
    // No view is attached yet, so this must have no effect: the view below starts at 50, not at
    // 70.
    controller.jumpTo(70);
    shown = await show(
      <NotificationListener type={ScrollEndNotification} onNotification={() => void ends++}>
        <Place>
          <ScrollView controller={controller} {...props}>
            {long}
          </ScrollView>
        </Place>
      </NotificationListener>,
    );
    expect([controller.offset, controller.maxExtent, heard]).toEqual([50, 800, []]);
    controller.jumpTo(300);
    // Clamped to 800 even with bouncing physics, which would let a drag overscroll.
    controller.jumpTo(5000);
    expect(heard).toEqual([300, 800]);
    // Each of the two jumps counts as a scroll of its own, hence two ends.
    await wait(120);
    expect(ends).toBe(2);
    const first = controller.animateTo(0, { duration: 1000 });
    await settle();
    // Interrupts the first animation long before its 1000 ms are over. The first promise still has
    // to resolve, or the test would hang, and both animations together add a single scroll end.
    const second = controller.animateTo(100, animation);
    await first;
    await wait(200);
    await second;
    expect(controller.offset).toBe(100);
    expect(ends).toBe(3);
    await shown.show(null);
    expect(controller.hasClients).toBe(false);
  });

  // Browsers do not scroll when a mouse drags the content, so this needs the toolkit's own
  // dragging even in the native case.
  it('can be dragged and flung with a mouse, without firing a tap', async () => {
    const controller = new ScrollController();
    const taps: string[] = [];
    shown = await show(
      <Place>
        <ScrollView controller={controller} {...props}>
          <GestureDetector onTap={() => taps.push('tap')}>
            <div className="tk-hit" style={{ height: 1000 }} />
          </GestureDetector>
        </ScrollView>
      </Place>,
    );
    const finger = new Finger('mouse').down({ x: 100, y: 150 }).swipe(0, -100);
    const offset = controller.offset;
    expect(offset).toBeGreaterThan(60);
    finger.up();
    await wait(100);
    expect(controller.offset).toBeGreaterThan(offset + 10);
    // This tap lands while the content is still gliding, so it must stop the fling without
    // reaching the detector. Only the next one, on resting content, counts as a tap.
    await tap({ x: 100, y: 100 });
    const stopped = controller.offset;
    await wait(100);
    expect([controller.offset, taps]).toEqual([stopped, []]);
    await tap({ x: 100, y: 100 });
    expect(taps).toEqual(['tap']);
  });
});

it('bouncing physics overscroll at the start and spring back', async () => {
  const controller = new ScrollController();
  shown = await show(
    <Place>
      <ScrollView controller={controller} physics={new BouncingScrollPhysics()}>
        {long}
      </ScrollView>
    </Place>,
  );
  const finger = new Finger().down({ x: 100, y: 50 });
  // Past the start, friction shortens each move: 15 px out in a 200 px viewport the factor is 0.52
  // × 0.925², so another 15 px adds about 6.7. The 120 px of finger travel thus give a much
  // smaller offset, and the test asks only for more than 20.
  for (let i = 0; i < 8; i++) finger.move(0, 15);
  expect(controller.offset).toBeLessThan(-20);
  await wait(60);
  finger.up();
  // A release out of range starts the spring at once, whatever the velocity, and it heads for the
  // start of the content.
  await wait(900);
  expect(controller.offset).toBe(0);
});

it('ListView renders rows near the viewport, jumps to a row and reports the visible ones', async () => {
  const key = new GlobalKey<ListViewState>();
  const visible = new ValueNotifier<readonly VisibleItem[]>([]);
  // Two neighbouring rows take 80 px, so row 501 starts at 250 × 80 + 50 = 20050.
  const heightOf = (i: number) => (i % 2 ? 30 : 50);
  shown = await show(
    <Place>
      <ListView
        globalKey={key}
        itemCount={1000}
        itemExtent={heightOf}
        visibleItems={visible}
        itemBuilder={(i) => <div data-row={i}>{`row ${i}`}</div>}
      />
    </Place>,
  );
  const rows = () => [...shown.element.querySelectorAll<HTMLElement>('[data-row]')];
  // The first build assumes a height of 800 and renders 27 rows. The real 200 px need 12, so this
  // fails unless the list rebuilds after its layout.
  expect(rows().length).toBeLessThan(25);
  key.currentState!.jumpToItem(501);
  await settle();
  const row = rows().find((one) => one.dataset.row === '501')!;
  expect([row.getBoundingClientRect().top, row.getBoundingClientRect().height]).toEqual([0, 30]);
  // From row 501 on, the rows end at 30, 80, 110, 160, 190 and 240 px, so row 506 is the last to
  // show, and only in part.
  expect(visible.value.map((item) => item.index)).toEqual([501, 502, 503, 504, 505, 506]);
  expect(visible.value[0]!.leadingEdge).toBe(0);
});

it('ListView renders rows that come into view at once, and the overscan shortly after', async () => {
  const key = new GlobalKey<ListViewState>();
  const row = (i: number) => <div data-row={i} />;
  shown = await show(
    <Place>
      <ListView globalKey={key} itemCount={1000} itemExtent={50} itemBuilder={row} />
    </Place>,
  );
  const firstRow = () => shown.element.querySelector<HTMLElement>('[data-row]')!.dataset.row;
  // `flushSync` makes React commit before the next line reads the DOM. The target was not
  // rendered, so the jump delays the overscan and row 500 comes first.
  flushSync(() => key.currentState!.jumpToItem(500));
  expect(firstRow()).toBe('500');
  await wait(100);
  // The overscan of 250 px adds five rows of 50 px above the target.
  expect(firstRow()).toBe('495');
  flushSync(() => key.currentState!.jumpToItem(501));
  // The rows now in view were already rendered as overscan, so the rebuild is put off until after
  // the frame and the old first row is still there.
  expect(firstRow()).toBe('495');
  await wait(10);
  expect(firstRow()).toBe('496');
});

it('a visibleItems listener may rebuild the list', async () => {
  const visible = new ValueNotifier<readonly VisibleItem[]>([]);
  let builds = 0;
  const list = () => {
    builds++;
    const first = visible.value[0]?.index ?? 0;
    return <ListView itemCount={90} itemExtent={50} visibleItems={visible} itemBuilder={(i) => <p>{i - first}</p>} />;
  };
  shown = await show(
    <Place>
      <AnimatedBuilder by={visible}>{list}</AnimatedBuilder>
    </Place>,
  );
  // Four rows of 50 px fill the box, and a fifth that starts exactly at its lower edge does not
  // count. The second build comes from the first report; the report after it is equal, so it
  // notifies nobody and the loop ends.
  expect([visible.value.length, builds]).toEqual([4, 2]);
});

describe('PageView', () => {
  it('reports each page it passes, only the target of a jump, and unmounts pages out of view', async () => {
    const controller = new PageController({ initialPage: 1 });
    const heard: number[] = [];
    const built: number[] = [];
    shown = await show(
      <Place>
        <PageView
          controller={controller}
          itemCount={5}
          itemBuilder={(i) => {
            built.push(i);
            return <p className="tk-hit">{`page ${i}`}</p>;
          }}
          onPageChanged={(i) => heard.push(i)}
        />
      </Place>,
    );
    // The neighbours touch the edges of the viewport without showing, so they must not be mounted.
    expect(shown.element.textContent).toBe('page 1');
    void controller.animateToPage(4, animation);
    await wait(100);
    expect([heard, controller.page]).toEqual([[2, 3, 4], 4]);
    // No rebuild per scrolled pixel.
    expect(built.length).toBeLessThan(12);
    controller.jumpToPage(0);
    await settle();
    expect([heard, shown.element.textContent]).toEqual([[2, 3, 4, 0], 'page 0']);
    // A full 100 px would be a third of a page, which alone rounds back to 0. Releasing while
    // still moving adds half a page, so the pager goes on to page 1.
    const finger = new Finger().down({ x: 250, y: 100 }).swipe(-100);
    expect(controller.page).toBeGreaterThan(0.1);
    finger.up();
    await wait(800);
    expect([heard.at(-1), controller.page]).toEqual([1, 1]);
  });

  it('shows the neighbours of narrow pages', async () => {
    const controller = new PageController({ viewportFraction: 0.5 });
    shown = await show(
      <Place>
        <PageView controller={controller} itemCount={5} itemBuilder={(i) => <p data-page={i}>{i}</p>} />
      </Place>,
    );
    controller.jumpToPage(2);
    await settle();
    const pages = [...shown.element.querySelectorAll<HTMLElement>('[data-page]')];
    // Pages are 150 px wide with a margin of 75 px on each side. At page 2 the offset is 300, so
    // page 1 starts at 150 + 75 - 300 = -75 and is half visible, while page 0 ends there and is
    // unmounted.
    expect(pages.map((page) => [page.dataset.page, page.getBoundingClientRect().left])).toEqual([
      ['1', -75],
      ['2', 75],
      ['3', 225],
    ]);
    expect(pages[1]!.getBoundingClientRect().width).toBe(150);
  });
});

describe('WheelView', () => {
  it('starts at its initial item, reports a jump and snaps to a row', async () => {
    const controller = new FixedExtentScrollController(2);
    const heard: number[] = [];
    shown = await show(
      <Place height={90}>
        <WheelView
          controller={controller}
          itemExtent={30}
          itemCount={10}
          itemBuilder={(i) => <div data-row={i}>{i}</div>}
          onSelectedItemChanged={(i) => heard.push(i)}
        />
      </Place>,
    );
    const box = (i: number) => shown.element.querySelector(`[data-row="${i}"]`)!.getBoundingClientRect();
    const top = (i: number) => box(i).top;
    // The box holds three rows of 30 px and the selected one is in the middle, hence a top of 30.
    // The initial item is not reported as a change.
    expect([top(2), box(2).height, heard]).toEqual([30, 30, []]);
    controller.jumpToItem(5);
    await settle();
    expect([top(5), heard]).toEqual([30, [5]]);
    // A full 40 px would take the offset from 150 to 110, and the nearest row to that is 4, at
    // 120.
    const finger = new Finger().down({ x: 100, y: 45 }).move(0, 10).move(0, 10).move(0, 10).move(0, 10);
    await wait(60);
    finger.up();
    await wait(800);
    expect([heard.at(-1), controller.offset]).toEqual([4, 120]);
    const wheel = shown.element.querySelector('[role=slider]')!;
    // The wheel has the slider role, so the up arrow raises the value, here from 4 to 5, and the
    // text for screen readers has to follow.
    wheel.dispatchEvent(new KeyboardEvent('keydown', { key: 'ArrowUp', bubbles: true }));
    await settle();
    expect([heard.at(-1), wheel.getAttribute('aria-valuetext')]).toEqual([5, '5']);
  });

  it('wraps around when looping', async () => {
    const controller = new FixedExtentScrollController();
    const heard: number[] = [];
    shown = await show(
      <Place height={90}>
        <WheelView
          looping
          controller={controller}
          itemExtent={30}
          itemCount={4}
          itemBuilder={(i) => <p>{i}</p>}
          onSelectedItemChanged={(i) => heard.push(i)}
        />
      </Place>,
    );
    // One row before the first is the last of the four, and the callback gets its index in the
    // list, 3, not -1.
    controller.jumpToItem(-1);
    await settle();
    expect(heard).toEqual([3]);
  });
});
