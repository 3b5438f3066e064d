/** The options of the single-choice questions. They judge like the lesson's, but allow one try and look different. */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { answerColorAnimator, answerOpacityAnimator } from '@/infra/widget/animation/answer_animators';
import { VTImage } from '@/infra/widget/image/vt_image';
import { LanguageText } from '@/infra/widget/text/language_text';
import { latin, medium } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import {
  type AnswerAudioOptionModel,
  AnswerAudioSelectionWidget,
  AnsweredStatus,
  ChoiceAnswerWidget,
  ChoiceOptionModel,
  OptionColumn,
  Outlined,
  Speaker,
  withResultAnimation,
} from '@/modules/activity/answer_views';
import type { ExerciseActivity, ExerciseOptionV2 } from '@/protocol/common';
import { type BorderSide, Box, Expanded, Opacity, Padding, Row, Stack, Text, Wrap } from '@/toolkit';
import { ExamColors, SIDE_MARGIN } from '../exam_look';
import type { ExamAnswerWidget } from './answer_area';

/**
 * No style sets a row to this height. It is what 16 of padding above and below leaves around 24 of
 * content, such as the audio icon. aboveChosenRow multiplies by it, so the padding in OptionRow
 * and this number have to change together.
 */
const ROW_HEIGHT = 56;
/**
 * Used by the picture grid for both directions and, through tileSide, for the tile size, and by
 * aboveChosenRow as the space between two rows.
 */
const GAP = 12;
/**
 * Counted from the verdict on a wrong option. AudioChoiceState adds 1000 to the 1060 that judge
 * returns and submits with 2060, so the right option appears 60 ms before that time is over.
 */
const AUDIO_REVEAL_DELAY_MS = 2000;
const AUDIO_WRONG_DELAY_MS = 1060;

/**
 * ChoiceContent extends this, so a question's view can hand its whole content to a selection.
 */
export interface SingleChoice {
  options: readonly ExerciseOptionV2[];
  answerIndex: number;
}

/**
 * True for a right and a wrong option alike, whether it was chosen or revealed. The rows and tiles
 * use it to switch to the white look.
 */
const isMarked = ({ status }: ChoiceOptionModel) => status !== AnsweredStatus.unselected;

/**
 * Two statuses are tested by name; whatever else an option may have takes the wrong colour.
 */
function colorOf({ status }: ChoiceOptionModel) {
  if (status === AnsweredStatus.unselected) return ExamColors.option;
  return status === AnsweredStatus.correct ? ExamColors.right : ExamColors.wrong;
}

/** Only the chosen option is animated; one that is revealed later is not. */
const chosenOf = (options: readonly ChoiceOptionModel[]) => options.find(({ animated }) => animated);

/**
 * Puts the banner's right edge SIDE_MARGIN short of the screen's right edge. Each row adds 56 + 12
 * = 68 to the bottom, so the option with index 2 gives 2 * 68 - 2 = 134 and the first gives -2.
 * Returns undefined as long as no option is animated.
 */
function aboveChosenRow(options: readonly ChoiceOptionModel[], bannerWidth: number, screenWidth: number) {
  const chosen = chosenOf(options);
  return chosen && { left: screenWidth - SIDE_MARGIN - bannerWidth, bottom: chosen.index * (ROW_HEIGHT + GAP) - 2 };
}

/** A choice that is answered by the tap itself. The right option is never revealed. */
abstract class TapSelection extends ChoiceAnswerWidget<ChoiceOptionModel> {
  /**
   * Made once and kept for the life of the selection. build, select and bannerPlace work on these
   * same models, so a verdict stored in one shows in the next build.
   */
  readonly options: readonly ChoiceOptionModel[];

  /** @param _answerCallback gets the time that the result animation takes */
  constructor(
    activity: ExerciseActivity,
    { options, answerIndex }: SingleChoice,
    private readonly _answerCallback: (delayMs: number, isRight: boolean, indexes: number[]) => void,
  ) {
    super(activity);
    // The place in the list becomes the model's index. It serves as the React key, as the index
    // reported in the answer and as the position from which the banner is placed, so the options
    // must be drawn in this order.
    this.options = options.map((option, index) => new ChoiceOptionModel(index, option, answerIndex));
  }

  override get isLastAnswer(): boolean {
    return false;
  }

  protected select(model: ChoiceOptionModel): void {
    // Taps after the verdict are dropped here, so the callback is not called twice for one
    // question. judge runs while the arguments are evaluated, which means that the verdict is set
    // before the callback starts, and its result becomes delayMs.
    if (!this.answered) this._answerCallback(this.judge(model), model.isAnswer, [model.index]);
  }
}

/**
 * Adds only the look and the banner's place; the tap, the verdict and the callback come from
 * TapSelection.
 */
export class TextSelection extends TapSelection implements ExamAnswerWidget {
  bannerPlace(bannerWidth: number, screenWidth: number) {
    return aboveChosenRow(this.options, bannerWidth, screenWidth);
  }

  build() {
    return <OptionColumn>{this.options.map((model) => this._item(model))}</OptionColumn>;
  }

  private _item(model: ChoiceOptionModel) {
    // The row turns to a strong colour with the verdict, so the letter and the text turn white
    // together.
    const color = isMarked(model) ? Palette.white : Palette.text;
    return (
      <OptionRow key={model.index} model={model} letterColor={color} onTap={() => this.select(model)}>
        <LanguageText text={model.option.text} style={medium(16, color)} />
      </OptionRow>
    );
  }
}

