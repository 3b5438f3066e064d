/** The vocabulary, sentence and grammar cards, for pages outside the player. */
export type { CardStyle, ExampleStyle } from './widget/cards/card_frame';
export { GrammarCell, type GrammarCellStyle } from './widget/cards/grammar_cell';
export { SentenceCell, type SentenceCellStyle } from './widget/cards/sentence_cell';
export { VocabularyCell, type VocabularyCellStyle } from './widget/cards/vocabulary_cell';
