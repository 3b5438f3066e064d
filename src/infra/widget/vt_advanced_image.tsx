/**
 * The app's view of a picture from the network: it tells when the picture is there and shows another view in its place
 * when it does not come.
 */
import type { ReactNode } from 'react';
import { hasNetwork } from '@/infra/util/net_util';
import { TallyoUtil } from '@/infra/util/tallyo_util';
import { type AdvancedImageProps, AdvancedImageState, type ImageInfo } from '@/packages/vt_image';
import { unwatched } from '@/platform';
import { view } from '@/toolkit';

export interface VTAdvancedImageProps extends AdvancedImageProps {
  didLoadImageCallback?(image: ImageInfo): void;
  /** Gets the view's own size, as far as it has one. */
  netErrorWidgetBuilder?(size: { width?: number; height?: number }): ReactNode;
}

const ONLINE_TIMEOUT_MS = 6000;
const OFFLINE_TIMEOUT_MS = 1000;

class VTAdvancedImageState extends AdvancedImageState<VTAdvancedImageProps> {
  private _showNetError = false;
  private _patience?: ReturnType<typeof setTimeout>;

  /** Where a view can't be seen it does not load, and so has not failed: the wait begins anew when it can. */
  override didChangeDependencies() {
    super.didChangeDependencies();
    clearTimeout(this._patience);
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

  /** A picture that still comes afterwards is shown all the same. */
  private async _detectImageError(): Promise<void> {
    const wait = (await hasNetwork()) ? ONLINE_TIMEOUT_MS : OFFLINE_TIMEOUT_MS;
    clearTimeout(this._patience);
    this._patience = this.own(setTimeout(() => this._giveUp(), wait));
  }

  private _giveUp(): void {
    if (!this.isWaiting) return;
    this.setState(() => {
      this._showNetError = true;
    });
    void TallyoUtil.onEventV3('load_pic_fail', { content: 'load_pic' });
  }
}

export const VTAdvancedImage = view(VTAdvancedImageState);
