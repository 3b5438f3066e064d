/** The progress block of a study plan: a heading, the animated bar, the two levels and the plan's cards. */
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { regular, semibold, styleIn } from '@/infra/widget/text/text_styles';
import { type StudyPlanCard, StudyPlanCardType, type StudyPlanMission } from '@/protocol/common';
import { Box, Column, Expanded, Flexible, Padding, Picture, Positioned, Row, SizedBox, Stack, Text } from '@/toolkit';
import { UIUtil } from '../../util/ui_util';
import { LanguageText } from '../text/language_text';
import { StudyProgressCell, VIP_BADGE_ROOM } from './study_progress_cell';

const hintStyle = regular(12, Palette.textHint);
const subtitleStyle = hintStyle.copyWith({ height: 1 });
const levelStyle = hintStyle.copyWith({ color: Palette.textSecondary });
const mainTitleStyle = semibold(16);
const cardTitleStyle = semibold(12);

const progressScheme = {
  image: 'assets/images/others/plan_progress.png',
  accent: Palette.green,
  border: 0x5777ce9d,
  colors: [0xfffafffe, 0xfff1fefb],
};
const rewardScheme = {
  image: 'assets/images/others/plan_reward.png',
  accent: 0xffb2895c,
  border: 0xfff6d3ad,
  colors: [0xfffff9f2, 0x9efaddbc],
};

export interface StudyProgressProps {
  /** The content width of the enclosing card. */
  lineWidth: number;
  studyPlanMission: StudyPlanMission;
}

export function StudyProgressWidget({ lineWidth, studyPlanMission }: StudyProgressProps) {
  const { tinyTitle, mainTitle, nowLevel, nextLevel, progress, cardList } = studyPlanMission;
  const showVIP = cardList.length >= 2;
  return (
    <Column mainSize="min" cross="start">
      <Text style={hintStyle}>{tinyTitle}</Text>
      {progress >= 100 ? (
        <Padding padding={{ top: 1, bottom: 14 }}>
          <LanguageText text={mainTitle} style={mainTitleStyle} overflow="ellipsis" />
        </Padding>
      ) : (
        // Room for the percentage bubble.
        <SizedBox height={38} />
      )}
      <StudyProgressCell progress={progress} lineHeight={9} lineWidth={lineWidth} showVIP={showVIP} />
      <Padding padding={{ top: 6, right: showVIP ? VIP_BADGE_ROOM : 0, bottom: 20 }}>
        <Row main="spaceBetween">
          {[nowLevel, nextLevel].map((level, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the two places are fixed
            <Flexible key={index}>
              <Text style={levelStyle} overflow="ellipsis">
                {level}
              </Text>
            </Flexible>
          ))}
        </Row>
      </Padding>
      <Row gap={7} cross="stretch">
        {cardList.map((card, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the cards have no ids and no state
          <Expanded key={index}>
            <PlanCard card={card} />
          </Expanded>
        ))}
      </Row>
    </Column>
  );
}

function PlanCard({ card: { cardType, title, subtitle } }: { card: StudyPlanCard }) {
  const { image, accent, border, colors } = cardType === StudyPlanCardType.PROGRESS ? progressScheme : rewardScheme;
  const [before, after] = title.format.split('$');
  const valueStyle = styleIn(TextFont.AvenirNextBold, 20, accent);
  return (
    <Box
      radius={4}
      border={{ color: border, width: UIUtil.pixel }}
      gradient={{ colors, begin: 'topLeft', end: 'bottomRight' }}
      padding={{ left: 7, bottom: 12 }}
    >
      <Stack>
        {/* Under the texts, which can be long. */}
        <Positioned top={0} right={0} width={36} height={34}>
          <Picture src={image} width={36} height={34} />
        </Positioned>
        <Column mainSize="min" cross="start">
          <SizedBox height={5} />
          {after === undefined ? (
            <Text style={cardTitleStyle}>{title.format}</Text>
          ) : (
            <Row gap={2} cross="baseline">
              <Flexible>
                <Text style={cardTitleStyle} overflow="ellipsis">
                  {before}
                </Text>
              </Flexible>
              <Text style={valueStyle}>{title.args[0] ?? ''}</Text>
              <Flexible>
                <Text style={cardTitleStyle} overflow="ellipsis">
                  {after}
                </Text>
              </Flexible>
            </Row>
          )}
          <SizedBox height={1} />
          <Text style={subtitleStyle} maxLines={1} overflow="ellipsis">
            {subtitle}
          </Text>
        </Column>
      </Stack>
    </Box>
  );
}
