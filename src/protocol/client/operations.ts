/**
 * The server's operations, one row each with HTTP method and path. The request and response types are `ReqOf…` and
 * `RespOf…` plus the operation's name, or the name in `messages`. A GET has no body; `query` lists what it sends.
 */
import * as m from '@/protocol/common';
import type { MessageType } from '@/protocol/message';

export const operations = {
  AckSkipLesson: { post: '/ryn/app/v1/ack_skip_lesson' },
  AdvanceTestPreview: { get: '/ryn/app/v1/advance_test_preview' },
  AdvanceTestResult: { post: '/ryn/app/v1/advance_test_result' },
  CanJoinCamp: {
    get: '/ryn/app/v1/can_join_camp',
    query: (request: m.ReqOfCanJoinCamp) => ({ scene: m.GetCampConfigScene[request.scene] }),
  },
  CompanionIntro: { get: '/ryn/app/v1/companion_intro' },
  CompleteLesson: { post: '/ryn/app/v1/complete_lesson' },
  DelFavorVocabulary: { post: '/ryn/app/v1/del_favor_vocabulary' },
  EffectTestResult: { post: '/ryn/app/v1/effect_test_result' },
  FavorVocabulary: { post: '/ryn/app/v1/favor_vocabulary' },
  GenerateSharePic: { post: '/ryn/app/v1/generateSharePic' },
  GetABSettings: { post: '/ryn/app/v1/get_ab_settings' },
  GetAccountMergeInfo: { post: '/ryn/app/v1/get_account_merge_info' },
  GetAdvanceTestInfo: { post: '/ryn/app/v1/get_advance_test_info' },
  GetClockInRecord: { post: '/ryn/app/v1/get_clock_in_record' },
  GetCMSLessonDetail: { post: '/ryn/app/v1/get_cms_lesson_detail' },
  GetCMSLessonMeta: { get: '/ryn/app/v1/debug/get_cms_lesson_meta' },
  GetExerciseIdsOfKP: { post: '/ryn/app/v1/debug/get_exercise_ids_of_kp' },
  GetFeedbackOptions: { post: '/ryn/app/v1/get_feedback_options' },
  GetHomeMilestoneMap: { post: '/ryn/app/v1/get_home_milestone_map' },
  GetHomeNotice: { get: '/ryn/app/v1/get_home_notice' },
  GetLessonDetail: { post: '/ryn/app/v1/get_lesson_detail' },
  GetLessonProfile: { post: '/ryn/app/v1/get_lesson_profile' },
  GetLevelInfo: {
    get: '/ryn/app/v1/get_level_info',
    query: (request: m.ReqOfGetLevelInfo) => ({ scene: request.scene }),
  },
  GetLevelTestHome: { get: '/ryn/app/v1/get_level_test_home' },
  GetLevelTestInfoV2: { post: '/ryn/app/v2/get_level_test_info' },
  GetMapNodeCardInfo: { post: '/ryn/app/v1/get_map_node_card_info' },
  GetMyTabInfo: { get: '/ryn/app/v1/get_my_tab_info' },
  GetMyVocabularyList: { post: '/ryn/app/v1/get_my_vocabulary_list' },
  GetNewUserLabel: { get: '/ryn/app/v1/get_new_user_label' },
  GetTestExercises: { post: '/ryn/app/v1/debug/get_test_exercises' },
  GetUserCoupons: { post: '/ryn/app/v1/get_user_coupons' },
  GetUserGroupGuideV2: { post: '/ryn/app/v2/get_user_group_guide', messages: 'GetUserGroupGuide' },
  GetUserInfo: { get: '/ryn/app/v1/get_user_info' },
  GetUserMilestone: { post: '/ryn/app/v1/get_user_milestone' },
  GetUserSpecialStatus: { post: '/ryn/app/v1/get_user_special_status' },
  GetVipPurchaseRecords: { get: '/ryn/app/v1/get_vip_purchase_records', messages: 'GetVIPPurchaseRecords' },
  GetVocabularyInfo: { post: '/ryn/app/v1/get_vocabulary_info' },
  GetWsMsg: { post: '/ryn/app/v1/get_ws_msg' },
  HandlePopUp: { post: '/ryn/app/v1/handle_popup' },
  HomeV2: { post: '/ryn/app/v2/home', messages: 'Home' },
  InitSettings: { get: '/ryn/app/v1/init_settings' },
  NoticeShowAck: { post: '/ryn/app/v1/notice_show_ack' },
  PlanStudyHint: { get: '/ryn/app/v1/plan_study_hint', messages: 'GetPlanStudyHint' },
  PopUpAck: { post: '/ryn/app/v1/pop_up_ack' },
  PullNotice: { post: '/ryn/app/v1/pull_notice' },
  ReportChivoxResult: { post: '/ryn/app/v1/report_chivox_result' },
  ReportLessonStudyDuration: { post: '/ryn/app/v1/reportLessonStudyDuration' },
  ReportStudyProgress: { post: '/ryn/app/v1/report_study_progress' },
  ReportUserSpecialEvent: { post: '/ryn/app/v1/report_user_special_event' },
  SetLearnPlan: { post: '/ryn/app/v1/set_learn_plan' },
  SetPlanStudyHint: { post: '/ryn/app/v1/set_plan_study_hint' },
  SetUserInfo: { post: '/ryn/app/v1/set_user_info' },
  StartAccountCancelTran: { post: '/ryn/app/v1/start_account_cancel_tran' },
  StartNewLesson: { post: '/ryn/app/v1/start_new_lesson' },
  StudyCompanionSwitch: { post: '/ryn/app/v1/study_companion_switch' },
  StudyPlanMission: { get: '/ryn/app/v1/study_plan_mission' },
  SubmitUserAnswer: { post: '/ryn/app/v1/submit_user_answer' },
  SubmitUserAnswerV2: { post: '/ryn/app/v2/submit_user_answer' },
} as const;

type Operations = typeof operations;
type StemOf<Name extends OperationName> = Operations[Name] extends { messages: infer Stem extends string }
  ? Stem
  : Name;
type MessageNamed<Name extends string> = Name extends keyof typeof m ? InstanceOf<(typeof m)[Name]> : never;
type InstanceOf<Type> = Type extends abstract new () => infer Instance ? Instance : never;

export type OperationName = keyof Operations;
export type RequestOf<Name extends OperationName> = MessageNamed<`ReqOf${StemOf<Name>}`>;
export type ResponseOf<Name extends OperationName> = MessageNamed<`RespOf${StemOf<Name>}`>;

export interface Operation {
  name: OperationName;
  method: 'GET' | 'POST';
  path: string;
  request: MessageType;
  response: MessageType;
  query?: (request: any) => Record<string, string>;
}

interface Row extends Pick<Operation, 'query'> {
  get?: string;
  post?: string;
  messages?: string;
}

/** The table's rows with defaults filled in. */
export const operationList = Object.entries<Row>(operations).map(([name, row]): Operation => {
  const types = m as unknown as Record<string, MessageType>;
  const stem = row.messages ?? name;
  return {
    name: name as OperationName,
    method: row.post ? 'POST' : 'GET',
    path: (row.post ?? row.get)!,
    request: types[`ReqOf${stem}`],
    response: types[`RespOf${stem}`],
    query: row.query,
  };
});
