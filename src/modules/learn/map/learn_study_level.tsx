/** The strip at a node of the learning map: the lesson's title, the learner's place, the companions who are there. */
import { TextFont } from '@/constants/fonts';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import type { StudyCompanion } from '@/protocol/common';
import { Box, Center, ClipOval, Picture, Positioned, Row, SizedBox, Stack, Text } from '@/toolkit';
import type { LearnStudyInfo } from './learn_study_info';

export interface LearnStudyLevelProps {
  /** What the strip changes from. */
  fromInfo?: LearnStudyInfo;
  info: LearnStudyInfo;
  /**
   * False drops the white background, the rounding and the shadow, but the height and padding
   * stay.
   */
  hasDecoration?: boolean;
}

const AVATAR = 20;
/**
 * Less than AVATAR, so each avatar covers 20 - 12 = 8 of the one before it.
 */
const STEP = 12;
/**
 * Indexed by `place - 1`, so it has colours for places 1 to 3 only.
 */
const placeColors = [0xffffae25, 0xff07b6f0, 0xff0ccc8c];
const style = (color: number, font = TextFont.AvenirNextDemiBold) =>
  new VTTextStyle({ font, fontSize: 12, color, nullHeight: true });
const titleStyle = style(0xff0ccc8c);

export function LearnStudyLevel({ info, hasDecoration = true }: LearnStudyLevelProps) {
  if (info.isEmpty) return null;
  const { lessonName, place } = info;
  // Beside a place there is room for one companion, so the counter in Companions can only appear
  // without a place.
  const companions = place ? (info.companions ?? []).slice(0, 1) : (info.companions ?? []);
  const hasTitle = lessonName !== undefined;
  const hasCompanions = companions.length > 0;
  // The padding depends on what stands at each end: 6 next to text, 2 next to a picture. A place
  // starts with its picture and ends with its text, so alone it gets 2 on the left and 6 on the
  // right; with a companion after it, 2 on both sides.
  const left = hasTitle ? 6 : place || hasCompanions ? 2 : 0;
  const right = hasCompanions ? 2 : hasTitle || place ? 6 : 0;
  const look = hasDecoration ? { color: 0xffffffff, radius: 12, shadow: { color: 0x0d000000, y: 1, blur: 4 } } : {};
  return (
    <Center>
      <Box height={24} padding={{ left, right }} {...look}>
        <Row mainSize="min">
          {hasTitle && <Text style={titleStyle}>{lessonName}</Text>}
          {hasTitle && (place || hasCompanions) && (
            <Box width={1} height={8} color={0xffe4e5e7} margin={{ left: 2, right: place ? 2 : 0 }} />
          )}
          {place && <Picture src={`assets/images/learn/rank_${place}.png`} width={24} height={24} />}
          {place && <Text style={style(placeColors[place - 1]!, TextFont.PingFangSCSemibold)}>{`第${place}名`}</Text>}
          {hasCompanions && (hasTitle || place) && <SizedBox width={4} />}
          {hasCompanions && <Companions companions={companions} />}
        </Row>
      </Box>
    </Center>
  );
}

/** From four on, a number stands for those after the second. */
function Companions({ companions }: { companions: readonly StudyCompanion[] }) {
  // Must be at least 1, which the caller checks. The width stops growing at three circles: 20 for
  // one companion, 32 for two, 44 from three on. With four or more, the third circle holds the
  // number, which is capped at 5: four companions show 2, seven show 5, and so do nine.
  const count = companions.length;
  const shown = count > 3 ? companions.slice(0, 2) : companions;
  return (
    <SizedBox width={AVATAR + Math.min(count - 1, 2) * STEP} height={AVATAR}>
      <Stack>
        {shown.map(({ userId, avatarUri, avatarUrl }, i) => (
          <Positioned key={`${userId}`} left={i * STEP} top={0} width={AVATAR} height={AVATAR}>
            <ClipOval>
              <Picture src={avatarUri || avatarUrl || 'assets/images/user/user_avatar.png'} fit="cover" />
            </ClipOval>
          </Positioned>
        ))}
        {count > 3 && (
          <Positioned left={2 * STEP} top={0} width={AVATAR} height={AVATAR}>
            <Box color={0xffffffff} border={{ color: 0xfff3f4f6, width: 0.5 }} shape="circle" alignment="center">
              <Text style={style(0xffc3c6cb)}>{Math.min(count - 2, 5)}</Text>
            </Box>
          </Positioned>
        )}
      </Stack>
    </SizedBox>
  );
}
