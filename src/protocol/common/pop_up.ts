// Generated from proto/pop_up.proto by `npm run generate:messages`. Change that, not this.
import { defineMessage } from '../message/define';
import { Message } from '../message/message';
import { Button, FormatString, ImageStruct, LessonTitle } from './common';
import { ClockInPopUpType, CommonPopUpType, HomePopUpType, PopUpType, StudyPlanCardType, StudyPlanPopUpType } from './learning_enums';

/**
 * Holds the content of the app's pop-ups, along with the study plan mission and its cards.
 * `HomePopUp` is the envelope: a reader looks at `popType`, takes the one content field it names,
 * and uses `popKey` and `needLogin` whichever kind it is. The contents are built from smaller
 * messages, and some of these are shared, so a change to `ClockInPopUp` or `StudyCompanion`
 * reaches several pop-ups. Fields marked `declare` emit no code, whereas each list starts as a new
 * array per instance. The `defineMessage` calls run after all the classes exist, so a message may
 * refer to one declared later.
 */
export class HomePopUp extends Message {
  declare static readonly empty: HomePopUp;
  /** Names the one field below that holds the pop-up's content. */
  declare popType: HomePopUpType;
  /** Sent back when the pop-up is shown and when it is answered. */
  declare popKey: string;
  /**
   * `WSNotice.commonPopUp` has the same type, so a change to `CommonPopUp` reaches notices as well
   * as the home pop-ups.
   */
  declare popUpNotice: CommonPopUp;
  declare advancePop: AdvancePopUp;
  declare clockPop: ClockInPopUp;
  declare levelAckPop: LevelChangeAckPopUp;
  declare recPrepareLesson: RecommendPrepareLessonPopUp;
  declare launchCompanion: LaunchCompanionPopUp;
  declare companionStimulation: CompanionStimulation;
  /** Its action needs a logged-in user. */
  declare needLogin: boolean;
  declare companionSelfExcess: CompanionSelfExcessPopUp;
  declare combinedClockinAndExcess: CombinedClockInAndExcessPopUp;
  declare campGoal: CampGoalPopUp;
  declare studyPlan: StudyPlanPopUp;
  declare studyTeam: StudyTeamPopUp;
}

export class CommonPopUp extends Message {
  declare static readonly empty: CommonPopUp;
  declare title: string;
  declare desc: string;
  declare image: ImageStruct;
  /** The route that the picture opens. */
  declare schema: string;
  declare id: bigint;
  declare templateCode: string;
  /**
   * A list despite the singular name, as in `LevelChangeAckPopUp`; `StudyTeamPopUp.button` is a
   * single `Button`.
   */
  button: Button[] = [];
  /**
   * Spelled `popupType` here, `popUpType` in `AdvanceFinishInfo` and `popType` in the other
   * pop-ups. The tables below repeat each spelling as a string, so a rename has to change both
   * places.
   */
  declare popupType: CommonPopUpType;
  declare bottomText: string;
}

/** A finished unit, milestone or level, and the next one. */
export class AdvancePopUp extends Message {
  declare static readonly empty: AdvancePopUp;
  declare finishInfo: AdvanceFinishInfo;
  declare preview: NextStagePreview;
  /** The route of the bottom button; "//main" only closes the page. */
  declare btnSchema: string;
}

export class AdvanceFinishInfo extends Message {
  declare static readonly empty: AdvanceFinishInfo;
  declare title: string;
  declare vocCount: number;
  declare grammarCount: number;
  declare pronCount: number;
  /**
   * Counted in days, unlike `studyDuration` below, where 5400 is an hour and a half.
   */
  declare studyDays: number;
  /** Seconds. */
  declare studyDuration: number;
  declare aimDesc: string;
  /**
   * The two times are bigints and the counts are numbers. `endTime - startTime` works, but
   * `endTime - studyDuration` would throw a TypeError without a conversion.
   */
  declare startTime: bigint;
  declare endTime: bigint;
  declare popUpType: PopUpType;
  /** 1 to 6 for A1 to C2. */
  declare levelId: number;
  /**
   * Not the type behind `HomePopUp.campGoal`: that field has the same name but holds a
   * `CampGoalPopUp`.
   */
  declare campGoal: CampGoalProgress;
}

export class NextStagePreview extends Message {
  declare static readonly empty: NextStagePreview;
  declare stageName: string;
  declare title: string;
  declare coverUrl: string;
  declare lessonCnt: number;
  declare aimDesc: string;
  /**
   * The initializer runs after `super()` returns, so it replaces anything the base constructor may
   * have put here. Each preview gets its own array, and entries pushed to one don't show up in
   * another.
   */
  infos: PreviewInfo[] = [];
}

export class PreviewInfo extends Message {
  declare static readonly empty: PreviewInfo;
  declare title: string;
  declare coverUrl: string;
  declare desc: string;
  declare lessonCnt: number;
}

