/** Remembers the one lesson in which a learner chose to skip oral practice. */
import { SpKeys } from '@/constants/sp_keys';
import { SpUtil } from '@/infra/util/sp_util';
import type { Learner } from '@/packages/account';
import { debugPrint } from '@/platform';
import { IMLessonType, type LessonID } from '@/protocol/common';

export async function saveSkipOralLesson({ id, type }: LessonID, { userID = 0n }: Learner): Promise<void> {
  const sp = await SpUtil.getInstance();
  await Promise.all([
    sp.putString(SpKeys.skipOral, `${id}@${IMLessonType[type]}`),
    sp.putString(SpKeys.skipOralUser, String(userID)),
  ]);
}

/** Resolves with false when the store cannot be read. */
export async function isSkipOralLesson({ id, type }: LessonID, { userID = 0n }: Learner): Promise<boolean> {
  try {
    const sp = await SpUtil.getInstance();
    const [savedId, savedType] = sp.getString(SpKeys.skipOral)?.split('@') ?? [];
    const isOwn = (sp.getString(SpKeys.skipOralUser) ?? String(userID)) === String(userID);
    return isOwn && savedId === id && savedType === IMLessonType[type];
  } catch (error) {
    debugPrint(error);
    return false;
  }
}
