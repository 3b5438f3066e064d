/** Text that shrinks to fit its box. */
import { GlobalKey } from '../core/global_key';
import { State } from '../core/state';
import { view } from '../core/view';
import { SizedBox } from '../layout/box';
import { FALLBACK_SIZE } from './css';
import { measureText } from './measure';
import { Text, type TextProps } from './text';
import { TextSpan } from './text_span';
import type { TextStyle } from './text_style';

export interface FittingTextProps extends TextProps {
  style: TextStyle;
  maxLines: number;
  minFontSize: number;
}

/** Shrinks from the style's font size in whole pixels; at the minimum size it is ellipsized. */
class FittingTextState extends State<FittingTextProps> {
  /**
   * Key of the box around the text, whose width limits the search.
   */
  private readonly room = new GlobalKey();
  private fontSize = 0;

  override initState() {
    this.fontSize = this.widget.style.fontSize ?? FALLBACK_SIZE;
  }

  build() {
    // `minFontSize` and `globalKey` are kept from `Text`; `maxLines` passes through and sets where
    // the ellipsis cuts.
    const { minFontSize, globalKey, ...props } = this.widget;
    const style = this.widget.style.copyWith({ fontSize: this.fontSize });
    return (
      <SizedBox width={Number.POSITIVE_INFINITY} globalKey={this.room}>
        <Text overflow="ellipsis" {...props} style={style} />
      </SizedBox>
    );
  }

  /**
   * A changed size causes another build; the search then finds the same size again, and the
   * comparison ends the cycle.
   */
  override afterBuild() {
    const fitting = this.largest(this.room.element!.clientWidth);
    if (fitting !== this.fontSize) this.setState(() => (this.fontSize = fitting));
  }

  private largest(maxWidth: number): number {
    const { style, children, maxLines, minFontSize } = this.widget;
    for (let fontSize = style.fontSize ?? FALLBACK_SIZE; fontSize > minFontSize; fontSize--) {
      const smaller = style.copyWith({ fontSize });
      const line = measureText(new TextSpan({ text: '字', style: smaller })).height;
      const whole = measureText(new TextSpan({ text: String(children ?? ''), style: smaller }), { maxWidth });
      if (whole.height <= line * maxLines) return fontSize;
    }
    // Returned without measuring, so the text may still be too long here.
    return minFontSize;
  }
}

export const FittingText = view(FittingTextState);
