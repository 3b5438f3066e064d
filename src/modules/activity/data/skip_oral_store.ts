/** Remembers the one lesson in which a learner chose to skip oral practice. */
import { SpKeys } from '@/constants/sp_keys';
import { OwnedText } from '@/infra/util/owned_text';
import type { Learner } from '@/packages/account';
import { debugPrint } from '@/platform';
import { IMLessonType, type LessonID } from '@/protocol/common';

const stored = new OwnedText(SpKeys.skipOral, SpKeys.skipOralUser);

export function saveSkipOralLesson({ id, type }: LessonID, learner: Learner): Promise<void> {
  return stored.write(`${id}@${IMLessonType[type]}`, learner);
}

/** Resolves with false when the store cannot be read. */
export async function isSkipOralLesson({ id, type }: LessonID, learner: Learner): Promise<boolean> {
  const [savedId, savedType] = (await stored.read(learner).catch(debugPrint))?.split('@') ?? [];
  return savedId === id && savedType === IMLessonType[type];
}
