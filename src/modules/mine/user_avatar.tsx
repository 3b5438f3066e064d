import { RoundAvatar } from '@/infra/widget/image/round_avatar';
import { Account } from '@/packages/account';
import { ClipOval, Picture } from '@/toolkit';

/** The user's round avatar, or the default one. `file` is a local picture to show instead. */
export function UserAvatar({ size, file }: { size: number; file?: string }) {
  const url = Account.instance.avatar;
  if (!file) return <RoundAvatar key={url} url={url} size={size} />;
  return (
    <ClipOval>
      <Picture src={file} width={size} height={size} fit="cover" />
    </ClipOval>
  );
}
