/*
 * Checks the animation toolkit in a browser, from bare controllers up to heroes flying between
 * pages. The controller tests record what listeners hear and compare the exact order. The
 * component tests render with `show`, let time pass with `wait` or `settle`, and then measure the
 * real layout or computed style. Values in mid-flight are mostly checked against loose limits,
 * resting values exactly.
 */
import { describe, expect, it } from 'vitest';
import {
  AnimatedBox,
  AnimatedBuilder,
  AnimatedOpacity,
  AnimatedSwitcher,
  AnimationController,
  Box,
  Curves,
  DerivedAnimation,
  GlobalKey,
  Hero,
  interval,
  Navigator,
  type NavigatorState,
  PageRouteBuilder,
  Positioned,
  ScaleTransition,
  SizeTransition,
  SpringSimulation,
  Stack,
  State,
  TextStyle,
  Tween,
  view,
} from '@/toolkit';
import { holdTime, type Shown, settle, show, wait } from '../testing';

holdTime();

/**
 * Holds the latest rendered tree. Helpers such as `opacity` and `top` read it when called, so they
 * may be defined before or after `show`.
 */
let shown: Shown;

describe('AnimationController', () => {
  it('notifies value listeners in order before status listeners, and none after stop or dispose', async () => {
    const heard: string[] = [];
    const controller = new AnimationController({ duration: 40 });
    controller.addListener(() => controller.value === 1 && heard.push('first'));
    controller.addListener(() => controller.value === 1 && heard.push('second'));
    controller.addStatusListener((status) => heard.push(status));
    const ended = controller.forward();
    await wait(60);
    await ended;
    // The controller is already at 1, so this call must resolve without notifying anyone: `heard`
    // still has four entries.
    await controller.forward();
    expect(heard).toEqual(['forward', 'first', 'second', 'completed']);
    // Restarting from 0 reports `dismissed` for the jump and then `forward`. `ended` must never
    // appear, since the run is stopped before its end.
    controller.forward(0).then(() => heard.push('ended'));
    await settle();
    controller.stop();
    const { value } = controller;
    await wait(60);
    expect([controller.value, heard.slice(4)]).toEqual([value, ['dismissed', 'forward']]);
    // After disposal neither a new run nor a direct assignment may reach a listener, so the count
    // stays at 6.
    controller.dispose();
    controller.forward();
    controller.value = 1;
    await wait(60);
    expect(heard.length).toBe(6);
  });

  it('skips a status listener that was removed during dispatch', () => {
    const heard: string[] = [];
    const controller = new AnimationController();
    const second = () => void heard.push('second');
    controller.addStatusListener(() => {
      heard.push('first');
      // `second` is still registered when the dispatch begins, so this fails if the controller
      // merely loops over a copy of its listeners.
      controller.removeStatusListener(second);
    });
    controller.addStatusListener(second);
    controller.value = 1;
    expect(heard).toEqual(['first']);
  });

  it('scales the duration by the remaining range, and completes immediately without a duration', async () => {
    // Only 0.02 of the range is left, so the run takes 5000 × 0.02 = 100 ms: unfinished after 60
    // ms, finished after 120.
    const controller = new AnimationController({ duration: 5000, value: 0.98 });
    void controller.forward();
    await wait(60);
    expect(controller.isCompleted).toBe(false);
    await wait(60);
    expect(controller.isCompleted).toBe(true);
    controller.duration = 0;
    // No waiting here: with a duration of 0 the value and the status must have changed when
    // `reverse` returns.
    controller.reverse();
    expect([controller.value, controller.status]).toEqual([0, 'dismissed']);
  });
});

