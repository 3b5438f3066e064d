/** The three kinds of exercise that the read-after page plays. They differ in their stem and in what is scored. */
import type { ReactNode } from 'react';
import { TextAudioCache } from '@/infra/audio/text_audio_cache';
import type { Activity, ExerciseActivity, TextChunk } from '@/protocol/common';
import { englishChineseAudioWithVid, TextAudio } from '../../widget/audio_bubbles';
import { MessageCell } from '../../widget/message/message_cell';
import { MessageModel } from '../../widget/message/message_model';
import { type AudioRecordParams, recordParamsOf } from '../record/sentence_record_state';

export abstract class OralExerciseAbstract {
  constructor(readonly activity: Activity) {}

  abstract get recordParams(): AudioRecordParams;

  protected abstract get stem(): ReactNode;

  get exerciseActivity(): ExerciseActivity {
    return this.activity.exerciseActivity;
  }

  get maxAnswerTimes(): number {
    return this.exerciseActivity.maxAnswerTimes;
  }

  /** The teacher's intro line, then the stem. */
  get stemWidgets(): [intro: ReactNode, stem: ReactNode] {
    const intro = <TextAudio text={this.exerciseActivity.intros.join('')} />;
    return [intro, this.stem];
  }
}

/** A sentence to read aloud. Its model audio, if any, plays by itself once. */
export class ReadAfterOralExercise extends OralExerciseAbstract {
  private readonly _content = this.exerciseActivity.exercise.readAfter;

  get recordParams() {
    return recordParamsOf(this._content.englishStem, this._content);
  }

  protected get stem() {
    const { englishStem, chineseStem, englishAudio } = this._content;
    return <TextAudioCache>{englishChineseAudioWithVid(englishStem, chineseStem, englishAudio.vid)}</TextAudioCache>;
  }
}

/** A sentence with blanks, scored against the complete one. */
export class ReadBlankOralExercise extends OralExerciseAbstract {
  private readonly _content = this.exerciseActivity.exercise.oralCloze;

  get recordParams() {
    return recordParamsOf(this._content.englishRefAnswer, this._content);
  }

  protected get stem() {
    return englishChineseAudioWithVid(blankStem(this._content.englishStem), this._content.chineseStem);
  }
}

/** A sentence to hear and repeat, without its text. */
export class ListeningRepeatOralExercise extends OralExerciseAbstract {
  private readonly _content = this.exerciseActivity.exercise.listeningRepeat;

  get recordParams() {
    return recordParamsOf(this._content.englishStem, this._content);
  }

  protected get stem() {
    return <MessageCell model={MessageModel.voice(this._content.audioStem, { horizontalEdge: 0 })} />;
  }
}

/** Text chunks bring their own spaces; only consecutive blanks need one between them. */
function blankStem(chunks: readonly TextChunk[]): string {
  return chunks
    .map(({ isBlank, text }, index) => (!isBlank ? text : chunks[index - 1]?.isBlank ? ' ___' : '___'))
    .join('');
}
