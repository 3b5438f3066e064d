/*
 * Draws the title bar of a web page and changes it as the page asks. The route's options set the
 * first look; after that the public methods each store a new value and rebuild, except that fading
 * runs through an animation. Its ticks change the background's opacity, and its end switches the
 * title, the icon colour and the status bar together. The share icon appears once the page has
 * supplied something to share, and tapping it opens the share sheet, whose result goes back
 * through `onShareFinish`.
 */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { semibold } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Mirel } from '@/packages/vt_mirel';
import type { BridgeMap } from '@/packages/web_view';
import { AnimationController, Box, Picture, Positioned, Stack, State, Text, view, withOpacity } from '@/toolkit';
import { showWebShareSheet } from '../jsbridge/web_share';
import type { WebSchemaCommonParams } from './web_common_params';

/**
 * Without the space above it: with a top padding of 20 the whole bar is 64 high. It equals the
 * height of a bar button, 10 + 24 + 10.
 */
export const WEB_APP_BAR_HEIGHT = 44;
const FADE_DURATION_MS = 300;
/** The room that the title leaves for an icon on each side. */
const ICON_AREA = 58;

const titleStyle = semibold(16);

export interface WebAppBarProps {
  webCommonParams: WebSchemaCommonParams;
  /** The bar starts transparent and without a title, and also covers the status bar. */
  isImmersiveStatusBar: boolean;
  /** Space above a bar that is not immersive. */
  topPadding: number;
  /**
   * Called on mount with the route's option, and after each fade with true if the icons have
   * turned white.
   */
  setStatusBarDarkMode(isDark: boolean): void;
  onLeftIconClick(): void;
  onShareFinish(target: 'friend' | 'moment'): void;
}

/** A web page's title bar. It starts from the route's options; the page changes it through the JS bridge. */
export class WebAppBarState extends State<WebAppBarProps> {
  private _title = '';
  /** The colour word of the icons. */
  private _foreground = '';
  private _shareInfo?: BridgeMap;
  /**
   * Applies to the white background only; icons and title are drawn at full strength throughout.
   */
  private _opacity = 1;
  private _showTitle = true;
  private _showHairline = true;
  /**
   * The animation always runs from 0 to 1, so the direction is kept here.
   */
  private _isFadingIn = false;
  private readonly _fade = this.own(new AnimationController({ duration: FADE_DURATION_MS }));

  override initState() {
    const { webCommonParams, isImmersiveStatusBar } = this.widget;
    this.widget.setStatusBarDarkMode(webCommonParams.status_bar_dark_mode === '1');
    this._title = webCommonParams.title;
    this._foreground = webCommonParams.back_btn_color;
    this._opacity = isImmersiveStatusBar ? 0 : 1;
    // A transparent bar starts with neither title nor hairline. A fade in brings back the title,
    // but not the hairline.
    this._showTitle = this._showHairline = !isImmersiveStatusBar;
    this._fade.addListener(() => this._onFadeTick());
    this._fade.addStatusListener((status) => status === 'completed' && this._onFadeEnd());
  }

  updateAppBarTitle(title: string): void {
    this.setState(() => (this._title = title));
  }

  updateBackButtonColor(color: string): void {
    this.setState(() => (this._foreground = color));
  }

  /**
   * An empty map is ignored, so it does not remove an icon that is already there. A later map with
   * content replaces the earlier one.
   */
  updateShowShareButton(shareInfo: BridgeMap): void {
    if (Object.keys(shareInfo).length > 0) this.setState(() => (this._shareInfo = shareInfo));
  }

  updateAppBarByScroll(height: number | undefined): void {
    void Mirel.info('test-test', `updateAppBarByScroll height = ${height ?? null}`);
  }

