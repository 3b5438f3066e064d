/*
 * Draws the tiles of a fill-in exercise and reports taps on them, while the page decides what a
 * tap leads to. A tap changes nothing here: it goes out through `onSelectAnswer`, and the tile
 * fades or returns only when the page calls `selected` or `unselected`. After `answer`, taps are
 * dropped until the inherited `reset` frees every tile.
 */
import { Fragment, type ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { answerTextAnimator } from '@/infra/widget/animation/answer_animators';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import {
  AssembleVocabularyExercise,
  type BankedClozeExercise,
  type ExerciseOptionV2,
  ExerciseTypeV2,
  type ExerciseV2,
} from '@/protocol/common';
import { Box, Text, Wrap, withOpacity } from '@/toolkit';
import { chatEnglishStyle } from '../message/bubble';
import { AnswerWidget } from './answer_base';
import { AnsweredStatus, ExerciseCharacterOptionModel } from './option_models';

/** The content of either kind of fill-in exercise; empty for any other kind. */
export function fillInExerciseOf(exercise: ExerciseV2): BankedClozeExercise | AssembleVocabularyExercise {
  switch (exercise.exerciseType) {
    case ExerciseTypeV2.EXERCISE_TYPE_BANKED_CLOZE:
      return exercise.bankedCloze;
    case ExerciseTypeV2.EXERCISE_TYPE_ASSEMBLE_VOCABULARY:
      return exercise.assembleVocabulary;
    default:
      return AssembleVocabularyExercise.empty;
  }
}

const placedStyle = chatEnglishStyle.copyWith({ color: withOpacity(Palette.text, 0.2) });

/** The tile pool of a fill-in exercise. The page keeps the blanks and judges; a placed tile stays here, faded. */
export class AnswerCharacterSelectionWidget extends AnswerWidget {
  /** Asks the page to place the tapped tile, or to take it back. */
  onSelectAnswer?: (index: number, option: ExerciseOptionV2, place: boolean) => void;

  /**
   * The base constructor has set `activity` before this initializer runs. A model's index equals
   * its position in the list, which `_mark` relies on.
   */
  readonly options = fillInExerciseOf(this.activity.exercise).options.map(
    (option, index) => new ExerciseCharacterOptionModel(index, option),
  );

  protected get models() {
    return this.options;
  }

  selected(index: number): void {
    this._mark(index, AnsweredStatus.selected);
  }

  unselected(index: number): void {
    this._mark(index, AnsweredStatus.unselected);
  }

  /** Locks the tiles and plays the sound. */
  answer(isCorrect: boolean): void {
    this.answered = true;
    this.playerAnswer(isCorrect);
  }

  /**
   * An index outside the pool marks nothing.
   */
  private _mark(index: number, status: AnsweredStatus): void {
    this.options[index]?.mark(status, { animated: true });
    this.redraw();
  }

  /**
   * The last argument is true for a free tile. Tapping free tile 2 sends (2, option, true); once
   * the page has called `selected(2)`, the next tap sends false.
   */
  private _didSelectAnswer({ index, option, status }: ExerciseCharacterOptionModel): void {
    if (!this.answered) this.onSelectAnswer?.(index, option, status !== AnsweredStatus.selected);
  }

  build() {
    return (
      <Wrap spacing={12} runSpacing={12}>
        {this.options.map((model) => (
          <VTGestureDetector key={model.index} onTap={() => this._didSelectAnswer(model)}>
            {this.buildTile(model)}
          </VTGestureDetector>
        ))}
      </Wrap>
    );
  }

  protected buildTile(model: ExerciseCharacterOptionModel): ReactNode {
    const isFree = model.status === AnsweredStatus.unselected;
    // The fade runs from the look of the previous state to that of the current one. After `reset`
    // the tiles aren't animated, so `to` applies at once.
    const [from, to] = isFree ? [placedStyle, chatEnglishStyle] : [chatEnglishStyle, placedStyle];
    const text = (
      <Text style={to} textAlign="center">
        {model.content}
      </Text>
    );
    // Keying by status remounts the text when the status changes, so the animation starts afresh
    // each time a tile is placed or taken back.
    return (
      <Box minWidth={56} padding={{ horizontal: 12, vertical: 16 }} radius={12} color={Palette.background}>
        <Fragment key={model.status}>{model.animated ? answerTextAnimator({ from, to, widget: text }) : text}</Fragment>
      </Box>
    );
  }
}
