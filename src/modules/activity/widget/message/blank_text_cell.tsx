/** The stem of a fill-in exercise, with a box for each blank that shows the tile in it and, once judged, its result. */
import { swiftCurve } from '@/constants/movements';
import { Palette } from '@/constants/palette';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { AnimatedBox, Padding, Text, Wrap } from '@/toolkit';
import { type OptionLook, optionLook } from '../answer/option_look';
import { AnsweredStatus, isBlankRight } from '../answer/option_models';
import { Outlined } from '../answer/outlined';
import { chatEnglishStyle, MessageBubble } from './bubble';
import type { BlankTextMessage } from './message_model';

const UNJUDGED: OptionLook = { background: Palette.white, text: Palette.text };

export function BlankTextCell({ model }: { model: BlankTextMessage }) {
  let blanks = 0;
  return (
    <MessageBubble model={model}>
      <Wrap spacing={8} cross="center">
        {model.chunks.map((chunk, index) => {
          const key = `chunk-${index}`;
          if (chunk.isBlank) return <Blank key={key} model={model} blank={blanks++} />;
          return (
            <Text key={key} style={chatEnglishStyle}>
              {chunk.text}
            </Text>
          );
        })}
      </Wrap>
    </MessageBubble>
  );
}

function Blank({ model, blank }: { model: BlankTextMessage; blank: number }) {
  const { filledOptions, options, answer, callback } = model;
  const tile = filledOptions[blank];
  const look = answer
    ? optionLook(isBlankRight({ options, answer }, blank, tile) ? AnsweredStatus.correct : AnsweredStatus.wrong)
    : UNJUDGED;
  return (
    <Padding padding={{ vertical: 4 }}>
      <VTGestureDetector onTap={tile && !answer ? () => callback?.(blank, tile) : undefined}>
        <Outlined radius={8} border={look.border}>
          <AnimatedBox duration={60} curve={swiftCurve} color={look.background} minWidth={40} padding={8}>
            <Text style={chatEnglishStyle.copyWith({ color: look.text })} textAlign="center">
              {tile?.content}
            </Text>
          </AnimatedBox>
        </Outlined>
      </VTGestureDetector>
    </Padding>
  );
}
