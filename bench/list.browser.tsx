/** A list of 300 rows with images, styled text and buttons: scrolling it, and re-rendering all of it. */
import type { ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { VTImage } from '@/infra/widget/image/vt_image';
import { LanguageText } from '@/infra/widget/text/language_text';
import { VTButton } from '@/infra/widget/vt_button';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { debugPrinter } from '@/platform';
import { fakeHost } from '@/platform/testing';
import {
  Box,
  Column,
  Curves,
  Expanded,
  GlobalKey,
  ListView,
  Navigator,
  PageRoute,
  Row,
  runApp,
  ScrollController,
  ScrollView,
  State,
  view,
} from '@/toolkit';
import { frameCounter } from './support/frames';

const ROWS = 300;
/**
 * The rows of both kinds, the list's `itemExtent` and the scroll's target all use this height, so
 * they have to change together.
 */
const HEIGHT = 72;
const face = 'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg"/>';
const rows = (row: (index: number) => ReactNode) => Array.from({ length: ROWS }, (_, index) => row(index));
const title = new VTTextStyle({ fontSize: 16, color: 0xff1f2229 });
const note = new VTTextStyle({ fontSize: 13, color: 0xff7e838c });

/**
 * The 300 rows share 40 picture addresses: row 40 shows the same one as row 0. `round` is part of
 * the text, so a new round changes every row.
 */
function WordRow({ index, round }: { index: number; round: number }) {
  return (
    <Box height={HEIGHT} padding={{ horizontal: 16 }} color={0xffffffff}>
      <Row gap={12}>
        <VTImage url={`pictures/${index % 40}.png`} width={48} height={48} />
        <Expanded>
          <Column main="center" cross="start">
            <LanguageText text={`第 ${index} 课：Could I have a coffee, please?`} style={title} maxLines={1} />
            <LanguageText
              text={`学习了 ${round} 次，word by word 复习`}
              style={note}
              maxLines={1}
              overflow="ellipsis"
            />
          </Column>
        </Expanded>
        <VTButton.green text="复习" width={64} height={32} fontSize={13} />
      </Row>
    </Box>
  );
}

/** Roughly the same row, written without the toolkit. */
function PlainRow({ index, round }: { index: number; round: number }) {
  // The line height is the font size plus 8: 24 pixels for the title and 21 for the note, together
  // 45 of the row's 72.
  const line = (size: number, color: string) => ({ fontSize: size, lineHeight: `${size + 8}px`, color });
  return (
    <div style={{ display: 'flex', alignItems: 'center', gap: 12, height: HEIGHT, padding: '0 16px' }}>
      <img src={face} alt="" style={{ width: 48, height: 48, objectFit: 'cover' }} />
      <div style={{ flex: 1 }}>
        <div style={line(16, '#1f2229')}>
          第 <span style={{ fontFamily: 'AvenirNext-Medium' }}>{index}</span> 课：
          <span style={{ fontFamily: 'AvenirNext-Medium' }}>Could I have a coffee, please?</span>
        </div>
        <div style={line(13, '#7e838c')}>
          学习了 <span style={{ fontFamily: 'AvenirNext-Medium' }}>{round}</span> 次，
          <span style={{ fontFamily: 'AvenirNext-Medium' }}>word by word</span> 复习
        </div>
      </div>
      <button type="button" style={{ width: 64, height: 32, borderRadius: 16 }}>
        复习
      </button>
    </div>
  );
}

/** Returns the fastest of many runs, which is the least affected by machine load. */
async function quickest(draw: (round: number) => void): Promise<number> {
  // Starts at infinity so that the first run always replaces it. Rounds count from 1 because the
  // page starts with round 0, so even the first draw changes the text.
  let best = Number.POSITIVE_INFINITY;
  for (let round = 1; round <= 100; round++) {
    const begin = performance.now();
    // `flushSync` makes React render and update the DOM before it returns. Without it, the update
    // could be put off until after the clock is read.
    flushSync(() => draw(round));
    best = Math.min(best, performance.now() - begin);
    // Gives the browser a turn between runs, outside the measured time.
    await new Promise((resolve) => setTimeout(resolve));
  }
  return best;
}

/**
 * Redraws the toolkit's rows and then the plain ones in the same way, so that the two times can be
 * compared. The page must be the one of kind "whole", which has all 300 rows in its column.
 */
async function measureRedraw(page: PageState): Promise<void> {
  const own = await quickest((round) => page.setState(() => (page.round = round)));
  const element = document.body.appendChild(document.createElement('div'));
  const root = createRoot(element);
  // The first of these runs creates the plain rows; the other 99 update them, as the toolkit's
  // page does.
  const plain = await quickest((round) => root.render(rows((index) => <PlainRow key={index} {...{ index, round }} />)));
  // The plain rows must be gone before the scrolling is measured, or the document would still
  // carry 300 more.
  root.unmount();
  element.remove();
  console.log(`${ROWS} rows drawn anew: ${own.toFixed(1)} ms (at most 16; ${plain.toFixed(1)} in plain React)`);
}

/**
 * The keys are the page's kinds, and their order is the order of the measurements: `run()` goes
 * through them from "whole" to "built".
 */
const controllers = { whole: new ScrollController(), built: new ScrollController() };

/**
 * Shows the same rows in one of two ways. "whole" creates all of them in each build, while "built"
 * hands the list a function that makes a row from its index.
 */
class PageState extends State<{ kind: keyof typeof controllers }> {
  round = 0;

  build() {
    const { kind } = this.widget;
    const row = (index: number) => <WordRow key={index} index={index} round={this.round} />;
    if (kind === 'built') {
      return <ListView controller={controllers.built} itemCount={ROWS} itemExtent={HEIGHT} itemBuilder={row} />;
    }
    return (
      <ScrollView controller={controllers.whole}>
        <Column mainSize="min">{rows(row)}</Column>
      </ScrollView>
    );
  }
}
const Page = view(PageState);

function picture(url: string): Uint8Array {
  // Takes the first number in the address, which must have one, and turns it into a colour:
  // "pictures/12.png" gives hue 108. The 40 addresses reach 39 × 9 = 351, so each has a hue of its
  // own within the circle of 360.
  const hue = Number(/\d+/.exec(url)![0]) * 9;
  const shape = `<circle cx="72" cy="72" r="50" fill="hsl(${hue} 70% 60%)"/>`;
  return new TextEncoder().encode(`<svg xmlns="http://www.w3.org/2000/svg" width="144" height="144">${shape}</svg>`);
}

export async function run(): Promise<void> {
  fakeHost({ vl_image: { fetchImage: ({ url }) => ({ data: picture(url) }) }, tallyo: { onEventV3: () => null } });
  debugPrinter.print = () => {};
  const missedIn = await frameCounter();
  const page = new GlobalKey<PageState>();
  const open = (kind: keyof typeof controllers) => new PageRoute(() => <Page globalKey={page} kind={kind} />);
  const navigator = new GlobalKey<any>();
  runApp(<Navigator globalKey={navigator} initialRoutes={() => [open('whole')]} />);
  await missedIn(1500);

  // Comes before the loop, while the page of kind "whole" is the only one and `page` can refer to
  // no other.
  await measureRedraw(page.currentState!);

  for (const [kind, controller] of Object.entries(controllers)) {
    if (kind === 'built') {
      navigator.currentState.push(open('built'));
      // The new page opens in this time, which is left out of its scrolling figure.
      await missedIn(1500);
    }
    // Heads for the rows' full height, 300 × 72 = 21,600 pixels. It is not awaited, so that the
    // frames are counted over the same 3 seconds.
    void controller.animateTo(ROWS * HEIGHT, { duration: 3000, curve: Curves.easeInOut });
    const what = kind === 'built' ? 'built while it scrolls' : 'all there';
    console.log(`${ROWS} rows scrolled in 3 s, ${what}: ${await missedIn(3000)}`);
  }
}
