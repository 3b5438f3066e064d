import { SpKeys } from '@/constants/sp_keys';
import { SpUtil } from '@/infra/util/sp_util';
import { Learner } from '@/packages/account';
import { debugPrint, isMap } from '@/platform';
import { IMLessonType, type LessonID } from '@/protocol/common';

/** The counters of one run through a lesson. A record read from a damaged store may lack any field. */
export interface AnswerData {
  userId?: number;
  lessonId?: string;
  lessonType?: number;
  studyProgressId?: string;
  continuesCorrectNum?: number;
  maxContinuesCorrectNum?: number;
}

const isText = (value: unknown) => typeof value === 'string';

/** The stored format, in its stored order. The misspelt keys are in learners' stores. */
const FIELDS = [
  ['userId', 'user_id', Number.isInteger],
  ['lessonId', 'lesson_id', isText],
  ['lessonType', 'lesson_type', Number.isInteger],
  ['studyProgressId', 'study_progress_id', isText],
  ['continuesCorrectNum', 'continus_correct_num', Number.isInteger],
  ['maxContinuesCorrectNum', 'max_continus_correct_num', Number.isInteger],
] as const;

const STORED_LESSON_TYPES: Partial<Record<IMLessonType, number>> = {
  [IMLessonType.LESSON_TYPE_MAIN]: 1,
  [IMLessonType.LESSON_TYPE_REVIEW]: 2,
  [IMLessonType.LESSON_TYPE_LEVEL_TEST]: 3,
  [IMLessonType.LESSON_TYPE_ADVANCE_TEST]: 4,
  [IMLessonType.LESSON_TYPE_ADVANCE_TEST_REVIEW]: 5,
};

/**
 * Keeps the runs of correct answers of unfinished lessons across app starts. The store is loaded once and written back
 * whole after each change. Every operation waits for the load, so none misses or overwrites a stored record, and none
 * rejects. The learner defaults to the current user.
 */
export class AnswerDataManager {
  private static _instance?: AnswerDataManager;

  private readonly _answerMap = new Map<string, AnswerData>();
  private readonly _loaded = this._load().catch(debugPrint);

  /** The first call starts loading. */
  static getInstance(): AnswerDataManager {
    return (AnswerDataManager._instance ??= new AnswerDataManager());
  }

  async answerData(
    lessonId: LessonID,
    studyProgressId: bigint,
    learner = new Learner(),
  ): Promise<AnswerData | undefined> {
    const key = identify(runOf(lessonId, studyProgressId, learner));
    await this._loaded;
    return this._answerMap.get(key);
  }

  record(
    lessonId: LessonID,
    studyProgressId: bigint,
    correctNum: number,
    maxCorrectNum: number,
    learner = new Learner(),
  ): Promise<void> {
    const run = runOf(lessonId, studyProgressId, learner);
    const key = identify(run);
    const data = { ...run, continuesCorrectNum: correctNum, maxContinuesCorrectNum: maxCorrectNum };
    return this._change(() => this._answerMap.set(key, data));
  }

  clear(lessonId: LessonID, studyProgressId: bigint, learner = new Learner()): Promise<void> {
    const key = identify(runOf(lessonId, studyProgressId, learner));
    return this._change(() => this._answerMap.delete(key));
  }

  private async _load(): Promise<void> {
    const text = (await SpUtil.getInstance()).getString(SpKeys.lessonData);
    if (!text) return;
    const stored: unknown = JSON.parse(text);
    const records = isMap(stored) && (stored.answer ?? []);
    if (!Array.isArray(records)) throw new TypeError('The stored answer counters are not a list');
    for (const json of records) {
      if (!isMap(json)) throw new TypeError('A stored answer counter is not an object');
      const data = fromJson(json);
      this._answerMap.set(identify(data), data);
    }
  }

  private async _change(change: () => void): Promise<void> {
    await this._loaded;
    change();
    const text = JSON.stringify({ answer: [...this._answerMap.values()].map(toJson) });
    await SpUtil.getInstance()
      .then((sp) => sp.putString(SpKeys.lessonData, text))
      .catch(debugPrint);
  }
}

function runOf({ id, type }: LessonID, studyProgressId: bigint, { userID = 0n }: Learner): AnswerData {
  return {
    userId: Number(userID),
    lessonId: id,
    lessonType: STORED_LESSON_TYPES[type] ?? 0,
    studyProgressId: String(studyProgressId),
  };
}

function identify({ userId, lessonId, lessonType, studyProgressId }: AnswerData): string {
  return [userId, lessonId, lessonType, studyProgressId].map((part) => part ?? 'null').join('@');
}

function toJson(data: AnswerData): Record<string, unknown> {
  return Object.fromEntries(FIELDS.map(([name, key]) => [key, data[name] ?? null]));
}

/** Stops at the first value of a wrong type and keeps what was read before it. */
function fromJson(json: Record<string, unknown>): AnswerData {
  const data: Record<string, unknown> = {};
  for (const [name, key, isValid] of FIELDS) {
    const value = json[key] ?? undefined;
    if (value !== undefined && !isValid(value)) {
      debugPrint(`The stored answer counter has a ${typeof value} under "${key}"`);
      break;
    }
    data[name] = value;
  }
  return data;
}
