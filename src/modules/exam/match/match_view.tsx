/*
 * Shows a matching question and submits its pairs. The board does the pairing and reports through
 * two callbacks whether all is paired, which enables the confirm button. Confirming asks the board
 * for the result and submits what it returns; when time runs out, an unfinished board is submitted
 * with no pairs.
 */
import { Palette } from '@/constants/palette';
import { semibold } from '@/infra/widget/text/text_styles';
import { SizedBox, Text, view } from '@/toolkit';
import { AnswerArea } from '../answer/answer_area';
import { MatchingBoard } from '../answer/tile_boards';
import { ExamViewBaseState } from '../question/exam_view_base_state';
import { Inset, QuestionLayout } from '../question/question_layout';

const VERDICT_MS = 160;
const REST_MS = 1000;

/** Pairs words with their meanings. It has no don't-know button; running out of time counts as that answer. */
class MatchViewState extends ExamViewBaseState {
  private _board!: MatchingBoard;
  /**
   * Changed only by the board's callbacks. It can become false again when the board reports that
   * the pairing is no longer complete.
   */
  private _isComplete = false;

  protected override initData(): void {
    this._board = new MatchingBoard(this.widget.data.exerciseActivity);
    this._board.enableCallback = () => this.setState(() => (this._isComplete = true));
    this._board.disableCallback = () => this.setState(() => (this._isComplete = false));
  }

  protected cutDownEnd(): void {
    // A complete pairing still counts when time runs out. Otherwise the answer is wrong, empty and
    // marked as uncertain, and its banner comes without delay.
    if (this._isComplete) this._submitAnswer();
    else this.submit(REST_MS, false, this.getOptionAnswer(this.exercise.matchVocabulary, [], true), 0);
  }

  private _submitAnswer(): void {
    // The delay offered by the board is ignored in favour of the constants here: the banner comes
    // after 160 ms and the question ends after 160 + 1000 = 1160 ms.
    this._board.answer((_delayMs, isRight, pairing) => {
      const answer = this.getOptionAnswer(this.exercise.matchVocabulary, pairing);
      this.submit(VERDICT_MS + REST_MS, isRight, answer, VERDICT_MS);
    });
  }

  build() {
    // The default applies only if the list of intros is empty. An empty first intro would be shown
    // as it is.
    const [title = '请以此点击单词和对应释义'] = this.widget.data.exerciseActivity.intros;
    return (
      <QuestionLayout confirmation={{ isComplete: this._isComplete, onConfirm: () => this._submitAnswer() }}>
        <Inset top={48}>
          <Text style={semibold(20, Palette.text)} textAlign="center" maxLines={2} overflow="ellipsis">
            {title}
          </Text>
        </Inset>
        <SizedBox height={68} />
        <AnswerArea answer={this._board} isLocked={this.isSubmitted} streak={this.streak} />
      </QuestionLayout>
    );
  }
}

export const MatchView = view(MatchViewState);
