import { LookUpWordsIntroView } from '@/infra/rich_text/look_up_words_intro_view';
import { showRecognizeDialog } from '@/infra/rich_text/recognize_dialog';
import { unwatched } from '@/platform';
import { BackScope, type BuildContext, type GlobalKey } from '@/toolkit';
import { isHasShowLessonIntro, LessonIntroType, saveShowLessonIntro } from '../../intro/lesson_intro_flags';

/** Shows, once per installation, that a subtitle's words can be looked up. Resolves when the hint has closed. */
export async function showVideoLookUpWordIntro(
  context: BuildContext,
  word: string,
  introKey: GlobalKey,
): Promise<void> {
  if ((await isHasShowLessonIntro(LessonIntroType.videoLookUpWord)) || !context.mounted) return;
  void unwatched(saveShowLessonIntro(LessonIntroType.videoLookUpWord));
  const hint = () => (
    <BackScope onBack={() => false}>
      <LookUpWordsIntroView word={word} introKey={introKey} isFromBubble={false} />
    </BackScope>
  );
  await showRecognizeDialog(context, hint, { barrierDismissible: false });
}
