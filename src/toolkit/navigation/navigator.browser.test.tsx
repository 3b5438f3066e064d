/*
 * Mounts a `Navigator` holding one page, `home`, before each test of the group, then changes its
 * stack and compares the routes, the promise results and the page events with the expected ones.
 * The pages subscribe to one shared observer and append to one shared array, so an expected array
 * also fixes the order of events. Timing is part of many checks: a short wait looks at a
 * transition under way, a longer one at its end. The last test stands outside the group and mounts
 * two navigators of its own.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import {
  BackScope,
  type BuildContext,
  DialogRoute,
  GestureDetector,
  GlobalKey,
  type ModalRoute,
  Navigator,
  type NavigatorState,
  PageRoute,
  PageRouteBuilder,
  type RouteAware,
  RouteObserver,
  State,
  showStandardDialog,
  view,
} from '@/toolkit';
import { Finger, holdTime, type Shown, settle, show, tap, wait } from '../testing';

holdTime();

/**
 * Has to be the same object that the navigator gets in `observers`, or the pages would subscribe
 * and hear nothing.
 */
const observer = new RouteObserver();
let heard: string[] = [];

/** A page that records its route events. */
class PageState extends State<{ name: string }> implements RouteAware {
  override initState = () => observer.subscribe(this, this.context.route!);
  /**
   * `gone` marks the unmounting of the view, which is separate from `popped`: a popped page stays
   * mounted while its exit transition runs.
   */
  override dispose = () => {
    observer.unsubscribe(this);
    heard.push(`${this.widget.name} gone`);
  };
  didPush = () => void heard.push(`${this.widget.name} pushed`);
  didPop = () => void heard.push(`${this.widget.name} popped`);
  didPushNext = () => void heard.push(`${this.widget.name} covered`);
  didPopNext = () => void heard.push(`${this.widget.name} uncovered`);
  build = () => <p>{this.widget.name}</p>;
}
const Page = view(PageState);

/**
 * The route name equals the page's name, so `names()` and `heard` speak of the same pages. A
 * transition of 30 ms is over after the waits of 60 ms. The comma in `<T,>` keeps TSX from reading
 * the type parameter as a tag.
 */
const page = <T,>(name: string) =>
  new PageRouteBuilder<T>(() => <Page name={name} />, { settings: { name }, duration: 30 });
const dialog = (name: string) => new DialogRoute<string>(() => <Page name={name} />, { settings: { name } });

