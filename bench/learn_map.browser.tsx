/** The learning map of 1,000 nodes: building its model, scrolling it, and the avatar's walk after a lesson. */
import { Palette } from '@/constants/palette';
import { semibold } from '@/infra/widget/text/text_styles';
import { LearnMap } from '@/modules/learn/map/learn_map';
import { LearnMapDataCenter } from '@/modules/learn/map/learn_map_data_center';
import { companionsAt, courseMap, courseNodes } from '@/modules/learn/testing';
import { Account } from '@/packages/account';
import { debugPrinter } from '@/platform';
import { fakeHost } from '@/platform/testing';
import type { HomeMilestoneMap } from '@/protocol/common';
import {
  Box,
  Curves,
  GlobalKey,
  Navigator,
  PageRoute,
  Positioned,
  runApp,
  ScrollController,
  Stack,
  State,
  Text,
  view,
} from '@/toolkit';
import { SLOW_PHONE, slowDownCpu } from './support/cpu';
import { frameCounter } from './support/frames';

const face = 'assets/images/user/user_avatar.png';
const nodes = courseNodes(Array(10).fill(99));
/**
 * The two maps differ just in `at`: 500 before the lesson and 503 after it, which makes the walk
 * of 3 nodes that the last figure reports. The reviews are the same, so that nothing else changes.
 */
const before = courseMap(nodes, { at: 500, reviews: { 499: 2, 500: 3 } });
const after = courseMap(nodes, { at: 503, reviews: { 499: 2, 500: 3 } });
const companions = companionsAt(nodes, { 498: [face, face], 502: [face], 505: [face, face, face, face] });
const controller = new ScrollController();
const cardKey = new GlobalKey();

/**
 * Holds the map that the page shows. `run()` swaps it from `before` to `after` inside `setState`,
 * which rebuilds the page with the same companions, controller and card key.
 */
class PageState extends State {
  map: HomeMilestoneMap = before;

  build() {
    const shown = { milestoneMap: this.map, companions, scrollController: controller, cardKey };
    return (
      <Stack>
        <LearnMap {...shown} isFromHomeReq pauseAni={false} needRefreshAni studyCount={1} />
        <Positioned left={16} right={16} bottom={16} height={160} globalKey={cardKey}>
          <Box color={Palette.white} radius={12} alignment="center">
            <Text style={semibold(16)}>开始学习</Text>
          </Box>
        </Positioned>
      </Stack>
    );
  }
}
const Page = view(PageState);

/**
 * Times 15 builds, switching between the two maps so that no call gets the same map as the one
 * before it.
 */
function buildModel(): void {
  const times = Array.from({ length: 15 }, (_, i) => {
    const start = performance.now();
    LearnMapDataCenter.instance.buildLearnInfo(i % 2 ? after : before, companions, true);
    return performance.now() - start;
  });
  // The first time must be read before the next line, since `sort` reorders the array in place.
  // After sorting, index 7 of 15 is the median.
  const first = times[0]!.toFixed(1);
  const usual = times.sort((a, b) => a - b)[7]!.toFixed(1);
  console.log(`${nodes.length} nodes, model built: ${usual} ms, the first time ${first} ms (under 16 ms)`);
  LearnMapDataCenter.forget();
}

export async function run(): Promise<void> {
  // The answers are in place before `Account.init()` and the page can ask for them.
  fakeHost({
    tallyo: { onEventV3: () => null },
    'plugins.vantoria.io/account_method': { getLoginStatus: () => true, getUserProfile: () => ({ userID: 7n }) },
  });
  debugPrinter.print = () => {};
  await Account.instance.init();
  buildModel();

  const missedIn = await frameCounter(2);
  await slowDownCpu();
  const page = new GlobalKey<PageState>();
  runApp(<Navigator initialRoutes={() => [new PageRoute(() => <Page globalKey={page} />)]} />);
  // Waits while the page opens, and drops the result, so that frames missed while opening stay out
  // of the scrolling figure.
  await missedIn(1500);
  // Not awaited: the scroll and the count below must run over the same 3 seconds. The 9000 are the
  // 30 rows of the message, 300 for each.
  void controller.animateTo(controller.offset - 9000, { duration: 3000, curve: Curves.easeInOut });
  console.log(
    `${nodes.length} nodes, 30 rows scrolled in 3 s, CPU ${SLOW_PHONE} times slower: ${await missedIn(3000)}`,
  );

  await missedIn(500);
  page.currentState!.setState(() => {
    page.currentState!.map = after;
  });
  // Lets the first 3.1 seconds after the change pass uncounted. The figure thus covers the time
  // from 3.1 to 6.8 seconds after it.
  await missedIn(3100);
  console.log(`the avatar's walk over 3 nodes, CPU ${SLOW_PHONE} times slower: ${await missedIn(3700)}`);
}