export class ClockInPopUp extends Message {
  declare static readonly empty: ClockInPopUp;
  declare todayLearnTime: number;
  declare title: string;
  declare subTitle: string;
  /**
   * Picks the variant within the clock-in pop-up. `HomePopUp.popType` is a different enum and has
   * already chosen this message by then.
   */
  declare popType: ClockInPopUpType;
}

export class LevelChangeAckPopUp extends Message {
  declare static readonly empty: LevelChangeAckPopUp;
  declare desc: string;
  /**
   * Keep ids as bigints from end to end. `Number(9007199254740993n)` gives 9007199254740992, which
   * is another id.
   */
  declare testId: bigint;
  button: Button[] = [];
}

export class RecommendPrepareLessonPopUp extends Message {
  declare static readonly empty: RecommendPrepareLessonPopUp;
  declare title: string;
  declare content: string;
}

/** Another learner on the same way; in some lists also the learner. */
export class StudyCompanion extends Message {
  declare static readonly empty: StudyCompanion;
  declare userId: bigint;
  declare avatarUrl: string;
  declare name: string;
  declare index: number;
  declare currentLessonPos: LessonTitle;
  declare preLessonPos: LessonTitle;
  /** Goes before `avatarUrl` whenever it is set. */
  declare avatarUri: string;
}

export class LaunchCompanionPopUp extends Message {
  declare static readonly empty: LaunchCompanionPopUp;
  declare title: string;
  declare subTitle: string;
  companions: StudyCompanion[] = [];
  /**
   * The learner has a separate field here, which the other two companion pop-ups lack. Code that
   * joins it to `companions` should compare `userId` first, since some lists hold the learner too.
   */
  declare self: StudyCompanion;
  declare text: string;
}

/** Companions have overtaken the learner. */
export class CompanionStimulation extends Message {
  declare static readonly empty: CompanionStimulation;
  declare title: string;
  declare subTitle: string;
  companions: StudyCompanion[] = [];
  declare text: string;
}

/** The learner has overtaken companions. */
export class CompanionSelfExcessPopUp extends Message {
  declare static readonly empty: CompanionSelfExcessPopUp;
  declare text: string;
  companions: StudyCompanion[] = [];
}

/**
 * Nests the two messages whole instead of copying their fields. Both are also contents of
 * `HomePopUp` in their own right, as `clockPop` and `companionSelfExcess`, so the same drawing
 * code can serve the single and the combined form.
 */
export class CombinedClockInAndExcessPopUp extends Message {
  declare static readonly empty: CombinedClockInAndExcessPopUp;
  declare clockIn: ClockInPopUp;
  declare excess: CompanionSelfExcessPopUp;
}

export class CampGoalPopUp extends Message {
  declare static readonly empty: CampGoalPopUp;
  declare titleUrl: string;
  declare subTitle: string;
  declare unitTitle: string;
  declare unitSubtitle: string;
  lessonInfo: CampGoalLessonInfo[] = [];
  /** The coupon's amount in yuan. */
  declare bottomText: string;
  declare bottomUrl: string;
}

export class CampGoalLessonInfo extends Message {
  declare static readonly empty: CampGoalLessonInfo;
  declare lessonTitle: string;
  declare isLock: boolean;
}

export class CampGoalProgress extends Message {
  declare static readonly empty: CampGoalProgress;
  declare title: string;
  declare subtitle: FormatString;
  /**
   * The total that `userPos` is measured against: with 5 here and a `userPos` of 2, three lessons
   * are left. An `int32` can be 0, so check it before dividing, as 0 / 0 gives NaN.
   */
  declare lessonCount: number;
  /** How many lessons are done. */
  declare userPos: number;
  declare iconUrl: string;
  tips: CampGoalTip[] = [];
}

export class CampGoalTip extends Message {
  declare static readonly empty: CampGoalTip;
  declare iconUrl: string;
  /** See `FormatString`. */
  declare format: string;
  /**
   * Goes with `format`. A tip carries the two as its own fields, whereas
   * `CampGoalProgress.subtitle` nests a whole `FormatString`.
   */
  args: string[] = [];
  declare schema: string;
}

export class StudyPlanPopUp extends Message {
  declare static readonly empty: StudyPlanPopUp;
  declare popType: StudyPlanPopUpType;
  declare reportTitle: string;
  declare subTitle: string;
  /** Seconds. */
  declare learnTime: number;
  /** Percent. */
  declare correctRate: number;
  /**
   * The verdict travels with the rate, and no threshold is given here, so show it as it comes
   * instead of working it out from `correctRate`. The same goes for `oralNeedImprove` and
   * `oralScore`.
   */
  declare correctNeedImprove: boolean;
  declare oralScore: number;
  declare oralNeedImprove: boolean;
  declare pointTitle: string;
  declare nextPoint: string;
}

