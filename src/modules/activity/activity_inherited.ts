/** How activity pages, and every view inside them, reach the lesson player. */
import type { StateClass } from '@/infra/base/state_class';
import { wordLookupHooks } from '@/infra/rich_text/word_lookup';
import { LessonMonitor } from '@/infra/util/log/lesson_monitor';
import type { ExerciseAnswer, RespOfSubmitUserAnswerV2, UserLessonDetail } from '@/protocol/common';
import { type BuildContext, inherited } from '@/toolkit';
import type { ModuleActivity } from './data/activity_data_wrapper';
import type { ActivityModel } from './data/activity_model';
import { type ActivityLogResult, trackInfo } from './monitor/activity_log';

export interface SubmitAnswerOptions {
  isCorrect: boolean;
  /** The learner gets no further attempt. */
  isFinal: boolean;
  isAdaptiveExercise?: boolean;
  /** A question inside a video; it never touches the run of correct answers. */
  isVideoInsert?: boolean;
  /** Called before the request with the run of correct answers, for a final answer outside a video. */
  severalCorrectCallback?(correctNum: number): void;
  /** Called with the response, also when it is missing or carries an error. */
  submitCallback?(response: RespOfSubmitUserAnswerV2 | undefined): void;
}

/** The player as one activity page sees it. A page keeps the same holder for its whole life. */
export interface ActivityInherited {
  readonly model: ActivityModel;
  readonly data: UserLessonDetail;
  readonly studyProgressId: bigint;
  /** The entry that this page shows. */
  readonly currentActivity: ModuleActivity;

  /** Moves past this page's activity. Repeated and late calls are ignored. `skip` omits the progress report. */
  next(options?: { skip?: boolean }): Promise<void>;
  /** "完成学习" on the last entry, "下一题" otherwise. */
  nextButtonContent(): string;
  switchActivity(entry: ModuleActivity): void;
  /** Drops the lesson's oral activities and moves on. */
  onSkipOral(): Promise<void>;
  /** Never rejects. */
  submitAnswer(answer: ExerciseAnswer, options: SubmitAnswerOptions): Promise<RespOfSubmitUserAnswerV2 | undefined>;
  /** Sends the activity's "close" event. Call it before `next`. */
  closeLogActivity(result?: ActivityLogResult): void;

  /** Opens a span of study time. */
  startTime(): void;
  /** Closes and reports the open span. */
  submitTime(): void;

  /** Restyles the header until the player is next rebuilt. */
  onCloseStyleChange(isWhite: boolean): void;
  /** Ignores taps on the close icon for a while. */
  disableCloseStatus(milliseconds?: number): void;
}

const holder = inherited<ActivityInherited>();

export const ActivityInherited = {
  Provider: holder.Provider,

  /** The nearest holder, without subscribing to it; `undefined` outside a lesson. */
  of: holder.read,

  /** The ids of what the player shows now; empty outside a lesson. */
  getCurrentActivityTrackInfo(context?: BuildContext | null): Record<string, string> {
    const model = holder.read(context)?.model;
    return model ? trackInfo(model) : {};
  },
};

LessonMonitor.trackInfo = ActivityInherited.getCurrentActivityTrackInfo;
wordLookupHooks.lessonOf = (context) => ActivityInherited.of(context)?.data;

/** Keeps the holder in the state, from `initState` on and beyond the view's disposal. */
export function ActivityInheritedMixin<B extends StateClass>(Base: B) {
  abstract class ActivityInheritedState extends Base {
    /** `undefined` outside a lesson. */
    activityInherited: ActivityInherited | undefined;

    override initState(): void {
      this.activityInherited = ActivityInherited.of(this.context);
      super.initState();
    }

    override didChangeDependencies(): void {
      super.didChangeDependencies();
      this.activityInherited = ActivityInherited.of(this.context);
    }
  }
  return ActivityInheritedState;
}
