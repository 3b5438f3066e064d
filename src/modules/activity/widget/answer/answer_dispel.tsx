import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { answerColorAnimator, answerScaleAnimator } from '@/infra/widget/animation/answer_animators';
import { LanguageText } from '@/infra/widget/text/language_text';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import type { ExerciseActivity } from '@/protocol/common';
import { Box, type Color, Wrap } from '@/toolkit';
import { chatTextStyle } from '../message/bubble';
import { AnswerWidget } from './answer_base';
import { type OptionLook, optionLook } from './option_look';
import { AnsweredStatus, OptionModel } from './option_models';
import { Outlined } from './outlined';

const PAIR_COLORS: readonly Color[] = [0xff198cff, 0xff33ddff, 0xff199fff, 0xff4dc3ff];
const RESULT_ANIMATION_MS = 500;

export class AnswerDispelOptionModel extends OptionModel {
  /** The slot of the tile's pair while it is picked; it decides the colour. */
  selectedIndex?: number;

  constructor(
    index: number,
    readonly content: string,
    /** A stem, in the left column. */
    readonly isQuestion: boolean,
  ) {
    super(index);
  }
}

type Tile = AnswerDispelOptionModel;

/**
 * Stems on the left, options on the right. A pair is started on either side and must be finished on the other before
 * anything else can be tapped; tapping a finished pair takes it back. The page judges all pairs with `answer`.
 */
export class AnswerDispelWidget extends AnswerWidget {
  /** Called when the last tile has been paired. */
  enableCallback?: () => void;
  /** Called whenever a pair is taken back. */
  disableCallback?: () => void;

  /** Both are empty if the exercise's lists differ in length. */
  readonly questions: readonly Tile[] = [];
  readonly options: readonly Tile[] = [];
  /** The first tile of a half-made pair. */
  private _open?: Tile;

  constructor(activity: ExerciseActivity) {
    super(activity);
    const { stems, options, answer } = activity.exercise.matchVocabulary;
    if (stems.length !== options.length || stems.length !== answer.length) return;
    this.questions = stems.map((stem, index) => new AnswerDispelOptionModel(index, stem, true));
    this.options = options.map(({ text }, index) => new AnswerDispelOptionModel(index, text, false));
  }

  /** In reading order. */
  protected get models(): Tile[] {
    return this.questions.flatMap((question, index) => [question, this.options[index]!]);
  }

  private get _isComplete(): boolean {
    return this.questions.length > 0 && this.models.every((tile) => tile.status === AnsweredStatus.selected);
  }

  select(tile: Tile): void {
    if (tile.status === AnsweredStatus.unselected) this._pick(tile);
    else if (tile.status === AnsweredStatus.selected && !this._open) this._takeBack(tile);
  }

  /** Judges a complete pairing and calls back at once; `userAnswer` holds each stem's option index. */
  answer(callback: (delayMs: number, isRight: boolean, userAnswer: number[]) => void): void {
    if (!this._isComplete) return;
    const { answer } = this.activity.exercise.matchVocabulary;
    const userAnswer = this.questions.map((question) => {
      const option = this._partnerOf(question);
      const status = answer[question.index] === option.index ? AnsweredStatus.correct : AnsweredStatus.wrong;
      for (const tile of [question, option]) tile.mark(status, { animated: true });
      return option.index;
    });
    const isRight = this.questions.every(({ status }) => status === AnsweredStatus.correct);
    this.answered = true;
    this.redraw();
    this.playerAnswer(isRight);
    callback(RESULT_ANIMATION_MS, isRight, userAnswer);
  }

  override reset(): void {
    this._open = undefined;
    for (const tile of this.models) tile.selectedIndex = undefined;
    super.reset();
  }

  private _pick(tile: Tile): void {
    const first = this._open;
    tile.selectedIndex = first?.selectedIndex ?? this._lowestFreeSlot();
    tile.mark(AnsweredStatus.selected, { animated: true });
    this._open = first ? undefined : tile;
    const startingSide = (first ?? tile).isQuestion ? this.questions : this.options;
    for (const other of startingSide) {
      if (other.selectedIndex === undefined) other.mark(first ? AnsweredStatus.unselected : AnsweredStatus.disabled);
    }
    this.redraw();
    if (this._isComplete) this.enableCallback?.();
  }

  private _takeBack(tile: Tile): void {
    for (const member of [tile, this._partnerOf(tile)]) {
      member.mark(AnsweredStatus.unselected);
      member.selectedIndex = undefined;
    }
    this.redraw();
    this.disableCallback?.();
  }

  private _lowestFreeSlot(): number {
    let slot = 0;
    while (this.questions.some(({ selectedIndex }) => selectedIndex === slot)) slot++;
    return slot;
  }

  private _partnerOf({ isQuestion, selectedIndex }: Tile): Tile {
    return (isQuestion ? this.options : this.questions).find((tile) => tile.selectedIndex === selectedIndex)!;
  }

  build() {
    return (
      <Wrap spacing={16} runSpacing={12}>
        {this.models.map((tile) => (
          <DispelTile key={`${tile.isQuestion}-${tile.index}`} tile={tile} onTap={() => this.select(tile)} />
        ))}
      </Wrap>
    );
  }
}

function DispelTile({ tile, onTap }: { tile: Tile; onTap(): void }) {
  const { status, content, selectedIndex = 0 } = tile;
  const pairColor = PAIR_COLORS[selectedIndex % PAIR_COLORS.length]!;
  const isPicked = status === AnsweredStatus.selected;
  const isWrong = status === AnsweredStatus.wrong;
  const look: OptionLook = isPicked ? { background: pairColor, text: Palette.white } : optionLook(status);
  const width = (UIUtil.getScreenSizeWidth() - 48) / 2;
  const box = (
    <Box width={width} height={82} padding={12} color={look.background} alignment="center">
      <LanguageText
        text={content}
        style={chatTextStyle.copyWith({ color: look.text })}
        textAlign="center"
        maxLines={2}
        overflow="ellipsis"
      />
    </Box>
  );
  // Only the wrong tint is translucent enough to show the pair's colour fading out behind it.
  const framed = (
    <Outlined radius={12} border={look.border}>
      {isWrong ? answerColorAnimator({ from: pairColor, to: look.background, widget: box }) : box}
    </Outlined>
  );
  return <VTGestureDetector onTap={onTap}>{isPicked ? answerScaleAnimator(framed) : framed}</VTGestureDetector>;
}
