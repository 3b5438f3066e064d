/** A network image with a load callback and an error view that is shown when loading times out. */
import type { ReactNode } from 'react';
import { type AdvancedImageProps, AdvancedImageState, type ImageInfo } from '@/packages/vt_image';
import { unwatched } from '@/platform';
import { view } from '@/toolkit';
import { TallyoUtil } from '../../util/log/tallyo_util';
import { isOnline } from '../../util/net_util';

export interface VTAdvancedImageProps extends AdvancedImageProps {
  didLoadImageCallback?(image: ImageInfo): void;
  /** Called when loading times out. */
  imageDidFailCallback?(): void;
  /** Receives the view's own `width` and `height`, if set. */
  netErrorWidgetBuilder?(size: { width?: number; height?: number }): ReactNode;
}

const ONLINE_TIMEOUT_MS = 6000;
const OFFLINE_TIMEOUT_MS = 1000;

class VTAdvancedImageState extends AdvancedImageState<VTAdvancedImageProps> {
  private _showNetError = false;
  private _cancelTimeout?: () => void;

  /** A hidden image doesn't load and so can't time out; the timeout restarts when it becomes visible. */
  override didChangeDependencies() {
    super.didChangeDependencies();
    this._cancelTimeout?.();
    if (this.isWaiting && !this._showNetError) void unwatched(this._detectImageError());
  }

  override build() {
    const { width, height, netErrorWidgetBuilder } = this.widget;
    if (this._showNetError && netErrorWidgetBuilder) return netErrorWidgetBuilder({ width, height });
    return super.build();
  }

  protected override imageDidChange(image: ImageInfo): void {
    this._showNetError = false;
    void TallyoUtil.onEventV3('load_pic_success', { content: 'load_pic' });
    this.widget.didLoadImageCallback?.(image);
  }

  /** An image that arrives after the timeout still replaces the error view. */
  private async _detectImageError(): Promise<void> {
    const wait = (await isOnline()) ? ONLINE_TIMEOUT_MS : OFFLINE_TIMEOUT_MS;
    this._cancelTimeout?.();
    this._cancelTimeout = this.after(wait, () => this._giveUp());
  }

  private _giveUp(): void {
    if (!this.isWaiting) return;
    this.setState(() => (this._showNetError = true));
    this.widget.imageDidFailCallback?.();
    void TallyoUtil.onEventV3('load_pic_fail', { content: 'load_pic' });
  }
}

export const VTAdvancedImage = view(VTAdvancedImageState);
