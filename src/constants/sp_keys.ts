/** The keys of the preferences store. A name may change, the stored text never: it holds what learners already have. */
export const SpKeys = {
  // Shown, done or opened once: false until then.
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
  /** Followed by the user's id, or by 0 without one. */
  finishUserLanding: 'finishUserLanding',

  // The same, but true until then.
  oralTestIntro: 'oralTestIntro',
  listenTestIntro: 'listenTestIntro',
  firstTimeShowDetentionDialog: 'firstTimeShowDetentionDialog',
  mobileNetTip: 'noWifiTip',
  firstTimeToLearnPlan: 'firstTimeToLearnPlan',
  firstTimeToReviewPreview: 'firstTimeToReviewPreview',

  // Texts.
  landingPhoto: 'landingPhoto',
  popNotice: 'popNotice',
  topNotice: 'topNotice',
  imNotice: 'imNotice',
  /** Lesson id, "@", lesson type. */
  skipOral: 'skipOral',
  /** JSON: app version to the time when the rating prompt was shown. */
  appStoreFavourableDialog: 'appstore_favourable_dialog',
  /** Days as "yyyy-MM-dd". */
  completedLessonDate: 'completedLessonDate',
  firstTimeCompleteLessonPerDay: 'firstTimeCompleteLessonPerDay',
  /** JSON: {"review": bool, "version": text}. */
  review: 'review',
  lastLoginType: 'lastLoginType',
  lastLoginPhone: 'lastLoginPhone',
  lastLoginCountry: 'lastLoginCountry',

  /** Number of the last push message that was handled. */
  wsMsgId: 'wsMsgId',

  // Developer switches.
  /** A list of "name:value". */
  debugHeaderKV: 'debugHeaderKV',
  tallyoVerifyEnable: 'tallyoVerifyEnable',
  /** The process in which that switch counts. */
  lastTallyoVerifyEnablePID: 'lastTallyoVerifyEnablePID',
  debugLessonEnabled: 'debugLessonEnabled',
  isChivoxEnabled: 'isChivoxEnabled',
  isNoCacheEnabled: 'isNoCacheEnabled',
  webDebuggingEnabled: 'webDebuggingEnabled',
  debugPaintSizeEnabled: 'debugPaintSizeEnabled',
  /** On while unset. */
  debugPpeEnabled: 'debugPpeEnabled',
} as const;
