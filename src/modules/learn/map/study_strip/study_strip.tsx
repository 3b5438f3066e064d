/** Renders the strip at a node of the learning map: the lesson's title, the learner's rank and the companions there. */

import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { UIUtil } from '@/infra/util/ui_util';
import { FlareView } from '@/infra/widget/animation/flare_view';
import { RoundAvatar } from '@/infra/widget/image/round_avatar';
import { LanguageText } from '@/infra/widget/text/language_text';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import type { StudyCompanion } from '@/protocol/common';
import {
  type Alignment,
  Box,
  Center,
  fontsReady,
  type GlobalKey,
  Opacity,
  OverflowBox,
  Padding,
  Picture,
  Positioned,
  Row,
  SizedBox,
  Stack,
  Text,
} from '@/toolkit';
import { StudyCompanionExtension } from '../../data/study_companion_extension';
import type { LearnStudyInfo } from './learn_study_info';

/** Each part's opacity, which also scales its width. */
export interface StripOpacities {
  readonly title: number;
  readonly rank: number;
  readonly companions: number;
}

export interface StudyStripProps {
  info: LearnStudyInfo;
  opacities: StripOpacities;
  /** Whether the medal animates. */
  isRankLively: boolean;
  hasDecoration: boolean;
  /** Overrides the parts' total width; they are then aligned to the given side. */
  width?: number;
  alignment?: Alignment;
  globalKey?: GlobalKey;
}

const HEIGHT = 24;
const OUTER = 6;
const INNER = 2;
const DIVIDER_MARGIN = 2;
const MEDAL = 24;
const LIVELY_MEDAL = 40;
const AVATAR = 20;
const AVATAR_STEP = 12;
const MOST_AVATARS = 3;
const MOST_COUNTED = 5;
const PLACE_COLORS = [Palette.amber, 0xff07b6f0, Palette.green];

const style = (color: number, font = TextFont.AvenirNextDemiBold) =>
  new VTTextStyle({ font, fontSize: 12, color, nullHeight: true });
const titleStyle = style(Palette.green);
const counterStyle = new VTTextStyle({
  font: TextFont.AvenirNextDemiBold,
  fontSize: 12,
  lineHeight: 18,
  color: Palette.textDisabled,
});

/** Text width cache: a strip renders on every frame of a walk, and measuring forces a layout. */
const widths = new Map<string, number>();
/** Widths measured before the fonts load are wrong. */
let forgetsEarlyWidths = false;

function widthOf(text: string): number {
  if (!forgetsEarlyWidths) {
    forgetsEarlyWidths = true;
    void fontsReady().then(() => widths.clear());
  }
  const width = widths.get(text) ?? UIUtil.getTextWidth({ text, textStyle: titleStyle }).width;
  widths.set(text, width);
  return width;
}

/** Only one companion fits beside a rank. */
const shownCompanions = ({ companions = [], place }: LearnStudyInfo) => (place ? companions.slice(0, 1) : companions);

function companionsWidth(info: LearnStudyInfo): number {
  return AVATAR + (Math.min(shownCompanions(info).length, MOST_AVATARS) - 1) * AVATAR_STEP;
}

/** Returns the strip's width when fully visible. */
export function stripWidth(info: LearnStudyInfo): number {
  const { lessonName, place, hasCompanionsInfo } = info;
  const hasTitle = lessonName !== undefined;
  let width = (hasTitle ? OUTER : INNER) + (hasCompanionsInfo ? INNER : OUTER);
  if (hasTitle) width += widthOf(lessonName) + (place || hasCompanionsInfo ? DIVIDER_MARGIN + 1 : 0);
  if (place) width += (hasTitle ? 1 : 0) + MEDAL + widthOf('第1名');
  if (hasCompanionsInfo) width += companionsWidth(info) + (hasTitle || place ? 4 : 0);
  return width;
}

export function StudyStrip(props: StudyStripProps) {
  const { info, opacities, isRankLively, hasDecoration, width, alignment, globalKey } = props;
  if (info.isEmpty && width === undefined) return null;
  const { lessonName, place, hasCompanionsInfo } = info;
  const hasTitle = lessonName !== undefined;
  const left = hasTitle ? OUTER : place || hasCompanionsInfo ? INNER : 0;
  const right = hasCompanionsInfo ? INNER : hasTitle || place ? OUTER : 0;
  const look = hasDecoration
    ? { color: Palette.white, radius: HEIGHT / 2, shadow: { color: 0x0d000000, y: 1, blur: 4 } }
    : {};
  const parts = (
    <Row mainSize="min">
      {hasTitle && <Title text={lessonName} opacity={opacities.title} />}
      {hasTitle && (place || hasCompanionsInfo) && <Divider opacity={opacities.title} />}
      {hasTitle && place && <SizedBox width={1 + opacities.title} />}
      {place && <Medal place={place} opacity={opacities.rank} isLively={isRankLively} />}
      {place && <Place place={place} opacity={opacities.rank} />}
      {hasCompanionsInfo && (hasTitle || place) && <SizedBox width={4} />}
      {hasCompanionsInfo && <Companions info={info} opacity={opacities.companions} />}
    </Row>
  );
  return (
    <Center globalKey={globalKey}>
      <Box
        width={width}
        height={HEIGHT}
        padding={{ left, right }}
        {...look}
        alignment={alignment}
        clip={width !== undefined}
      >
        {parts}
      </Box>
    </Center>
  );
}