/**
 * Half of the width between the margins, less the gap. With 327 between the margins it is (327 -
 * 12) / 2 = 157.5, rounded down to 157. Rounding up would make two tiles and the gap wider than
 * the line, and Wrap would put one tile in a row. The screen is measured at each call.
 */
const tileSide = () => Math.floor((UIUtil.getScreenSizeWidth() - 2 * SIDE_MARGIN - GAP) / 2);

export class PictureSelection extends TapSelection implements ExamAnswerWidget {
  bannerPlace(bannerWidth: number) {
    const index = chosenOf(this.options)?.index;
    // Compared with undefined, because 0 is the index of the first picture.
    if (index === undefined) return undefined;
    const step = tileSide() + GAP;
    // The remainder gives the column and the quotient gives the row; the last term centres the
    // banner on its tile. For index 3 and a side of 157, step is 169: left is SIDE_MARGIN + 169 +
    // (157 - bannerWidth) / 2 and bottom is 169 + 8 = 177.
    const left = SIDE_MARGIN + (index % 2) * step + (tileSide() - bannerWidth) / 2;
    return { left, bottom: Math.floor(index / 2) * step + 8 };
  }

  build() {
    return (
      <Wrap spacing={GAP} runSpacing={GAP}>
        {this.options.map((model) => this._item(model))}
      </Wrap>
    );
  }

  private _item(model: ChoiceOptionModel) {
    const size = { width: tileSide(), height: tileSide() };
    // Created for each tile, but put on screen only for a marked one. The boolean is part of the
    // asset's name, so the two files have to end in _true and _false.
    const verdict = (
      <Stack alignment="center">
        <Opacity opacity={0.9}>
          <Box {...size} color={colorOf(model)} />
        </Opacity>
        <VTImage.asset url={`assets/images/exam/exam_picture_${model.isAnswer}.png`} width={40} height={40} />
      </Stack>
    );
    const tile = (
      <Outlined radius={12} border={{ color: Palette.divider, width: 0.5 }}>
        <Stack>
          <VTImage url={model.option.image.url} {...size} fit="cover" />
          {isMarked(model) && answerOpacityAnimator({ from: 0, to: 1, widget: verdict })}
        </Stack>
      </Outlined>
    );
    return (
      <VTGestureDetector key={model.index} semanticsLabel={`选项 ${model.letter}`} onTap={() => this.select(model)}>
        {withResultAnimation(model, tile)}
      </VTGestureDetector>
    );
  }
}

/**
 * Takes no callback, unlike TapSelection. A tap only goes to the inherited select; the answer is
 * given when the owner calls answer, as AudioChoiceState does on confirmation or when the time is
 * up.
 */
export class AudioSelection extends AnswerAudioSelectionWidget implements ExamAnswerWidget {
  override get isLastAnswer(): boolean {
    return false;
  }

  bannerPlace(bannerWidth: number, screenWidth: number) {
    return aboveChosenRow(this.options, bannerWidth, screenWidth);
  }

  /**
   * A right choice keeps the time of the inherited judge. For a wrong one that time is replaced by
   * 1060, and the right option is revealed later by a timer of the view state; without a view
   * state there is no reveal.
   */
  protected override judge(chosen: AnswerAudioOptionModel): number {
    const delayMs = super.judge(chosen);
    if (chosen.isAnswer) return delayMs;
    this.viewState?.after(AUDIO_REVEAL_DELAY_MS, () => this.revealAnswer());
    return AUDIO_WRONG_DELAY_MS;
  }

  protected override buildOption(model: AnswerAudioOptionModel, progress: ReactNode) {
    // Once marked, the row also swaps its speaker for a fixed white icon, which stays readable on
    // the verdict's colour.
    const color = isMarked(model) ? Palette.white : ExamColors.grey;
    return (
      <OptionRow
        key={model.index}
        model={model}
        letterColor={color}
        border={progress ? { color: Palette.green } : undefined}
        underlay={progress}
        onTap={() => this.select(model)}
      >
        <Row gap={8}>
          {isMarked(model) ? (
            <VTImage.asset url="assets/images/audio/hornplay_white.png" width={24} height={24} />
          ) : (
            <Speaker model={model} />
          )}
          <Text style={latin(16, color)}>{`${model.second}″`}</Text>
        </Row>
      </OptionRow>
    );
  }
}

interface OptionRowProps {
  model: ChoiceOptionModel;
  letterColor: number;
  border?: BorderSide;
  /** A positioned layer between the background and the content. */
  underlay?: ReactNode;
  onTap(): void;
  children: ReactNode;
}

/**
 * The row shared by the text and audio options. The underlay comes first in the stack, so the
 * letter and the content are painted over it, while the colour of the bar lies behind both.
 */
function OptionRow({ model, letterColor, border, underlay, onTap, children }: OptionRowProps) {
  const content = (
    <Stack>
      {underlay}
      <Padding padding={16}>
        <Row cross="start" gap={12}>
          <Text style={latin(16, letterColor)}>{`${model.letter}.`}</Text>
          <Expanded>{children}</Expanded>
        </Row>
      </Padding>
    </Stack>
  );
  // The chosen row fades from the page background to its verdict. The other rows get their colour
  // directly, so a revealed answer appears without a fade.
  const bar = (
    <Outlined radius={12} border={border}>
      {model.animated ? (
        answerColorAnimator({ from: Palette.background, to: colorOf(model), widget: content })
      ) : (
        <Box color={colorOf(model)}>{content}</Box>
      )}
    </Outlined>
  );
  return <VTGestureDetector onTap={onTap}>{withResultAnimation(model, bar)}</VTGestureDetector>;
}
