/*
 * Renders views made with `view()` and checks what a `State` may rely on: the order of its
 * lifecycle methods, when rebuilds happen, how errors are contained and what its context can
 * reach. A test mounts elements with `show`, may change them through `shown.show` or through a
 * state fetched by `GlobalKey`, then compares the text or a log. Logs and build counters live
 * outside the state classes, so they outlast an unmounted state.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { everyFrame, GlobalKey, inherited, Notification, State, useBuildContext, view } from '@/toolkit';
import { type Shown, settle, show } from '../testing';
import { errorHooks } from './errors';

let shown: Shown;
afterEach(() => vi.restoreAllMocks());

describe('a stateful view', () => {
  it('calls its lifecycle methods in order, didUpdateWidget before build', async () => {
    const steps: string[] = [];
    class StepsState extends State<{ n: number }> {
      override initState = () => void steps.push('init');
      override didChangeDependencies = () => void steps.push('dependencies');
      override didUpdateWidget = (old: { n: number }) => void steps.push(`update ${old.n}>${this.widget.n}`);
      override afterBuild = () => void steps.push('after');
      override deactivate = () => void steps.push('deactivate');
      /**
       * `detach` drops the host only after `dispose` has run, so `mounted` is still true here.
       */
      override dispose = () => void steps.push(`dispose ${this.mounted}`);
      build = () => {
        steps.push(`build ${this.widget.n}`);
        return null;
      };
    }
    const Steps = view(StepsState);
    shown = await show(<Steps n={1} />);
    await shown.show(<Steps n={2} />);
    await shown.show(null);
    expect(steps).toEqual([
      ...['init', 'dependencies', 'build 1', 'after'],
      ...['update 1>2', 'build 2', 'after'],
      ...['deactivate', 'dispose true'],
    ]);
  });

  it('setState applies changes synchronously, batches the rebuild, and does nothing after unmount', async () => {
    let builds = 0;
    class CounterState extends State {
      count = 0;
      build() {
        builds++;
        return <p>{this.count}</p>;
      }
    }
    const Counter = view(CounterState);
    const key = new GlobalKey<CounterState>();
    shown = await show(<Counter globalKey={key} />);
    const state = key.currentState!;
    state.setState(() => state.count++);
    state.setState(() => state.count++);
    // Both changes have run, but React has only queued the rebuild, so the one build counted is
    // that of mounting.
    expect([state.count, builds]).toEqual([2, 1]);
    await settle();
    expect([shown.element.textContent, builds]).toEqual(['2', 2]);
    await shown.show(null);
    expect([key.currentState, state.mounted, state.context.navigator]).toEqual([null, false, null]);
    // With the host gone, `setState` returns before it runs the change, so the count stays 2.
    state.setState(() => state.count++);
    expect(state.count).toBe(2);
  });

  it('builds only once when a lifecycle method calls setState before the build', async () => {
    let builds = 0;
    class EagerState extends State<{ n: number }> {
      sum = 0;
      /**
       * Must be declared before the two overrides, since fields are initialized in order. While
       * lifecycle methods run, the host ignores redraw requests because the coming build shows the
       * change: the sum is 1 in build 1, then 1 + 2 = 3 in build 2.
       */
      private readonly add = () => this.setState(() => (this.sum += this.widget.n));
      override initState = this.add;
      override didUpdateWidget = this.add;
      build = () => <p>{`${this.sum} ${++builds}`}</p>;
    }
    const Eager = view(EagerState);
    shown = await show(<Eager n={1} />);
    await shown.show(<Eager n={2} />);
    expect(shown.element.textContent).toBe('3 2');
  });

  it('defers a rebuild requested during another view’s build', async () => {
    const complaints = vi.spyOn(console, 'error');
    const label = new GlobalKey<LabelState>();
    class LabelState extends State {
      text = 'old';
      build = () => <p>{this.text}</p>;
    }
    class WriterState extends State {
      build() {
        const target = label.currentState!;
        // Runs while `building` is above 0, so the host puts the redraw in a microtask. Calling
        // React's `setState` directly here would make React log a complaint about updating one
        // component while rendering another.
        if (target.text === 'old') target.setState(() => (target.text = 'new'));
        return null;
      }
    }
    const [Label, Writer] = [view(LabelState), view(WriterState)];
    shown = await show(<Label globalKey={label} />);
    // The key `a` differs from the unkeyed element before, so React mounts a new label. That one
    // takes over the `GlobalKey` in `create`, and the old host's unmount leaves the key alone
    // because it no longer points to its own context.
    await shown.show([<Label key="a" globalKey={label} />]);
    await shown.show([<Label key="a" globalKey={label} />, <Writer key="b" />]);
    expect(shown.element.textContent).toBe('new');
    expect(complaints).not.toHaveBeenCalled();
  });

  it('renders the changes of all ticks of a frame in one build, in that frame', async () => {
    const key = new GlobalKey<MoverState>();
    const builds: number[] = [];
    class MoverState extends State {
      x = 0;
      /**
       * `push` returns the new length, so the paragraph shows the build count while the array
       * records `x` at each build.
       */
      build = () => <p>{builds.push(this.x)}</p>;
    }
    const Mover = view(MoverState);
    shown = await show(<Mover globalKey={key} />);
    const mover = key.currentState!;
    const stops = [1, 2].map((n) =>
      everyFrame(() => {
        mover.setState(() => (mover.x += n));
        // Each callback stops itself after one tick, so `x` ends at 0 + 1 + 2 = 3. A build per
        // tick would also have logged a value in between.
        stops[n - 1]!();
      }),
    );
    await settle();
    expect(builds).toEqual([0, 3]);
  });
});

