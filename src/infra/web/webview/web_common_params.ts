import { Palette } from '@/constants/palette';
import type { SmartBundle } from '@/packages/vt_smart_router';
import type { Color } from '@/toolkit';

/** What a web page reports to the screen that embeds it. */
export enum WebStatus {
  /** The web view has been created. */
  start,
  finish,
  error,
}

/** A web page's display options, named as in its route. The string options are on when they are "1". */
export type WebSchemaCommonParams = Readonly<ReturnType<typeof parseSchemaCommonParams>>;

export function parseSchemaCommonParams(bundle: SmartBundle) {
  return {
    title: bundle.getString('title'),
    /** Passed on to the host. */
    bounce_disable: bundle.getString('bounce_disable', '0'),
    /** Lays the page out under the status bar, with a transparent app bar on top. */
    immersive_status_bar: bundle.getString('immersive_status_bar', '0'),
    /** This and the next two are accepted and have no effect. */
    hide_status_bar: bundle.getString('hide_status_bar', '0'),
    hide_network_error: bundle.getString('hide_network_error', '0'),
    hide_back_btn: bundle.getString('hide_back_btn', '0'),
    /** System back leaves the page even if the page has taken over back. */
    gestures_back_able: bundle.getString('gestures_back_able', '0'),
    /** "arrow" or "close". */
    back_btn_style: bundle.getString('back_btn_style', 'arrow'),
    /** "black" or "white". */
    back_btn_color: bundle.getString('back_btn_color', 'black'),
    /** Light status bar icons. */
    status_bar_dark_mode: bundle.getString('status_bar_dark_mode', '0'),
    /** Lets the page fade the app bar in and out. */
    status_bar_fade_animation: bundle.getString('status_bar_fade_animation', '0'),
    /** 0xAARRGGBB, in decimal or hex. If set, loading ends only when the page calls "app.domReady". */
    background_color: bundle.getString('background_color'),
    enable_title_bar: bundle.getBoolean('enable_title_bar', true),
    /** If set, entering the page is logged with this content. */
    log_content: bundle.getString('log_content'),
    log_enter_from: bundle.getString('log_enter_from'),
    /** Whether a page that has taken over back also receives system back. */
    enable_intercept_back_press: bundle.getBoolean('enable_intercept_back_press', true),
    need_common_params: bundle.getBoolean('need_common_params', true),
    /** Whether "view.close" may be called more than once. */
    can_close_again: bundle.getBoolean('can_close_again', true),
  };
}

/** White unless `background_color` is an integer. */
export function backgroundColorOf({ background_color }: WebSchemaCommonParams): Color {
  return /^(\d+|0x[\da-f]+)$/i.test(background_color) ? Number(background_color) >>> 0 : Palette.white;
}

export function hasDarkBackground(params: WebSchemaCommonParams): boolean {
  const green = (backgroundColorOf(params) >>> 8) & 0xff;
  return green < 0x80; // Most of a colour's brightness.
}
