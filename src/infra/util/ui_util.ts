/** UI helpers: pixel size, safe area insets, text measurement and full-screen dialogs. */
import type { ReactNode } from 'react';
import type { TextFont } from '@/constants/fonts';
import { navigatorKey } from '@/global';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import {
  type BuildContext,
  MediaInfo,
  measureText,
  screen,
  showGeneralDialog,
  type TextSize,
  TextSpan,
  type TextStyle,
} from '@/toolkit';

/** Zero-width space: an invisible line break opportunity. */
const INVISIBLE_SPACE = '\u200B';

interface MeasuredText {
  text?: string;
  textStyle?: TextStyle;
  /** Used with `fontSize` if there is no `textStyle`. */
  font?: TextFont;
  fontSize?: number;
  /** Wraps lines at this width. */
  maxWidth?: number;
}

interface DialogOptions {
  context: BuildContext;
  builder: (context: BuildContext) => ReactNode;
  barrierDismissible?: boolean;
  /** 0xAARRGGBB. Defaults to 54% black. */
  barrierColor?: number;
}

export class UIUtil {
  /** The size of one physical pixel in logical pixels. */
  static get pixel(): number {
    return 1 / screen.metrics.devicePixelRatio;
  }

  static removeInvisibleSpaceFromString<T extends string | null | undefined>(text: T): T {
    return text?.replaceAll(INVISIBLE_SPACE, '') as T;
  }

  /** Lets the text break between any two characters, so that a long word fills its line up to the ellipsis. */
  static addInvisibleSpaceToString<T extends string | null | undefined>(text: T): T {
    const plain = UIUtil.removeInvisibleSpaceFromString(text);
    return (plain && Array.from(plain as string).join(INVISIBLE_SPACE)) as T;
  }

  /** Returns the text's size in whole pixels. */
  static getTextWidth({ text, textStyle, font, fontSize, maxWidth }: MeasuredText): TextSize {
    const style = textStyle ?? new VTTextStyle({ font, fontSize });
    return measureText(new TextSpan({ text, style }), { maxWidth });
  }

  /** Shows a dialog that may draw under the notch and system bars. Resolves with the dialog's result. */
  static showDialogWithoutSafeArea<T = unknown>({
    context,
    builder,
    ...options
  }: DialogOptions): Promise<T | undefined> {
    return showGeneralDialog<T>(context, builder, options);
  }

  static getScreenSizeHeight(): number {
    return mediaOf(null).size.height;
  }

  static getScreenSizeWidth(): number {
    return mediaOf(null).size.width;
  }

  /** Returns the top safe area inset at `context`, whose view rebuilds when it changes, or that of the screen. */
  static getNotchTopPadding(context?: BuildContext | null, { defaultValue = 20 } = {}): number {
    return mediaOf(context).padding.top || defaultValue;
  }

  /** Returns the bottom safe area inset, with the same subscription. */
  static getNotchBottomPadding(context?: BuildContext | null, { defaultValue = 0 } = {}): number {
    return mediaOf(context).padding.bottom || defaultValue;
  }
}

function mediaOf(context?: BuildContext | null): MediaInfo {
  return context ? MediaInfo.of(context) : MediaInfo.read(navigatorKey.currentState?.overlayContext);
}
