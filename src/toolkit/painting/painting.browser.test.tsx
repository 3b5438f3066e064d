// The toolkit imports these two lazily; preloading them keeps the tests from waiting.
import 'lottie-web/build/player/lottie_light';
import 'modern-screenshot';
import { afterEach, describe, expect, it, vi } from 'vitest';
import {
  AnimationController,
  Box,
  type Canvas,
  CustomPaint,
  captureView,
  GlobalKey,
  lineGradient,
  NamedAnimation,
  Picture,
  RepaintBoundary,
  ValueNotifier,
} from '@/toolkit';
import { holdTime, type Shown, show, wait } from '../testing';

holdTime();

let shown: Shown;
afterEach(() => vi.restoreAllMocks());

/**
 * Decodes a PNG so that single pixels can be read. `at` takes layout units and multiplies them by
 * 3, so it fits only captures taken at ratio 3: `at(35, 15)` reads pixel (105, 45) and gives red,
 * green, blue and alpha from 0 to 255.
 */
async function pixelsOf(png: Uint8Array) {
  const picture = await createImageBitmap(new Blob([png as BlobPart], { type: 'image/png' }));
  const canvas = new OffscreenCanvas(picture.width, picture.height).getContext('2d')!;
  canvas.drawImage(picture, 0, 0);
  return {
    width: picture.width,
    height: picture.height,
    at: (x: number, y: number) => [...canvas.getImageData(x * 3, y * 3, 1, 1).data],
  };
}

const greenSquare =
  '<svg xmlns="http://www.w3.org/2000/svg" width="30" height="30"><rect width="30" height="30" fill="lime"/></svg>';
const green = URL.createObjectURL(new Blob([greenSquare], { type: 'image/svg+xml' }));

it('captureView captures boxes, canvases and pictures at three times the size', async () => {
  const key = new GlobalKey();
  const painter = {
    paint(canvas: Canvas) {
      // Both stops have the same colour, so the gradient gives one exact blue at whichever point
      // is sampled. Colours are written alpha first, so 0xff0000ff reads back as [0, 0, 255, 255].
      canvas.fillStyle = lineGradient(canvas, { x: 0, y: 0 }, { x: 10, y: 0 }, [0xff0000ff, 0xff0000ff]);
      // Starts 5 units left of the 10-unit canvas, which `bleed={5}` leaves room for. With the
      // canvas at left 20, the blue spans 15 to 30.
      canvas.fillRect(-5, 0, 15, 10);
    },
  };
  shown = await show(
    <div>
      <RepaintBoundary globalKey={key}>
        <Box width={40} height={20} color={0xffff0000}>
          <div>
            <div style={{ position: 'absolute', left: 20 }}>
              <CustomPaint painter={painter} width={10} height={10} bleed={5} />
            </div>
            <Picture src={green} width={10} height={10} scale={3} />
          </div>
        </Box>
      </RepaintBoundary>
    </div>,
  );
  await wait(50);
  const picture = await pixelsOf(await captureView(key, 3));
  expect(picture.height).toBe(60);
  // In order: the picture, the bleed left of the canvas, the canvas itself, and the bare red box.
  // The point at 17 fails if the capture cuts painting off at the canvas's layout box.
  expect([picture.at(2, 2), picture.at(17, 2), picture.at(27, 2), picture.at(35, 15)]).toEqual([
    [0, 255, 0, 255],
    [0, 0, 255, 255],
    [0, 0, 255, 255],
    [255, 0, 0, 255],
  ]);
  await expect(captureView(new GlobalKey(), 3)).rejects.toThrow();
});

it('a painter repaints when its listenable changes, without a rebuild', async () => {
  const by = new ValueNotifier(0);
  const painted: [number, number][] = [];
  const painter = { paint: (_: Canvas, { width }: { width: number }) => void painted.push([by.value, width]) };
  shown = await show(
    <div>
      <CustomPaint painter={painter} by={by} width={30} height={10} />
    </div>,
  );
  // Drops the paints made while mounting, so that only the repaint counts. The check below follows
  // without an await, so the repaint has to happen within the assignment to `by.value`.
  painted.length = 0;
  by.value = 1;
  expect(painted).toEqual([[1, 30]]);
});

