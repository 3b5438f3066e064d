// Generated from proto/home_enums.proto by `npm run generate:messages`. Change that, not this.

export enum HomeMapNodeType {
  HOME_MAP_NODE_TYPE_UNKNOWN = 0,
  HOME_MAP_NODE_TYPE_LESSON = 1,
  HOME_MAP_NODE_TYPE_UNIT = 2,
  HOME_MAP_NODE_TYPE_MILESTONE = 3,
  HOME_MAP_NODE_TYPE_STUDY_REPORT = 4,
  HOME_MAP_NODE_TYPE_STUDY_PLAN = 5,
  /** The end of the map. */
  HOME_MAP_NODE_TYPE_END = 6,
}

/**
 * The numbers are specific to this enum: 1 is completed here but unlocked in UserLessonStatus, so
 * convert between the two by name and never by value. Zero is also what an enum field reads as
 * when it was not sent, and `HomeMapNodeInfo.nodeStatus` takes that case as locked, which puts
 * UNKNOWN and LOCKED (2) on the same footing.
 */
export enum HomeMapNodeStatus {
  HOME_MAP_NODE_STATUS_UNKNOWN = 0,
  HOME_MAP_NODE_STATUS_COMPLETED = 1,
  HOME_MAP_NODE_STATUS_LOCKED = 2,
  HOME_MAP_NODE_STATUS_UNLOCKED = 3,
}

export enum HomeCardType {
  HOME_CARD_TYPE_UNKNOWN = 0,
  HOME_CARD_TYPE_LESSON = 1,
  HOME_CARD_TYPE_LEVEL_TEST = 2,
  HOME_CARD_TYPE_STUDY_PLAN = 3,
  HOME_CARD_TYPE_SKIP_LESSON = 4,
  HOME_CARD_TYPE_LESSON_END = 5,
  HOME_CARD_TYPE_MILESTONE_TEST = 6,
  /** The learner knows more than the course teaches. */
  HOME_CARD_TYPE_LEVEL_OVERFLOW = 7,
  HOME_CARD_TYPE_CAMP_REPORT = 8,
}

export enum JoinCampStatus {
  JoinCampUnknown = 0,
  JoinCampNot = 1,
  JoinCampJoin = 2,
  /** The user can join by way of WeChat. */
  JoinCampAddWx = 3,
}

export enum GetCampConfigScene {
  GET_CAMP_CONFIG_SCENE_UNKNOWN = 0,
  GET_CAMP_CONFIG_SCENE_LANDING = 1,
}

export enum CRMMemberGroupStatus {
  MEMBER_GROUP_STATUS_INIT = 0,
  MEMBER_GROUP_STATUS_IN_GROUP = 1,
}

/**
 * After zero the values jump to 1001, so they cannot serve as array indexes or be walked as a
 * dense range.
 */
export enum GroupMentorType {
  MENTOR_TYPE_UNKNOWN = 0,
  MENTOR_TYPE_YEAR_VIP = 1001,
  MENTOR_TYPE_CAMP = 1002,
  MENTOR_TYPE_MONTH_VIP = 1003,
}

/**
 * Zero is a real step here, not an unknown marker: a progress value that was never set looks the
 * same as a learner who is still choosing a role. The numbers rise from 0 to 5 in the order
 * listed.
 */
export enum NewUserProgress {
  ProgressRoleSelect = 0,
  ProgressLevelSelect = 1,
  ProgressLevelTest = 2,
  ProgressJoinCamp = 3,
  ProgressJoinGroup = 4,
  ProgressFinish = 5,
}

export enum UserRoleType {
  UserRoleTypeUnknown = 0,
  UserRoleTypeWorker = 1,
  UserRoleTypeFreelancers = 2,
  UserRoleTypeUniversityStudent = 3,
  UserRoleTypeSchoolchildren = 4,
}

export enum UserInitLevel {
  UserInitNotSelect = 0,
  UserInitNoobLevel = 1,
  UserInitPrimaryLevel = 2,
  UserInitMiddleLevel = 3,
  UserInitAdvancedLevel = 4,
}

export enum SpecialEventType {
  EVENT_TYPE_UNKNOWN = 0,
  EVENT_TYPE_LOGIN = 1,
  EVENT_TYPE_TERMINATE_LESSON = 2,
  EVENT_TYPE_SET_STATUS = 3,
  EVENT_TYPE_ENTER_CAMP_GROUP = 4,
  EVENT_TYPE_CLICK_JOIN_CAMP = 5,
}

/**
 * There is no unknown member, so a scene that was left out reads as STUDY_SCENE_LESSON.
 */
export enum StudyScene {
  STUDY_SCENE_LESSON = 0,
  STUDY_SCENE_TEST = 1,
  STUDY_SCENE_LESSON_PROFILE = 2,
}

/**
 * Zero means not studied, so a status that was not sent cannot be told from a day without study.
 */
export enum ClockInStatus {
  NotStudy = 0,
  LessDuration = 1,
  HasClock = 2,
}

export enum WsMessageType {
  MessageTypeUnknown = 0,
  Channel = 1,
}

export enum WSChannel {
  CHANNEL_UNKNOWN = 0,
  CHANNEL_MY_TAB_POP_UP = 1,
  CHANNEL_MY_STUDY_GROUP_RED_DOT = 2,
  CHANNEL_COUPON_RED_DOT = 3,
  CHANNEL_INTERNAL_MESSAGE_RED_DOT = 4,
  CHANNEL_IM_FEEDBACK_RED_DOT = 5,
}

export enum WSNoticeType {
  WS_NOTICE_TYPE_UNKNOWN = 0,
  WS_NOTICE_TYPE_COMMON_POP_UP = 1,
  WS_NOTICE_TYPE_RED_DOT = 2,
}

export enum VIPPurchaseStatus {
  VIP_PURCHASE_STATUS_UNKNOWN = 0,
  VIP_PURCHASE_STATUS_NORMAL = 1,
  VIP_PURCHASE_STATUS_REFUND = 2,
}
