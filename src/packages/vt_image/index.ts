export { AdvancedImage, type AdvancedImageProps, AdvancedImageState } from './advanced_image';
export {
  AdvancedNetworkImageProvider,
  type ImageInfo,
  type ImageListener,
  preload,
} from './advanced_image_provider';
