import type { ReactNode } from 'react';
import {
  AnimationController,
  type BuildContext,
  type Color,
  Column,
  Curves,
  cssColor,
  DerivedAnimation,
  Moving,
  mixColors,
  SizeTransition,
  State,
  view,
  withOpacity,
} from '@/toolkit';
import { VTGestureDetector } from './vt_gesture_detector';

export const FOLD_DURATION_MS = 200;

export interface VTExpansionTileProps {
  /** The header, which is always shown. */
  child: ReactNode;
  /** The folding content. It is mounted only while the tile is open or moving. */
  children?: ReactNode;
  /** Called with the state that the tile is about to take. */
  onTap?(context: BuildContext, isExpanded: boolean): void;
  /** The part of the content that shows first as the tile opens. Defaults to the centre. */
  alignment?: 'start' | 'center' | 'end';
  /** Fades in as the tile opens. */
  backgroundColor?: Color;
  initiallyExpanded?: boolean;
  /** Folds or unfolds to `initiallyExpanded` whenever it is built in the other state. */
  keepInitExpandedValue?: boolean;
  enableTap?: boolean;
}

/** A header whose content unfolds below it when the tile is tapped. */
class VTExpansionTileState extends State<VTExpansionTileProps> {
  private readonly _controller = this.own(new AnimationController({ duration: FOLD_DURATION_MS }));
  private readonly _heightFactor = new DerivedAnimation(this._controller, Curves.easeIn);
  private _isExpanded = false;

  override initState() {
    this._isExpanded = this.widget.initiallyExpanded ?? false;
    if (this._isExpanded) this._controller.value = 1;
  }

  override afterBuild() {
    const { keepInitExpandedValue, initiallyExpanded = false } = this.widget;
    if (keepInitExpandedValue && this._isExpanded !== initiallyExpanded) this._toggle();
  }

  build() {
    const { child, children, alignment = 'center', backgroundColor = 0 } = this.widget;
    const background = () => {
      const color = mixColors(withOpacity(backgroundColor, 0), backgroundColor, Curves.easeOut(this._controller.value));
      return { backgroundColor: cssColor(color) };
    };
    return (
      <VTGestureDetector behavior="opaque" onTap={() => this._onTap()}>
        <Moving by={this._controller} className="tk-one" style={background}>
          <Column mainSize="min" cross="stretch">
            {child}
            {(this._isExpanded || !this._controller.isDismissed) && (
              <SizeTransition by={this._heightFactor} alignment={alignment}>
                <Column mainSize="min" cross="stretch">
                  {children}
                </Column>
              </SizeTransition>
            )}
          </Column>
        </Moving>
      </VTGestureDetector>
    );
  }

  private _onTap(): void {
    const { enableTap = true, onTap } = this.widget;
    if (!enableTap) return;
    onTap?.(this.context, !this._isExpanded);
    this._toggle();
  }

  private _toggle(): void {
    this.setState(() => (this._isExpanded = !this._isExpanded));
    if (this._isExpanded) void this._controller.forward();
    else void this._controller.reverse().then(() => this.setState());
  }
}

export const VTExpansionTile = view(VTExpansionTileState);
