/** The record control and its result, which the level tests build on. */
export { audioAnswerOf, type OralResult } from './oral/oral_result';
export { RecordButton, RecordRipple } from './oral/record/record_button';
export { type SentenceRecordProps, SentenceRecordState } from './oral/record/sentence_record_state';
