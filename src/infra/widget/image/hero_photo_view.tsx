/** The full-screen photo: `navigator.push(new FadeRoute(<HeroPhotoViewWrapper imageProvider={…} tag={…} />))`. */
import Panzoom, { type PanzoomObject } from '@panzoom/panzoom';
import type { ReactNode } from 'react';
import { AdvancedImage, type AdvancedNetworkImageProvider, type ImageListener } from '@/packages/vt_image';
import {
  Box,
  type BuildContext,
  Center,
  clamp,
  DOUBLE_TAP_MS,
  FadeTransition,
  GestureDetector,
  Hero,
  MediaInfo,
  PageRouteBuilder,
  type Point,
  PointerListener,
  type Size,
  SizedBox,
  State,
  type TouchDetails,
  view,
} from '@/toolkit';
import { BlurView } from '../blur_view';

/** A page that fades in over the one below it. */
export class FadeRoute<T = unknown> extends PageRouteBuilder<T> {
  constructor(page: ReactNode, { opaque = false } = {}) {
    super(() => page, {
      opaque,
      // The route's own animation drives the fade, so opening and closing share one transition.
      transition: (route, child) => <FadeTransition by={route.animation}>{child}</FadeTransition>,
    });
  }
}

export interface HeroPhotoViewProps {
  imageProvider: AdvancedNetworkImageProvider;
  /** The photo flies in from the `Hero` with this tag. */
  tag?: unknown;
  /** Zoom limits, where 1 is the picture's natural size. It always opens fitted to the screen. */
  minScale?: number;
  maxScale?: number;
  onLongPress?(): void;
}

/** Relative to the fitted picture. */
const DOUBLE_TAP_ZOOM = 2.5;
const DEFAULT_MAX_ZOOM = 4;

/** A photo that zooms by pinch and double tap. A single tap closes its route. */
class HeroPhotoViewState extends State<HeroPhotoViewProps> {
  /**
   * Size in logical pixels, unset until the image stream delivers. Until then no zoom exists and
   * the photo area is laid out as large as the screen.
   */
  private _natural?: Size;
  private _element: HTMLDivElement | null = null;
  private _zoom?: PanzoomObject;
  /**
   * Set while a first tap waits to see whether a second one follows.
   */
  private _cancelClose?: () => void;
  /** The finger that rests during a pinch is neither a tap nor a long press. */
  private _isPinch = false;

  override initState() {
    const stream = this.widget.imageProvider.resolve();
    const listener: ImageListener = {
      onImage: ({ width, height, scale }) =>
        this.setState(() => (this._natural = { width: width / scale, height: height / scale })),
      // After an error the natural size stays unset, so the page remains without zoom but can
      // still be closed by a tap.
      onError: () => {},
    };
    stream.addListener(listener);
    this.own(() => stream.removeListener(listener));
    // Reads the field when it runs, because Panzoom is created later, in `afterBuild`.
    this.own(() => this._zoom?.destroy());
  }

  override afterBuild() {
    // Needs both the mounted element and the natural size; the `setState` in `onImage` brings
    // another build once the size is known.
    if (!this._element || !this._natural) return;
    const { minScale, maxScale } = this.widget;
    const { scale } = this._fitted();
    // Created once and kept across builds. With `canvas` the parent element listens, so a drag may
    // start beside the photo. The empty start handler replaces Panzoom's default, which would stop
    // the pointer event before the tap and long-press detectors around it see it.
    this._zoom ??= Panzoom(this._element, { canvas: true, cursor: '', step: 0.7, handleStartEvent: () => {} });
    // Panzoom counts from the fitted picture, so limits given in natural size are divided by the
    // fitted scale. A photo 1500 wide on a 375 wide screen has scale 0.25, so a `maxScale` of 2
    // becomes 8. The bounds at 1 keep the fitted size reachable.
    this._zoom.setOptions({
      minScale: minScale === undefined ? 1 : Math.min(1, minScale / scale),
      maxScale: maxScale === undefined ? DEFAULT_MAX_ZOOM : Math.max(1, maxScale / scale),
    });
  }

