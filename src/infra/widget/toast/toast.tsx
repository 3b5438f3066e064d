/**
 * Toasts, shown above everything else. `OKToast` wraps the whole app and hosts them; `showToast` needs no context
 * because there is only one host.
 */

import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import {
  Align,
  type Alignment,
  Box,
  type Color,
  Column,
  GlobalKey,
  IgnorePointer,
  Overlay,
  OverlayEntry,
  type OverlayState,
  Picture,
  State,
  Text,
  TextStyle,
  view,
} from '@/toolkit';
import { ToastContainer, type ToastContainerState } from './toast_container';
import { ToastFuture } from './toast_future';
import { toastManager } from './toast_manager';

export interface ToastPosition {
  align: Alignment;
  /** Inset from the top of the screen in logical pixels, or from the bottom if negative. */
  offset: number;
}

export interface OKToastProps {
  backgroundColor?: Color;
  radius?: number;
  position?: ToastPosition;
  dismissOtherOnShow?: boolean;
  /** Makes toasts avoid the keyboard and apply their position's offset. */
  movingOnWindowChange?: boolean;
  children: ReactNode;
}

/** The mounted hosts, oldest first. */
const hosts = new Set<OKToastState>();

class OKToastState extends State<OKToastProps> {
  private readonly _overlay = new GlobalKey<OverlayState>();
  private readonly _app = new OverlayEntry(() => this.widget.children);

  override initState() {
    hosts.add(this);
  }

  override didUpdateWidget() {
    this._app.markNeedsBuild();
  }

  override dispose() {
    hosts.delete(this);
  }

  insert(entry: OverlayEntry): void {
    this._overlay.currentState?.insert(entry);
  }

  build() {
    return <Overlay globalKey={this._overlay} initialEntries={[this._app]} />;
  }
}

export const OKToast = view(OKToastState);

interface ToastOptions {
  /** In milliseconds. Defaults to 2300. */
  duration?: number;
  position?: ToastPosition;
  /** Dismisses all other toasts first. */
  dismissOtherToast?: boolean;
  /** Dismisses the toast after `duration`. Defaults to true. */
  autoDismiss?: boolean;
}

export interface ToastWidgetOptions extends ToastOptions {
  /** Lets the toast receive touches. By default they pass through to the page. */
  handleTouch?: boolean;
}

/** Shows any view as a toast. */
export function showToastWidget(widget: ReactNode, options: ToastWidgetOptions = {}): ToastFuture {
  const [host] = hosts;
  const settings = host?.widget;
  const { duration = 2300, autoDismiss = true, handleTouch = false } = options;
  const { align, offset } = options.position ?? settings?.position ?? { align: 'center', offset: 0 };
  const key = new GlobalKey<ToastContainerState>();
  const entry = new OverlayEntry(() => (
    <IgnorePointer ignoring={!handleTouch}>
      <ToastContainer
        globalKey={key}
        duration={autoDismiss ? duration : undefined}
        offset={offset}
        movingOnWindowChange={settings?.movingOnWindowChange ?? true}
      >
        <Align alignment={align}>{widget}</Align>
      </ToastContainer>
    </IgnorePointer>
  ));
  if (options.dismissOtherToast ?? settings?.dismissOtherOnShow) toastManager.dismissAll();
  const future = new ToastFuture(entry, key);
  if (autoDismiss) setTimeout(() => future.dismiss(), duration);
  host?.insert(entry);
  return future;
}

export interface TextToastOptions extends ToastOptions {
  textStyle?: TextStyle;
  backgroundColor?: Color;
  radius?: number;
  /** Replaces the text and its box. */
  child?: ReactNode;
  /** Icon above the message, which is then limited to one line. */
  iconPath?: string;
}

const defaultStyle = new TextStyle({ color: Palette.white, fontSize: 15, fontWeight: 400 });

export function showToast(message: string, options: TextToastOptions = {}): ToastFuture {
  const { textStyle = defaultStyle, child, iconPath, dismissOtherToast = false, ...others } = options;
  const [host] = hosts;
  const look = {
    color: options.backgroundColor ?? host?.widget.backgroundColor ?? 0x99000000,
    radius: options.radius ?? host?.widget.radius ?? 12,
  };
  const text = (
    <Text style={textStyle} textAlign="center" maxLines={iconPath ? 1 : 3} overflow="ellipsis">
      {message}
    </Text>
  );
  const box = iconPath ? (
    <ToastIconBox {...look} icon={<Picture src={iconPath} width={36} height={36} />} text={text} />
  ) : (
    <Box
      {...look}
      minWidth={32}
      maxWidth={270}
      minHeight={32}
      maxHeight={120}
      // The smallest phones are 320 wide, and show as much of a message as others.
      margin={{ horizontal: 25, vertical: 50 }}
      padding={16}
    >
      {text}
    </Box>
  );
  return showToastWidget(child ?? box, { ...others, dismissOtherToast });
}

export interface ToastIconBoxProps {
  color: Color;
  radius: number;
  icon: ReactNode;
  /** Shown below the icon. Without it the icon is centred. */
  text?: ReactNode;
}

export function ToastIconBox({ icon, text, ...look }: ToastIconBoxProps) {
  const padding = { left: 20, top: 28, right: 20, bottom: 24 };
  return (
    <Box {...look} minWidth={120} maxWidth={160} height={120} margin={50} padding={padding}>
      <Column main={text ? 'spaceBetween' : 'center'}>
        {icon}
        {text}
      </Column>
    </Box>
  );
}
