/**
 * The learning map on its own, with a fixture course: run `npx vite`, then open
 * `stand_in/gallery/learn_map.html?at=30`.
 * Parameters: `at` the user's position, `edge` to stand on the path above it, `reviews` the pending review count,
 * `level` 1 or 2 for the hidden map, `friends` the number of companions, `bare` to hide the card, and `to` a position
 * that the avatar walks to a second later.
 */
import { Palette } from '@/constants/palette';
import { navigatorKey } from '@/global';
import { OKToast } from '@/infra/widget/toast/toast';
import { tabBarHeight } from '@/modules/home/tab_bar_height';
import { learnMapLevelNotifier } from '@/modules/learn/learn_notifier';
import { LearnMap } from '@/modules/learn/map/learn_map';
import { companionsAt, courseMap, courseNodes } from '@/modules/learn/testing';
import { Account } from '@/packages/account';
import { fakeHost } from '@/platform/testing';
import {
  Box,
  GlobalKey,
  Navigator,
  PageRoute,
  Positioned,
  runApp,
  ScrollController,
  Stack,
  State,
  view,
} from '@/toolkit';

/**
 * `location.search` is read once, at load, so a change to the address needs a reload to take
 * effect.
 */
const parameters = new URLSearchParams(location.search);
/**
 * A missing parameter counts as 0, and so does one with nothing after the equals sign. Text that
 * is no number gives NaN, which is passed on as it is.
 */
const number = (name: string) => Number(parameters.get(name) ?? 0);
const face = (name: number) => `/pictures/avatar${name}.svg`;

/**
 * Built once and shared by both calls of `dataAt`, so the positions before and after the walk
 * refer to the same nodes.
 */
const nodes = courseNodes([6, 14, 12, 12, 12, 12, 12, 12, 12, 12], 5);

/**
 * Derives everything the map needs from a position alone. The first build and the later walk both
 * use it, so reviews and companions move along with the user.
 */
function dataAt(at: number) {
  const isOnEdge = parameters.has('edge');
  // The same count is put on the user's node and on the one two places earlier: `at=30&reviews=4`
  // gives 4 to nodes 30 and 28.
  const reviews = { [at]: number('reviews'), [at - 2]: number('reviews') };
  // Pairs of a place and the number of avatars there. `friends` takes that many pairs from the
  // front, so `friends=2` shows two groups with 2 and 5 avatars.
  const groups = [
    [at - 3, 2],
    [at - 1, 5],
    [at, 1],
    [at + 2, 3],
    [at + 5, 1],
  ] as const;
  // The place times ten keeps picture numbers apart, as no group has more than ten avatars: place
  // 29 with five of them uses 290 to 294.
  const avatars = groups.slice(0, number('friends')).map(([place, count]) => {
    return [place, Array.from({ length: count }, (_, i) => face(place * 10 + i))] as const;
  });
  // Near either end of the course some places have no node. At position 0 the groups for -3 and -1
  // are dropped here, before `companionsAt` sees them.
  const there = avatars.filter(([place]) => nodes[place]);
  return {
    milestoneMap: courseMap(nodes, { at, isOnEdge, reviews }),
    companions: companionsAt(nodes, Object.fromEntries(there)),
  };
}

class PageState extends State {
  private _data = dataAt(number('at'));
  private readonly _controller = new ScrollController();
  /**
   * Given to both the map and the white card, which ties the two together. With `bare` no widget
   * carries the key.
   */
  private readonly _cardKey = new GlobalKey();

  /**
   * Only `_data` is replaced, while the controller and the key stay, so the mounted map receives a
   * new position instead of starting afresh. The text '0' is truthy, so `to=0` walks to the first
   * node.
   */
  override initState() {
    const to = parameters.get('to');
    if (to) this.after(1000, () => this.setState(() => (this._data = dataAt(Number(to)))));
  }

  build() {
    // The white strip at the bottom takes up the height of the tab bar, and the card floats 16
    // above it.
    const bar = tabBarHeight(this.context);
    return (
      <Stack>
        <LearnMap
          {...this._data}
          scrollController={this._controller}
          isFromHomeReq
          pauseAni={false}
          cardKey={this._cardKey}
          needRefreshAni
          studyCount={0}
        />
        {!parameters.has('bare') && (
          <Positioned left={16} right={16} bottom={bar + 16} height={160} globalKey={this._cardKey}>
            <Box color={Palette.white} radius={16} shadow={{ color: 0x1a1f2229, y: 4, blur: 16 }} />
          </Positioned>
        )}
        <Positioned left={0} right={0} bottom={0} height={bar}>
          <Box color={Palette.white} />
        </Positioned>
      </Stack>
    );
  }
}
const Page = view(PageState);

// These answers are in place before the account starts and before the map is built. Pictures are
// fetched by the page itself and handed over as bytes.
fakeHost({
  tallyo: { onEventV3: () => null },
  vl_image: { fetchImage: async ({ url }) => ({ data: new Uint8Array(await (await fetch(url)).arrayBuffer()) }) },
  'plugins.vantoria.io/account_method': {
    getLoginStatus: () => true,
    // Number 7 belongs to no companion: place 0 uses at most 0 to 4, and place 1 begins at 10.
    getUserProfile: () => ({ status: true, userID: 7n, avatarURL: face(7) }),
  },
});
// Nothing is drawn until the account is ready, so the first build already has the user.
await Account.instance.init();
// Set before `runApp`, so that the first build sees the wanted level. Without the parameter it is
// 0.
learnMapLevelNotifier.value = number('level');
runApp(
  <OKToast>
    <Navigator globalKey={navigatorKey} initialRoutes={() => [new PageRoute(() => <Page />)]} />
  </OKToast>,
);
