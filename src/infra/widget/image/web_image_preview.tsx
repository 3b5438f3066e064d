import type { AdvancedNetworkImageProvider } from '@/packages/vt_image';
import { debugPrint } from '@/platform';
import { type BuildContext, Opacity, PageRouteBuilder, pushOver, State, showActionSheet, view } from '@/toolkit';
import { CommonPlugin } from '../../plugin/common_plugin';
import { waitingTap } from '../../util/timing/waiting_tap';
import { ToastUtil } from '../toast/toast_util';
import { FadeRoute, HeroPhotoViewWrapper } from './hero_photo_view';
import { VTImage } from './vt_image';

const OPEN_DELAY_MS = 200;

export class WebImagePreview {
  /**
   * Loads a picture behind the loading toast, then shows it full screen, where a long press offers to save it. Resolves
   * when loading has ended; a picture that fails to load opens nothing.
   */
  static async preview(context: BuildContext | null | undefined, url: string): Promise<void> {
    if (!context?.navigator || context.route?.isUnderPage) return;
    const loader = new PageRouteBuilder<AdvancedNetworkImageProvider>(() => <Loader url={url} />, { opaque: false });
    const loading = pushOver(context, loader);
    // Tied to the route and not to the picture, because the back key closes the route too.
    const provider = await ToastUtil.duringLoading(() => loading);
    if (!provider || context.route?.isUnderPage) return;
    const route: FadeRoute = new FadeRoute(
      <HeroPhotoViewWrapper
        imageProvider={provider}
        onLongPress={() => void offerToSave(route.pageContext ?? context, url)}
      />,
    );
    void pushOver(context, route);
  }
}

/** An invisible page that closes with the picture's provider, or with nothing when loading timed out. */
class LoaderState extends State<{ url: string }> {
  private _hasReported = false;

  build() {
    return (
      <Opacity opacity={0}>
        <VTImage
          url={this.widget.url}
          transform={false}
          imageDidLoadCallback={({ provider }) => this._report(OPEN_DELAY_MS, provider)}
          netErrorWidgetBuilder={() => void this._report(0)}
        />
      </Opacity>
    );
  }

  private _report(delayMs: number, provider?: AdvancedNetworkImageProvider): void {
    if (this._hasReported) return;
    this._hasReported = true;
    this.after(delayMs, () => this.context.route?.close(provider));
  }
}

const Loader = view(LoaderState);

async function offerToSave(context: BuildContext, url: string): Promise<void> {
  const choice = await showActionSheet(context, {
    actions: [{ text: '保存', value: 'save' }],
    cancel: { text: '取消', value: 'cancel', isDefault: true },
  });
  if (choice === 'save') await save(url);
}

const save = waitingTap(async (url: string) => {
  const isSaved = await CommonPlugin.savePhotoGallery(url).catch(debugPrint);
  ToastUtil.showShortToast(isSaved === true ? '保存成功' : '保存失败');
});
