// Generated from proto/home.proto by `npm run generate:messages`. Change that, not this.
import { defineMessage } from '../message/define';
import { Message } from '../message/message';
import { Button, LessonID } from './common';
import { HomeCardType } from './home_enums';
import { HomeMilestoneMap, LessonMapNodeId, MapCompanions } from './home_map';
import { HomeNotice } from './home_notice';
import { LessonTagType } from './learning_enums';
import { LessonSummary } from './lesson';
import { UserVIPInfo } from './user';

/**
 * Carries the home screen's data. The request reports the map hash and the user's position, and
 * the reply brings the map, one card, a notice and the calendar entrance together. A card is an
 * envelope whose cardType picks the content field to read; the same HomeCard also comes back when
 * the card of a single map node is asked for. A separate call fetches settings. The tables at the
 * end bind these shapes to protobuf field numbers when the module loads.
 */
export class ReqOfHome extends Message {
  declare static readonly empty: ReqOfHome;
  declare firstTimeCompleteLessonPerDay: boolean;
  /** That of the map at hand; "" for none. */
  declare homeMapHash: string;
  declare userPosition: LessonMapNodeId;
  declare isOnEdge: boolean;
}

export class RespOfHome extends Message {
  declare static readonly empty: RespOfHome;
  declare errNo: number;
  declare errTips: string;
  declare milestoneMap: HomeMilestoneMap;
  declare card: HomeCard;
  declare notice: HomeNotice;
  declare calendarEntrance: CalendarEntrance;
  declare mapCompanions: MapCompanions;
  declare userStudyLessonCount: number;
}

/**
 * Shared by the home reply and the map node reply, so a change to its fields touches both calls.
 * The fields vipInfo and specialBtn sit outside the choice made by cardType.
 */
export class HomeCard extends Message {
  declare static readonly empty: HomeCard;
  declare vipInfo: UserVIPInfo;
  /** Names the one field below that holds the card's content. */
  declare cardType: HomeCardType;
  /**
   * This and the seven fields after it are the alternatives for cardType. Their types do not show
   * which one is filled, so the compiler will not catch a read of the wrong one.
   */
  declare lessonCard: HomeLessonCard;
  declare levelTestCard: HomeLevelTestCard;
  declare studyPlanCard: HomeStudyPlanCard;
  declare skipLessonCard: SkipLessonCard;
  declare allLessonEndCard: AllLessonEndCard;
  declare milestoneTestCard: MilestoneTestCard;
  declare levelOverflowCard: LevelOverflowCard;
  declare campReportCard: CampReportCard;
  /** Takes the place of a lesson card's own buttons. */
  declare specialBtn: Button;
}

/**
 * Both unitIndex and lessonIndex count from 1: the values 2 and 3 mean the third lesson of the
 * second unit, which zero-based arrays would hold at 1 and 2.
 */
export class HomeLessonCard extends Message {
  declare static readonly empty: HomeLessonCard;
  declare title: string;
  /**
   * A LessonID message, where SkipLessonCard's toLessonId is a plain bigint; the two cannot be
   * compared directly.
   */
  declare lessonId: LessonID;
  declare tagType: LessonTagType;
  declare predictCostSec: number;
  declare description: string;
  declare isLocked: boolean;
  /** Where the learner stopped; empty for a lesson not begun. */
  declare uncompletedModule: string;
  declare isPrepareLesson: boolean;
  declare firstStudy: boolean;
  /** Shown instead of opening the lesson. */
  declare toast: string;
  declare showLessonProfile: boolean;
  /** Asks for the placement test before the lesson. */
  declare levelTestNotice: LessonCardLevelTest;
  /** From 1. */
  declare unitIndex: number;
  /** From 1, within the unit. */
  declare lessonIndex: number;
  declare cardUpperNotice: string;
  declare isFirstLesson: boolean;
}

/**
 * Holds one title and description for the test and another pair for the lesson. It is nested in
 * HomeLessonCard and has no field of its own in HomeCard.
 */
export class LessonCardLevelTest extends Message {
  declare static readonly empty: LessonCardLevelTest;
  declare title: string;
  declare desc: string;
  declare lessonTitle: string;
  declare lessonDesc: string;
}

export class HomeLevelTestCard extends Message {
  declare static readonly empty: HomeLevelTestCard;
  declare title: string;
  declare description: string;
  declare predictCostSec: number;
}

