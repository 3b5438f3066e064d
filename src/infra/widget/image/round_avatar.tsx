import { ClipOval, Picture } from '@/toolkit';
import { VTImage } from './vt_image';

const DEFAULT_AVATAR = 'assets/images/user/user_avatar.png';

export interface RoundAvatarProps {
  url: string;
  size: number;
  /** Lets the image service resize it. Off by default: an account's avatar may be hosted by a third party. */
  transform?: boolean;
}

/** A learner's round picture. The default avatar stands in while it loads, and if there is none. */
export function RoundAvatar({ url, size, transform = false }: RoundAvatarProps) {
  const placeHolder = <Picture src={DEFAULT_AVATAR} width={size} height={size} fit="cover" />;
  return (
    <ClipOval>
      <VTImage url={url} transform={transform} width={size} height={size} placeHolder={placeHolder} />
    </ClipOval>
  );
}
