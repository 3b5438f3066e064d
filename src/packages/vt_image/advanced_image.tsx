/** Shows a picture from the network: a placeholder until it is there, then the picture, which may fade in. */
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
  /** Keeps the old picture until that of a new address is there. */
  gaplessPlayback?: boolean;
  /** By default a picture fades in, unless it was there at once. */
  useFadeAnimation?: boolean;
}

interface NetworkAddress extends ImageOptions {
  url: string;
}

export class AdvancedImageState<P extends AdvancedImageProps = AdvancedImageProps> extends State<P> {
  private imageInfo: ImageInfo | null = null;
  private stream: AdvancedMultiFrameImageStreamCompleter | null = null;
  private fadeStarted = false;
  private readonly fadeController = this.own(new AnimationController({ duration: 300 }));
  private readonly detector = new ExceptionDetector();

  override initState() {
    this.fadeController.addListener(() => this.setState());
  }

  override didChangeDependencies() {
    this.follow();
  }

  override didUpdateWidget(old: P) {
    const { provider, gaplessPlayback } = this.widget;
    if (provider.equals(old.provider) && !this.detector.isFiring(provider)) return;
    this.detector.reset();
    this.fadeStarted = false;
    if (!gaplessPlayback) this.imageInfo = null;
    this.stopListening();
    this.follow();
  }

  override dispose() {
    this.stopListening();
  }

  build(): ReactNode {
    if (!this.imageInfo) return this.widget.placeHolder;
    const { src, scale } = this.imageInfo;
    const opacity = this.fadeController.isAnimating ? this.fadeController.value : undefined;
    return <Picture {...this.widget} src={src} scale={scale} opacity={opacity} />;
  }

  /** The picture is being loaded, or could not be. */
  protected get isWaiting(): boolean {
    return this.stream !== null && this.imageInfo === null;
  }

  /** Part of the change that shows a new picture. */
  protected imageDidChange(_image: ImageInfo): void {}

  /** A view that can't be seen does not load; a picture that it has it keeps. */
  private follow(): void {
    if (OnScreen.of(this.context) !== false) {
      if (this.stream) return;
      this.stream = this.widget.provider.resolve();
      this.stream.addListener(this.listener);
    } else if (!this.imageInfo) this.stopListening();
  }

  private stopListening(): void {
    this.stream?.removeListener(this.listener);
    this.stream = null;
  }

  private readonly listener: ImageListener = {
    onImage: (image, synchronousCall) => {
      this.detector.reset();
      if (image === this.imageInfo) return;
      const show = () => {
        this.imageInfo = image;
        this.imageDidChange(image);
      };
      // What is there at once comes while this view is being built.
      if (synchronousCall) return show();
      this.setState(show);
      if (this.fadeStarted || this.widget.useFadeAnimation === false) return;
      this.fadeStarted = true;
      void this.fadeController.forward(0);
    },
    onError: (error) => this.setState(() => this.detector.setup(error, this.widget.provider)),
  };
}

function NetworkImage({ url, scale, urlList, ...image }: Omit<AdvancedImageProps, 'provider'> & NetworkAddress) {
  return <AdvancedImage {...image} provider={new AdvancedNetworkImageProvider(url, { scale, urlList })} />;
}

/** `<AdvancedImage.network url={…} />`, or with the provider of a picture that another view has loaded. */
export const AdvancedImage = Object.assign(view(AdvancedImageState), { network: NetworkImage });
