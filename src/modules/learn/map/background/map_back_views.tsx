/** The learning map's background tiles, its top cap, and the picture that replaces it while it is hidden. */

import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { medium, regular, semibold } from '@/infra/widget/text/text_styles';
import { tabBarHeight } from '@/modules/home/tab_bar_height';
import {
  Align,
  Box,
  type BuildContext,
  Column,
  MediaInfo,
  OverflowBox,
  Picture,
  Positioned,
  SizedBox,
  Stack,
  Text,
  useBuildContext,
} from '@/toolkit';
import { learnMapLevelNotifier } from '../../learn_notifier';
import { getItemHeight } from '../map_geometry';
import { getCapImg, getMilestoneColor, getTopBottomMileStoneColor } from './map_look';

export interface MapBackImgProps {
  top: number;
  bottom: number;
  imageName: string;
  milestoneId: bigint | undefined;
  usePrevious: boolean;
}

/** One tile behind half a row. */
export function MapBackImg({ top, bottom, imageName, milestoneId, usePrevious }: MapBackImgProps) {
  return (
    <Positioned left={0} right={0} top={top} bottom={bottom}>
      <Box color={getMilestoneColor(milestoneId, usePrevious)}>
        <Picture key={imageName} src={imageName} fit="fitHeight" />
      </Box>
    </Positioned>
  );
}
MapBackImg.positioned = true;

/** The label of the map's end. */
export function B1Label({ height, text }: { height: number; text: string }) {
  const style = medium(16, Palette.textHint);
  return (
    <Box height={height} color={Palette.background} radius={height / 2} padding={{ horizontal: 15 }}>
      <Align alignment="center">
        <Text style={style}>{text}</Text>
      </Align>
    </Box>
  );
}

/** The list's first row. Half of it overflows the top and shows on overscroll. */
export function EndNode({ count }: { count: number }) {
  const context = useBuildContext();
  const { width } = MediaInfo.read(context).size;
  const height = getItemHeight(context);
  return (
    <OverflowBox alignment="bottomCenter">
      <Box width={width} height={height} color={getTopBottomMileStoneColor(true, count)}>
        {count > 0 && (
          <Column>
            <Picture src="assets/images/learn/B21-END.png" width={width} height={height / 2} fit="cover" />
            <Picture src={getCapImg()} width={width} height={height / 2} fit="cover" />
          </Column>
        )}
      </Box>
    </OverflowBox>
  );
}

const gradient = { colors: [0xff1ce1a9, 0xff15d993], begin: 'topCenter', end: 'bottomCenter' } as const;

/** Shown while the home card is about a level test, or about a level above the course. */
export function HiddenMap() {
  const context = useBuildContext();
  const { width, height } = MediaInfo.read(context).size;
  const level = learnMapLevelNotifier.value;
  if (level !== 1 && level !== 2) return null;
  return (
    <Box width={width} height={height} gradient={gradient}>
      {level === 1 ? <LevelTest context={context} /> : <LevelOverflow context={context} />}
    </Box>
  );
}

const titleStyle = semibold(32, Palette.white);
const subtitleStyle = regular(16, 0xebffffff);

function LevelTest({ context }: { context: BuildContext }) {
  const { width, height } = MediaInfo.read(context).size;
  const top = 80 + UIUtil.getNotchTopPadding(context);
  const pictureHeight = height - 16 - tabBarHeight(context) - 160 - top - 29 + 36;
  return (
    <Stack>
      <Positioned left={0} top={top + 29} width={width} height={pictureHeight}>
        <Picture src="assets/images/learn/map_level_test.png" fit="fitWidth" />
      </Positioned>
      <Positioned left={0} right={0} top={top}>
        <Column mainSize="min" gap={12}>
          <Text style={titleStyle}>全面检测英语水平</Text>
          <Text style={subtitleStyle}>告别低效学习，大幅提升学习效率</Text>
        </Column>
      </Positioned>
    </Stack>
  );
}

function LevelOverflow({ context }: { context: BuildContext }) {
  const { width } = MediaInfo.read(context).size;
  const side = (width - 260) / 2;
  return (
    <Box padding={{ left: side, right: side, bottom: 16 + tabBarHeight(context) + 282 }}>
      <SizedBox>
        <Picture src="assets/images/learn/map_high_level.png" fit="contain" />
      </SizedBox>
    </Box>
  );
}
