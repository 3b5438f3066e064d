import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import {
  answerColorAnimator,
  answerScaleAnimator,
  answerVibrationAnimator,
} from '@/infra/widget/animation/answer_animators';
import { VTImage } from '@/infra/widget/image/vt_image';
import { LanguageText } from '@/infra/widget/text/language_text';
import { regular } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import type { ExerciseOptionV2, UserAvatar } from '@/protocol/common';
import { Box, Expanded, Padding, Positioned, PositionedFill, Row, SizedBox, Stack, Text, withOpacity } from '@/toolkit';
import { LetterOrVerdict } from '../../widget/answer/option_card';
import { AnsweredStatus } from '../../widget/answer/option_models';

interface Props {
  letter: string;
  option: ExerciseOptionV2;
  status: AnsweredStatus;
  /** The learner chose this option; its answer animations play when this turns true. */
  animated: boolean;
  /** Shows who else chose the option, in place of a tick. */
  isPoll: boolean;
  onTap(): void;
}

const RADIUS = 12;
const AVATAR_SIZE = 20;
const AVATAR_STEP = 14;

const look = (background: number, color: number) => ({
  background,
  style: regular(16, color),
});
const PLAIN = look(Palette.white, Palette.text);
const CORRECT = look(Palette.green, Palette.white);
const WRONG = look(withOpacity(Palette.red, 0.06), Palette.red);
const bannerStyle = regular(10, Palette.white);

/** One option of a choice question inside a video. */
export function VideoOptionRow({ letter, option, status, animated, isPoll, onTap }: Props) {
  const isCorrect = status === AnsweredStatus.correct;
  const isWrong = status === AnsweredStatus.wrong;
  const { background, style } = isCorrect ? CORRECT : isWrong ? WRONG : PLAIN;

  const label = <LanguageText text={letter} style={style} />;
  const mark = isPoll ? label : <LetterOrVerdict letter={label} status={status} animated={animated} />;
  const content = (
    <Row>
      <Box width={40} height={56} padding={{ left: 16 }} alignment="centerLeft">
        {mark}
      </Box>
      <Expanded>
        <Padding padding={{ vertical: 16, right: 16 }}>
          <LanguageText text={option.text} style={style} />
        </Padding>
      </Expanded>
    </Row>
  );

  let row: ReactNode = (
    <Box color={Palette.white} radius={RADIUS} clip>
      <Stack>
        {animated ? (
          answerColorAnimator({ from: Palette.background, to: background, widget: content })
        ) : (
          <Box color={background}>{content}</Box>
        )}
        <PositionedFill>
          {isWrong && <Box radius={RADIUS} border={{ color: Palette.red }} />}
          {isCorrect && isPoll && <ShareBanner option={option} />}
        </PositionedFill>
      </Stack>
    </Box>
  );
  if (animated) row = isCorrect ? answerScaleAnimator(row) : answerVibrationAnimator(row);
  return (
    <VTGestureDetector behavior="opaque" onTap={onTap}>
      {row}
    </VTGestureDetector>
  );
}

function ShareBanner({ option: { selectedPercent, selectedUsers } }: { option: ExerciseOptionV2 }) {
  const gradient = { colors: [withOpacity(Palette.green, 0), Palette.green], stops: [0, 1 / 3] };
  return (
    <Box gradient={gradient} padding={{ right: 16 }} alignment="centerRight">
      <Row mainSize="min">
        <Text style={bannerStyle}>{`${selectedPercent}%的同学和你一样哦！`}</Text>
        {selectedUsers.length > 0 && <AvatarStrip users={selectedUsers} />}
      </Row>
    </Box>
  );
}

function AvatarStrip({ users }: { users: readonly UserAvatar[] }) {
  const avatars = users.map(({ avatarUri }, index) => ({ url: avatarUri, left: AVATAR_STEP * index }));
  return (
    <Box color={Palette.white} radius={12} padding={2}>
      <SizedBox width={AVATAR_STEP * (users.length - 1) + AVATAR_SIZE} height={AVATAR_SIZE}>
        <Stack>
          {avatars.map(({ url, left }) => (
            <Positioned key={left} left={left} top={0} width={AVATAR_SIZE} height={AVATAR_SIZE}>
              <Box shape="circle" border={{ color: Palette.background, width: 0.5 }} clip>
                <VTImage url={url} width={AVATAR_SIZE} height={AVATAR_SIZE} />
              </Box>
            </Positioned>
          ))}
        </Stack>
      </SizedBox>
    </Box>
  );
}
