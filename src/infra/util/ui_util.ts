/** Sizes and places for screens: pixels, covered edges, texts, and dialogs that use the whole screen. */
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

/** A line may break here; it has no width. */
const INVISIBLE_SPACE = '\u200B';

interface MeasuredText {
  text?: string;
  textStyle?: TextStyle;
  /** In place of a style. */
  font?: TextFont;
  fontSize?: number;
  /** Longer lines break here. */
  maxWidth?: number;
}

interface DialogOptions {
  context: BuildContext;
  builder: (context: BuildContext) => ReactNode;
  barrierDismissible?: boolean;
  /** 0xAARRGGBB, by default black at 54 %. */
  barrierColor?: number;
}

export class UIUtil {
  /** One pixel of the screen, in logical pixels. */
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

  /** The size that the text takes, in whole pixels. */
  static getTextWidth({ text, textStyle, font, fontSize, maxWidth }: MeasuredText): TextSize {
    const style = textStyle ?? new VTTextStyle({ font, fontSize });
    return measureText(new TextSpan({ text, style }), { maxWidth });
  }

  /** The dialog may also draw under the notch and the bars. Ends with the value that it was closed with. */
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

  /** What notch and status bar cover. Without a context, of the whole screen. */
  static getNotchTopPadding(context?: BuildContext | null, { defaultValue = 20 } = {}): number {
    return mediaOf(context).padding.top || defaultValue;
  }

  /** What the home indicator covers. */
  static getNotchBottomPadding(context?: BuildContext | null, { defaultValue = 0 } = {}): number {
    return mediaOf(context).padding.bottom || defaultValue;
  }
}

function mediaOf(context?: BuildContext | null): MediaInfo {
  return MediaInfo.read(context ?? navigatorKey.currentState?.overlayContext);
}
