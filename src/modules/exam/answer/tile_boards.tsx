/** The tiles of the fill and match questions: the lesson's rules in the test's look. */

import { swiftCurve } from '@/constants/movements';
import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { answerScaleAnimator } from '@/infra/widget/animation/answer_animators';
import { LanguageText } from '@/infra/widget/text/language_text';
import { latin, medium } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import {
  AnswerCharacterSelectionWidget,
  type AnswerDispelOptionModel,
  AnswerDispelWidget,
  AnsweredStatus,
  type ExerciseCharacterOptionModel,
} from '@/modules/activity/answer_views';
import { AnimatedBox, Box, type Color, mixColors, Text, TransitionBuilder, Wrap, withOpacity } from '@/toolkit';
import { ExamColors, SIDE_MARGIN } from '../exam_look';
import { centredAbove, type ExamAnswerWidget } from './answer_area';

/**
 * Spaces the matching tiles and is also subtracted in MatchingTile's width, so that two tiles and
 * one gap fill a line.
 */
const GAP = 12;
/**
 * The time of a colour change on both boards.
 */
const CHANGE_MS = 60;
const PLACED_TILE = 0xff444b6a;
/**
 * Picked by the order of selection. The list is reused from its start when there are more
 * selections than colours.
 */
const PAIR_COLORS: readonly Color[] = [0xff198cff, 0xff199fff, 0xff4dc3ff, 0xff33ddff];

/**
 * Replaces only the tile's look; which tile is placed where is decided by the inherited widget,
 * whose status is read here.
 */
export class CharacterBoard extends AnswerCharacterSelectionWidget implements ExamAnswerWidget {
  readonly bannerPlace = centredAbove;

  protected override buildTile(model: ExerciseCharacterOptionModel) {
    // Turned into a number so that TransitionBuilder can run between the two looks. Background and
    // text are mixed with the same share: at 0 the tile has the option colour and dark text, at 1
    // PLACED_TILE and white. Any status but selected counts as 0.
    const placed = model.status === AnsweredStatus.selected ? 1 : 0;
    return (
      <TransitionBuilder value={placed} duration={CHANGE_MS} curve={swiftCurve}>
        {(share: number) => (
          <Box
            minWidth={56}
            padding={{ horizontal: 20, vertical: 12 }}
            radius={12}
            color={mixColors(ExamColors.option, PLACED_TILE, share)}
          >
            <Text style={latin(18, mixColors(Palette.text, Palette.white, share))} textAlign="center">
              {model.content}
            </Text>
          </Box>
        )}
      </TransitionBuilder>
    );
  }
}

/**
 * Draws the questions and answers from one list, in the order of models. Wrap breaks it into lines
 * of two, so neighbours in the list stand side by side.
 */
export class MatchingBoard extends AnswerDispelWidget implements ExamAnswerWidget {
  readonly bannerPlace = centredAbove;

  override build() {
    return (
      <Wrap spacing={GAP} runSpacing={GAP}>
        {this.models.map((tile) => (
          <VTGestureDetector key={`${tile.isQuestion}-${tile.index}`} onTap={() => this.select(tile)}>
            <MatchingTile tile={tile} />
          </VTGestureDetector>
        ))}
      </Wrap>
    );
  }
}

/**
 * Gives both colours together, so that text and background can't get out of step. A selected tile
 * takes its colour by the remainder: selectedIndex 5 gives 5 % 4 = 1, the second colour. A missing
 * selectedIndex counts as 0.
 */
function colorsOf({ status, selectedIndex = 0 }: AnswerDispelOptionModel): [background: Color, text: Color] {
  switch (status) {
    case AnsweredStatus.unselected:
      return [Palette.background, Palette.text];
    case AnsweredStatus.disabled:
      return [Palette.background, withOpacity(Palette.text, 0.2)];
    case AnsweredStatus.selected:
      return [PAIR_COLORS[selectedIndex % PAIR_COLORS.length]!, Palette.white];
    case AnsweredStatus.correct:
      return [Palette.green, Palette.white];
    case AnsweredStatus.wrong:
      return [Palette.red, Palette.white];
  }
}

function MatchingTile({ tile }: { tile: AnswerDispelOptionModel }) {
  const [color, textColor] = colorsOf(tile);
  // Rounded down, since a fraction too much would push the second tile to the next line. With 327
  // between the margins, a tile is 157 wide.
  const width = Math.floor((UIUtil.getScreenSizeWidth() - 2 * SIDE_MARGIN - GAP) / 2);
  // The width is fixed and the height depends only on the screen, lower below 700. Long content
  // therefore doesn't stretch a tile: it is cut with an ellipsis after two lines.
  const box = (
    <AnimatedBox
      duration={CHANGE_MS}
      width={width}
      height={UIUtil.getScreenSizeHeight() < 700 ? 60 : 76}
      padding={{ horizontal: 12 }}
      radius={12}
      color={color}
      alignment="center"
    >
      <LanguageText
        text={tile.content}
        style={medium(16, textColor)}
        textAlign="center"
        maxLines={2}
        overflow="ellipsis"
      />
    </AnimatedBox>
  );
  // The bounce stays in the tree after the verdict, so that the box keeps its state and fades to the new colour.
  return tile.selectedIndex === undefined ? box : answerScaleAnimator(box);
}
