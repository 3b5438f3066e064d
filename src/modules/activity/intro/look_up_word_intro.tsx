/**
 * The hints that words can be looked up. Each shows once per installation, and stays due while the page is covered.
 * Both resolve when the hint has closed.
 */
import { type LookUpWordsIntroProps, LookUpWordsIntroView } from '@/infra/rich_text/look_up_words_intro_view';
import { showIntroDialog } from '@/infra/widget/dialog/intro_dialog';
import { unwatched } from '@/platform';
import type { BuildContext, GlobalKey } from '@/toolkit';
import { isHasShowLessonIntro, LessonIntroType, saveShowLessonIntro } from './lesson_intro_flags';

export function showVideoLookUpWordIntro(context: BuildContext, word: string, introKey: GlobalKey): Promise<void> {
  return showOnce(context, LessonIntroType.videoLookUpWord, { word, introKey, isFromBubble: false });
}

export function showBubbleLookUpWordIntro(
  context: BuildContext,
  props: Pick<LookUpWordsIntroProps, 'word' | 'introKey' | 'extraTopPadding'>,
): Promise<void> {
  return showOnce(context, LessonIntroType.bubbleLookUpWord, props);
}

async function showOnce(context: BuildContext, type: LessonIntroType, props: LookUpWordsIntroProps): Promise<void> {
  if ((await isHasShowLessonIntro(type)) || !context.route?.isCurrent) return;
  void unwatched(saveShowLessonIntro(type));
  await showIntroDialog(context, <LookUpWordsIntroView {...props} />);
}
