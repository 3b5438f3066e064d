/** One step of a lesson: its dot on the timeline and its card. */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { twoDigits } from '@/infra/util/string_util';
import { VTImage } from '@/infra/widget/image/vt_image';
import { LanguageText } from '@/infra/widget/text/language_text';
import { regular, semibold } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { debugPrint } from '@/platform';
import { Box, Column, Expanded, Padding, Picture, Positioned, Row, SizedBox, Stack, Text } from '@/toolkit';
import { type LessonDetailCardModel, LessonDetailCardStatus } from './lesson_detail_model';

const titleStyle = semibold(16);
const durationStyle = regular(12, Palette.text);
const descriptionStyle = regular(14, Palette.textSecondary);
const SHADOW = { color: Palette.shadow, y: 3, blur: 12 };

interface Look {
  dot: string;
  mark?: ReactNode;
}

const LOCKED: Look = {
  dot: 'assets/images/lesson/ic_lesson_locked.png',
  mark: <Text style={regular(12, Palette.textHint)}>未解锁</Text>,
};

const LOOKS: Record<LessonDetailCardStatus, Look> = {
  [LessonDetailCardStatus.completed]: {
    dot: 'assets/images/lesson/ic_lesson_complete.png',
    mark: <Picture src="assets/images/lesson/lesson_detail_done.png" width={48} height={48} label="已完成" />,
  },
  [LessonDetailCardStatus.studying]: {
    dot: 'assets/images/lesson/ic_lesson_studying.png',
    mark: <Text style={regular(12, Palette.green)}>进行中</Text>,
  },
  [LessonDetailCardStatus.uncompleted]: {
    dot: 'assets/images/lesson/ic_lesson_uncompleted.png',
    mark: <Text style={regular(12, Palette.green)}>尚未开始</Text>,
  },
  [LessonDetailCardStatus.locked]: { dot: LOCKED.dot },
};

export function LessonDetailCard({ model }: { model: LessonDetailCardModel }) {
  const { dot, mark } = model.isLocked ? LOCKED : LOOKS[model.status];
  if (model.content.length === 0) debugPrint('接口数据出错');
  return (
    <VTGestureDetector behavior="opaque" onTap={model.onTap}>
      <Stack>
        <Positioned left={16} top={0} bottom={0}>
          <Timeline model={model} dot={dot} />
        </Positioned>
        <Box
          margin={{ left: 48, right: 16, bottom: 16 }}
          padding={{ left: 16, vertical: 16, right: 12 }}
          color={Palette.white}
          radius={16}
          shadow={SHADOW}
        >
          <Column mainSize="min" cross="stretch" gap={28}>
            <Heading model={model} mark={mark} />
            <LanguageText text={model.content[0]} style={descriptionStyle} />
          </Column>
        </Box>
      </Stack>
    </VTGestureDetector>
  );
}

function Timeline({
  model: { index, cardNum, lastCompletedIndex },
  dot,
}: {
  model: LessonDetailCardModel;
  dot: string;
}) {
  const colorOfLineTo = (card: number) => {
    if (card === 0 || card === cardNum) return Palette.transparent;
    return card > lastCompletedIndex ? Palette.divider : Palette.green;
  };
  return (
    <Column gap={8}>
      <Box width={1} height={24} color={colorOfLineTo(index)} />
      <Picture src={dot} width={16} height={16} />
      <Expanded>
        <Box width={1} color={colorOfLineTo(index + 1)} />
      </Expanded>
    </Column>
  );
}

function Heading({ model, mark }: { model: LessonDetailCardModel; mark: ReactNode }) {
  const { index, title, predictCostSec, iconImageUrl } = model;
  return (
    <Row>
      <VTImage url={iconImageUrl} width={48} height={48} fit="fill" />
      <Expanded>
        <Padding padding={{ left: 12, right: 5 }}>
          <Column mainSize="min" cross="start" gap={2}>
            <Text style={titleStyle} maxLines={1} overflow="ellipsis">
              {`${twoDigits(index + 1)}.${title}`}
            </Text>
            {predictCostSec !== undefined && (
              <Text style={durationStyle} maxLines={1} overflow="ellipsis">
                {`预计时长${Math.max(1, Math.ceil(predictCostSec / 60))}分钟`}
              </Text>
            )}
          </Column>
        </Padding>
      </Expanded>
      {mark}
      <SizedBox width={4} />
      <Picture src="assets/images/mine/mine_arrow.png" width={16} height={16} />
    </Row>
  );
}
