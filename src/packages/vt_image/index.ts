export { AdvancedImage, type AdvancedImageProps, AdvancedImageState } from './advanced_image';
export {
  AdvancedNetworkImageProvider,
  type ImageInfo,
  type ImageListener,
  type ImageOptions,
  preload,
} from './advanced_image_provider';
