// Generated from proto/feed_back.proto by `npm run generate:messages`. Change that, not this.
import { defineMessage } from '../message/define';
import { Message } from '../message/message';
import { FeedbackOption } from './common';
import { ActivityType, FeedbackSource } from './learning_enums';

/**
 * Defines the call that fetches the feedback options for a given source. The request has room for
 * an activity's id and type, and the reply carries a source of its own beside the options. The
 * defineMessage tables use the classes as values, so they come after them.
 */
export class ReqOfGetFeedbackOptions extends Message {
  declare static readonly empty: ReqOfGetFeedbackOptions;
  declare source: FeedbackSource;
  declare activityFeedback: ActivityFeedbackOptionsReq;
}

export class ActivityFeedbackOptionsReq extends Message {
  declare static readonly empty: ActivityFeedbackOptionsReq;
  /**
   * A string, not a bigint like exerciseId in exercise.ts, so the two never compare equal with
   * ===.
   */
  declare id: string;
  declare type: ActivityType;
}

export class RespOfGetFeedbackOptions extends Message {
  declare static readonly empty: RespOfGetFeedbackOptions;
  declare errNo: number;
  declare errTips: string;
  declare source: FeedbackSource;
  options: FeedbackOption[] = [];
}

defineMessage(ReqOfGetFeedbackOptions, 'ReqOfGetFeedbackOptions', [
  [1, 'source', FeedbackSource],
  [2, 'activityFeedback', ActivityFeedbackOptionsReq],
]);
defineMessage(ActivityFeedbackOptionsReq, 'ActivityFeedbackOptionsReq', [
  [1, 'id', 'string'],
  [2, 'type', ActivityType],
]);
defineMessage(RespOfGetFeedbackOptions, 'RespOfGetFeedbackOptions', [
  [1, 'errNo', 'int32'],
  [2, 'errTips', 'string'],
  [3, 'source', FeedbackSource],
  [4, 'options', [FeedbackOption]],
]);
