/*
 * Shows `VTImage` in the sizes, fits and failure states that the app has to cope with. The rows
 * reuse one picture in several frames, so that differences come from the properties and not from
 * the image. The third row covers a picture that has no address, one that shows its own
 * placeholder, and one that ends in the `failed` widget.
 */
import { Palette } from '@/constants/palette';
import { VTImage } from '@/infra/widget/image/vt_image';
import { VTImageClipMode } from '@/infra/widget/image/vt_image_clip_mode';
import { Box, Center, ClipOval, Column, Picture, Row, Text } from '@/toolkit';
import type { Pieces } from '../main';

/**
 * A path on the gallery's own server, given without the ending.
 */
const picture = (name: string) => `/pictures/${name}.png`;
/**
 * Takes the size as optional, since an image may be given a width alone. With both present the box
 * fills the same space as the picture would.
 */
const failed = ({ width, height }: { width?: number; height?: number }) => (
  <Box width={width} height={height} color={Palette.background}>
    <Center>
      <Text>failed</Text>
    </Center>
  </Box>
);

/**
 * The image with only a width leaves its height open, so its row aligns at the top, where the
 * differing heights can be compared.
 */
export const pieces: Pieces = {
  'VTImage: 150 x 84, 84 x 84, round, fading in': () => (
    <Row mainSize="min" gap={12}>
      <VTImage url={picture('cafe')} width={150} height={84} />
      <VTImage url={picture('cafe')} width={84} height={84} />
      <ClipOval>
        <VTImage url={picture('avatar-lily')} width={56} height={56} useFadeAnimation />
      </ClipOval>
    </Row>
  ),
  'VTImage with a width alone, contained, repeated': () => (
    <Row mainSize="min" gap={12} cross="start">
      <VTImage url={picture('station')} width={100} mode={new VTImageClipMode({ type: 'resize', width: 100 })} />
      <VTImage url={picture('station')} width={84} height={84} fit="contain" />
      <VTImage.asset url="assets/images/icon_check.png" width={84} height={56} fit="none" repeat="repeat" />
    </Row>
  ),
  'without an address, with a placeholder of its own, failed after six seconds': () => (
    <Row mainSize="min" gap={12}>
      <VTImage url="" width={84} height={84} />
      <VTImage width={84} height={84} placeHolder={<Picture src="assets/images/user/user_avatar.png" />} />
      <VTImage url="/nothing/here.png" transform={false} width={84} height={84} netErrorWidgetBuilder={failed} />
    </Row>
  ),
  'VTImage.asset': () => (
    <Column mainSize="min">
      <VTImage.asset url="assets/images/user/user_avatar.png" width={56} height={56} />
    </Column>
  ),
};
