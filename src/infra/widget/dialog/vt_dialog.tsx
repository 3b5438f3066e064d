/**
 * The standard alert dialog: a title, an optional message, and one or two buttons. Tapping a button closes the dialog
 * and then calls its callback. Subclasses can override `content` and `positiveButtonPressed`.
 */

import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { medium, styleIn } from '@/infra/widget/text/text_styles';
import {
  BackdropBlur,
  Box,
  type Color,
  Column,
  Expanded,
  Flexible,
  Padding,
  Row,
  SizedBox,
  State,
  screen,
  Text,
  view,
} from '@/toolkit';
import { VTGestureDetector } from '../vt_gesture_detector';
import { VTTextStyle } from '../vt_text_style';
import { DialogInsets } from './dialog';

export interface VTDialogProps {
  title: string;
  content?: string;
  /** Overrides `content`. */
  contentWidget?: ReactNode;
  contentBold?: boolean;
  /** Label of the right button. */
  positive?: string;
  /** Label of the left button. */
  negative?: string;
  negativeCallBack?: () => void;
  positiveCallBack?: () => void;
  /** Closes the dialog when a button is tapped. Defaults to true. */
  automaticPop?: boolean;
  /** Blurs the page behind the dialog. */
  blur?: boolean;
}

/** On a narrower screen the card is narrower too, and the same title needs another line. */
const FULL_WIDTH_SCREEN = 375;
const LINE = Palette.background;
const titleStyle = new VTTextStyle({ fontSize: 16, color: Palette.text, font: TextFont.PingFangSCMedium, height: 1.5 });

export class VTDialogState<P extends VTDialogProps = VTDialogProps> extends State<P> {
  build(): ReactNode {
    return (
      <DialogInsets>
        {/* Absorbs touches next to the card, which must not close the dialog. */}
        <Box alignment="center" color={Palette.transparent}>
          {this.widget.blur && (
            <div className="tk-fill">
              <BackdropBlur sigma={10} />
            </div>
          )}
          {this._main()}
        </Box>
      </DialogInsets>
    );
  }

  /** Renders the body below the title. */
  protected content(): ReactNode {
    const { content, contentWidget, contentBold } = this.widget;
    if (contentWidget) return contentWidget;
    if (!content) return null;
    const font = contentBold ? TextFont.PingFangSCSemibold : TextFont.PingFangSCRegular;
    return (
      <Padding padding={{ left: 20, top: 16, right: 20 }}>
        <Text style={styleIn(font, 14, 0xff32374e)} textAlign="center" maxLines={6} overflow="ellipsis">
          {content}
        </Text>
      </Padding>
    );
  }

  protected positiveButtonPressed(): void {
    this._answer(() => this.widget.positiveCallBack?.());
  }

  private _main(): ReactNode {
    const titleLines = screen.width < FULL_WIDTH_SCREEN ? 4 : 3;
    return (
      // Positioned, or it would be blurred with the page.
      <div className="tk-one" style={{ position: 'relative', width: 295 }}>
        <Box color={Palette.white} radius={16}>
          <Column mainSize="min" cross="stretch">
            <Padding padding={{ left: 20, top: 32, right: 20 }}>
              <Text style={titleStyle} textAlign="center" maxLines={titleLines} overflow="ellipsis">
                {this.widget.title}
              </Text>
            </Padding>
            {this.content()}
            {/* Gives way where the keyboard leaves too little room. */}
            <Flexible>
              <SizedBox height={32} />
            </Flexible>
            <Box height={1} color={LINE} />
            <Box minHeight={56}>{this._buttons()}</Box>
          </Column>
        </Box>
      </div>
    );
  }

  private _buttons(): ReactNode {
    const { negative, positive } = this.widget;
    return (
      <Row cross="stretch">
        {negative !== undefined && this._button(negative, Palette.textSecondary, () => this._negativeButtonPressed())}
        {negative !== undefined && positive !== undefined && <Box width={1} color={LINE} />}
        {positive !== undefined && this._button(positive, Palette.green, () => this.positiveButtonPressed())}
      </Row>
    );
  }

  private _button(text: string, color: Color, onTap: () => void): ReactNode {
    return (
      <Expanded>
        {text && (
          <VTGestureDetector behavior="opaque" onTap={onTap}>
            <Box alignment="center" padding={{ horizontal: 8, vertical: 4 }}>
              <Text style={medium(16, color)} textAlign="center">
                {text}
              </Text>
            </Box>
          </VTGestureDetector>
        )}
      </Expanded>
    );
  }

  private _negativeButtonPressed(): void {
    this._answer(() => this.widget.negativeCallBack?.());
  }

  /** Defers the callback until the tap has been handled, so that what it opens lands above the calling page. */
  private _answer(callback: () => void): void {
    if (this.widget.automaticPop !== false) this.context.route?.close();
    // Not `after()`: the callback must run even if the dialog is already disposed.
    setTimeout(callback);
  }
}

export const VTDialog = view(VTDialogState);
