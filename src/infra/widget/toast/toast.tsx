/**
 * Short messages above everything else. `OKToast` stands around the whole app and gives them their place; `showToast`
 * needs no context, for there is one such host.
 */
import type { ReactNode } from 'react';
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
  /** Logical pixels taken off the top of the screen, or, when negative, off its bottom. */
  offset: number;
}

export interface OKToastProps {
  backgroundColor?: Color;
  radius?: number;
  position?: ToastPosition;
  dismissOtherOnShow?: boolean;
  /** Toasts keep clear of the keyboard and follow their position's offset. */
  movingOnWindowChange?: boolean;
  children: ReactNode;
}

/** The hosts on the screen, the oldest first. */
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

export interface ToastOptions {
  /** Milliseconds, by default 2300. */
  duration?: number;
  position?: ToastPosition;
  /** Takes all other toasts off the screen first. */
  dismissOtherToast?: boolean;
  /** By default the toast goes by itself. */
  autoDismiss?: boolean;
}

export interface ToastWidgetOptions extends ToastOptions {
  /** Lets the toast feel touches; by default they go through to the page. */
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
  /** Shown in place of the text and its box. */
  child?: ReactNode;
  /** Stands above the message, which then has one line. */
  iconPath?: string;
}

const defaultStyle = new TextStyle({ color: 0xffffffff, fontSize: 15, fontWeight: 400 });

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
    <Box {...look} minWidth={32} maxWidth={270} minHeight={32} maxHeight={120} margin={50} padding={16}>
      {text}
    </Box>
  );
  return showToastWidget(child ?? box, { ...others, dismissOtherToast });
}

export interface ToastIconBoxProps {
  color: Color;
  radius: number;
  icon: ReactNode;
  /** Below the icon; without it the icon stands in the middle. */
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
