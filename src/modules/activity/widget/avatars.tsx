/** The round avatars of the teacher and the learner. */
import { Palette } from '@/constants/palette';
import { VTImage } from '@/infra/widget/image/vt_image';
import { Account } from '@/packages/account';
import { Box, ClipOval } from '@/toolkit';

export interface AnchorAvatarProps {
  imageUrl: string;
  size?: number;
  /** How much smaller the image is than the frame; the white ring is half as wide. */
  borderWidth?: number;
}

const SHADOW = { color: Palette.shadow, y: 2, blur: 8 };

function FramedAvatar({ imageUrl, size = 56, borderWidth = 2, transform }: AnchorAvatarProps & { transform: boolean }) {
  const side = size - borderWidth;
  return (
    <Box width={size} height={size} shape="circle" color={Palette.white} shadow={SHADOW} alignment="center">
      <ClipOval>
        <VTImage url={imageUrl} width={side} height={side} transform={transform} />
      </ClipOval>
    </Box>
  );
}

export function AnchorAvatar(props: AnchorAvatarProps) {
  return <FramedAvatar {...props} transform />;
}

/** The signed-in user. The URL may belong to a third party, so it is loaded unchanged. */
export function UserAvatarWidget({ diameter, borderWidth }: { diameter: number; borderWidth?: number }) {
  return (
    <FramedAvatar imageUrl={Account.instance.avatar} size={diameter} borderWidth={borderWidth} transform={false} />
  );
}

/** The teacher of review lessons. */
export function AiAvatar({ size }: { size: number }) {
  return <VTImage.asset url="assets/images/lesson/lesson_ai_avatar.png" width={size} height={size} />;
}
