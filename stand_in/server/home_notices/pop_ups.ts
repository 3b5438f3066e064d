/** The contents of the sample pop-ups. */
import {
  Button,
  ButtonType,
  ClockInPopUp,
  ClockInPopUpType,
  CombinedClockInAndExcessPopUp,
  CommonPopUp,
  CommonPopUpType,
  CompanionSelfExcessPopUp,
  CompanionStimulation,
  HomePopUp,
  HomePopUpType,
  ImageStruct,
  LaunchCompanionPopUp,
  LessonTitle,
  LevelChangeAckPopUp,
  PopUpType,
  RecommendPrepareLessonPopUp,
  StudyCompanion,
  StudyPlanPopUp,
  StudyPlanPopUpType,
  StudyTeamPopUp,
} from '@/protocol/common';
import { pageRoute, pictureUrl } from '../addresses';
import { progress, type Stop } from '../course/progress';
import { checkInDays, isRecordDay, studiedInAll, studiedToday } from '../course/study_time';
import type { User } from '../world';
import type { PopUpName } from './pop_up_names';
import { advancePopUp, campGoalPopUp } from './summaries';

/**
 * Taken from the parameter of `HomePopUp.from` itself, so the entries below are checked against
 * the real message fields.
 */
type Fields = Parameters<typeof HomePopUp.from<HomePopUp>>[0];

/**
 * Returns a function, so the summary is built from the learner's progress when the pop-up is
 * ordered, not when the table is set up.
 */
const advance = (type: PopUpType) => (user: User) => ({
  popType: HomePopUpType.HomeAdvancePop,
  advancePop: advancePopUp(user, type),
});

/**
 * The flag sets title, score and advice together, so they can't contradict each other: true gives
 * a score of 64 with advice on speech, false gives 91 with advice on grammar. Only the learning
 * time comes from the learner.
 */
const report = (popType: StudyPlanPopUpType, oralNeedImprove: boolean) => (user: User) => ({
  popType: HomePopUpType.StudyPlan,
  studyPlan: StudyPlanPopUp.from({
    popType,
    reportTitle: oralNeedImprove ? '学习报告' : '学习档案',
    subTitle: '你最近的表现',
    learnTime: studiedInAll(user),
    correctRate: 86,
    oralScore: oralNeedImprove ? 64 : 91,
    oralNeedImprove,
    pointTitle: '接下来建议你重点练习',
    nextPoint: oralNeedImprove ? '连读与句子重音' : '一般过去时',
  }),
});

/**
 * The Record type demands an entry for every name in `POP_UPS`, so adding a name there without one
 * here fails the type check. Entries that don't need the user or the id ignore them.
 */
const popUps: Record<PopUpName, (user: User, id: bigint) => Fields> = {
  card: (_, id) => ({ popType: HomePopUpType.HomeCommonPop, popUpNotice: studyGroupInvitation(id) }),
  image: (_, id) => ({
    popType: HomePopUpType.HomeCommonPop,
    popUpNotice: CommonPopUp.from({
      id,
      image: ImageStruct.from({ url: pictureUrl('camp-poster') }),
      schema: pageRoute('camp', { title: '训练营' }),
      templateCode: 'sample',
      popupType: CommonPopUpType.CommonPopUpType_Image,
    }),
  }),
  unit_done: advance(PopUpType.PopUpTypeTypeUnit),
  milestone_done: advance(PopUpType.PopUpTypeTypeMileStone),
  level_done: advance(PopUpType.PopUpTypeTypeLevel),
  clock_in: (user) => ({ popType: HomePopUpType.HomeCLockInPop, clockPop: clockIn(user) }),
  // The notice's own id is sent as the test id; no placement test is looked up for it.
  level_change: (_, testId) => ({
    popType: HomePopUpType.HomeLevelChangeAckPop,
    levelAckPop: LevelChangeAckPopUp.from({
      desc: '测试结果与当前级别不同，要为你调整课程吗？',
      testId,
      button: [
        Button.from({ text: '保持不变', buttonType: ButtonType.ButtonCancel }),
        Button.from({ text: '调整课程', buttonType: ButtonType.ButtonConfirm }),
      ],
    }),
  }),
  prepare_lesson: () => ({
    popType: HomePopUpType.HomeRecPrepareLessonPop,
    recPrepareLesson: RecommendPrepareLessonPopUp.from({
      title: '课程有点难？',
      content: '先学几节预备课打好基础吧',
    }),
  }),
  companions(user) {
    const { stops, at } = progress(user);
    const companions = rankedCompanions(user).slice(0, 4);
    // The index puts the learner right behind the companions shown: four of them have indexes 0 to
    // 3, so the learner gets 4. It isn't worked out from the learner's real position on the map.
    const self = StudyCompanion.from({
      userId: BigInt(user.account.id),
      index: companions.length,
      currentLessonPos: titleOf(stops[at]!),
    });
    const launchCompanion = LaunchCompanionPopUp.from({
      subTitle: '为你找到了几位\n水平相近的学伴',
      text: '你的排名',
      companions,
      self,
    });
    return { popType: HomePopUpType.HomeLaunchCompanion, launchCompanion };
  },
  // The ranking starts with the furthest, so the first three are those who have got the furthest
  // ahead.
  companions_ahead: (user) => ({
    popType: HomePopUpType.HomeCompanionStimulation,
    companionStimulation: CompanionStimulation.from({
      subTitle: '你不在的时候\n学伴们又前进了',
      text: '已经 2 天没有学习',
      companions: rankedCompanions(user).slice(0, 3),
    }),
  }),
  overtaken: (user) => ({ popType: HomePopUpType.HomeCompanionSelfExcess, companionSelfExcess: excess(user) }),
  // Uses the same two helpers as the separate pop-ups, so a change to either shows up in both
  // places.
  overtaken_and_clock_in: (user) => ({
    popType: HomePopUpType.CombinedClockInAndExcess,
    combinedClockinAndExcess: CombinedClockInAndExcessPopUp.from({ clockIn: clockIn(user), excess: excess(user) }),
  }),
  camp_goal: (user) => ({ popType: HomePopUpType.CampGoal, campGoal: campGoalPopUp(user) }),
  learn_report: report(StudyPlanPopUpType.STUDY_PLAN_LEARN_REPORT, true),
  archive_report: report(StudyPlanPopUpType.STUDY_PLAN_ARCHIVE_REPORT, false),
  study_team: () => ({
    popType: HomePopUpType.StudyTeam,
    studyTeam: StudyTeamPopUp.from({
      title: '组队打卡，一起坚持',
      subTitle: '和两位同学组成小队，互相监督',
      bottomText: '已有 1280 支小队出发',
      button: Button.from({ text: '去组队', schema: pageRoute('study-team', { title: '组队打卡' }) }),
    }),
  }),
};

