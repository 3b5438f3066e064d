/*
 * Supplies the three kinds of spoken question, each pairing a reference text for the scorer with
 * the rows to show. `OralViewState` drives them: it reads `content` for the recording bar, calls
 * `buildQuestion` on every build, and rebuilds once `oralResult` is set. The kinds differ mainly
 * in what the learner sees before the score and what the score then reveals or colours.
 */
import { latin } from '@/infra/widget/text/text_styles';
import { Box, Text, view } from '@/toolkit';
import { ExamColors, placeHeight } from '../exam_look';
import { ChunkStem } from '../question/chunk_stem';
import { Inset } from '../question/question_layout';
import { type OralContent, OralViewState } from './oral_view_state';

/**
 * The reference text comes separately because its field differs between exercises. The second
 * argument can be a whole exercise, of which only the two special-word fields are passed on.
 */
function contentOf(originEn: string, { hasChivoxSpecialWords, specialWords }: Omit<OralContent, 'originEn'>) {
  return { originEn, hasChivoxSpecialWords, specialWords };
}

/** Read the sentence aloud. */
class ReadAloudState extends OralViewState {
  protected readonly feedbackMs = 1000;

  protected get content() {
    return contentOf(this.exercise.readAfter.englishStem, this.exercise.readAfter);
  }

  protected buildQuestion() {
    const { englishStem, chineseStem, englishAudio } = this.exercise.readAfter;
    // Before a score this is the wrong colour too, so the text below uses it only once
    // `oralResult` exists.
    const verdictColor = this.oralResult?.isCorrect ? ExamColors.right : ExamColors.wrong;
    return (
      <>
        {this.buildInstruction('请读出下面的句子', placeHeight(this.context))}
        {this.buildAudio(englishAudio.vid)}
        <Inset top={32}>
          <Text style={latin(22, this.oralResult ? verdictColor : ExamColors.ink)} textAlign="center">
            {englishStem}
          </Text>
        </Inset>
        {this.buildChinese(chineseStem)}
      </>
    );
  }
}

/** Say the whole sentence, its blanks included. */
class OralFillWordViewState extends OralViewState {
  protected readonly feedbackMs = 3000;

  protected get content() {
    // The stem here is a list of chunks with blanks, so the scorer needs the complete reference
    // answer instead.
    return contentOf(this.exercise.oralCloze.englishRefAnswer, this.exercise.oralCloze);
  }

  protected buildQuestion() {
    const { englishStem, chineseStem } = this.exercise.oralCloze;
    // All blanks look alike, whatever their number or the length of the missing word. Once scored,
    // the whole coloured sentence replaces them; after a timeout they stay.
    const buildBlank = () => <Box width={60} height={32} radius={8} color={0xffeef1f6} />;
    return (
      <>
        {this.buildInstruction('请根据提示说出完整的表达', 34)}
        <Inset top={96}>
          {this.buildScoredSentence() ?? (
            <ChunkStem chunks={englishStem} style={latin(20, ExamColors.ink)} buildBlank={buildBlank} align="center" />
          )}
        </Inset>
        {this.buildChinese(chineseStem)}
      </>
    );
  }
}

/** Repeat a sentence that is heard but not shown. */
class ListeningRepeatState extends OralViewState {
  protected readonly feedbackMs = 1000;

  protected get content() {
    return contentOf(this.exercise.listeningRepeat.englishStem, this.exercise.listeningRepeat);
  }

  /**
   * The sentence itself appears only through the scored result, so a timeout never reveals it.
   */
  protected buildQuestion() {
    return (
      <>
        {this.buildInstruction('请听以下音频，复述句子', placeHeight(this.context))}
        {this.buildAudio(this.exercise.listeningRepeat.audioStem.vid)}
        {this.oralResult && <Inset top={32}>{this.buildScoredSentence()}</Inset>}
      </>
    );
  }
}

export const OralView = view(ReadAloudState);
export const OralFillWordView = view(OralFillWordViewState);
export const ListeningRepeatView = view(ListeningRepeatState);