describe('a view that throws', () => {
  it('is replaced by the current error view, leaves its siblings alone and is reported once', async () => {
    const report = vi.spyOn(errorHooks, 'onError').mockImplementation(() => {});
    class BrokenState extends State<{ broken: boolean }> {
      build() {
        if (this.widget.broken) throw new Error('no');
        return <p>well</p>;
      }
    }
    const Broken = view(BrokenState);
    const old = errorHooks.errorView;
    errorHooks.errorView = () => <p>sorry</p>;
    shown = await show([<Broken key="a" broken />, <p key="b">neighbour</p>]);
    expect(shown.element.textContent).toBe('sorryneighbour');
    expect(report).toHaveBeenCalledTimes(1);
    await shown.show([<Broken key="a" broken={false} />, <p key="b">neighbour</p>]);
    expect(shown.element.textContent).toBe('wellneighbour');
    errorHooks.errorView = old;
  });

  it('replaces only the nearest stateful view when a function component throws', async () => {
    vi.spyOn(errorHooks, 'onError').mockImplementation(() => {});
    vi.spyOn(console, 'error').mockImplementation(() => {});
    // React calls this after the frame's `build` has returned, so the `try` in `buildSafely` can't
    // catch the error. `getDerivedStateFromError` of the nearest host does, and the whole frame
    // gives way to the error view.
    const Broken = () => {
      throw new Error('no');
    };
    const FrameState = class extends State<{ children: any }> {
      build = () => this.widget.children;
    };
    const Frame = view(FrameState);
    shown = await show([
      <Frame key="a">
        <Broken />
      </Frame>,
      <p key="b">neighbour</p>,
    ]);
    expect(shown.element.textContent).toBe('Error: noneighbour');
  });
});

describe('BuildContext', () => {
  it('reads inherited values with and without subscribing', async () => {
    const Level = inherited<number>();
    const builds = { told: 0, untold: 0 };
    class ToldState extends State {
      build = () => <p>{`${Level.of(this.context)}:${++builds.told}`}</p>;
    }
    class UntoldState extends State {
      build = () => <p>{`${Level.read(this.context)}:${++builds.untold}`}</p>;
    }
    const [Told, Untold] = [view(ToldState), view(UntoldState)];
    // The same elements are passed both times, so React skips them on the second render and only a
    // subscription can cause a build. `Told` shows `2:2` and `Untold` keeps `1:1`, which join to
    // `2:21:1`.
    const fixed = [<Told key="t" />, <Untold key="u" />];
    shown = await show(<Level.Provider value={1}>{fixed}</Level.Provider>);
    await shown.show(<Level.Provider value={2}>{fixed}</Level.Provider>);
    expect(shown.element.textContent).toBe('2:21:1');
  });

  it('re-renders function components whose parents pass them on unchanged', async () => {
    const [Level, Other] = [inherited<number>(), inherited<number>()];
    class FrameState extends State<{ children: any }> {
      build = () => this.widget.children;
    }
    const Frame = view(FrameState);
    const Told = () => <p>{Level.of(useBuildContext())}</p>;
    // The second `Told` sits below a provider of another inherited value, which must not hide the
    // change of `Level` from it.
    const fixed = (
      <Frame>
        <Told />
        <Other.Provider value={0}>
          <Told />
        </Other.Provider>
      </Frame>
    );
    shown = await show(<Level.Provider value={1}>{fixed}</Level.Provider>);
    await shown.show(<Level.Provider value={2}>{fixed}</Level.Provider>);
    expect(shown.element.textContent).toBe('22');
  });

  it('finds ancestor states, bubbles notifications until one is handled, and measures the view', async () => {
    class Tapped extends Notification {}
    const heard: string[] = [];
    class OuterState extends State<{ name: string; stop?: boolean; children: any }> {
      override initState() {
        // Reads `widget` when called, so it uses the current props. Returning undefined lets the
        // notification rise further; `b` returns true and ends it before `a`.
        this.context.ownListener = () => {
          heard.push(this.widget.name);
          return this.widget.stop;
        };
      }
      build = () => this.widget.children;
    }
    class InnerState extends State {
      build = () => <div style={{ position: 'absolute', left: 10, top: 20, width: 30, height: 40 }} />;
    }
    const [Outer, Inner] = [view(OuterState), view(InnerState)];
    const key = new GlobalKey<InnerState>();
    shown = await show(
      <div>
        <Outer name="a">
          <Outer name="b" stop>
            <Outer name="c">
              <Inner globalKey={key} />
            </Outer>
          </Outer>
        </Outer>
      </div>,
    );
    new Tapped().dispatch(key.currentContext);
    expect(heard).toEqual(['c', 'b']);
    // The view can be measured because a host with a `globalKey` wraps its content in a fragment
    // with a ref.
    expect(key.box).toEqual({ left: 10, top: 20, width: 30, height: 40 });
  });
});
