import { MileStoneSettingIntro, PlanSettingLevelIntro, RespOfGetLevelInfo } from '@/protocol/common';

const stone = (stoneId: number, stoneName: string, tagUrl = '') =>
  MileStoneSettingIntro.from({
    stoneId,
    stoneName,
    tagUrl,
    unFinishLessonCnt: 10,
    levelAbilityDesc: ' 会点餐\n\n会问路',
  });

/** A0, the three stages of A1 with the last one recommended, and B2. The learner is at the first stage. */
export function levelInfo(fields: Partial<RespOfGetLevelInfo> = {}): RespOfGetLevelInfo {
  const levelIntro = [
    PlanSettingLevelIntro.from({ levelId: 1, levelName: 'A0', unFinishLessonCnt: 1 }),
    PlanSettingLevelIntro.from({
      levelId: 2,
      levelName: 'A1',
      mileStone: [stone(1, '初'), stone(2, '中'), stone(3, '高', 'tag')],
    }),
    PlanSettingLevelIntro.from({ levelId: 3, levelName: 'B2', unFinishLessonCnt: 100 }),
  ];
  return RespOfGetLevelInfo.from({ errNo: 0, userLevel: 2, mileStone: 1, levelIntro, ...fields });
}
