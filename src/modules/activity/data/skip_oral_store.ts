/** Remembers the one lesson in which the learner chose to skip oral practice. */
import { SpKeys } from '@/constants/sp_keys';
import { SpUtil } from '@/infra/util/sp_util';
import { debugPrint } from '@/platform';
import { IMLessonType, type LessonID } from '@/protocol/common';

export async function saveSkipOralLesson({ id, type }: LessonID): Promise<void> {
  await (await SpUtil.getInstance()).putString(SpKeys.skipOral, `${id}@${IMLessonType[type]}`);
}

/** Resolves with false when the store cannot be read. */
export async function isSkipOralLesson({ id, type }: LessonID): Promise<boolean> {
  try {
    const [savedId, savedType] = (await SpUtil.getInstance()).getString(SpKeys.skipOral)?.split('@') ?? [];
    return savedId === id && savedType === IMLessonType[type];
  } catch (error) {
    debugPrint(error);
    return false;
  }
}
