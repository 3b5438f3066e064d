/*
 * Draws a text field in a box whose border colour depends on focus. The state follows the focus
 * node in use, the caller's or its own, and rebuilds when that node notifies; `build` then reads
 * `hasFocus` to pick the colour. The same node goes to the inner field and receives the focus
 * request from a tap on the box.
 */
import type { Color } from '../core/color';
import { Follower } from '../core/notifiers';
import { State } from '../core/state';
import { view } from '../core/view';
import { GestureDetector } from '../gestures/gesture_detector';
import { FocusNode } from '../input/focus_node';
import { TextField, type TextFieldProps } from '../input/text_field';
import { Box } from '../layout/box';
import type { Edges } from '../layout/geometry';
import { TextStyle } from '../text/text_style';
import { ACCENT, PRIMARY_TEXT, SECONDARY_TEXT } from './defaults';

export interface OutlinedTextFieldProps extends TextFieldProps {
  fillColor?: Color;
  borderColor?: Color;
  /** Defaults to `borderColor` if that is given. */
  focusedBorderColor?: Color;
  borderWidth?: number;
  radius?: number;
  /** Between the border and the text. */
  padding?: Edges;
}

const BORDER = 0x61000000;
const textStyle = new TextStyle({ fontSize: 16, color: PRIMARY_TEXT });
const defaultHintStyle = new TextStyle({ color: SECONDARY_TEXT });

/** A `TextField` in a rounded border. A tap anywhere inside the border focuses it. */
class OutlinedTextFieldState extends State<OutlinedTextFieldProps> {
  /**
   * Exists even if the caller passes a node, so there is a fallback when that prop is later
   * removed. The caller's node is not passed to `own`.
   */
  private readonly ownFocus = this.own(new FocusNode());
  private readonly focusChanges = this.own(new Follower(() => this.setState()));

  private get focus(): FocusNode {
    return this.widget.focusNode ?? this.ownFocus;
  }

  override initState() {
    // Before the first render, or an autofocus would go unnoticed.
    this.focusChanges.follow(this.focus);
  }

  override didUpdateWidget() {
    // The new props may bring another node. `follow` returns at once if it is the same one.
    this.focusChanges.follow(this.focus);
  }

  build() {
    // `field` still holds `globalKey`, `focusNode` and the styles. They are set again after the
    // spread below, so the inner field does not take over this view's key.
    const { fillColor, borderColor, focusedBorderColor, borderWidth, radius = 4, padding = 12, ...field } = this.widget;
    // With only `borderColor` given, the border looks the same with and without focus. With no
    // colours given, it changes from `BORDER` to `ACCENT`.
    const color = this.focus.hasFocus ? (focusedBorderColor ?? borderColor ?? ACCENT) : (borderColor ?? BORDER);
    return (
      <GestureDetector excludeFromSemantics onTap={() => this.focus.requestFocus()}>
        <Box color={fillColor} border={{ color, width: borderWidth }} radius={radius} padding={padding}>
          <TextField
            {...field}
            globalKey={undefined}
            focusNode={this.focus}
            style={textStyle.merge(field.style)}
            hintStyle={defaultHintStyle.merge(field.hintStyle)}
          />
        </Box>
      </GestureDetector>
    );
  }
}

export const OutlinedTextField = view(OutlinedTextFieldState);