/** Scales its width by its opacity. A fully visible part may overflow. */
function Part({ width, opacity, children }: { width: number; opacity: number; children: ReactNode }) {
  return (
    <Box width={width * opacity} clip={opacity < 1}>
      <Opacity opacity={opacity}>{children}</Opacity>
    </Box>
  );
}

function Title({ text, opacity }: { text: string; opacity: number }) {
  return (
    <Part width={widthOf(text)} opacity={opacity}>
      <Padding padding={{ top: 2 }}>
        <Text style={titleStyle} maxLines={1}>
          {text}
        </Text>
      </Padding>
    </Part>
  );
}

function Divider({ opacity }: { opacity: number }) {
  return (
    <Opacity opacity={opacity}>
      <Box width={opacity} height={8} color={Palette.divider} margin={{ left: DIVIDER_MARGIN }} />
    </Opacity>
  );
}

function Medal({ place, opacity, isLively }: { place: number; opacity: number; isLively: boolean }) {
  const size = LIVELY_MEDAL * opacity;
  return (
    <Part width={MEDAL} opacity={opacity}>
      {isLively ? (
        <SizedBox width={MEDAL} height={MEDAL}>
          <OverflowBox>
            <FlareView.homeRank level={String(place)} width={size} height={size} />
          </OverflowBox>
        </SizedBox>
      ) : (
        <Picture src={`assets/images/learn/rank_${place}.png`} width={MEDAL * opacity} />
      )}
    </Part>
  );
}

function Place({ place, opacity }: { place: number; opacity: number }) {
  const color = PLACE_COLORS[place - 1]!;
  return (
    <Part width={widthOf('第1名')} opacity={opacity}>
      <LanguageText
        text={`第${place}名`}
        style={style(color, TextFont.PingFangSCSemibold)}
        englishStyle={style(color)}
        strutStyle={{ fontSize: 12, leading: 0, forceStrutHeight: true }}
        textAlign="justify"
        maxLines={1}
      />
    </Part>
  );
}

function Companions({ info, opacity }: { info: LearnStudyInfo; opacity: number }) {
  const companions = shownCompanions(info);
  const isCounted = companions.length > MOST_AVATARS;
  const shown = isCounted ? companions.slice(0, MOST_AVATARS - 1) : companions;
  return (
    <VTGestureDetector semanticsLabel="学伴" onTap={logTap}>
      <Part width={companionsWidth(info)} opacity={opacity}>
        <SizedBox width={companionsWidth(info)} height={AVATAR}>
          <Stack>
            {shown.map((companion, i) => (
              <Positioned key={`${companion.userId}`} left={i * AVATAR_STEP} top={0}>
                <Avatar companion={companion} />
              </Positioned>
            ))}
            {isCounted && <Counter count={Math.min(companions.length - shown.length, MOST_COUNTED)} />}
          </Stack>
        </SizedBox>
      </Part>
    </VTGestureDetector>
  );
}

function logTap(): void {
  void TallyoUtil.onEventV3('click', { target_type: 'button', content: 'click_friends', position: 'home' });
}

function Avatar({ companion }: { companion: StudyCompanion }) {
  return (
    <Box width={AVATAR} height={AVATAR} border={{ color: Palette.backgroundLight, width: UIUtil.pixel }} shape="circle">
      <RoundAvatar
        url={StudyCompanionExtension.getAvatarUrl(companion)}
        transform={StudyCompanionExtension.needCompressAvatar(companion)}
        size={AVATAR}
      />
    </Box>
  );
}

/** Shows the number of companions who aren't drawn. */
function Counter({ count }: { count: number }) {
  return (
    <Positioned left={(MOST_AVATARS - 1) * AVATAR_STEP} top={0.5}>
      <Box
        width={AVATAR}
        height={AVATAR}
        color={Palette.white}
        border={{ color: Palette.background, width: 0.5 }}
        shape="circle"
        alignment="center"
      >
        <Text style={counterStyle}>{count}</Text>
      </Box>
    </Positioned>
  );
}