describe('NamedAnimation', () => {
  // At 50 frames a second, the whole file of 20 frames lasts 400 ms, "first" 100 ms and "second"
  // 200 ms. The two markers cover both forms of marker text, plain and JSON.
  const file = {
    ...{ v: '5.7.0', fr: 50, ip: 0, op: 20, w: 100, h: 50, assets: [], layers: [] },
    markers: [
      { cm: 'first', tm: 0, dr: 5 },
      { cm: '{"name":"second","loop":true}', tm: 5, dr: 10 },
    ],
  };
  // Builds a new response for each call, because a response body can be read only once.
  const answer = (body: unknown) => vi.spyOn(globalThis, 'fetch').mockImplementation(async () => Response.json(body));

  it('plays the named segment and reports completion; a looping one continues', async () => {
    const fetched = answer(file);
    const heard: unknown[] = [];
    const playing = (name: string) => (
      <NamedAnimation
        path="assets/flare/test.flr"
        name={name}
        onLoaded={(duration) => heard.push(duration)}
        onCompleted={(done) => heard.push(done)}
      />
    );
    shown = await show(playing('first'));
    // `onLoaded` is called before the clip starts, so the duration comes ahead of the name.
    await vi.waitFor(() => expect(heard).toEqual([100, 'first']));
    expect(fetched.mock.calls).toEqual([['assets/flare/test.json']]);
    await shown.show(playing('second'));
    // Longer than one 200 ms run of "second". If it did not loop, its completion would add a
    // second entry to what was heard.
    await wait(300);
    expect(heard.slice(2)).toEqual([200]);
    // The player of "first" is destroyed before that of "second" is created in the same element.
    expect(shown.element.querySelectorAll('svg').length).toBe(1);
  });

  it('is driven by a controller, which gets its duration', async () => {
    answer(file);
    const controller = new AnimationController();
    let loaded = false;
    shown = await show(
      <NamedAnimation
        path="assets/lottie/driven.json"
        controller={controller}
        onLoaded={(duration) => {
          // The view sets the duration only on its own controller, so the owner of a passed one
          // has to take it from this callback.
          controller.duration = duration;
          loaded = true;
        }}
      />,
    );
    await vi.waitFor(() => expect(loaded).toBe(true));
    // Without a name no marker matches, so the part is the whole file: 20 / 50 s = 400 ms. The
    // value stays 0 because the view never runs a passed controller.
    expect([controller.duration, controller.value]).toEqual([400, 0]);
  });

  it('shows a picture at rest, and hides it while a clip plays', async () => {
    answer(file);
    const resting = <NamedAnimation path="assets/flare/rest.flr" still />;
    shown = await show(resting);
    const look = () => {
      const { backgroundImage, backgroundSize } = getComputedStyle(shown.element.querySelector('.tk-animation')!);
      const players = shown.element.querySelectorAll('svg').length;
      return [backgroundImage.includes('assets/flare/rest.png'), backgroundSize.startsWith('0'), players];
    };
    expect(look()).toEqual([true, false, 0]);
    await shown.show(<NamedAnimation path="assets/flare/test.flr" name="second" />);
    // The rest picture stays set as the background while the clip plays and only its size drops to
    // 0, hence true in both of the first two places.
    await vi.waitFor(() => expect(look()).toEqual([true, true, 1]));
    await shown.show(resting);
    expect(look()).toEqual([true, false, 0]);
  });

  it('shows a labelled placeholder for a missing file and still reports completion', async () => {
    // The loader doesn't look at the status. It is the body, which isn't JSON, that makes the load
    // fail and the view fall back to an empty part of 1000 ms, which its own controller still
    // plays to the end.
    vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response('not here', { status: 404 }));
    let ended = '';
    shown = await show(
      <NamedAnimation path="assets/flare/none.flr" name="cup" onCompleted={(name) => (ended = name)} />,
    );
    await vi.waitFor(() => expect(ended).toBe('cup'));
    expect(shown.element.textContent).toBe('cup');
  });
});