  /** Fades the bar in for 1 and out for 0, if the route allows it. */
  appShowAppBar(show: unknown): void {
    // The option is the text '1' but `show` must be the number 1 or 0; a page that sends '1' or
    // true changes nothing.
    if (this.widget.webCommonParams.status_bar_fade_animation !== '1' || (show !== 0 && show !== 1)) return;
    this._isFadingIn = show === 1;
    // Starts over from 0 even if a fade is still running, and the direction set above then applies
    // from the first tick.
    void this._fade.forward(0);
  }

  build() {
    const { isImmersiveStatusBar, topPadding, onLeftIconClick } = this.widget;
    const top = isImmersiveStatusBar ? UIUtil.getNotchTopPadding(this.context) : topPadding;
    // Only the exact word 'white' selects the light icon; any other word gives the dark one.
    const shareIcon = this._foreground === 'white' ? 'share_white' : 'share';
    return (
      <Box height={top + WEB_APP_BAR_HEIGHT} padding={{ top }} color={withOpacity(Palette.white, this._opacity)}>
        <Stack fit="expand">
          {this._showTitle && (
            <Box alignment="center" padding={{ horizontal: ICON_AREA }}>
              <Text style={titleStyle} maxLines={1} overflow="ellipsis">
                {this._title}
              </Text>
            </Box>
          )}
          {this._showHairline && (
            <Positioned left={0} right={0} bottom={0} height={UIUtil.pixel}>
              <Box color={Palette.background} />
            </Positioned>
          )}
          <Positioned left={0} top={0}>
            {barButton('返回', this._backIcon, 16, onLeftIconClick)}
          </Positioned>
          {this._shareInfo && (
            <Positioned right={0} top={0}>
              {barButton('分享', shareIcon, 18, () => this._onRightIconClick())}
            </Positioned>
          )}
        </Stack>
      </Box>
    );
  }

  /**
   * The colour matters only for the two known styles. With any other style the arrow stays black,
   * even if the page has asked for white.
   */
  private get _backIcon(): string {
    const isWhite = this._foreground === 'white';
    switch (this.widget.webCommonParams.back_btn_style) {
      case 'arrow':
        return isWhite ? 'back_arr' : 'back_arr_black';
      case 'close':
        return isWhite ? 'back_close' : 'back_close_black';
      default:
        return 'back_arr_black';
    }
  }

  private _onFadeTick(): void {
    const { value } = this._fade;
    this.setState(() => {
      this._showHairline = false;
      // At a value of 0.25, fading in gives an opacity of 0.25 and fading out gives 0.75.
      this._opacity = this._isFadingIn ? value : 1 - value;
    });
  }

  private _onFadeEnd(): void {
    this.setState(() => {
      // The title comes and goes at the end of a fade in one step, not gradually.
      this._showTitle = this._isFadingIn;
      // Black stands out against the now white bar. After a fade out the route's colour returns,
      // not one that the page has set since.
      this._foreground = this._isFadingIn ? 'black' : this.widget.webCommonParams.back_btn_color;
    });
    // Has to follow the update above, as it reads the new colour.
    this.widget.setStatusBarDarkMode(this._foreground === 'white');
  }

  private _onRightIconClick(): void {
    if (!this._shareInfo) return;
    // Turns the sheet's yes or no into the word that is reported to the page.
    const shareDone = (toFriend: boolean) => this.widget.onShareFinish(toFriend ? 'friend' : 'moment');
    showWebShareSheet(this.context, this._shareInfo, shareDone);
  }
}

export const WebAppBar = view(WebAppBarState);

/**
 * The whole padded area takes taps, not just the picture. With `left` at 18 the button is 18 + 24
 * + 16 = 58 wide, exactly `ICON_AREA`; at 16 it is 56. Wider padding would reach into the title.
 */
function barButton(label: string, icon: string, left: number, onTap: () => void): ReactNode {
  return (
    <VTGestureDetector behavior="opaque" semanticsLabel={label} onTap={onTap}>
      <Box padding={{ left, right: 16, top: 10, bottom: 10 }}>
        <Picture src={`assets/images/appbar/${icon}.png`} width={24} height={24} fit="contain" />
      </Box>
    </VTGestureDetector>
  );
}
