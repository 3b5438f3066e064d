/** The pictures of a lesson's chat. One that fails to load shows a reload button in its place. */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { FadeRoute, HeroPhotoViewWrapper } from '@/infra/widget/image/hero_photo_view';
import { VTImage, type VTImageProps } from '@/infra/widget/image/vt_image';
import { VTImageClipMode } from '@/infra/widget/image/vt_image_clip_mode';
import { regular } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import type { ImageInfo } from '@/packages/vt_image';
import {
  AnimatedBox,
  Box,
  type Color,
  clamp,
  cubic,
  Hero,
  MediaInfo,
  pushOver,
  Row,
  State,
  Text,
  view,
} from '@/toolkit';
import { BubblePictureHeightLRUCache } from './picture_height_cache';

interface ImageErrorWidgetProps {
  backColor?: Color;
  touchEnable: boolean;
  retryCallback(): void;
}

const errorStyle = regular(14, Palette.textDisabled);

function ImageErrorWidget({ backColor = Palette.background, touchEnable, retryCallback }: ImageErrorWidgetProps) {
  return (
    <VTGestureDetector onTap={touchEnable ? retryCallback : undefined}>
      <Box color={backColor} alignment="center">
        <Row mainSize="min" gap={4}>
          <VTImage.asset url="assets/images/image_loading.png" width={20} height={20} />
          <Text style={errorStyle}>重新加载</Text>
        </Row>
      </Box>
    </VTGestureDetector>
  );
}

export interface MessageImageProps
  extends Pick<
    VTImageProps,
    'url' | 'width' | 'height' | 'fit' | 'mode' | 'imageDidLoadCallback' | 'imageDidFailCallback'
  > {
  /** If false, a tap on the error view is left to the views around it. Default true. */
  touchEnable?: boolean;
  /** If false, the placeholder stays when loading fails. Default true. */
  offersReload?: boolean;
  errorColor?: Color;
}

/** A picture that can be reloaded: by the learner, or by its owner through a new `key`. */
class MessageImageState extends State<MessageImageProps> {
  private _attempt = 0;

  build() {
    const { touchEnable = true, offersReload = true, errorColor, ...image } = this.widget;
    const retry = () => this.setState(() => this._attempt++);
    return (
      <VTImage
        key={this._attempt}
        {...image}
        netErrorWidgetBuilder={
          offersReload
            ? () => <ImageErrorWidget backColor={errorColor} touchEnable={touchEnable} retryCallback={retry} />
            : undefined
        }
      />
    );
  }
}

export const MessageImage = view(MessageImageState);

/** A picture that takes the proportions of its image and, once loaded, opens the photo view when tapped. */
abstract class ZoomablePictureState<P extends { url: string }> extends State<P> {
  /** The first image that loaded with a size. */
  protected image?: ImageInfo;

  protected onLoad(image: ImageInfo): void {
    if (!this.image && image.width > 0 && image.height > 0) this.setState(() => (this.image = image));
  }

  protected zoomable(child: ReactNode): ReactNode {
    const heroTag = {};
    return (
      <VTGestureDetector onTap={this.image && (() => this._openPhotoView(this.image!, heroTag))}>
        <Hero tag={heroTag}>{child}</Hero>
      </VTGestureDetector>
    );
  }

  private _openPhotoView({ provider, width }: ImageInfo, heroTag: object): void {
    const fullWidth = MediaInfo.read(this.context).size.width / width;
    const limits = { minScale: Math.min(fullWidth, 1), maxScale: Math.max(fullWidth, 3) };
    void pushOver(
      this.context,
      new FadeRoute(<HeroPhotoViewWrapper imageProvider={provider} tag={heroTag} {...limits} />),
    );
  }
}

const PICTURE_HEIGHT = 164;
const pictureMode = new VTImageClipMode({ type: 'object', height: PICTURE_HEIGHT });
const widthCurve = cubic(0.39, 0.575, 0.565, 1);

/** Has a fixed height. It starts square and widens or narrows to its image. */
class MessagePictureState extends ZoomablePictureState<{ url: string }> {
  build() {
    const ratio = this.image ? clamp(this.image.width / this.image.height, 0.75, 16 / 9) : 1;
    return (
      <AnimatedBox
        duration={180}
        curve={widthCurve}
        width={PICTURE_HEIGHT * ratio}
        height={PICTURE_HEIGHT}
        radius={12}
        clip
      >
        {this.zoomable(
          <MessageImage
            url={this.widget.url}
            mode={pictureMode}
            imageDidLoadCallback={(image) => this.onLoad(image)}
          />,
        )}
      </AnimatedBox>
    );
  }
}

export const MessagePicture = view(MessagePictureState);

/** The transformation that `BubblePicture` requests; preloading must use the same one. */
export function getImageClipMode(width: number): VTImageClipMode {
  return new VTImageClipMode({ type: 'resize', width, height: 0 });
}

const heights = new BubblePictureHeightLRUCache(20);

/** Has a fixed width; its height follows its image. */
class BubblePictureState extends ZoomablePictureState<{ url: string; width: number }> {
  build() {
    const { url, width } = this.widget;
    return (
      <Box width={width} height={heights.getValue(url) ?? this._heightOf(this.image)} radius={12} clip>
        {this.zoomable(
          <MessageImage
            url={url}
            width={width}
            mode={getImageClipMode(width)}
            errorColor={0x80e4e5e7}
            imageDidLoadCallback={(image) => this.onLoad(image)}
          />,
        )}
      </Box>
    );
  }

  protected override onLoad(image: ImageInfo): void {
    super.onLoad(image);
    heights.setValue(this.widget.url, this._heightOf(this.image));
  }

  private _heightOf(image: ImageInfo | undefined): number {
    return this.widget.width * (image ? clamp(image.height / image.width, 0.498, 1.332) : 0.745);
  }
}

export const BubblePicture = view(BubblePictureState);
