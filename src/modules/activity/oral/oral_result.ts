/** A scored recording, and the rules for turning it into an answer. */

import { unixSeconds } from '@/infra/util/date_utils';
import { isSorvexResult, type VoiceTestResponse } from '@/packages/oral_engine';
import {
  AudioAnswer,
  type ChivoxSpecialWord,
  type OralKeyWord,
  type RespOfReportChivoxResult,
} from '@/protocol/common';
import type { TextSpan } from '@/toolkit';
import type { ActivityLogResult } from '../monitor/activity_log';

/** What the engine heard, and what the learner was asked to say. */
export interface Recording {
  readonly engineResponse: VoiceTestResponse;
  /** The sentence as displayed. */
  readonly refText: string;
  readonly specialWords: readonly ChivoxSpecialWord[];
  readonly keyWords: readonly OralKeyWord[];
}

export interface OralResult extends Recording {
  /** The server's score, a whole number from 0 to 100. */
  readonly score: number;
  /** The server's verdict. */
  readonly isCorrect: boolean;
  /** The control's attempts so far, including this one and those that the server failed to score. */
  readonly tryCount: number;
  /** The sentence, coloured word by word. */
  readonly textSpan: TextSpan;
  /** The recording on the device. */
  readonly filePath: string | undefined;
  /** The server's response, with its pronunciation tips. */
  readonly phoneResult: RespOfReportChivoxResult;
  readonly keyWordsPass: boolean;
}

/** The form in which a recording is sent, both for scoring and as an answer. */
export function audioAnswerOf({ engineResponse, refText, keyWords, specialWords }: Recording): AudioAnswer {
  const raw = engineResponse.rawJsonText;
  return AudioAnswer.from({
    ...(isSorvexResult(engineResponse) ? { sorvexResultJson: raw } : { chivoxResultJson: raw }),
    refText,
    keyWords: [...keyWords],
    specialWords: [...specialWords],
  });
}

/** The fields that every spoken `ExerciseAnswer` has. */
export function answerOf(recording: Recording) {
  return { audioAnswer: audioAnswerOf(recording), answerTimestampUnixSec: BigInt(unixSeconds()) };
}

/** The summary for an activity's "close" event. */
export function logResultOf({ score, isCorrect }: OralResult): ActivityLogResult {
  return { selectedAnswer: '', score, result: isCorrect ? 1 : 0 };
}

/** The attempts that an oral exercise allows: up to `maxAnswerTimes`, and then extra tries that no longer count. */
export class OralAttempts {
  /** The learner has taken an extra try. */
  isRetry = false;

  constructor(private readonly _maxAnswerTimes: number) {}

  get maxRecordTimes(): number {
    return this.isRetry ? 1 : this._maxAnswerTimes;
  }

  /** Whether the learner may move on. Without a limit, the first result ends the attempts. */
  isDone({ isCorrect, tryCount }: OralResult): boolean {
    return isCorrect || tryCount >= this.maxRecordTimes;
  }

  /** Whether the result is submitted as the learner's last chance. */
  isFinal(result: OralResult): boolean {
    return !this.isRetry && (result.isCorrect || (this._maxAnswerTimes > 0 && this.isDone(result)));
  }
}
