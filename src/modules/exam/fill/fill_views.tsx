/*
 * Runs the questions in which tiles fill the blanks of a sentence or a word. The base class keeps
 * an option index for each blank and passes every change on to the board of tiles, so that both
 * agree on which tiles are used. Confirming, refusing and running out of time all end in _submit,
 * which hands in the answer and then tells the board the result. The two subclasses supply only
 * the rows above the tiles, the width of an empty blank and the time on screen.
 */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { latin, regular, semibold } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { fillInExerciseOf, isBlankRight } from '@/modules/activity/answer_views';
import { Box, SizedBox, Text, view } from '@/toolkit';
import { AnswerArea } from '../answer/answer_area';
import { CharacterBoard } from '../answer/tile_boards';
import { ExamColors, placeHeight } from '../exam_look';
import { ChunkStem } from '../question/chunk_stem';
import { ExamViewBaseState } from '../question/exam_view_base_state';
import { Inset, QuestionLayout } from '../question/question_layout';

/**
 * How long the coloured blanks are shown before the banner appears.
 */
const VERDICT_MS = 1000;
/**
 * No option has this index, so looking it up among the options gives undefined, which is drawn as
 * an empty blank.
 */
const EMPTY = -1;

/** The base of the questions whose blanks are filled with tiles. A tile always goes into the first empty blank. */
abstract class FillViewState extends ExamViewBaseState {
  protected abstract readonly emptyBlankWidth: number;
  /** How long the question stays on screen after its banner has appeared. */
  protected abstract readonly restMs: number;

  private _board!: CharacterBoard;
  /** The index of the option in each blank. */
  private _blanks: number[] = [];
  /**
   * Separate from isSubmitted, because a refused question is submitted as well but its blanks must
   * not be coloured.
   */
  private _isJudged = false;

  /** The rows above the tiles. */
  protected abstract buildQuestion(): ReactNode;

  private get _content() {
    return fillInExerciseOf(this.exercise);
  }

  private get _isComplete(): boolean {
    return !this._blanks.includes(EMPTY);
  }

  protected override initData(): void {
    // The number of blanks follows from the number of expected answers. All start empty.
    this._blanks = this._content.answer.map(() => EMPTY);
    this._board = new CharacterBoard(this.widget.data.exerciseActivity);
    this._board.onSelectAnswer = (index, _option, place) =>
      place ? this._putAnswer(index) : this._removeAnswer(this._blanks.indexOf(index));
  }

  /**
   * When time runs out, filled blanks are judged as if confirmed, while a partly filled question
   * counts as refused.
   */
  protected cutDownEnd(): void {
    if (this._isComplete) this._submitAnswer();
    else this._refuse();
  }

  private _putAnswer(index: number): void {
    // With blanks [-1, 4, -1], tile 2 goes into the first: [2, 4, -1]. Once all are filled,
    // further tiles are ignored and the board is not told.
    const blank = this._blanks.indexOf(EMPTY);
    if (blank < 0) return;
    this._board.selected(index);
    this.setState(() => (this._blanks[blank] = index));
  }

  private _removeAnswer(blank: number): void {
    // An index of -1, from a tile that is in no blank, reads undefined and ends up as EMPTY. Taps
    // on empty blanks and taps after submission stop here too.
    const index = this._blanks[blank] ?? EMPTY;
    if (this.isSubmitted || index === EMPTY) return;
    this._board.unselected(index);
    this.setState(() => (this._blanks[blank] = EMPTY));
  }

  private _tileIn(blank: number) {
    return this._board.options[this._blanks[blank] ?? EMPTY];
  }

  private _isChooseRight(blank: number): boolean {
    return isBlankRight(this._content, blank, this._tileIn(blank));
  }

  private _submitAnswer(): void {
    // The confirm button and the end of the time can both lead here, but only the first may
    // submit.
    if (this.isSubmitted) return;
    this._isJudged = true;
    // One wrong blank makes the whole answer wrong.
    const isRight = this._blanks.every((_, blank) => this._isChooseRight(blank));
    this._submit(VERDICT_MS, isRight);
  }

  private _refuse(): void {
    if (!this.isSubmitted) this._submit(0, false, true);
  }

  private _submit(delayMs: number, isRight: boolean, uncertainOption = false): void {
    // The blanks are copied, so the submitted answer does not share its array with the state.
    const answer = this.getOptionAnswer(this._content, [...this._blanks], uncertainOption);
    // The first argument is the whole time until the question ends, the last the delay of the
    // banner. A judged word question gets 1000 + 1000 = 2000 with the banner at 1000; a refused
    // one gets 1000 with the banner at once.
    this.submit(delayMs + this.restMs, isRight, answer, delayMs);
    this._board.answer(isRight);
  }

  build() {
    return (
      <QuestionLayout confirmation={{ isComplete: this._isComplete, onConfirm: () => this._submitAnswer() }}>
        <SizedBox height={placeHeight(this.context)} />
        {this.buildQuestion()}
        <AnswerArea
          answer={this._board}
          isLocked={this.isSubmitted}
          streak={this.streak}
          onRefuse={() => this._refuse()}
          introducesRefusal
        />
      </QuestionLayout>
    );
  }

  protected buildStem(align?: 'center'): ReactNode {
    const buildBlank = (blank: number) => this._buildBlank(blank);
    return <ChunkStem chunks={this._content.chunkStem} style={latin(20, Palette.text)} {...{ buildBlank, align }} />;
  }

  private _buildBlank(blank: number): ReactNode {
    const tile = this._tileIn(blank);
    // Worked out in each build but used only after judging. Until then, and after a refusal, the
    // blank keeps its neutral colour.
    const verdictColor = this._isChooseRight(blank) ? ExamColors.right : ExamColors.wrong;
    return (
      <VTGestureDetector onTap={() => this._removeAnswer(blank)}>
        <Box
          width={tile ? undefined : this.emptyBlankWidth}
          minHeight={40}
          padding={{ horizontal: 10, vertical: 6 }}
          radius={8}
          color={this._isJudged ? verdictColor : ExamColors.option}
        >
          <Text style={latin(20, this._isJudged ? Palette.white : Palette.text)}>{tile?.content}</Text>
        </Box>
      </VTGestureDetector>
    );
  }
}

class FillWordViewState extends FillViewState {
  protected readonly emptyBlankWidth = 60;
  protected readonly restMs = 1000;

  protected buildQuestion() {
    // Tall enough for a sentence that grows by a line, so that the tiles don't move under the finger.
    return (
      <Box minHeight={190}>
        <Inset>{this.buildStem()}</Inset>
      </Box>
    );
  }
}

class FillCharViewState extends FillViewState {
  protected readonly emptyBlankWidth = 40;
  /**
   * The question ends together with the delay of its verdict, after 1000 + 0 = 1000 ms.
   */
  protected readonly restMs = 0;

  protected buildQuestion() {
    // The explanation below the stem is the hint for the word. It is cut after two lines to keep
    // the tiles from being pushed down.
    const centred = { textAlign: 'center', maxLines: 2, overflow: 'ellipsis' } as const;
    return (
      <>
        <Inset>
          <Text style={semibold(20, Palette.text)} {...centred}>
            完成单词拼写
          </Text>
        </Inset>
        <Inset top={32}>{this.buildStem('center')}</Inset>
        <Inset top={16}>
          <Text style={regular(14, ExamColors.grey)} {...centred}>
            {this.exercise.explanation}
          </Text>
        </Inset>
        <SizedBox height={68} />
      </>
    );
  }
}

export const FillWordView = view(FillWordViewState);
export const FillCharView = view(FillCharViewState);