export class StudyTeamPopUp extends Message {
  declare static readonly empty: StudyTeamPopUp;
  declare title: string;
  declare subTitle: string;
  declare bottomText: string;
  declare button: Button;
}

/**
 * Stands apart from `HomePopUp`, which has no field for it. A `progress` of 75 must be divided by
 * 100 where a bar wants the fraction 0.75.
 */
export class StudyPlanMission extends Message {
  declare static readonly empty: StudyPlanMission;
  declare tinyTitle: string;
  declare mainTitle: string;
  declare nowLevel: string;
  declare nextLevel: string;
  /** Percent. */
  declare progress: number;
  cardList: StudyPlanCard[] = [];
  declare remainText: string;
  declare schema: string;
}

export class StudyPlanCard extends Message {
  declare static readonly empty: StudyPlanCard;
  declare cardType: StudyPlanCardType;
  /**
   * Needs formatting before it is shown, whereas `subtitle` is already a plain string.
   */
  declare title: FormatString;
  declare subtitle: string;
}

// Each row gives a field's number, property name and type. The number identifies the field in the
// encoded bytes, so renaming a property leaves old data readable, while renumbering it doesn't.
// `needLogin` has number 10, in the midst of the content fields, so a range of numbers can't be
// used to pick out the contents.
defineMessage(HomePopUp, 'HomePopUp', [
  [1, 'popType', HomePopUpType],
  [2, 'popKey', 'string'],
  [3, 'popUpNotice', CommonPopUp],
  [4, 'advancePop', AdvancePopUp],
  [5, 'clockPop', ClockInPopUp],
  [6, 'levelAckPop', LevelChangeAckPopUp],
  [7, 'recPrepareLesson', RecommendPrepareLessonPopUp],
  [8, 'launchCompanion', LaunchCompanionPopUp],
  [9, 'companionStimulation', CompanionStimulation],
  [10, 'needLogin', 'bool'],
  [11, 'companionSelfExcess', CompanionSelfExcessPopUp],
  [12, 'combinedClockinAndExcess', CombinedClockInAndExcessPopUp],
  [13, 'campGoal', CampGoalPopUp],
  [14, 'studyPlan', StudyPlanPopUp],
  [15, 'studyTeam', StudyTeamPopUp],
]);
// A type in brackets, such as `[Button]`, marks a list; a bare class or enum marks a single value.
// Both are passed as runtime values, so their imports can't become `import type`.
defineMessage(CommonPopUp, 'CommonPopUp', [
  [1, 'title', 'string'],
  [2, 'desc', 'string'],
  [3, 'image', ImageStruct],
  [4, 'schema', 'string'],
  [5, 'id', 'int64'],
  [6, 'templateCode', 'string'],
  [7, 'button', [Button]],
  [8, 'popupType', CommonPopUpType],
  [9, 'bottomText', 'string'],
]);
defineMessage(AdvancePopUp, 'AdvancePopUp', [
  [1, 'finishInfo', AdvanceFinishInfo],
  [2, 'preview', NextStagePreview],
  [3, 'btnSchema', 'string'],
]);
// Rows and declared fields have to agree: `int64` goes with bigint, as for `startTime`, and
// `int32` with number, as for `studyDays`.
defineMessage(AdvanceFinishInfo, 'AdvanceFinishInfo', [
  [1, 'title', 'string'],
  [2, 'vocCount', 'int32'],
  [3, 'grammarCount', 'int32'],
  [4, 'pronCount', 'int32'],
  [5, 'studyDays', 'int32'],
  [6, 'studyDuration', 'int32'],
  [7, 'aimDesc', 'string'],
  [8, 'startTime', 'int64'],
  [9, 'endTime', 'int64'],
  [10, 'popUpType', PopUpType],
  [11, 'levelId', 'int32'],
  [12, 'campGoal', CampGoalProgress],
]);
defineMessage(NextStagePreview, 'NextStagePreview', [
  [1, 'stageName', 'string'],
  [2, 'title', 'string'],
  [3, 'coverUrl', 'string'],
  [4, 'lessonCnt', 'int32'],
  [5, 'aimDesc', 'string'],
  [6, 'infos', [PreviewInfo]],
]);
defineMessage(PreviewInfo, 'PreviewInfo', [
  [1, 'title', 'string'],
  [2, 'coverUrl', 'string'],
  [3, 'desc', 'string'],
  [4, 'lessonCnt', 'int32'],
]);
defineMessage(ClockInPopUp, 'ClockInPopUp', [
  [1, 'todayLearnTime', 'int32'],
  [2, 'title', 'string'],
  [3, 'subTitle', 'string'],
  [4, 'popType', ClockInPopUpType],
]);
defineMessage(LevelChangeAckPopUp, 'LevelChangeAckPopUp', [
  [1, 'desc', 'string'],
  [2, 'testId', 'int64'],
  [3, 'button', [Button]],
]);
defineMessage(RecommendPrepareLessonPopUp, 'RecommendPrepareLessonPopUp', [
  [1, 'title', 'string'],
  [2, 'content', 'string'],
]);
// `avatarUri` has the highest number although it goes before `avatarUrl` when shown. The numbers
// say nothing about priority.
defineMessage(StudyCompanion, 'StudyCompanion', [
  [1, 'userId', 'int64'],
  [2, 'avatarUrl', 'string'],
  [3, 'name', 'string'],
  [4, 'index', 'int32'],
  [5, 'currentLessonPos', LessonTitle],
  [6, 'preLessonPos', LessonTitle],
  [7, 'avatarUri', 'string'],
]);
defineMessage(LaunchCompanionPopUp, 'LaunchCompanionPopUp', [
  [1, 'title', 'string'],
  [2, 'subTitle', 'string'],
  [3, 'companions', [StudyCompanion]],
  [4, 'self', StudyCompanion],
  [5, 'text', 'string'],
]);
defineMessage(CompanionStimulation, 'CompanionStimulation', [
  [1, 'title', 'string'],
  [2, 'subTitle', 'string'],
  [3, 'companions', [StudyCompanion]],
  [4, 'text', 'string'],
]);
defineMessage(CompanionSelfExcessPopUp, 'CompanionSelfExcessPopUp', [
  [1, 'text', 'string'],
  [2, 'companions', [StudyCompanion]],
]);
defineMessage(CombinedClockInAndExcessPopUp, 'CombinedClockInAndExcessPopUp', [
  [1, 'clockIn', ClockInPopUp],
  [2, 'excess', CompanionSelfExcessPopUp],
]);
defineMessage(CampGoalPopUp, 'CampGoalPopUp', [
  [1, 'titleUrl', 'string'],
  [2, 'subTitle', 'string'],
  [3, 'unitTitle', 'string'],
  [4, 'unitSubtitle', 'string'],
  [5, 'lessonInfo', [CampGoalLessonInfo]],
  [6, 'bottomText', 'string'],
  [7, 'bottomUrl', 'string'],
]);
defineMessage(CampGoalLessonInfo, 'CampGoalLessonInfo', [
  [1, 'lessonTitle', 'string'],
  [2, 'isLock', 'bool'],
]);
// The table of `AdvanceFinishInfo` above has already named this class. A table may thus refer to a
// message whose own `defineMessage` call comes later, and `defineMessage` can't count on nested
// types being described by then.
defineMessage(CampGoalProgress, 'CampGoalProgress', [
  [1, 'title', 'string'],
  [2, 'subtitle', FormatString],
  [3, 'lessonCount', 'int32'],
  [4, 'userPos', 'int32'],
  [5, 'iconUrl', 'string'],
  [6, 'tips', [CampGoalTip]],
]);
// `['string']` is the bracket form for a list of scalars, matching `args: string[]`.
defineMessage(CampGoalTip, 'CampGoalTip', [
  [1, 'iconUrl', 'string'],
  [2, 'format', 'string'],
  [3, 'args', ['string']],
  [4, 'schema', 'string'],
]);
defineMessage(StudyPlanPopUp, 'StudyPlanPopUp', [
  [1, 'popType', StudyPlanPopUpType],
  [2, 'reportTitle', 'string'],
  [3, 'subTitle', 'string'],
  [4, 'learnTime', 'int32'],
  [5, 'correctRate', 'int32'],
  [6, 'correctNeedImprove', 'bool'],
  [7, 'oralScore', 'int32'],
  [8, 'oralNeedImprove', 'bool'],
  [9, 'pointTitle', 'string'],
  [10, 'nextPoint', 'string'],
]);
// `button` has number 6, straight after 3. The numbers therefore can't be derived from a row's
// position, and closing the gap would make the button unreadable to a peer that still uses 6.
defineMessage(StudyTeamPopUp, 'StudyTeamPopUp', [
  [1, 'title', 'string'],
  [2, 'subTitle', 'string'],
  [3, 'bottomText', 'string'],
  [6, 'button', Button],
]);
defineMessage(StudyPlanMission, 'StudyPlanMission', [
  [1, 'tinyTitle', 'string'],
  [2, 'mainTitle', 'string'],
  [3, 'nowLevel', 'string'],
  [4, 'nextLevel', 'string'],
  [5, 'progress', 'int32'],
  [6, 'cardList', [StudyPlanCard]],
  [7, 'remainText', 'string'],
  [8, 'schema', 'string'],
]);
defineMessage(StudyPlanCard, 'StudyPlanCard', [
  [1, 'cardType', StudyPlanCardType],
  [2, 'title', FormatString],
  [3, 'subtitle', 'string'],
]);
