import { OralEngineBaseState } from '@/infra/oral/oral_engine_base_state';
import { RecordError, SCORING_FAILED_MESSAGE } from '@/infra/oral/recording_flow';
import { KXLogger } from '@/infra/util/log/mirel_util';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import type { VoiceTestResponse } from '@/packages/oral_engine';
import { debugPrint } from '@/platform';
import type { LessonID, RespOfReportChivoxResult } from '@/protocol/common';
import type { Color, TextStyle } from '@/toolkit';
import { ActivityInherited } from '../activity_inherited';
import { runParams } from '../monitor/activity_log';
import { convert, defaultWordStyle } from './oral_engine_parser';
import { audioAnswerOf, type OralResult, type Recording } from './oral_result';
import { loadPhoneResult } from './phone/phone_result';

const KEY_WORD_PASS_SCORE = 70;

/** The run of a lesson that a recording belongs to, if any. */
interface ScoringScope {
  lessonID?: LessonID;
  studyProgressId?: bigint;
}

/**
 * The base of every record control. A subclass calls `handleSource` and `initOralCallback` from `initState`, draws
 * itself from `isRecording` and `isRecordLoading`, and wires its taps to `onRecordTab` and `onStopRecord`. The callback
 * gets only recordings that the server has scored, and only while the control is mounted.
 */
export abstract class OralEngineState<P extends object = object> extends OralEngineBaseState<P> {
  /** Usable engine results so far, whether or not the server scored them. An interrupted one only counts if right. */
  tryCount = 0;

  private _onChivoxResultReturn?: (result: OralResult) => void;
  private _scope: ScoringScope = {};

  initOralCallback(onChivoxResultReturn: (result: OralResult) => void, scope: ScoringScope = {}): void {
    this._onChivoxResultReturn = onChivoxResultReturn;
    this._scope = scope;
    debugPrint(`studyProgressId1:${scope.studyProgressId}`);
    KXLogger.audio.info(`initOralCallback studyProgressId: ${scope.studyProgressId}`);
  }

  /** Override to restyle the scored words of `OralResult.textSpan`. */
  protected textStyle(color: Color, text: string, underline: boolean): TextStyle {
    return defaultWordStyle(color, text, underline);
  }

  protected onTapRecordTrack(): void {
    const model = ActivityInherited.of(this.context)?.model;
    const lesson = model && { ...runParams(model), lesson_name: model.data.title, rank: String(model.rank) };
    void TallyoUtil.onEventV3('click', { target_type: 'button', content: 'record', ...lesson });
  }

  protected async onEngineResultReturn(engineResponse: VoiceTestResponse): Promise<void> {
    const tryCount = this.tryCount + 1;
    // Read before the request: a rebuild may bring the next sentence meanwhile.
    const { originEn, englishStem, specialWords, keyWords } = this;
    const { lessonID, studyProgressId } = this._scope;
    const { run, wasInterrupted } = this.flow;
    const recording: Recording = { engineResponse, refText: originEn, specialWords, keyWords };

    /** Returns whether the result counts. */
    const handOn = (phoneResult: RespOfReportChivoxResult): boolean => {
      const { score, isCorrect, keyWordScores } = phoneResult;
      // The learner didn't choose to submit half a sentence, so it costs no attempt.
      if (wasInterrupted && !isCorrect) return false;
      this.tryCount = tryCount;
      const textStyle = this.textStyle.bind(this);
      this._onChivoxResultReturn?.({
        ...recording,
        score,
        isCorrect,
        phoneResult,
        tryCount,
        filePath: engineResponse.filePath,
        keyWordsPass: keyWordScores.every((word) => word.score >= KEY_WORD_PASS_SCORE),
        textSpan: convert(engineResponse, { originEn, englishStem, specialWords, keyWords, isCorrect, textStyle }),
      });
      return true;
    };

    KXLogger.audio.info(`onChivoxResult studyProgressId: ${studyProgressId} lessonID: ${lessonID}`);
    this.flow.track('load_result');
    const answer = audioAnswerOf(recording);
    KXLogger.audio.info(`_loadResult chivoxResult answer: ${answer}`);
    const phoneResult = await loadPhoneResult(originEn, studyProgressId, lessonID, answer, (late) => {
      if (this.mounted && run === this.flow.run) handOn(late);
    });
    KXLogger.audio.info(`onChivoxResult phoneResult: ${phoneResult}`);
    if (!phoneResult) this.flow.trackRecordError(RecordError.scoringFailed, engineResponse.rawJsonText);
    if (!this.mounted) return;
    if (!wasInterrupted) this.tryCount = tryCount;
    if (!phoneResult || !handOn(phoneResult)) this.showToast(SCORING_FAILED_MESSAGE);
  }
}
