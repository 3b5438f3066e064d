/**
 * The loading indicator, a three-frame loop. Use it alone, or wrap children that toggle it through
 * `LoadingBar.of(context)`. It never intercepts touches.
 */

import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { regular } from '@/infra/widget/text/text_styles';
import {
  AnimationController,
  Box,
  type BuildContext,
  Center,
  Column,
  IgnorePointer,
  inherited,
  Picture,
  SizedBox,
  Stack,
  State,
  Text,
  view,
} from '@/toolkit';

export interface LoadingBarProps {
  isDarkTheme?: boolean;
  width?: number;
  height?: number;
  /** Caption below the image. */
  loadingText?: string;
  initialShow?: boolean;
  /** Hides the indicator for this time, in milliseconds, after mounting: for waits that are usually short. */
  delay?: number;
  /** Draws a background behind the indicator. */
  hasBackground?: boolean;
  children?: ReactNode;
}

const FRAMES = 3;
const Nearest = inherited<LoadingBarState>();

export class LoadingBarState extends State<LoadingBarProps> {
  private _frame = 0;
  private _showing = false;
  private readonly _animation = this.own(new AnimationController({ duration: 1000 }));

  override initState() {
    super.initState();
    this._animation.addListener(() => this._showFrame(Math.floor(this._animation.value * FRAMES) % FRAMES));
    this._animation.addStatusListener((status) => {
      if (status === 'completed') void this._animation.forward(0);
    });
    const { initialShow, delay } = this.widget;
    if (initialShow && delay) this.after(delay, () => this.showLoading());
    else if (initialShow) this.showLoading();
  }

  override didUpdateWidget(old: LoadingBarProps) {
    super.didUpdateWidget(old);
    const { initialShow = false } = this.widget;
    if (initialShow === (old.initialShow ?? false)) return;
    if (initialShow) this.showLoading();
    else this.hideLoading();
  }

  showLoading(): void {
    if (this._showing) return;
    this.setState(() => (this._showing = true));
    void this._animation.forward(0);
  }

  hideLoading(): void {
    this._animation.stop();
    if (!this._showing) return;
    this.setState(() => (this._showing = false));
  }

  build() {
    const { children } = this.widget;
    const indicator = (
      <IgnorePointer>
        <Center>{this._showing && this._buildIndicator()}</Center>
      </IgnorePointer>
    );
    const content = children ? (
      <Stack alignment="center">
        {children}
        {indicator}
      </Stack>
    ) : (
      indicator
    );
    return <Nearest.Provider value={this}>{content}</Nearest.Provider>;
  }

  private _buildIndicator(): ReactNode {
    const { isDarkTheme, width = 28, height = 28, loadingText, hasBackground } = this.widget;
    const theme = isDarkTheme ? 'dark' : 'light';
    const picture = (
      <Picture src={`assets/images/loading_${theme}_${this._frame + 1}.png`} width={width} height={height} />
    );
    const color = isDarkTheme ? Palette.white : Palette.black;
    const content = loadingText ? (
      <Column mainSize="min">
        {picture}
        <SizedBox height={8} />
        <Text style={regular(14, color)}>{loadingText}</Text>
      </Column>
    ) : (
      picture
    );
    if (!hasBackground) return content;
    return (
      <Box padding={20} color={0x8a000000} radius={10}>
        {content}
      </Box>
    );
  }

  private _showFrame(frame: number): void {
    if (frame === this._frame) return;
    this.setState(() => (this._frame = frame));
  }
}

export const LoadingBar = Object.assign(view(LoadingBarState), {
  /** Returns the nearest enclosing loading bar, if any. */
  of: (context: BuildContext | null | undefined): LoadingBarState | undefined => Nearest.read(context),
});
