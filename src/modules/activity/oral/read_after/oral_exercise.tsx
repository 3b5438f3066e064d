/** The three kinds of exercise that the read-after page plays. They differ in their stem and in what is scored. */
import type { ReactNode } from 'react';
import { TextAudioCache } from '@/infra/audio/text_audio_cache';
import { ExerciseTypeV2, type ExerciseV2, type TextChunk } from '@/protocol/common';
import { englishChineseAudioWithVid } from '../../widget/audio_bubbles';
import { MessageCell } from '../../widget/message/message_cell';
import { MessageModel } from '../../widget/message/message_model';
import { type AudioRecordParams, recordParamsOf } from '../record/sentence_record_state';

export interface OralExercise {
  /** Its model audio, if any, plays by itself once. */
  stem: ReactNode;
  recordParams: AudioRecordParams;
}

export function oralExerciseOf({ exerciseType, readAfter, oralCloze, listeningRepeat }: ExerciseV2): OralExercise {
  switch (exerciseType) {
    case ExerciseTypeV2.EXERCISE_TYPE_ORAL_CLOZE:
      return {
        stem: englishChineseAudioWithVid(blankStem(oralCloze.englishStem), oralCloze.chineseStem),
        recordParams: recordParamsOf(oralCloze.englishRefAnswer, oralCloze),
      };
    case ExerciseTypeV2.EXERCISE_TYPE_LISTENING_REPEAT:
      return {
        stem: <MessageCell model={MessageModel.voice(listeningRepeat.audioStem, { horizontalEdge: 0 })} />,
        recordParams: recordParamsOf(listeningRepeat.englishStem, listeningRepeat),
      };
    default: {
      const { englishStem, chineseStem, englishAudio } = readAfter;
      return {
        stem: <TextAudioCache>{englishChineseAudioWithVid(englishStem, chineseStem, englishAudio.vid)}</TextAudioCache>,
        recordParams: recordParamsOf(englishStem, readAfter),
      };
    }
  }
}

/** Text chunks bring their own spaces; only consecutive blanks need one between them. */
function blankStem(chunks: readonly TextChunk[]): string {
  return chunks
    .map(({ isBlank, text }, index) => (!isBlank ? text : chunks[index - 1]?.isBlank ? ' ___' : '___'))
    .join('');
}
