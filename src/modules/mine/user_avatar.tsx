import { VTImage } from '@/infra/widget/image/vt_image';
import { Account } from '@/packages/account';
import { ClipOval, Picture } from '@/toolkit';

/** The user's round avatar, or the default one. `file` is a local picture to show instead. */
export function UserAvatar({ size, file }: { size: number; file?: string }) {
  const picture = (src: string) => <Picture src={src} width={size} height={size} fit="cover" />;
  const placeHolder = picture('assets/images/user/user_avatar.png');
  const url = Account.instance.avatar;
  return (
    <ClipOval>
      {file ? (
        picture(file)
      ) : (
        <VTImage key={url} url={url} width={size} height={size} transform={false} placeHolder={placeHolder} />
      )}
    </ClipOval>
  );
}