export class HomeStudyPlanCard extends Message {
  declare static readonly empty: HomeStudyPlanCard;
  declare title: string;
  declare description: string;
  declare predictCostSec: number;
}

export class MilestoneTestCard extends Message {
  declare static readonly empty: MilestoneTestCard;
  declare title: string;
  declare predictCostSec: number;
  declare description: string;
}

export class SkipLessonCard extends Message {
  declare static readonly empty: SkipLessonCard;
  declare title: string;
  lessonSummaries: LessonSummary[] = [];
  declare tips: string;
  declare toLessonId: bigint;
}

export class AllLessonEndCard extends Message {
  declare static readonly empty: AllLessonEndCard;
  declare title: string;
  declare tips: string;
  entries: NewLessonReleaseEntry[] = [];
}

export class NewLessonReleaseEntry extends Message {
  declare static readonly empty: NewLessonReleaseEntry;
  declare level: string;
  declare milestone: string;
  declare lessonInfo: string;
  /**
   * Text, not a number or Date, so it needs parsing before any date arithmetic, and sorting it as
   * it stands gives string order.
   */
  declare releaseTime: string;
}

/** The learner knows more than the course teaches. */
export class LevelOverflowCard extends Message {
  declare static readonly empty: LevelOverflowCard;
  declare title: string;
  declare description: string;
  declare icon: string;
}

export class CampReportCard extends Message {
  declare static readonly empty: CampReportCard;
  declare title: string;
  declare subtitle: string;
  declare reportSchema: string;
}

/**
 * Both times are in seconds, so they compare directly: 240 studied against a threshold of 300
 * leaves 60 to go before a check-in.
 */
export class CalendarEntrance extends Message {
  declare static readonly empty: CalendarEntrance;
  /** Seconds. */
  declare userStudyDuration: number;
  /** The seconds of study that a check-in needs. */
  declare clockInThreshold: number;
  declare newRecord: boolean;
}

export class ReqOfGetMapNodeCardInfo extends Message {
  declare static readonly empty: ReqOfGetMapNodeCardInfo;
  declare nodeId: LessonMapNodeId;
}

export class RespOfGetMapNodeCardInfo extends Message {
  declare static readonly empty: RespOfGetMapNodeCardInfo;
  declare errNo: number;
  declare errTips: string;
  /**
   * The full envelope, not just one card's content, so the caller still has to read cardType
   * first, as with the home reply.
   */
  declare card: HomeCard;
}

export class ReqOfInitSettings extends Message {
  declare static readonly empty: ReqOfInitSettings;
}

export class RespOfInitSettings extends Message {
  declare static readonly empty: RespOfInitSettings;
  declare errNo: number;
  declare errTips: string;
  /** The store has approved this version of the app. */
  declare appPass: boolean;
  declare appFeedbackUrl: string;
}

