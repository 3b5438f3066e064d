// Generated from proto/learning_enums.proto by `npm run generate:messages`. Change that, not this.

export enum IMLessonType {
  LESSON_TYPE_UNKNOWN = 0,
  LESSON_TYPE_MAIN = 1,
  LESSON_TYPE_REVIEW = 2,
  LESSON_TYPE_LEVEL_TEST = 3,
  LESSON_TYPE_ADVANCE_TEST = 4,
  /** The review after a failed level-up test. */
  LESSON_TYPE_ADVANCE_TEST_REVIEW = 5,
  LESSON_TYPE_EXPERIENCE_REVIEW = 6,
}

/**
 * Describes the label on a lesson, which is separate from the lesson's kind in IMLessonType:
 * review is 2 in both, but new (1) and main (1) have nothing in common.
 */
export enum LessonTagType {
  LESSON_TAG_TYPE_UNKNOWN = 0,
  LESSON_TAG_TYPE_NEW = 1,
  LESSON_TAG_TYPE_REVIEW = 2,
  LESSON_TAG_TYPE_LEARNED = 3,
}

/**
 * UNLOCKED (1) and LAST_UNLOCKED (4) are different values, so a test for 1 alone misses a lesson
 * that is the last one unlocked. The numbers give no ranking either, since LOCKED sits between
 * UNLOCKED and LEARNING.
 */
export enum UserLessonStatus {
  USER_LESSON_STATUS_UNKNOWN = 0,
  USER_LESSON_STATUS_UNLOCKED = 1,
  USER_LESSON_STATUS_LOCKED = 2,
  USER_LESSON_STATUS_LEARNING = 3,
  USER_LESSON_STATUS_LAST_UNLOCKED = 4,
}

export enum LessonModuleType {
  LESSON_MODULE_TYPE_UNKNOWN = 0,
  LESSON_MODULE_TYPE_SCENE_VIDEO = 1,
  LESSON_MODULE_TYPE_EXPLAIN = 2,
  LESSON_MODULE_TYPE_DIALOGUE = 3,
  LESSON_MODULE_TYPE_VOCABULARY = 4,
  LESSON_MODULE_TYPE_GRAMMAR = 5,
  LESSON_MODULE_TYPE_SENTENCE = 6,
  LESSON_MODULE_TYPE_AI_RECOMMEND = 7,
}

/**
 * Completed is 2 here but 1 in HomeMapNodeStatus, so a module's status cannot be assigned to a map
 * node without translation.
 */
export enum UserLessonModuleStatus {
  MODULE_STATUS_UNKNOWN = 0,
  MODULE_STATUS_UNCOMPLETED = 1,
  MODULE_STATUS_COMPLETED = 2,
  MODULE_STATUS_STUDYING = 3,
}

/**
 * Numbered independently of LessonModuleType: a scene video is 6 as an activity and 1 as a module.
 */
export enum ActivityType {
  ACTIVITY_TYPE_UNKNOWN = 0,
  ACTIVITY_TYPE_ORAL_DIALOGUE = 1,
  ACTIVITY_TYPE_PRESENT_VIDEO = 2,
  ACTIVITY_TYPE_PRESENT_NOTES = 3,
  ACTIVITY_TYPE_RECAP = 4,
  ACTIVITY_TYPE_EXERCISE = 5,
  ACTIVITY_TYPE_SCENE_VIDEO = 6,
}

/**
 * The values are sparse, going from 1 to 4 and then to 55, so look things up by member and not by
 * array position. `Object.values` on a numeric enum also returns the member names, because
 * TypeScript adds the reverse mapping.
 */
export enum ExerciseTypeV2 {
  EXERCISE_TYPE_UNKNOWN = 0,
  EXERCISE_TYPE_SINGLE_CHOICE = 1,
  EXERCISE_TYPE_BANKED_CLOZE = 4,
  EXERCISE_TYPE_ASSEMBLE_VOCABULARY = 55,
  EXERCISE_TYPE_MATCH_VOCABULARY = 56,
  EXERCISE_TYPE_READ_AFTER = 59,
  EXERCISE_TYPE_SINGLE_IMAGE_CHOICE = 60,
  EXERCISE_TYPE_SINGLE_AUDIO_CHOICE = 61,
  EXERCISE_TYPE_ORAL_CLOZE = 62,
  EXERCISE_TYPE_LISTENING_REPEAT = 63,
  /** Only for questions inside a video. */
  EXERCISE_TYPE_SELECT_ANY = 64,
}

export enum ExerciseScene {
  EXERCISE_SCENE_ACTIVITY = 0,
  EXERCISE_SCENE_EXPLAIN = 1,
}

/**
 * Zero means going on, so a value that was not sent continues the run; ending it takes an explicit
 * 1.
 */
export enum AdaptiveModel {
  ADAPTIVE_MODEL_NEXT = 0,
  ADAPTIVE_MODEL_END = 1,
}

/**
 * With bilingual at zero, a lesson whose `subtitleMode` was not sent shows both languages. Hiding
 * subtitles is the explicit value 3.
 */
