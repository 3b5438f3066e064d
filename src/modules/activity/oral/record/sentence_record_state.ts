import type { ChivoxSpecialWord, OralKeyWord } from '@/protocol/common';
import { ActivityInherited } from '../../activity_inherited';
import { OralEngineState } from '../oral_engine_state';
import type { OralResult } from '../oral_result';

/** What a recording is scored against. */
export interface AudioRecordParams {
  originEn: string;
  /** `specialWords` is ignored without it. */
  hasChivoxSpecialWords: boolean;
  specialWords: readonly ChivoxSpecialWord[];
  keyWords: readonly OralKeyWord[];
}

/** @param source the exercise or activity message that holds the sentence's special and key words */
export function recordParamsOf(originEn: string, source: Omit<AudioRecordParams, 'originEn'>): AudioRecordParams {
  const { hasChivoxSpecialWords, specialWords, keyWords } = source;
  return { originEn, hasChivoxSpecialWords, specialWords, keyWords };
}

export interface SentenceRecordProps {
  /** Another sentence applies from the next recording on. */
  recordParams: AudioRecordParams;
  onOralEngineResultReturn(result: OralResult): void;
  onRecordingCallBack?(isRecording: boolean): void;
}

/** A record control that takes its sentence and callbacks from its props, and its lesson from the player above it. */
export abstract class SentenceRecordState<
  P extends SentenceRecordProps = SentenceRecordProps,
> extends OralEngineState<P> {
  override initState(): void {
    super.initState();
    const lesson = ActivityInherited.of(this.context);
    this.onRecordingCallBack = (isRecording) => this.widget.onRecordingCallBack?.(isRecording);
    this.initOralCallback((result) => this.widget.onOralEngineResultReturn(result), {
      lessonID: lesson?.data.id,
      studyProgressId: lesson?.studyProgressId,
    });
    this._takeSentence();
  }

  override didUpdateWidget(old: P): void {
    super.didUpdateWidget(old);
    if (old.recordParams.originEn !== this.widget.recordParams.originEn) this._takeSentence();
  }

  private _takeSentence(): void {
    const { originEn, hasChivoxSpecialWords, specialWords, keyWords } = this.widget.recordParams;
    this.handleSource(originEn, hasChivoxSpecialWords ? specialWords : [], keyWords);
  }
}
