/** The praise for a right answer: a coloured bubble with a celebration and, from two in a row, the streak counter. */
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { AnswerSeveralCorrectAnimation } from '@/infra/widget/animation/several_correct_animation';
import { VTImage } from '@/infra/widget/image/vt_image';
import { semibold } from '@/infra/widget/text/text_styles';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import {
  type Color,
  FittedBox,
  IgnorePointer,
  NamedAnimation,
  Padding,
  Positioned,
  Row,
  Stack,
  State,
  Text,
  view,
} from '@/toolkit';
import { Bubble, edgeOf, MessageSide } from './bubble';
import { celebrationFor, celebrationPath } from './celebration';
import type { PraiseMessage } from './message_model';

const CELEBRATION_SIZE = 130;
const BUBBLE_HEIGHT = 56;
/** Keeps the celebration's frames from laying out the chat around it. */
const ISOLATED = { width: CELEBRATION_SIZE, height: CELEBRATION_SIZE, contain: 'strict' };

const textStyle = semibold(16, Palette.white);
const countStyle = new VTTextStyle({
  color: 0xffff5728,
  fontSize: 24,
  font: TextFont.AvenirNextBold,
  nullHeight: true,
});

function streakOf({ count = 1 }: PraiseMessage): number {
  return Math.max(1, count);
}

function praiseText(model: PraiseMessage): string {
  const { customText, score } = model;
  const count = streakOf(model);
  if (customText) return customText;
  if (count === 1) return score ? `Great! ${score} 分` : 'Great! 加油冲击连对';
  const prefix = score ? `${score} 分，` : '';
  if (count <= 5) return `${prefix}这也难不倒你`;
  return prefix + (count <= 10 ? '你太厉害了' : '没人能超越你');
}

function praiseColor(count: number): Color {
  if (count <= 2) return 0xff02e586;
  return count <= 4 ? Palette.amber : 0xffff852e;
}

class PraiseCellState extends State<{ model: PraiseMessage }> {
  private _celebration = 1;
  private _popsIn = false;

  override initState() {
    const { model } = this.widget;
    this._celebration = model.animationIndex ??= celebrationFor(streakOf(model));
    this._popsIn = model.played === true;
    model.played = false;
  }

  build() {
    const { model } = this.widget;
    const count = streakOf(model);
    const hasCounter = !model.isOralQuestion && count > 1;
    const text = (
      <Text style={textStyle} maxLines={1}>
        {praiseText(model)}
      </Text>
    );
    return (
      <MessageSide model={model}>
        <Row mainSize="min">
          <Stack>
            <Bubble
              color={praiseColor(count)}
              padding={{ left: 16, vertical: 16, right: 48 }}
              maxWidth={UIUtil.getScreenSizeWidth() - edgeOf(model) - (hasCounter ? 130 : 16)}
            >
              {/* Only these can be too long for a narrow screen, and measuring lays out the chat once more. */}
              {model.score || model.customText ? (
                <FittedBox fit="scaleDown" alignment="centerLeft">
                  {text}
                </FittedBox>
              ) : (
                text
              )}
            </Bubble>
            <Positioned
              right={-CELEBRATION_SIZE / 2}
              top={(BUBBLE_HEIGHT - CELEBRATION_SIZE) / 2}
              width={CELEBRATION_SIZE}
              height={CELEBRATION_SIZE}
            >
              <IgnorePointer>
                <div className="tk-one" style={ISOLATED}>
                  <NamedAnimation path={celebrationPath(this._celebration)} repeat={false} />
                </div>
              </IgnorePointer>
            </Positioned>
          </Stack>
          {hasCounter && this._counter(count)}
        </Row>
      </MessageSide>
    );
  }

  private _counter(count: number) {
    const counter = (
      <Padding padding={{ left: 49 }}>
        <Row mainSize="min" gap={6}>
          <VTImage.asset url="assets/images/message/message_several_correct_x.png" width={11} height={11} />
          <Padding padding={{ top: 2 }}>
            <Text style={countStyle}>{count}</Text>
          </Padding>
        </Row>
      </Padding>
    );
    return this._popsIn ? <AnswerSeveralCorrectAnimation>{counter}</AnswerSeveralCorrectAnimation> : counter;
  }
}

export const PraiseCell = view(PraiseCellState);
