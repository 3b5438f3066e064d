/** The fixed data that the launch entries open their screens with. */
import { buildSettings } from '@/constants/build_settings';
import {
  Button,
  IMLessonType,
  ImageStruct,
  LessonID,
  PhonemeTip,
  StudyTeamPopUp,
  VideoStruct,
  WordTip,
} from '@/protocol/common';

const STATIC_ORIGIN = `https://static.${buildSettings.brandDomain}`;
const TIP_COUNT = 15;

export const SAMPLE_TEST_ID = 692n;
export const SAMPLE_PICTURE_URL = `${STATIC_ORIGIN}/pictures/cafe_Mia_Tom.jpg`;

/**
 * The samples that are messages come from functions, so each call gives its screen an object of
 * its own.
 */
export function sampleLessonId(): LessonID {
  // The id is text; as a plain number it would exceed the safe integer range and lose digits.
  return LessonID.from({ id: '6815855836640887054', type: IMLessonType.LESSON_TYPE_MAIN });
}

export function sampleWordTips(): WordTip[] {
  // The callback runs once per index, giving 15 separate tips with equal content; `fill` would
  // repeat one object.
  return Array.from({ length: TIP_COUNT }, () => WordTip.from({ word: 'Beautiful', phonetic: '/ˈbjuːtɪfl/' }));
}

export function samplePhonemeTips(): PhonemeTip[] {
  // Each of the 15 tips likewise gets its own video and cover image objects, though all point to
  // the same two addresses.
  return Array.from({ length: TIP_COUNT }, () =>
    PhonemeTip.from({
      phoneme: 'b',
      introText: '双唇紧闭，然后突然放开，使气流突破双唇外泄，形成爆破音，发音时声带振动。',
      video: VideoStruct.from({
        vid: 'phoneme-b-6s',
        videoUrl: `${STATIC_ORIGIN}/clips/phoneme-b-6s.mp4`,
        coverImage: ImageStruct.from({ url: `${STATIC_ORIGIN}/pictures/classroom_Emma.jpg`, kemKey: 'classroom_Emma' }),
      }),
    }),
  );
}

export function sampleTeamPopUp(): StudyTeamPopUp {
  return StudyTeamPopUp.from({
    title: '组队打卡赢年度课程',
    subTitle: '班级同学已在队中，急需你的支援',
    bottomText: 'xxx人正在参与',
    button: Button.from({ text: '立即组队' }),
  });
}