export function samplePopUp(name: PopUpName, user: User, id: bigint): HomePopUp {
  // The key joins name and id, such as `card-` and the number. `PopUpAck` compares it in full, and
  // the id rises with each order, so a late acknowledgement of an earlier pop-up can't clear a
  // newer one of the same kind.
  return HomePopUp.from({ ...popUps[name](user, id), popKey: `${name}-${id}` });
}

export function studyGroupInvitation(id: bigint): CommonPopUp {
  return CommonPopUp.from({
    id,
    title: '一起学习更有动力',
    desc: '加入学习群，和同学一起打卡',
    image: ImageStruct.from({ url: pictureUrl('study-group'), width: 750, height: 375 }),
    button: [Button.from({ text: '去看看', schema: pageRoute('add-group', { title: '学习群' }) })],
    templateCode: 'sample',
    popupType: CommonPopUpType.CommonPopUpType_Img_Txt,
  });
}

function clockIn(user: User): ClockInPopUp {
  // Read once, so that the title and the type agree on whether the day is a record.
  const isRecord = isRecordDay(user);
  return ClockInPopUp.from({
    todayLearnTime: studiedToday(user),
    title: isRecord ? '学习时长创下新纪录' : '今日打卡成功',
    subTitle: `已累计打卡 ${checkInDays(user).length} 天`,
    popType: isRecord ? ClockInPopUpType.ClockInPopUpType_NewRecord : ClockInPopUpType.ClockInPopUpType_Common,
  });
}

function excess(user: User): CompanionSelfExcessPopUp {
  // Takes the end of the ranking, the companions who are least far. They keep their index from the
  // whole ranking: of eight companions, these have 3 to 7. The text below counts the slice, so it
  // stays right with fewer than five.
  const companions = rankedCompanions(user).slice(-5);
  return CompanionSelfExcessPopUp.from({ text: `超过了 ${companions.length} 位学伴`, companions });
}

/** The companions on the map, the furthest first. */
function rankedCompanions(user: User): StudyCompanion[] {
  const { stops, companions } = progress(user);
  // Position in `stops` is found by identity, so each key of `companions` must be the very object
  // in that list; a copy would give -1, and `titleOf` would fail on undefined. The index is given
  // after sorting, so 0 is the furthest. The earlier position lies three stops back but not before
  // the start: 10 gives 7, and 2 gives 0.
  return [...companions]
    .flatMap(([stop, group]) => group.map((companion) => ({ companion, at: stops.indexOf(stop) })))
    .sort((a, b) => b.at - a.at)
    .map(({ companion: { userId, name, avatarUrl }, at }, index) =>
      StudyCompanion.from({
        userId,
        name,
        avatarUrl,
        index,
        currentLessonPos: titleOf(stops[at]!),
        preLessonPos: titleOf(stops[Math.max(0, at - 3)]!),
      }),
    );
}

/**
 * A stop without a lesson, or a lesson without a unit, shows 0 in the missing place instead of
 * failing. Unit 3, lesson 4 of A2 gives "A2 ", "U3" and "4".
 */
function titleOf({ milestone, lesson }: Stop): LessonTitle {
  return LessonTitle.from({
    milestoneText: `${milestone.level} `,
    unitText: `U${lesson?.unit?.index ?? 0}`,
    lessonText: `${lesson?.index ?? 0}`,
  });
}
