/** The card that offers to skip lessons which the learner already masters. */
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { askServer } from '@/infra/util/ask_server';
import { waitingTap } from '@/infra/util/timing/waiting_tap';
import { UIUtil } from '@/infra/util/ui_util';
import { confirm } from '@/infra/widget/dialog/confirm';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { tabBarHeight } from '@/modules/home/tab_bar_height';
import { type LessonSummary, ReqOfAckSkipLesson, type SkipLessonCard } from '@/protocol/common';
import {
  Box,
  type BuildContext,
  type Color,
  Column,
  Flexible,
  MediaInfo,
  Padding,
  Positioned,
  RichText,
  Row,
  ScrollView,
  Stack,
  Text,
  TextSpan,
  useBuildContext,
  withOpacity,
} from '@/toolkit';
import { LearnDataHelper } from '../../learn_inherited';
import type { CardViewProps } from '../card_actions';
import { logCardClick } from '../card_log';
import { LearnInfoComponentsButtons } from './components/buttons';
import { LearnInfoComponentsCongratulation } from './components/headers';

const style = (font: TextFont, fontSize: number, lineHeight: number, color: Color = Palette.textSecondary) =>
  new VTTextStyle({ font, fontSize, lineHeight, color });

const tipStyle = style(TextFont.PingFangSCRegular, 12, 20, Palette.textHint);
const headingStyle = style(TextFont.PingFangSCSemibold, 16, 24, Palette.text);
const tagStyle = style(TextFont.AvenirNextMedium, 12, 18);
const descStyle = style(TextFont.PingFangSCRegular, 14, 22);
const pointStyle = style(TextFont.AvenirNextMedium, 14, 22);
const numberStyle = style(TextFont.AvenirNextDemiBold, 16, 22, Palette.green);
const totalStyle = style(TextFont.AvenirNextDemiBold, 12, 22, Palette.green);
const ONE_LINE = { maxLines: 1, overflow: 'ellipsis' } as const;
/** The map's buttons above the card and the margins around it. On a short screen the lessons scroll instead. */
const SURROUNDINGS_HEIGHT = 80;

const QUESTION = { title: '点击地图上的课程节点可以进入跳过的课程', negative: '取消', positive: '确认跳课' };

/** Skips the lessons before `toLessonId` if the learner confirms it; without an id the learner stays. */
const choose = waitingTap(async (context: BuildContext, toLessonId?: bigint) => {
  const accept = toLessonId !== undefined;
  logCardClick(accept ? 'skip_lesson' : 'skip_lesson_stay');
  if (accept && !(await confirm(context, QUESTION))) return;
  const response = await askServer((api) => api.AckSkipLesson(ReqOfAckSkipLesson.from({ toLessonId, accept })));
  if (response?.errNo === 0) LearnDataHelper.fetchData(context);
});

export function LearnInfoSkipLessonView({ data, context }: CardViewProps<SkipLessonCard>) {
  const { title, lessonSummaries: lessons, tips, toLessonId } = data;
  const maxHeight =
    MediaInfo.of(context).size.height -
    UIUtil.getNotchTopPadding(context) -
    tabBarHeight(context) -
    SURROUNDINGS_HEIGHT;
  return (
    <Box maxHeight={maxHeight}>
      <Column mainSize="min" cross="stretch">
        <LearnInfoComponentsCongratulation text={title} />
        {lessons.length > 0 && (
          <Flexible>
            <ScrollView clamping>
              <ScrollView axis="x">
                <Padding padding={{ horizontal: 16, top: 20 }}>
                  <Row mainSize="min" gap={16}>
                    {lessons.map((lesson, i) => (
                      // biome-ignore lint/suspicious/noArrayIndexKey: the list never changes.
                      <LearnInfoSkipLessonMetaView key={i} data={lesson} currentNum={i + 1} totalNum={lessons.length} />
                    ))}
                  </Row>
                </Padding>
              </ScrollView>
            </ScrollView>
          </Flexible>
        )}
        {tips && (
          <Padding padding={{ horizontal: 16, top: 8 }}>
            <Text style={tipStyle}>{tips}</Text>
          </Padding>
        )}
        <Padding padding={{ horizontal: 16, bottom: 20 }}>
          <LearnInfoComponentsButtons
            text={`跳过以上${lessons.length}节课`}
            onTap={() => void choose(context, toLessonId)}
            secondary={{ text: '留在当前', onTap: () => void choose(context) }}
          />
        </Padding>
      </Column>
    </Box>
  );
}

interface MetaProps {
  data: LessonSummary;
  currentNum: number;
  totalNum: number;
}

/** One skippable lesson. A narrow screen leaves out its description. */
function LearnInfoSkipLessonMetaView({ data, currentNum, totalNum }: MetaProps) {
  const { width } = MediaInfo.of(useBuildContext()).size;
  const isNarrow = width < 375;
  const total = new TextSpan({ text: `/${totalNum}`, style: totalStyle });
  return (
    <Stack>
      <Box
        width={width - 92}
        margin={{ top: 14 }}
        padding={{ horizontal: 16, top: 24, bottom: 16 }}
        radius={12}
        color={withOpacity(Palette.background, 0.5)}
      >
        <Column mainSize="min" cross="stretch">
          <Box height={isNarrow ? 35 : 83}>
            <Column cross="stretch" gap={4}>
              <Title data={data} />
              {!isNarrow && (
                <Text style={descStyle} maxLines={2} overflow="ellipsis">
                  {data.description}
                </Text>
              )}
            </Column>
          </Box>
          <Box height={122} padding={{ top: 16 }}>
            {data.knowledgePoints.length > 0 && <KeyPoints points={data.knowledgePoints.slice(0, 3)} />}
          </Box>
        </Column>
      </Box>
      <Positioned left={16} top={0}>
        <Box width={30} height={30} shape="circle" color={0xffe1f8ef} alignment="center">
          <RichText
            text={new TextSpan({ text: `${currentNum}`, style: numberStyle, children: [total] })}
            maxLines={1}
          />
        </Box>
      </Positioned>
    </Stack>
  );
}

function Title({ data: { title, simpleTitle } }: { data: LessonSummary }) {
  return (
    <Row gap={8}>
      <Flexible>
        <Text style={headingStyle} {...ONE_LINE}>
          {title}
        </Text>
      </Flexible>
      {simpleTitle && (
        <Box padding={{ horizontal: 8 }} radius={31} border={{ color: Palette.textDisabled, width: 0.5 }}>
          <Text style={tagStyle} {...ONE_LINE}>
            {simpleTitle}
          </Text>
        </Box>
      )}
    </Row>
  );
}

function KeyPoints({ points }: { points: string[] }) {
  return (
    <Column cross="stretch" gap={4}>
      <Text style={headingStyle}>课程知识点</Text>
      {points.map((point) => (
        <Text key={point} style={pointStyle} {...ONE_LINE}>{`· ${point}`}</Text>
      ))}
    </Column>
  );
}