it('a spring overshoots, is clamped to the bounds and settles exactly at its end', async () => {
  // Unclamped, this spring would swing to about 1.29, so the upper bound of 1.05 cuts its peak. It
  // still ends at 1, its own target, and not at the bound.
  const controller = new AnimationController({ lowerBound: 0.25, upperBound: 1.05 });
  const heard: string[] = [];
  let highest = 0;
  controller.addListener(() => (highest = Math.max(highest, controller.value)));
  controller.addStatusListener((status) => heard.push(status));
  void controller.animateWith(new SpringSimulation({ mass: 1, stiffness: 299.62, damping: 10 }, 0.25, 1, 0));
  await wait(1500);
  expect([highest, controller.value, heard]).toEqual([1.05, 1, ['forward', 'completed']]);
});

describe('Tween', () => {
  it('interpolates numbers and text styles, with intervals and curves', () => {
    const controller = new AnimationController({ value: 0.25 });
    // The derived animation reads the controller on each access. At 0.25 the interval has not
    // begun and gives 0; at 0.75 it is half done, so the tween gives 5.
    const late = new Tween(0, 10).animate(controller, interval(0.5, 1));
    expect(late.value).toBe(0);
    controller.value = 0.75;
    expect(late.value).toBe(5);
    expect(new DerivedAnimation(controller, Curves.decelerate).value).toBe(0.9375);
    const style = new Tween(new TextStyle({ fontSize: 10, color: 0xff000000 }), new TextStyle({ fontSize: 20 })).at(
      0.5,
    );
    // The mixed style must keep its prototype, not become a plain object.
    expect([style instanceof TextStyle, style.fontSize]).toEqual([true, 15]);
  });
});

it('AnimatedBuilder rebuilds for its listenables, also after they are replaced', async () => {
  const [one, two] = [new AnimationController(), new AnimationController()];
  const following = (by: AnimationController) => <AnimatedBuilder by={by}>{() => <p>{by.value}</p>}</AnimatedBuilder>;
  shown = await show(following(one));
  await shown.show(following(two));
  two.value = 0.5;
  await settle();
  // `0.5` shows that the new controller is followed, and `hasListeners` that the old one was let
  // go.
  expect([shown.element.textContent, one.hasListeners]).toEqual(['0.5', false]);
});

describe('implicit animations', () => {
  it('do not run on mount, then animate to each new value and call onEnd', async () => {
    const ends: number[] = [];
    const faded = (opacity: number) => (
      <AnimatedOpacity opacity={opacity} duration={500} onEnd={() => ends.push(opacity)}>
        <p>text</p>
      </AnimatedOpacity>
    );
    // The opacity is set on the wrapper around the paragraph, hence the parent element.
    const opacity = () => Number(getComputedStyle(shown.element.querySelector('p')!.parentElement!).opacity);
    shown = await show(faded(0.2));
    expect(opacity()).toBe(0.2);
    await shown.show(faded(1));
    expect(opacity()).toBeLessThan(1);
    await wait(550);
    // Showing the same value again must start no run, so `ends` keeps its single entry.
    await shown.show(faded(1));
    expect([opacity(), ends]).toEqual([1, [1]]);
  });

  it('interpolate every prop of a box', async () => {
    const key = new GlobalKey();
    const box = (width: number, color: number) => (
      <div>
        <AnimatedBox globalKey={key} width={width} height={10} color={color} duration={600} />
      </div>
    );
    shown = await show(box(100, 0xff000000));
    await shown.show(box(200, 0xffffffff));
    await wait(100);
    expect(key.box!.width).toBeGreaterThan(100);
    expect(key.box!.width).toBeLessThan(200);
    await wait(650);
    expect([key.box!.width, getComputedStyle(key.element!).backgroundColor]).toEqual([200, 'rgb(255, 255, 255)']);
  });
});

