/** The summary of a finished unit, milestone or level, and the training camp's goal. */
import {
  AdvanceFinishInfo,
  AdvancePopUp,
  CampGoalLessonInfo,
  CampGoalPopUp,
  CampGoalProgress,
  CampGoalTip,
  FormatString,
  NextStagePreview,
  PopUpType,
  PreviewInfo,
} from '@/protocol/common';
import { pageRoute, pictureUrl } from '../addresses';
import type { Unit } from '../course/course';
import { progress } from '../course/progress';
import { studiedInAll, studyDays } from '../course/study_time';
import type { User } from '../world';

/**
 * Kept as text because it goes unchanged into the tip's arguments and the pop-up's bottom line,
 * which must name the same amount.
 */
const COUPON_YUAN = '50';

/** The user's unit and their place in it; during the preparation lessons, the first unit. */
function placeOf(user: User): { unit: Unit; done: number } {
  const { stops, at } = progress(user);
  // The search starts at the current stop, so stops without a unit lead on to the next unit. When
  // none follows, the last stop is used, and it must have a lesson with a unit.
  const { lesson } = stops.slice(at).find(({ lesson }) => lesson?.unit) ?? stops.at(-1)!;
  // The current lesson isn't counted as done: at index 3 the result is 2.
  return { unit: lesson!.unit!, done: lesson!.index - 1 };
}

export function campGoalProgress(user: User): CampGoalProgress {
  const { unit, done } = placeOf(user);
  const iconUrl = pictureUrl('gift');
  // Both numbers come from the same unit: with 6 lessons and 2 done, the subtitle says 4 are left.
  return CampGoalProgress.from({
    title: '训练营目标',
    subtitle: FormatString.from({ format: '再学 $ 节课就能完成目标', args: [`${unit.lessons.length - done}`] }),
    lessonCount: unit.lessons.length,
    userPos: done,
    iconUrl,
    tips: [
      CampGoalTip.from({
        iconUrl,
        format: '完成目标可得$元优惠券',
        args: [COUPON_YUAN],
        schema: pageRoute('camp', { title: '训练营' }),
      }),
    ],
  });
}

export function campGoalPopUp(user: User): CampGoalPopUp {
  const { unit, done } = placeOf(user);
  // The lesson at position `done` is the current one and stays open: with 2 done, positions 0 to 2
  // are open and the rest locked.
  return CampGoalPopUp.from({
    subTitle: '7 天完成一个单元',
    unitTitle: unit.theme,
    unitSubtitle: `学完就能用英语聊「${unit.theme}」`,
    lessonInfo: unit.lessons.map(({ chinese }, i) =>
      CampGoalLessonInfo.from({ lessonTitle: chinese, isLock: i > done }),
    ),
    bottomText: COUPON_YUAN,
    bottomUrl: pictureUrl('gift'),
  });
}

export function advancePopUp(user: User, popUpType: PopUpType): AdvancePopUp {
  const { unit } = placeOf(user);
  // The milestone is reached through the first lesson, so a unit must have at least one.
  const { level, stage, units } = unit.lessons[0]!.milestone;
  const isUnit = popUpType === PopUpType.PopUpTypeTypeUnit;
  // Milestone and level share one branch and the same sample figures: 32 words for a unit become
  // 192.
  const scale = isUnit ? 1 : 6;
  const finishInfo = AdvanceFinishInfo.from({
    popUpType,
    title: isUnit ? '恭喜完成一个单元' : '恭喜完成一个阶段',
    vocCount: 32 * scale,
    grammarCount: 6 * scale,
    pronCount: 18 * scale,
    studyDays: studyDays(user).size,
    studyDuration: studiedInAll(user),
    aimDesc: '你已经能用简单的英语介绍自己，并应对常见的日常对话。',
    levelId: ['A1', 'A2', 'B1'].indexOf(level) + 1,
    campGoal: campGoalProgress(user),
  });
  const info = (title: string, desc: string, lessonCnt: number) =>
    PreviewInfo.from({ title, desc, lessonCnt, coverUrl: pictureUrl(title) });
  // A unit is previewed lesson by lesson, each counting 1; otherwise each unit of the milestone
  // gets one entry with its lessons' titles joined.
  const preview = NextStagePreview.from({
    stageName: isUnit ? `Unit ${unit.index} ` : `${level}·${stage}级`,
    title: unit.theme,
    coverUrl: pictureUrl(unit.theme),
    lessonCnt: unit.lessons.length,
    aimDesc: '在更多生活场景里听懂、说出常用的句子。',
    infos: isUnit
      ? unit.lessons.map(({ english, chinese }) => info(english, chinese, 1))
      : units.map(({ theme, lessons }) =>
          info(theme, lessons.map(({ chinese }) => chinese).join(' · '), lessons.length),
        ),
  });
  return AdvancePopUp.from({ finishInfo, preview });
}
