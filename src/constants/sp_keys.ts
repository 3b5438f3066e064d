/**
 * Keys of the preferences store. Properties may be renamed, but never change a value: it is the key under which
 * existing installs have their data.
 */
export const SpKeys = {
  // One-time flags; false by default.
  hasShowLessonCardAni: 'hasShowLessonCardAni',
  introExercise: 'introExercise',
  introReviewExperience: 'introReviewExperience',
  introHomeAnchor: 'introHomeAnchor',
  introCalendar: 'introCalendar',
  introTextBook: 'introTextBook',
  bubbleLookUpWord: 'bubble_look_up_word_intro',
  videoLookUpWord: 'video_look_up_word_intro',
  introPresentBubble: 'introPresentBubble',
  introPhoneCorrect: 'introPhoneCorrect',
  introPresentVideo: 'introPresentVideo',
  introDialogVideo: 'introDialogVideo',
  welcomeVideo: 'welcomeVideo',
  teamClockIn: 'teamClockIn',
  wordsBook: 'wordsBook',
  learned: 'learned',
  privacyDialog: 'first_start_dialog',
  /** Prefix, followed by the user id (0 when logged out). */
  finishUserLanding: 'finishUserLanding',

  // One-time flags; true by default.
  oralTestIntro: 'oralTestIntro',
  listenTestIntro: 'listenTestIntro',
  firstTimeShowDetentionDialog: 'firstTimeShowDetentionDialog',
  mobileNetTip: 'noWifiTip',
  firstTimeToLearnPlan: 'firstTimeToLearnPlan',
  firstTimeToReviewPreview: 'firstTimeToReviewPreview',

  // Strings.
  landingPhoto: 'landingPhoto',
  landingPhotoUser: 'landingPhotoUser',
  popNotice: 'popNotice',
  topNotice: 'topNotice',
  imNotice: 'imNotice',
  /** Suffix of these three: the id of the user who saw the notice; older versions stored none. */
  noticeUserSuffix: 'User',
  /** Format: "<lesson id>@<lesson type>". */
  skipOral: 'skipOral',
  /** The id of the user who chose that; older versions stored none. */
  skipOralUser: 'skipOralUser',
  /** JSON: the answer counters of unfinished lessons. */
  lessonData: 'lesson_data',
  /** Prefix, followed by the user id: a list of progress reports that have not reached the server, in base 64. */
  unsentProgress: 'unsent_progress_',
  /** Likewise: answers and study time that were reported while their learner was logged out. */
  heldAnswers: 'held_answers_',
  heldStudyTime: 'held_study_time_',
  /** Likewise: the completion requests of lessons that were played to their end, until the server accepts them. */
  pendingCompletions: 'pending_completions_',
  /** Likewise: the level-up test whose result the learner has not seen, and its answers that wait for the server. */
  answeredTest: 'answered_test_',
  /** Video id, "@", position in milliseconds. */
  videoPauseData: 'video_pause_data',
  /** The id of the user who watched it; older versions stored none. */
  videoPauseUser: 'video_pause_user',
  videoBarHidden: 'video_bar_hiddenn',
  /** Id of the teaching video that was left for its message list. */
  presentVideoData: 'present_video_data',
  presentVideoUser: 'present_video_user',
  /** JSON map from app version to the time the rating prompt was shown. */
  appStoreFavourableDialog: 'appstore_favourable_dialog',
  /** Days as "yyyy-MM-dd". */
  completedLessonDate: 'completedLessonDate',
  firstTimeCompleteLessonPerDay: 'firstTimeCompleteLessonPerDay',
  /** JSON: {"review": boolean, "version": string}. */
  review: 'review',
  lastLoginType: 'lastLoginType',
  lastLoginPhone: 'lastLoginPhone',
  lastLoginCountry: 'lastLoginCountry',

  /** Sequence number of the last handled push message. */
  wsMsgId: 'wsMsgId',

  // Developer switches.
  /** A list of "name:value". */
  debugHeaderKV: 'debugHeaderKV',
  serverHost: 'serverHost',
  tallyoVerifyEnable: 'tallyoVerifyEnable',
  /** Id of the process for which `tallyoVerifyEnable` is valid. */
  lastTallyoVerifyEnablePID: 'lastTallyoVerifyEnablePID',
  debugLessonEnabled: 'debugLessonEnabled',
  isChivoxEnabled: 'isChivoxEnabled',
  isNoCacheEnabled: 'isNoCacheEnabled',
  webDebuggingEnabled: 'webDebuggingEnabled',
  debugPaintSizeEnabled: 'debugPaintSizeEnabled',
  /** Defaults to true. */
  debugPpeEnabled: 'debugPpeEnabled',
} as const;