export enum SubtitleMode {
  SUBTITLE_MODE_BILINGUAL = 0,
  SUBTITLE_MODE_ENGLISH = 1,
  /** Shown like the bilingual mode. */
  SUBTITLE_MODE_CHINESE = 2,
  SUBTITLE_MODE_NON = 3,
}

/**
 * Matches BubbleType number for number, from 0 to 3. The two remain distinct types to TypeScript,
 * so passing one for the other needs a cast.
 */
export enum KeyPointType {
  KEY_POINT_TYPE_NORMAL = 0,
  KEY_POINT_TYPE_VOCABULARY = 1,
  KEY_POINT_TYPE_GRAMMAR = 2,
  KEY_POINT_TYPE_SENTENCE = 3,
}

export enum BubbleType {
  BUBBLE_TYPE_NORMAL = 0,
  BUBBLE_TYPE_VOCABULARY = 1,
  BUBBLE_TYPE_GRAMMAR = 2,
  BUBBLE_TYPE_SENTENCE = 3,
}

/**
 * Do not map this to KeyPointType or BubbleType by number: grammar is 1 and vocabulary 2 here,
 * while those two have vocabulary at 1 and grammar at 2.
 */
export enum KnowledgePointType {
  KP_TYPE_UNKNOWN = 0,
  KP_TYPE_GRAMMAR = 1,
  KP_TYPE_VOCABULARY = 2,
  KP_TYPE_LANGUAGE_POINT = 3,
  KP_TYPE_SENTENCE_STRUCTURE = 4,
}

export enum PronounceType {
  PRONOUNCE_TYPE_UNKNOWN = 0,
  PRONOUNCE_TYPE_US = 1,
  PRONOUNCE_TYPE_UK = 2,
}

/**
 * Zero goes with a normal answer, so `ReqOfGetLevelTestInfoV2.answerStatus` needs setting just for
 * skipping or resuming the oral questions.
 */
export enum LevelTestAnswerType {
  LEVEL_TEST_DEFAULT_ANSWER = 0,
  LEVEL_TEST_SKIP_ORAL = 1,
  LEVEL_TEST_RESUME_ORAL = 2,
}

export enum LevelTestTRRound {
  LevelTestingUnknownRound = 0,
  LevelTestingVocabularyRound = 1,
  LevelTestingGrammarRound = 2,
  LevelTestingListeningRound = 3,
  LevelTestingOralRound = 4,
}

/**
 * Zero stands for the whole test, so a request that leaves `partType` out reads as asking for the
 * writing and oral parts together.
 */
export enum AdvanceTestPartType {
  PartTypeAllTest = 0,
  PartTypeWritingTest = 1,
  PartTypeOralTest = 2,
}

export enum TestPartStatus {
  TestPartStatusUnStart = 0,
  TestPartStatusDoing = 1,
  TestPartStatusFinish = 2,
}

export enum HomePopUpType {
  HomeUnknownPop = 0,
  HomeCommonPop = 1,
  HomeAdvancePop = 2,
  HomeCLockInPop = 3,
  HomeLevelChangeAckPop = 4,
  HomeRecPrepareLessonPop = 5,
  HomeLaunchCompanion = 6,
  HomeCompanionStimulation = 7,
  HomeCompanionSelfExcess = 8,
  CombinedClockInAndExcess = 9,
  CampGoal = 10,
  StudyPlan = 11,
  StudyTeam = 12,
}

export enum PopUpType {
  PopUpTypeTypeUnit = 0,
  PopUpTypeTypeMileStone = 1,
  PopUpTypeTypeLevel = 2,
  PopUpTypeCommonClockIn = 3,
  PopUpTypeSpecialClockIn = 4,
}

export enum ClockInPopUpType {
  ClockInPopUpType_Common = 0,
  ClockInPopUpType_NewRecord = 1,
  ClockInPopUpType_Scholarship = 2,
}

export enum StudyPlanPopUpType {
  STUDY_PLAN_LEARN_REPORT = 0,
  STUDY_PLAN_ARCHIVE_REPORT = 1,
}

export enum CommonPopUpType {
  CommonPopUpType_Unknown = 0,
  CommonPopUpType_Image = 1,
  CommonPopUpType_Img_Txt = 2,
}

export enum StudyPlanCardType {
  REWARD = 0,
  PROGRESS = 1,
}

/**
 * Zero is the cancelling button, so a confirmation has to be set explicitly: an option that was
 * left out reads as a cancel.
 */
export enum ButtonType {
  ButtonCancel = 0,
  ButtonConfirm = 1,
}

export enum FeedbackSource {
  FEEDBACK_UNKNOWN = 0,
  FEEDBACK_ACTIVITY = 1,
  FEEDBACK_APP = 2,
  FEEDBACK_EXIT_LESSON = 3,
}

export enum CouponType {
  COUPON_TYPE_UNKNOWN = 0,
  COUPON_TYPE_REDUCE = 1,
  COUPON_TYPE_DISCOUNT = 2,
}

export enum CouponStatus {
  COUPON_STATUS_UNKNOWN = 0,
  COUPON_STATUS_UNUSED = 1,
  COUPON_STATUS_USED = 2,
  COUPON_STATUS_EXPIRED = 3,
}
