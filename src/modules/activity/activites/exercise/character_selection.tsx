import { Palette } from '@/constants/palette';
import { BankedClozeExercise, type ExerciseActivity, type ExerciseOptionV2, OptionAnswer } from '@/protocol/common';
import { type Color, RichText, TextSpan, view } from '@/toolkit';
import { AnswerCharacterSelectionWidget, fillInExerciseOf } from '../../widget/answer/answer_character_selection';
import { ExerciseCharacterOptionModel, isBlankRight, rightOptionOf } from '../../widget/answer/option_models';
import { chatEnglishStyle } from '../../widget/message/bubble';
import { MessageCellType, MessageModel } from '../../widget/message/message_model';
import { ExerciseState, SENT } from './exercise_state';

const RESULT_ANIMATION_MS = 500;

/** The fill-in exercises: tiles go into the blanks of the stem from left to right, and the page judges them. */
abstract class CharacterSelectionState extends ExerciseState<AnswerCharacterSelectionWidget> {
  protected override readonly isBottomCommitStyle = true;
  /** Joins the chunks when the stem is written out. */
  protected abstract readonly separator: string;
  /** The tile in each blank. */
  private _blankOptions: (ExerciseCharacterOptionModel | undefined)[] = [];

  private get _exercise() {
    return fillInExerciseOf(this.exerciseV2);
  }

  protected override get isAnswerable() {
    const blanks = this._blankOptions.length;
    return blanks > 0 && this.optionView.options.length >= blanks;
  }

  override initState() {
    this._emptyBlanks();
    super.initState();
  }

  protected createOptionView(activity: ExerciseActivity) {
    const pool = new AnswerCharacterSelectionWidget(activity);
    pool.onSelectAnswer = (index, option, place) => (place ? this._place(index, option) : this._takeOut(index));
    return pool;
  }

  protected override addMessage() {
    const exercise = this._exercise;
    const hasPicture = exercise instanceof BankedClozeExercise && exercise.has('imageStem');
    if (hasPicture) this.playNextClosure(MessageModel.picture(exercise.imageStem));
    if (exercise.textStem) this.playNextClosure(MessageModel.text(exercise.textStem));
    if (exercise.chunkStem.length > 0) this.playNextClosure(this._blankText());
  }

  private _blankText(): MessageModel {
    const { chunkStem, options, answer } = this._exercise;
    return {
      type: MessageCellType.blankText,
      chunks: chunkStem,
      options,
      filledOptions: [...this._blankOptions],
      answer: this.answerResult === undefined ? undefined : answer,
      callback: (_position, tile) => this._takeOut(tile.index),
    };
  }

  private _emptyBlanks(): void {
    this._blankOptions = this._exercise.chunkStem.filter((chunk) => chunk.isBlank).map(() => undefined);
  }

  private _place(index: number, option: ExerciseOptionV2): void {
    const position = this._blankOptions.indexOf(undefined);
    if (position < 0) return;
    this.optionView.selected(index);
    this._fill(position, new ExerciseCharacterOptionModel(index, option, position));
  }

  private _takeOut(index: number): void {
    const position = this._blankOptions.findIndex((tile) => tile?.index === index);
    if (position < 0) return;
    this.optionView.unselected(index);
    this._fill(position, undefined);
  }

  private _fill(position: number, tile: ExerciseCharacterOptionModel | undefined): void {
    this._blankOptions[position] = tile;
    this._updateMessageData();
    this.setCommitEnable(!this._blankOptions.includes(undefined));
  }

  private _updateMessageData(): void {
    this.setState(() => this.chat.replaceLast(this._blankText()));
  }

  protected override execCommitAnswer() {
    const isRight = this._blankOptions.every((tile, blank) => isBlankRight(this._exercise, blank, tile));
    const indexes = this._blankOptions.map((tile) => tile!.index);
    this.optionView.answer(isRight);
    this.handleAnswerClosure(isRight, indexes, RESULT_ANIMATION_MS);
    this._updateMessageData();
  }

  protected override execRetryAnswer() {
    super.execRetryAnswer();
    this._emptyBlanks();
    this._updateMessageData();
  }

  protected getUseAnswer() {
    const { options, answer } = this._exercise;
    return OptionAnswer.from({ options, refOptAnswer: answer, userOptAnswer: this.selectedIndexes });
  }

  protected getAnswerEventDescription() {
    return this.selectedIndexes.join('');
  }

  protected answerForExplain() {
    const texts = this._solution().map(({ text }) => text);
    return MessageModel.text(texts.join(this.separator), SENT);
  }

  protected rightAnswer() {
    const children = this._solution().map(({ text, color }, index) => {
      return new TextSpan({
        text: index > 0 ? this.separator + text : text,
        style: chatEnglishStyle.copyWith({ color }),
      });
    });
    return <RichText text={new TextSpan({ children })} />;
  }

  /** The stem with the right option in each blank, coloured by how the learner did there. */
  private _solution(): { text: string; color: Color }[] {
    const exercise = this._exercise;
    let blanks = 0;
    return exercise.chunkStem.map(({ isBlank, text }) => {
      if (!isBlank) return { text, color: Palette.textSecondary };
      const blank = blanks++;
      const isRight = isBlankRight(exercise, blank, this._blankOptions[blank]);
      return { text: rightOptionOf(exercise, blank)?.text ?? '', color: isRight ? Palette.green : Palette.red };
    });
  }

  protected override reportExceptionRequired() {
    const { answer, options } = this._exercise;
    return (
      super.reportExceptionRequired() || answer.length === 0 || options.length === 0 || this._blankOptions.length === 0
    );
  }
}

class ClickFillWordState extends CharacterSelectionState {
  protected readonly separator = ' ';
}

class WordsFragmentsState extends CharacterSelectionState {
  protected readonly separator = '';
}

/** A sentence whose missing words come from a word bank. */
export const ClickFillWordMain = view(ClickFillWordState);
/** A word that is built from its pieces. */
export const WordsFragmentsMain = view(WordsFragmentsState);
