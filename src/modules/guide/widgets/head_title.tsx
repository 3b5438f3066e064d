/** The round avatar above a chat turn. */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { Util } from '@/infra/util/util';
import { UserPhoto } from '@/infra/widget/study/user_photo';
import { Account } from '@/packages/account';
import { AdvancedImage } from '@/packages/vt_image';
import { Box, ClipOval, Picture } from '@/toolkit';
import { TEACHER_AVATAR } from '../guide_look';

export const AVATAR_SIZE = 40;

/** The teacher's stands on the left, the learner's on the right. */
export function HeadTitle({ isGuider }: { isGuider: boolean }) {
  return (
    <Box alignment={isGuider ? 'topLeft' : 'topRight'} padding={{ top: 8, bottom: 12 }}>
      {isGuider ? <TeacherAvatar /> : <LearnerAvatar />}
    </Box>
  );
}

export function TeacherAvatar() {
  return (
    <AvatarFrame>
      <Picture src={TEACHER_AVATAR} fit="cover" />
    </AvatarFrame>
  );
}

function LearnerAvatar() {
  const url = Util.formatAvatarUrl(Account.instance.userInfo?.avatarUrl ?? '');
  return (
    <AvatarFrame>
      {url ? <AdvancedImage.network url={url} fit="cover" placeHolder={<UserPhoto />} /> : <UserPhoto />}
    </AvatarFrame>
  );
}

function AvatarFrame({ children }: { children: ReactNode }) {
  return (
    <Box width={AVATAR_SIZE} height={AVATAR_SIZE} shape="circle" border={{ color: Palette.white, width: 2 }}>
      <ClipOval>{children}</ClipOval>
    </Box>
  );
}