// These calls run as the module loads and read their class arguments at once. An import cycle that
// reached this point before lesson.ts or home_map.ts had finished would find those classes not yet
// initialised.
defineMessage(ReqOfHome, 'ReqOfHome', [
  [1, 'firstTimeCompleteLessonPerDay', 'bool'],
  [2, 'homeMapHash', 'string'],
  [3, 'userPosition', LessonMapNodeId],
  [4, 'isOnEdge', 'bool'],
]);
// HomeCard is handed over before the call that describes its own fields, which comes next. Nested
// layouts can therefore be relied on only after all these calls have run.
defineMessage(RespOfHome, 'RespOfHome', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'milestoneMap', HomeMilestoneMap],
  [4, 'card', HomeCard],
  [5, 'notice', HomeNotice],
  [6, 'calendarEntrance', CalendarEntrance],
  [7, 'mapCompanions', MapCompanions],
  [8, 'userStudyLessonCount', 'int32'],
]);
// With vipInfo at 1 and cardType at 2, the content fields start at 3. Do not take a field number
// for a HomeCardType value; nothing here ties the two together.
defineMessage(HomeCard, 'HomeCard', [
  [1, 'vipInfo', UserVIPInfo],
  [2, 'cardType', HomeCardType],
  [3, 'lessonCard', HomeLessonCard],
  [4, 'levelTestCard', HomeLevelTestCard],
  [5, 'studyPlanCard', HomeStudyPlanCard],
  [6, 'skipLessonCard', SkipLessonCard],
  [7, 'allLessonEndCard', AllLessonEndCard],
  [8, 'milestoneTestCard', MilestoneTestCard],
  [9, 'levelOverflowCard', LevelOverflowCard],
  [10, 'campReportCard', CampReportCard],
  [11, 'specialBtn', Button],
]);
defineMessage(HomeLessonCard, 'HomeLessonCard', [
  [1, 'title', 'string'],
  [2, 'lessonId', LessonID],
  [3, 'tagType', LessonTagType],
  [4, 'predictCostSec', 'int32'],
  [5, 'description', 'string'],
  [6, 'isLocked', 'bool'],
  [7, 'uncompletedModule', 'string'],
  [8, 'isPrepareLesson', 'bool'],
  [9, 'firstStudy', 'bool'],
  [10, 'toast', 'string'],
  [11, 'showLessonProfile', 'bool'],
  [12, 'levelTestNotice', LessonCardLevelTest],
  [13, 'unitIndex', 'int32'],
  [14, 'lessonIndex', 'int32'],
  [15, 'cardUpperNotice', 'string'],
  [16, 'isFirstLesson', 'bool'],
]);
defineMessage(LessonCardLevelTest, 'LessonCardLevelTest', [
  [1, 'title', 'string'],
  [2, 'desc', 'string'],
  [3, 'lessonTitle', 'string'],
  [4, 'lessonDesc', 'string'],
]);
defineMessage(HomeLevelTestCard, 'HomeLevelTestCard', [
  [1, 'title', 'string'],
  [2, 'description', 'string'],
  [3, 'predictCostSec', 'int32'],
]);
defineMessage(HomeStudyPlanCard, 'HomeStudyPlanCard', [
  [1, 'title', 'string'],
  [2, 'description', 'string'],
  [3, 'predictCostSec', 'int32'],
]);
// Here predictCostSec is 2 and description 3, the reverse of the level test and study plan cards.
// Both orders are part of the wire format, so lining them up would break exchange with a peer that
// uses these numbers.
defineMessage(MilestoneTestCard, 'MilestoneTestCard', [
  [1, 'title', 'string'],
  [2, 'predictCostSec', 'int32'],
  [3, 'description', 'string'],
]);
defineMessage(SkipLessonCard, 'SkipLessonCard', [
  [1, 'title', 'string'],
  [2, 'lessonSummaries', [LessonSummary]],
  [3, 'tips', 'string'],
  [4, 'toLessonId', 'int64'],
]);
defineMessage(AllLessonEndCard, 'AllLessonEndCard', [
  [1, 'title', 'string'],
  [2, 'tips', 'string'],
  [3, 'entries', [NewLessonReleaseEntry]],
]);
defineMessage(NewLessonReleaseEntry, 'NewLessonReleaseEntry', [
  [1, 'level', 'string'],
  [2, 'milestone', 'string'],
  [3, 'lessonInfo', 'string'],
  [4, 'releaseTime', 'string'],
]);
defineMessage(LevelOverflowCard, 'LevelOverflowCard', [
  [1, 'title', 'string'],
  [2, 'description', 'string'],
  [3, 'icon', 'string'],
]);
defineMessage(CampReportCard, 'CampReportCard', [
  [1, 'title', 'string'],
  [2, 'subtitle', 'string'],
  [3, 'reportSchema', 'string'],
]);
defineMessage(CalendarEntrance, 'CalendarEntrance', [
  [1, 'userStudyDuration', 'int32'],
  [2, 'clockInThreshold', 'int32'],
  [3, 'newRecord', 'bool'],
]);
defineMessage(ReqOfGetMapNodeCardInfo, 'ReqOfGetMapNodeCardInfo', [
  [1, 'nodeId', LessonMapNodeId],
]);
defineMessage(RespOfGetMapNodeCardInfo, 'RespOfGetMapNodeCardInfo', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'card', HomeCard],
]);
defineMessage(ReqOfInitSettings, 'ReqOfInitSettings', []);
// As in the other replies here, errNo and errTips hold 1 and 2, so the data proper starts at 3.
defineMessage(RespOfInitSettings, 'RespOfInitSettings', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'appPass', 'bool'],
  [4, 'appFeedbackUrl', 'string'],
]);
