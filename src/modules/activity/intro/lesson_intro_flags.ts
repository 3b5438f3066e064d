/** Which of the one-time intros inside lessons this installation has shown. */
import { SpKeys } from '@/constants/sp_keys';
import { SpUtil } from '@/infra/util/sp_util';

/** Each intro's preference key. The two odd ones are in learners' stores. */
export const LessonIntroType = {
  dialogVideo: SpKeys.introDialogVideo,
  speakFillVideo: SpKeys.introPresentVideo,
  phoneCorrect: SpKeys.introPhoneCorrect,
  presentBubble: SpKeys.introPresentBubble,
  videoLookUpWord: SpKeys.videoLookUpWord,
  bubbleLookUpWord: SpKeys.bubbleLookUpWord,
  oralButtonIntro: '',
} as const;

export type LessonIntroType = (typeof LessonIntroType)[keyof typeof LessonIntroType];

export async function isHasShowLessonIntro(type: LessonIntroType): Promise<boolean> {
  return (await SpUtil.getInstance()).getBool(type, false);
}

export async function saveShowLessonIntro(type: LessonIntroType): Promise<void> {
  await (await SpUtil.getInstance()).putBool(type, true);
}
