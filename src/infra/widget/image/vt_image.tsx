/**
 * The app's image view. `<VTImage url={…} width={48} height={48} />` fetches a network image at its displayed size;
 * `<VTImage.asset url="assets/images/…" />` shows a bundled one. A placeholder is rendered while loading or if there is
 * no URL.
 */

import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { AdvancedNetworkImageProvider } from '@/packages/vt_image';
import { Box, type Color, Picture, type PictureProps, type PieceProps, SizedBox } from '@/toolkit';
import { VTAdvancedImage, type VTAdvancedImageProps } from './vt_advanced_image';
import { CROP_CENTER, VTImageClipMode } from './vt_image_clip_mode';

interface CommonProps
  extends Pick<
    PictureProps,
    'width' | 'height' | 'scale' | 'fit' | 'alignment' | 'repeat' | 'centerSlice' | 'filterQuality'
  > {
  url?: string | null;
  placeHolder?: ReactNode;
  /** Colour of the default placeholder, light grey if unset. It never tints the image. */
  color?: Color;
  globalKey?: PieceProps['globalKey'];
}

export interface VTImageProps
  extends CommonProps,
    Pick<
      VTAdvancedImageProps,
      'gaplessPlayback' | 'useFadeAnimation' | 'netErrorWidgetBuilder' | 'imageDidFailCallback'
    > {
  /** The image service transformation. Defaults to a centre crop to this view's size. */
  mode?: VTImageClipMode;
  /** If false, the URL is used unchanged. */
  transform?: boolean;
  imageDidLoadCallback?: VTAdvancedImageProps['didLoadImageCallback'];
}

function NetworkImage(props: VTImageProps) {
  const { url, mode, transform = true, scale, imageDidLoadCallback, globalKey, color, placeHolder, ...image } = props;
  const { width, height, fit = 'cover', useFadeAnimation = false } = image;
  const clip = mode ?? new VTImageClipMode({ type: 'crop', value: CROP_CENTER, width, height });
  const standIn = <PlaceHolder {...props} />;
  return (
    <SizedBox width={width} height={height} globalKey={globalKey}>
      {url ? (
        <VTAdvancedImage
          {...image}
          fit={fit}
          useFadeAnimation={useFadeAnimation}
          provider={new AdvancedNetworkImageProvider(transform ? clip.transform(url) : url, { scale })}
          placeHolder={standIn}
          didLoadImageCallback={imageDidLoadCallback}
        />
      ) : (
        standIn
      )}
    </SizedBox>
  );
}

function PlaceHolder({ width, height, placeHolder, color = Palette.dividerLight }: CommonProps) {
  if (!placeHolder) return <Box color={color} />;
  return (
    <SizedBox width={width} height={height}>
      {placeHolder}
    </SizedBox>
  );
}

interface VTAssetImageProps extends CommonProps {
  semanticLabel?: string;
}

function AssetImage({ url, semanticLabel, color, placeHolder, globalKey, ...picture }: VTAssetImageProps) {
  const { width, height, fit = 'cover' } = picture;
  return (
    <SizedBox width={width} height={height} globalKey={globalKey}>
      {url ? (
        <Picture {...picture} fit={fit} src={url} label={semanticLabel} />
      ) : (
        <PlaceHolder {...picture} color={color} placeHolder={placeHolder} />
      )}
    </SizedBox>
  );
}

export const VTImage = Object.assign(NetworkImage, { asset: AssetImage });