describe('AnimatedSwitcher', () => {
  // Shows its name and a counter held in the state, and logs the name on disposal, which reveals
  // whether a state was kept, replaced or removed.
  class NamedState extends State<{ name: string }> {
    override dispose = () => void gone.push(this.widget.name);
    changes = 0;
    build = () => <span>{`${this.widget.name}${this.changes}`}</span>;
  }
  const Named = view(NamedState);
  let gone: string[] = [];

  it('keeps the old child mounted until it has faded out, and keeps the state of a child with the same key', async () => {
    gone = [];
    const old = new GlobalKey<NamedState>();
    const showing = (child: any) => (
      <AnimatedSwitcher duration={500} newBelow>
        {child}
      </AnimatedSwitcher>
    );
    shown = await show(showing(<Named key="a" name="a" globalKey={old} />));
    await shown.show(showing(<Named key="a" name="A" globalKey={old} />));
    await shown.show(showing(<Named key="b" name="b" />));
    // Read after the switch to `b`: the leaving child must still be mounted and able to rebuild.
    const leaving = old.currentState!;
    leaving.setState(() => leaving.changes++);
    await settle(1);
    // `A1` is the old child, renamed and counted up while it fades. `newBelow` puts the new child
    // first in the document, hence `b0` before it.
    expect([shown.element.textContent, gone]).toEqual(['b0A1', []]);
    await wait(550);
    expect([shown.element.textContent, gone]).toEqual(['b0', ['A']]);
  });
});

it('ScaleTransition keeps its origin fixed', async () => {
  const scaled = new GlobalKey();
  shown = await show(
    <Stack>
      <Positioned left={0} top={100}>
        <ScaleTransition by={new AnimationController({ value: 0.5 })} alignment="bottomRight">
          <Box globalKey={scaled} width={40} height={20} color={0xff000000} />
        </ScaleTransition>
      </Positioned>
    </Stack>,
  );
  // The bottom right corner stays at (40, 120). At half scale the box measures 20 by 10, so its
  // left edge moves to 20 and its top to 110.
  expect(scaled.box).toEqual({ left: 20, top: 110, width: 20, height: 10 });
});

it('SizeTransition takes a fraction of its child’s size', async () => {
  const controller = new AnimationController({ value: 0.25 });
  shown = await show(
    <div>
      <SizeTransition by={controller}>
        <div style={{ height: 100 }} />
      </SizeTransition>
      <p style={{ margin: 0 }}>below</p>
    </div>,
  );
  const top = () => shown.element.querySelector('p')!.getBoundingClientRect().top;
  expect(top()).toBe(25);
  // Checked without waiting, since a tick writes the style directly and needs no render.
  controller.value = 1;
  expect(top()).toBe(100);
});

it('a hero flies from the old page to the new one on push, back on pop, and no further than its page', async () => {
  const key = new GlobalKey<NavigatorState>();
  const page = (left: number, size: number) =>
    new PageRouteBuilder(
      () => (
        <div>
          <div
            style={{ position: 'absolute', left, top: left, width: size, height: size }}
            className="tk-one tk-w tk-h"
          >
            <Hero tag="face">
              <div>face</div>
            </Hero>
          </div>
        </div>
      ),
      { duration: 600 },
    );
  shown = await show(<Navigator globalKey={key} initialRoutes={() => [page(0, 300)]} />);
  const flying = () => shown.element.querySelector('.tk-flying')?.getBoundingClientRect();
  // The order matters: the pop returns from the page that the push opened.
  for (const move of [() => void key.currentState!.push(page(100, 40)), () => key.currentState!.pop()]) {
    move();
    await wait(200);
    // The hero moves between left 0, width 300 and left 100, width 40. These limits prove that it
    // has left both ends, in either direction.
    expect(flying()!.left).toBeGreaterThan(5);
    expect(flying()!.width).toBeGreaterThan(45);
    expect(flying()!.width).toBeLessThan(295);
    await wait(550);
    expect([flying(), shown.element.querySelectorAll('.tk-hidden').length]).toEqual([undefined, 0]);
  }
  void key.currentState!.push(page(100, 40));
  await wait(200);
  // Removes every page in mid-flight. The transition then reports no final status, so the flying
  // view must go with its page.
  void key.currentState!.pushAndRemoveUntil(new PageRouteBuilder(() => 'home', { duration: 0 }), () => false);
  await settle();
  expect(flying()).toBeUndefined();
});