describe('Navigator', () => {
  let shown: Shown;
  let navigator: NavigatorState;
  const names = () => navigator.routes.map((route) => route.settings.name);

  beforeEach(async () => {
    const key = new GlobalKey<NavigatorState>();
    shown = await show(<Navigator globalKey={key} observers={[observer]} initialRoutes={() => [page('home')]} />);
    navigator = key.currentState!;
    // Cleared only after mounting, so the events of `home` being set up don't show in any test.
    heard = [];
  });

  // `value done` stands between `lesson popped` and `lesson gone`: the caller gets its result
  // after the page events but before the popped page is unmounted.
  it('notifies pages before a popped route’s promise resolves, and keeps covered pages mounted', async () => {
    const closed = navigator.push(page<string>('lesson')).then((value) => heard.push(`value ${value}`));
    await settle();
    navigator.pop('done');
    await closed;
    await wait(60);
    expect(heard).toEqual([
      ...['home covered', 'lesson pushed', 'home uncovered', 'lesson popped', 'value done', 'lesson gone'],
    ]);
    expect(shown.element.textContent).toBe('home');
  });

  it('treats dialogs as routes', async () => {
    navigator.push(dialog('ask'));
    await settle();
    navigator.pop();
    // Compared right after `pop()`, without waiting: the events are sent synchronously, and `ask
    // gone` is missing because the dialog is still fading out.
    expect(heard).toEqual(['home covered', 'ask pushed', 'home uncovered', 'ask popped']);
  });

  // `home` is covered both before and after the replacement, so neither `home uncovered` nor `home
  // covered` may appear.
  it('replaces the top page: its promise resolves with the given value, the page below is not notified', async () => {
    const closed = navigator.push(page<string>('first'));
    await wait(60);
    heard = [];
    navigator.pushReplacement(page('second'), 'replaced');
    expect(await closed).toBe('replaced');
    await wait(80);
    expect(heard).toEqual(['first popped', 'second pushed', 'first gone']);
    expect(names()).toEqual(['home', 'second']);
  });

  it('unmounts a replaced page even if its successor is replaced mid-transition', async () => {
    navigator.push(page('first'));
    await wait(60);
    heard = [];
    // This route has no 30 ms duration, so `second` is still moving when `third` replaces it.
    // `first` is still mounted then, and its removal must not depend on `second` finishing its
    // entrance.
    navigator.pushReplacement(new PageRoute(() => <Page name="second" />));
    await settle();
    navigator.pushReplacement(new PageRouteBuilder(() => <Page name="third" />, { duration: 0 }));
    await settle();
    expect(heard).toEqual([
      ...['first popped', 'second pushed', 'second popped', 'third pushed', 'first gone', 'second gone'],
    ]);
  });

  it('removes exactly one route, and notifies the page below', async () => {
    const below = page('detail');
    navigator.push(below);
    await wait(60);
    navigator.push(page('report'));
    await wait(60);
    heard = [];
    // `detail` lies between `home` and `report`. `home` hears nothing yet, because `report` still
    // covers it.
    navigator.removeRoute(below);
    await settle();
    expect([names(), heard]).toEqual([
      ['home', 'report'],
      ['detail popped', 'detail gone'],
    ]);
    // With `detail` out of the stack, `home` is now directly below `report`, so this pop is what
    // uncovers it.
    heard = [];
    navigator.pop();
    expect(heard).toEqual(['home uncovered', 'report popped']);
  });

  it('route.close() closes only that route, once', async () => {
    const [test, sheet] = [page<string>('test'), dialog('leave?')];
    const ends = Promise.all([navigator.push(test), navigator.push(sheet)]);
    // Closes the lower route while the sheet is still above it. Each promise gets its own value,
    // and the second `close` of the sheet can't change `yes` to `again`.
    test.close('left');
    sheet.close('yes');
    sheet.close('again');
    expect([await ends, names()]).toEqual([['left', 'yes'], ['home']]);
  });

  it('route.replaceWith() replaces only that route, once nothing covers it', async () => {
    const [video, notice] = [page('video'), page('notice')];
    void navigator.push(video);
    void navigator.push(notice);
    // The replacement waits because `notice` covers `video`. `word` is pushed before `notice`
    // closes, so `video` stays covered and the wait goes on; only when `word` is popped does
    // `chat` take its place.
    const closed = video.replaceWith(page<string>('chat'));
    await wait(60);
    expect(names()).toEqual(['home', 'video', 'notice']);
    void navigator.push(page('word'));
    notice.close();
    await wait(60);
    expect(names()).toEqual(['home', 'video', 'word']);
    navigator.pop();
    await wait(60);
    expect(names()).toEqual(['home', 'chat']);
    navigator.pop('done');
    expect(await closed).toBe('done');
    // A route that has already left the stack can't be replaced: the call resolves with nothing,
    // and `late` is never pushed.
    expect(await video.replaceWith(page('late'))).toBeUndefined();
    expect(names()).toEqual(['home']);
  });

  it('route.restart() disposes the views of the page before it creates new ones', async () => {
    void navigator.push(page('form'));
    await wait(60);
    heard = [];
    const route = navigator.routes.at(-1)!;
    route.restart();
    await settle();
    // `form gone` has to come first, or old and new views would be alive together. The route
    // itself isn't pushed again; `form pushed` comes from the new page's state. The text is
    // `homeform` because the covered `home` stays mounted.
    expect([heard, shown.element.textContent]).toEqual([['form gone', 'form pushed'], 'homeform']);
    // The route's context must belong to the new views, not to the disposed ones.
    expect(route.pageContext?.mounted).toBe(true);
  });

  it('pops until a named route, and pushes onto a cleared stack', async () => {
    for (const name of ['a', 'b', 'c']) navigator.push(page(name));
    await settle();
    // The route that satisfies the predicate stays. A predicate that is never true, as in the next
    // call, clears the whole stack, `home` included.
    navigator.popUntil((route) => route.settings.name === 'a');
    expect(names()).toEqual(['home', 'a']);
    navigator.pushAndRemoveUntil(page('new'), () => false);
    await wait(80);
    expect([names(), shown.element.textContent]).toEqual([['new'], 'new']);
  });

  it('asks the outer guard first; guards can veto the back key but not a programmatic pop', async () => {
    const asked: string[] = [];
    let refuse = true;
    const guard = (name: string, answer: () => boolean) => async () => {
      asked.push(name);
      return answer();
    };
    navigator.push(
      new PageRoute(() => (
        <BackScope onBack={guard('outer', () => !refuse)}>
          <BackScope onBack={guard('inner', () => true)}>
            <p>guarded</p>
          </BackScope>
        </BackScope>
      )),
    );
    await settle();
    // `true` means that the back key was handled, not that a page closed: the outer guard refused,
    // so both routes remain and the inner guard was never asked.
    expect(await navigator.maybePop()).toBe(true);
    expect([navigator.routes.length, asked]).toEqual([2, ['outer']]);
    refuse = false;
    await navigator.maybePop();
    expect([navigator.routes.length, asked]).toEqual([1, ['outer', 'outer', 'inner']]);
    // With only `home` left there is nothing to go back to, which `false` reports. A plain `pop()`
    // doesn't remove the last route either.
    expect(await navigator.maybePop()).toBe(false);
    navigator.pop();
    expect(navigator.routes.length).toBe(1);
  });

  it('does not pop a route that was pushed while a slow back guard was deciding', async () => {
    const decisions: ((mayLeave: boolean) => void)[] = [];
    const onBack = () => new Promise<boolean>((resolve) => decisions.push(resolve));
    navigator.push(new PageRoute(() => <BackScope onBack={onBack}>guarded</BackScope>, { name: 'guarded' }));
    await settle();
    const back = navigator.maybePop();
    // Gives the guard time to be called, since `decisions[0]` is needed below.
    await settle();
    navigator.push(dialog('ask'));
    // The permission was asked for `guarded`, which is no longer on top. Popping whatever is on
    // top now would close `ask` instead.
    decisions[0](true);
    await back;
    expect(names()).toEqual(['home', 'guarded', 'ask']);
  });

  it('finds the nearest and the root navigator, and ignores pops on a nested one that is closing', async () => {
    let inside!: BuildContext;
    class ProbeState extends State {
      build(context: BuildContext) {
        inside = context;
        return null;
      }
    }
    const Probe = view(ProbeState);
    navigator.push(page('below'));
    navigator.push(
      new PageRoute(() => <Navigator initialRoutes={() => [page('start'), new PageRoute(() => <Probe />)]} />),
    );
    await settle();
    expect(inside.rootNavigator).toBe(navigator);
    const nested = inside.navigator!;
    expect(nested.routes.length).toBe(2);
    // The host route is closing, but its nested navigator is still mounted. Both calls on it must
    // leave its two routes alone, even with a predicate that would clear the stack.
    navigator.pop();
    nested.pop();
    nested.popUntil(() => false);
    expect([nested.routes.length, names()]).toEqual([2, ['home', 'below']]);
  });

  it('hides a fully covered page and shows it again while the one above closes', async () => {
    const home = navigator.routes[0] as ModalRoute;
    navigator.push(page('cover'));
    await wait(80);
    const layer = shown.element.querySelector<HTMLElement>('[data-route=home]')!;
    // `covered` needs an opaque route above whose animation has completed, hence the wait past the
    // 30 ms transition.
    expect([layer.style.visibility, home.secondaryAnimation.covered]).toEqual(['hidden', true]);
    navigator.pop();
    await settle();
    expect(layer.style.visibility).toBe('');
  });

  it('pushes the page below aside, and starts the exit transition without a visible delay', async () => {
    const left = (name: string) =>
      [...shown.element.querySelectorAll('p')].find((p) => p.textContent === name)!.getBoundingClientRect().left;
    for (const name of ['below', 'above']) {
      navigator.push(new PageRoute(() => <Page name={name} />));
      await wait(450);
    }
    // The page below moves a third as far as the one above. In a view 375 px wide it rests at -375
    // / 3 = -125.
    expect([left('below'), left('above')]).toEqual([-125, 0]);
    navigator.pop();
    await wait(130);
    expect(left('above')).toBeGreaterThan(200);
    // The same ratio holds on the way out: with the upper page at 300, the lower one is at (300 -
    // 375) / 3 = -25.
    expect(left('below')).toBeCloseTo((left('above') - 375) / 3, 0);
    await wait(400);
    expect(left('below')).toBe(0);
  });

  it('closes a page on a swipe from the left edge, unless it has a guard', async () => {
    const swipe = async () => {
      const finger = new Finger().down({ x: 5, y: 300 }).move(100).move(100).move(100);
      await wait(60);
      finger.up();
      await settle();
    };
    navigator.push(new PageRoute(() => <Page name="lesson" />));
    navigator.push(new PageRoute(() => <BackScope onBack={() => false} />));
    await wait(450);
    await swipe();
    expect(navigator.routes.length).toBe(3);
    // The guard stopped the swipe and all three routes remain. `pop()` asks no guard, so it closes
    // the page and leaves `lesson` for the second swipe.
    navigator.pop();
    await wait(450);
    await swipe();
    expect(names()).toEqual(['home']);
  });

  it('closes a dialog on a barrier tap only when dismissible; the page below gets no tap', async () => {
    const touched: string[] = [];
    const button = <div className="tk-fill tk-hit" />;
    navigator.push(new PageRoute(() => <GestureDetector onTap={() => touched.push('page')}>{button}</GestureDetector>));
    // The dismissible dialog ends up on top of the one that isn't. With `home` and the page, that
    // makes four routes.
    for (const barrierDismissible of [false, true]) {
      navigator.push(new DialogRoute(() => <p>sure?</p>, { barrierDismissible }));
    }
    // The first two taps come too soon after the push and must close nothing.
    await tap({ x: 100, y: 500 });
    expect(navigator.routes.length).toBe(4);
    await wait(130);
    await tap({ x: 100, y: 500 });
    expect(navigator.routes.length).toBe(4);
    await wait(100);
    await tap({ x: 100, y: 500 });
    await wait(200);
    await tap({ x: 100, y: 500 });
    // Three routes are left: one of the later taps closed the upper dialog, and the lower one
    // withstood its tap. `touched` is empty because no tap got through to the page.
    expect([navigator.routes.length, touched]).toEqual([3, []]);
  });

  it('a dialog closes with the page that opened it, but not with another', async () => {
    const [opener, other] = [new PageRoute(() => <p>opener</p>), new PageRoute(() => <p>other</p>)];
    navigator.push(other);
    navigator.push(opener);
    await settle();
    const answer = showStandardDialog(opener.pageContext!, () => <p>sure?</p>);
    // `other` lies below `opener` and didn't open the dialog, so `home`, `opener` and the dialog
    // remain.
    other.close();
    await settle();
    expect(navigator.routes).toHaveLength(3);
    opener.close();
    expect(await answer).toBeUndefined();
    // `opener` is no longer active, so `pushOver` returns without pushing and the stack stays at
    // `home`.
    expect(await showStandardDialog(opener.pageContext!, () => <p>late</p>)).toBeUndefined();
    expect(navigator.routes).toHaveLength(1);
  });

  it('a page that slides in takes no touches until it has nearly arrived', async () => {
    const touched: string[] = [];
    const button = (name: string) => (
      <GestureDetector onTap={() => touched.push(name)}>
        <div className="tk-fill tk-hit" />
      </GestureDetector>
    );
    const open = async (name: string, route: ModalRoute) => {
      void navigator.push(route);
      await wait(200);
      await tap({ x: 330, y: 30 });
      touched.push(`${name} opened`);
      await wait(150);
      await tap({ x: 330, y: 30 });
    };
    await open('page', new PageRoute(() => button('page')));
    await open('still', new PageRouteBuilder(() => button('still')));
    // The tap after 200 ms is lost on the sliding page, so `page opened` comes first. The page
    // from `PageRouteBuilder` takes the same early tap, so `still` precedes `still opened`.
    expect(touched).toEqual(['page opened', 'page', 'still', 'still opened', 'still']);
  });

  it('a closing dialog blocks touches to the page below; a closing page only those of a double tap', async () => {
    const touched: string[] = [];
    const button = (
      <GestureDetector onTap={() => touched.push('page')}>
        <div className="tk-fill tk-hit" />
      </GestureDetector>
    );
    navigator.push(new PageRouteBuilder(() => button, { duration: 0 }));
    const routes: ModalRoute[] = [dialog('ask'), new PageRoute(() => <p>above</p>)];
    for (const route of routes) {
      navigator.push(route);
      await wait(450);
      navigator.pop();
      await settle();
      // This tap follows the pop closely and must be swallowed for both kinds of route. The one
      // 250 ms later must arrive, so each name is followed by one `page`.
      await tap({ x: 100, y: 500 });
      touched.push(route.settings.name ?? 'above');
      await wait(250);
      await tap({ x: 100, y: 500 });
      await wait(200);
    }
    expect(touched).toEqual(['ask', 'page', 'above', 'page']);
  });
});

it("resolves the promises of a nested navigator's pages when its own route closes", async () => {
  const [outer, inner] = [new GlobalKey<NavigatorState>(), new GlobalKey<NavigatorState>()];
  const host = new PageRouteBuilder(() => <Navigator globalKey={inner} initialRoutes={() => [page('first')]} />);
  await show(<Navigator globalKey={outer} initialRoutes={() => [page('home'), host]} />);
  let isResolved = false;
  void inner.currentState!.push(page('second')).then(() => (isResolved = true));
  // `second` is never popped itself. Its promise must still resolve, or code awaiting it would
  // hang once the navigator around it is gone.
  host.close();
  await wait(400);
  expect(isResolved).toBe(true);
});
