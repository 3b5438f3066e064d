import { Learner } from '@/packages/account';
import { debugPrint } from '@/platform';
import { IMLessonType, type RespOfSubmitUserAnswerV2, type UserLessonDetail } from '@/protocol/common';
import { isOralFilterActivity } from '../extension/activity_type';
import { ProgressManager } from '../progress/progress_manager';
import { ActivityDataWrapper, type ModuleActivity } from './activity_data_wrapper';
import { AnswerDataManager } from './answer_data_manager';
import { StudyType } from './resume_point';
import { isSkipOralLesson } from './skip_oral_store';

const MINUTE_MS = 60_000;

/** One run through a lesson, as its opener describes it. */
export interface LessonRun {
  /** Whose lesson and study progress it is. Defaults to the current user. */
  learner?: Learner;
  data: UserLessonDetail;
  studyProgressId: bigint;
  /** The lesson carries the "new" tag. */
  isNew: boolean;
  /** For analytics. "cms" marks a preview, which is never completed on the server. */
  enterFrom: string;
  /** Defaults to `startStudy`. */
  studyType?: StudyType;
  /** The module to study, for `moduleStudy`. */
  moduleIndex?: number;
}

/**
 * The state of one open lesson player: the sequence with its cursor, the run of correct answers and the skip-oral
 * flags. The player drives it; activity pages read it and set its flags. It is empty until `initData` has resolved.
 */
export class ActivityModel {
  /** The run is theirs, whoever logs in while the player is open. */
  readonly learner: Learner;
  readonly data: UserLessonDetail;
  readonly studyProgressId: bigint;
  readonly isNew: boolean;
  readonly enterFrom: string;
  readonly studyType: StudyType;
  readonly moduleIndex: number | undefined;

  readonly dataWrapper = new ActivityDataWrapper();
  readonly progressManager = new ProgressManager(this.dataWrapper);

  /** Oral activities are left out of this run. */
  isSkipOral = false;
  /** A read-after page may still offer to skip oral practice. */
  canShowSkipOral = true;
  /** The teaching-video page shows its message list instead of the video. */
  isPresentMessage = false;
  /** Consecutive correct final answers, now and at most. */
  continuousCorrectNum = 0;
  maxContinuousCorrectNum = 0;

  constructor(run: LessonRun) {
    this.learner = run.learner ?? new Learner();
    this.data = run.data;
    this.studyProgressId = run.studyProgressId;
    this.isNew = run.isNew;
    this.enterFrom = run.enterFrom;
    this.studyType = run.studyType ?? StudyType.startStudy;
    this.moduleIndex = run.moduleIndex;
  }

  /** Unlike `ActivityUtil.isReviewLesson`, this excludes the experience review. */
  get isReview(): boolean {
    const { type } = this.data.id;
    return type === IMLessonType.LESSON_TYPE_REVIEW || type === IMLessonType.LESSON_TYPE_ADVANCE_TEST_REVIEW;
  }

  /** The current entry's position in the sequence, from 1. */
  get rank(): number {
    return this.dataWrapper.currentIndex + 1;
  }

  /** Reads the saved counters and the skip-oral choice, then puts the cursor at the resume point. */
  async initData(): Promise<void> {
    const saved = await AnswerDataManager.getInstance().answerData(this.data.id, this.studyProgressId, this.learner);
    this.continuousCorrectNum = saved?.continuesCorrectNum ?? 0;
    this.maxContinuousCorrectNum = saved?.maxContinuesCorrectNum ?? 0;
    this.isSkipOral = this.moduleIndex === undefined && (await isSkipOralLesson(this.data.id, this.learner));
    if (this.studyType === StudyType.moduleStudy) this.canShowSkipOral = false;
    this.dataWrapper.init(this.data, this.studyType, this.moduleIndex, this.isSkipOral);
  }

  currentActivity(): ModuleActivity | undefined {
    return this.dataWrapper.currentActivity();
  }

  isEmpty(): boolean {
    return !this.currentActivity();
  }

  isLast(): boolean {
    return this.dataWrapper.isLast();
  }

  moduleProgress(): number {
    return this.progressManager.moduleProgress();
  }

  totalModule(): number {
    const { size } = this.dataWrapper.moduleDataMap;
    debugPrint(`totalModule:${size}`);
    return size;
  }

  nextButtonText(): string {
    return this.isLast() ? '完成学习' : '下一题';
  }

  /** Predicted minutes from the cursor to the end, each module rounded up separately. */
  calRemainMinutes(): number {
    const { activityList, currentIndex } = this.dataWrapper;
    const costs = new Map<number, number>();
    for (const { activity, moduleIndex } of activityList.slice(currentIndex)) {
      costs.set(moduleIndex, (costs.get(moduleIndex) ?? 0) + activity.predictCostMs);
    }
    return [...costs.values()].reduce((minutes, costMs) => minutes + Math.ceil(costMs / MINUTE_MS), 0);
  }

  /** The share of entries before the cursor, in whole percent, rounded up. */
  calActivityPercent(): number {
    const { activityList, currentIndex } = this.dataWrapper;
    // Multiplied first: 7 / 25 * 100 is a little more than 28.
    return currentIndex && Math.ceil((currentIndex * 100) / activityList.length);
  }

  /** A module run completes the lesson only if every earlier module was finished before the run began. */
  canShowResult(): boolean {
    if (this.studyType !== StudyType.moduleStudy) return true;
    return this.data.modules
      .slice(0, this.moduleIndex ?? 0)
      .every(({ activities, lastCompletedActivityId }) => activities.at(-1)?.id === lastCompletedActivityId);
  }

  /** Counts a final answer and returns the current run of correct ones. */
  continuousAnswer(isCorrect: boolean): number {
    this.continuousCorrectNum = isCorrect ? this.continuousCorrectNum + 1 : 0;
    this.maxContinuousCorrectNum = Math.max(this.maxContinuousCorrectNum, this.continuousCorrectNum);
    return this.continuousCorrectNum;
  }

  /** Saves the counters. */
  recordAnswer(): void {
    const { learner, data, studyProgressId, continuousCorrectNum, maxContinuousCorrectNum } = this;
    void AnswerDataManager.getInstance().record(
      data.id,
      studyProgressId,
      continuousCorrectNum,
      maxContinuousCorrectNum,
      learner,
    );
  }

  onSkipOral(): void {
    this.isSkipOral = true;
    this.dataWrapper.skipOral();
  }

  /** The skip-oral entry is offered once per run. */
  showSkipOral(): void {
    this.canShowSkipOral = false;
  }

  setIsPresentMessage(value: boolean): void {
    this.isPresentMessage = value;
  }

  /** Inserts the adaptive exercises of an answer's response. Resolves with whether the sequence changed. */
  async trySelfAdaption(response: RespOfSubmitUserAnswerV2 | undefined): Promise<boolean> {
    if (response?.errNo !== 0) return false;
    const { backupExercises, model } = response.adaptiveExercises;
    if (backupExercises.length === 0) return false;
    try {
      const skipOral = await isSkipOralLesson(this.data.id, this.learner);
      const activities = backupExercises.filter((activity) => !(skipOral && isOralFilterActivity(activity)));
      this.dataWrapper.trySelfAdaption(activities, model);
      return activities.length > 0;
    } catch (error) {
      debugPrint(error);
      return false;
    }
  }
}
