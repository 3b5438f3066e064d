/**
 * A modal sheet that slides in from the bottom or the right. It is dismissed by a tap on the barrier or on a
 * non-interactive part of the sheet, by dragging it down, or by the back key.
 */
import { device } from '@/platform';
import {
  Align,
  type BuildContext,
  type Color,
  type DragEndDetails,
  type DragUpdateDetails,
  GestureDetector,
  GlobalKey,
  MediaInfo,
  ModalRoute,
  Moving,
  type PageBuilder,
  pushOver,
  SizedBox,
  State,
  view,
} from '@/toolkit';

/** The edge from which the sheet slides in. */
export enum Direction {
  /** Full screen width. */
  bottom,
  /** As wide as its content, aligned to the top right corner. */
  right,
}

export interface SheetOptions {
  /** Whether tapping the barrier closes the sheet. */
  barrierDismissibleFlag?: boolean;
  customBarrierColor?: Color;
  direction?: Direction;
  enableDrag?: boolean;
}

/** Opens a sheet with `pushOver`. */
export function showKXModalBottomSheet<T = unknown>(
  context: BuildContext,
  builder: PageBuilder,
  options: SheetOptions = {},
): Promise<T | undefined> {
  return pushOver(context, new ModalBottomSheetRoute<T>(builder, options));
}

const DURATION_MS = 200;
/** In pixels per second. */
const FLING_SPEED = 700;

class ModalBottomSheetRoute<T = any> extends ModalRoute<T> {
  override opaque = false;
  readonly direction: Direction;
  readonly enableDrag: boolean;

  constructor(
    readonly builder: PageBuilder,
    options: SheetOptions = {},
  ) {
    super({ name: 'sheet' }, DURATION_MS);
    this.barrierColor = options.customBarrierColor ?? 0x8a000000;
    this.barrierDismissible = options.barrierDismissibleFlag ?? true;
    if (device.isIOS) this.semanticsLabel = '';
    this.direction = options.direction ?? Direction.bottom;
    this.enableDrag = options.enableDrag ?? true;
  }

  /** Removes the top inset for the sheet's content. */
  buildPage(context: BuildContext) {
    const media = MediaInfo.of(context);
    return (
      <MediaInfo.Provider value={{ ...media, padding: { ...media.padding, top: 0 } }}>
        <BottomSheet route={this} />
      </MediaInfo.Provider>
    );
  }
}

class BottomSheetState extends State<{ route: ModalBottomSheetRoute }> {
  private readonly _surface = new GlobalKey();

  build(context: BuildContext) {
    const { route } = this.widget;
    const fromRight = route.direction === Direction.right;
    const drags = route.enableDrag && {
      onVerticalDragUpdate: (details: DragUpdateDetails) => this._drag(details),
      onVerticalDragEnd: (details: DragEndDetails) => this._endDrag(details),
    };
    return (
      <Align alignment={fromRight ? 'topRight' : 'bottomCenter'}>
        <Moving by={route.animation} className={fromRight ? 'tk-one' : 'tk-one tk-fill-w'} style={this._place}>
          <GestureDetector behavior="opaque" excludeFromSemantics onTap={() => this._close()} {...drags}>
            <SizedBox globalKey={this._surface}>{route.builder(context)}</SizedBox>
          </GestureDetector>
        </Moving>
      </Align>
    );
  }

  private readonly _place = () => {
    const { direction, animation } = this.widget.route;
    const away = `${(1 - animation.value) * 100}%`;
    return { transform: direction === Direction.right ? `translate(${away},0)` : `translate(0,${away})` };
  };

  private _drag({ delta }: DragUpdateDetails): void {
    const { route } = this.widget;
    if (route.isActive) route.animation.value -= delta.y / this._surface.box!.height;
  }

  private _endDrag({ velocity }: DragEndDetails): void {
    const { route } = this.widget;
    if (!route.isActive) return;
    const goes = velocity.y > FLING_SPEED || route.animation.value < 0.5;
    if (goes && route.isCurrent) this._close();
    else void route.animation.forward();
  }

  private _close(): void {
    this.widget.route.close();
  }
}

const BottomSheet = view(BottomSheetState);
