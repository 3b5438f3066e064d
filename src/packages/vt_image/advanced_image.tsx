/** A network image: shows a placeholder while loading, then the image, optionally fading in. */
import type { ReactNode } from 'react';
import { AnimationController, OnScreen, Picture, type PictureProps, State, view } from '@/toolkit';
import {
  type AdvancedMultiFrameImageStreamCompleter,
  AdvancedNetworkImageProvider,
  type ImageInfo,
  type ImageListener,
  type ImageOptions,
} from './advanced_image_provider';
import { ExceptionDetector } from './exception_detector';

export interface AdvancedImageProps
  extends Omit<PictureProps, 'src' | 'scale' | 'opacity' | 'label' | 'onLoad' | 'globalKey'> {
  provider: AdvancedNetworkImageProvider;
  placeHolder?: ReactNode;
  /** Keeps the old image until the one for a new URL has loaded. */
  gaplessPlayback?: boolean;
  /** By default the image fades in, unless it was available synchronously. */
  useFadeAnimation?: boolean;
}

interface NetworkAddress extends ImageOptions {
  url: string;
}

export class AdvancedImageState<P extends AdvancedImageProps = AdvancedImageProps> extends State<P> {
  private _imageInfo: ImageInfo | null = null;
  private _stream: AdvancedMultiFrameImageStreamCompleter | null = null;
  private _fadeStarted = false;
  private readonly _fadeController = this.own(new AnimationController({ duration: 300 }));
  private readonly _detector = new ExceptionDetector();

  override initState() {
    this._fadeController.addListener(() => this.setState());
  }

  override didChangeDependencies() {
    this._follow();
  }

  override didUpdateWidget(old: P) {
    const { provider, gaplessPlayback } = this.widget;
    if (provider.equals(old.provider) && !this._detector.isFiring(provider)) return;
    this._detector.reset();
    this._fadeStarted = false;
    if (!gaplessPlayback) this._imageInfo = null;
    this._stopListening();
    this._follow();
  }

  override dispose() {
    this._stopListening();
  }

  build(): ReactNode {
    if (!this._imageInfo) return this.widget.placeHolder;
    const { src, scale } = this._imageInfo;
    const opacity = this._fadeController.isAnimating ? this._fadeController.value : undefined;
    return <Picture {...this.widget} src={src} scale={scale} opacity={opacity} />;
  }

  /** True while the image is loading, or after it failed. */
  protected get isWaiting(): boolean {
    return this._stream !== null && this._imageInfo === null;
  }

  /** Called as part of the state change that shows a new image. */
  protected imageDidChange(_image: ImageInfo): void {}

  /** A hidden view doesn't load, but keeps an image that it already has. */
  private _follow(): void {
    if (OnScreen.of(this.context) !== false) {
      if (this._stream) return;
      this._stream = this.widget.provider.resolve();
      this._stream.addListener(this._listener);
    } else if (!this._imageInfo) this._stopListening();
  }

  private _stopListening(): void {
    this._stream?.removeListener(this._listener);
    this._stream = null;
  }

  private readonly _listener: ImageListener = {
    onImage: (image, synchronousCall) => {
      this._detector.reset();
      if (image === this._imageInfo) return;
      const show = () => {
        this._imageInfo = image;
        this.imageDidChange(image);
      };
      // A cached image arrives synchronously, during this view's build.
      if (synchronousCall) return show();
      this.setState(show);
      if (this._fadeStarted || this.widget.useFadeAnimation === false) return;
      this._fadeStarted = true;
      void this._fadeController.forward(0);
    },
    onError: (error) => this.setState(() => this._detector.setup(error, this.widget.provider)),
  };
}

function NetworkImage({ url, scale, urlList, ...image }: Omit<AdvancedImageProps, 'provider'> & NetworkAddress) {
  return <AdvancedImage {...image} provider={new AdvancedNetworkImageProvider(url, { scale, urlList })} />;
}

/** Use as `<AdvancedImage.network url={…} />`, or with the provider of an image that another view has loaded. */
export const AdvancedImage = Object.assign(view(AdvancedImageState), { network: NetworkImage });
