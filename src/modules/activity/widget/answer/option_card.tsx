import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { answerColorAnimator, answerOpacityAnimator } from '@/infra/widget/animation/answer_animators';
import { VTImage } from '@/infra/widget/image/vt_image';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { type BorderSide, Box, Expanded, Row, Stack, Text, type TextStyle } from '@/toolkit';
import { withResultAnimation } from './answer_base';
import { optionLook } from './option_look';
import { AnsweredStatus, type ChoiceOptionModel } from './option_models';
import { Outlined } from './outlined';

export interface OptionCardProps {
  model: ChoiceOptionModel;
  letterStyle: TextStyle;
  /** Used while the status has no border of its own. */
  border?: BorderSide;
  /** A positioned layer between the background and the content. */
  underlay?: ReactNode;
  onTap(): void;
  children: ReactNode;
}

/** The card of a text or audio option: its letter or verdict on the left, then its content. */
export function OptionCard({ model, letterStyle, border, underlay, onTap, children }: OptionCardProps) {
  const look = optionLook(model.status);
  const content = (
    <Stack>
      {underlay}
      <Row>
        <Box width={40} height={56} padding={{ left: 16 }} alignment="centerLeft">
          <LetterOrVerdict
            letter={<Text style={letterStyle}>{model.letter}</Text>}
            status={model.status}
            animated={model.animated}
          />
        </Box>
        <Expanded>{children}</Expanded>
      </Row>
    </Stack>
  );
  const card = (
    <Outlined radius={12} border={look.border ?? border}>
      {model.animated ? (
        answerColorAnimator({ from: Palette.background, to: look.background, widget: content })
      ) : (
        <Box color={look.background}>{content}</Box>
      )}
    </Outlined>
  );
  return <VTGestureDetector onTap={onTap}>{withResultAnimation(model, card)}</VTGestureDetector>;
}

interface LetterOrVerdictProps {
  letter: ReactNode;
  status: AnsweredStatus;
  /** Cross-fades from the letter to the verdict. */
  animated: boolean;
}

/** An option's letter, replaced by a tick or a cross once the option is judged. */
export function LetterOrVerdict({ letter, status, animated }: LetterOrVerdictProps) {
  if (status === AnsweredStatus.unselected) return letter;
  const isRight = status === AnsweredStatus.correct;
  const icon = <VTImage.asset url={`assets/images/message/message_answer_${isRight}.png`} width={16} height={16} />;
  if (!animated) return icon;
  return (
    <Stack alignment="centerLeft">
      {answerOpacityAnimator({ from: 0, to: 1, widget: icon })}
      {answerOpacityAnimator({ from: 1, to: 0, widget: letter })}
    </Stack>
  );
}