  build(context: BuildContext) {
    // Without a tag the state object itself serves as one, which equals no other hero's tag.
    const { imageProvider, tag = this, onLongPress } = this.widget;
    const { width, height } = this._fitted(MediaInfo.of(context).size);
    return (
      <PointerListener onPointerDown={this._onPointerDown} onPointerUp={() => this._keepOnScreen()}>
        <GestureDetector
          behavior="opaque"
          semanticsLabel="关闭图片"
          onTapUp={this._onTap}
          onLongPress={onLongPress && (() => this._isPinch || onLongPress())}
        >
          <BlurView sigmaX={20} sigmaY={20}>
            <Box width={Infinity} height={Infinity} color={0xb3000000}>
              <div className="tk-fill" ref={this._takeElement}>
                <Center>
                  <SizedBox width={width} height={height}>
                    <Hero tag={tag}>
                      <AdvancedImage provider={imageProvider} width={Infinity} height={Infinity} fit="contain" />
                    </Hero>
                  </SizedBox>
                </Center>
              </div>
            </Box>
          </BlurView>
        </GestureDetector>
      </PointerListener>
    );
  }

  private readonly _takeElement = (element: HTMLDivElement | null) => {
    this._element = element;
  };

  private readonly _onPointerDown = ({ isPrimary }: PointerEvent) => {
    // A second finger is not primary and sets the flag, which then holds until the next primary
    // finger goes down. Taps and long presses that end the pinch are therefore still ignored.
    this._isPinch = !isPrimary;
  };

  /**
   * The first tap only schedules the close; a second within `DOUBLE_TAP_MS` cancels it and zooms
   * around its own position instead.
   */
  private readonly _onTap = ({ position }: TouchDetails) => {
    if (this._isPinch) return;
    if (this._cancelClose) {
      this._cancelClose();
      this._cancelClose = undefined;
      this._toggleZoom(position);
    } else {
      this._cancelClose = this.after(DOUBLE_TAP_MS, () => this.context.route?.close());
    }
  };

  private _toggleZoom({ x, y }: Point): void {
    // Before Panzoom exists this is false and the reset below does nothing, so an early double tap
    // merely cancels the close.
    if (this._zoom?.getScale() === 1) {
      const { width, height } = MediaInfo.read(this.context).size;
      const { scale } = this._zoom.zoom(DOUBLE_TAP_ZOOM, { animate: true });
      // Keeps the tapped point under the finger. On a 375 wide screen a tap at x = 300 with scale
      // 2.5 gives (187.5 - 300) * 0.6 = -67.5, and 2.5 * (112.5 - 67.5) is again 112.5 from the
      // centre. The returned scale is used because `maxScale` may have cut the zoom short.
      const shift = 1 - 1 / scale;
      this._keepOnScreen({ x: (width / 2 - x) * shift, y: (height / 2 - y) * shift });
    } else {
      this._zoom?.reset();
    }
  }

  /** Pans to the nearest place where no edge of the photo leaves an avoidable gap. */
  private _keepOnScreen(pan = this._zoom?.getPan()): void {
    if (!this._zoom || !pan) return;
    const scale = this._zoom.getScale();
    const screen = MediaInfo.read(this.context).size;
    const photo = this._fitted();
    const limited = (offset: number, side: keyof Size) => {
      // Offsets are in unscaled pixels, hence the division. A 375 by 250 photo at 2.5 on a 375 by
      // 812 screen may move (375 - 150) / 2 = 112.5 sideways, but 0 vertically because it is still
      // shorter than the screen.
      const limit = Math.max(0, photo[side] - screen[side] / scale) / 2;
      return clamp(offset, -limit, limit);
    };
    this._zoom.pan(limited(pan.x, 'width'), limited(pan.y, 'height'), { animate: true });
  }

  private _fitted(screen: Size = MediaInfo.read(this.context).size): Size & { scale: number } {
    const { width, height } = this._natural ?? screen;
    // The smaller ratio makes the whole picture fit, and small pictures are enlarged: 300 by 200
    // on 375 by 812 gives scale 1.25 and 375 by 250.
    const scale = Math.min(screen.width / width, screen.height / height);
    return { width: width * scale, height: height * scale, scale };
  }
}

export const HeroPhotoViewWrapper = view(HeroPhotoViewState);
