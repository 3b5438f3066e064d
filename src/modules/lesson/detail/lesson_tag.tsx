/** The small badges on a lesson's cover: a label in an outlined pill with a round icon at its left end. */
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { Box, type Color, Picture, Stack, Text, withOpacity } from '@/toolkit';
import { TagType } from '../lesson_entry';

interface BadgeProps {
  text: string;
  icon: string;
  color: Color;
  /** Of the label. */
  width: number;
  background?: Color;
}

const TAGS: Record<TagType, BadgeProps> = {
  [TagType.NEW_LESSON]: {
    width: 50,
    color: Palette.green,
    text: '新课程',
    icon: 'assets/images/lesson/lesson_detail_tag_new.png',
  },
  [TagType.LEARNED]: {
    width: 60,
    color: 0xff3bcbff,
    text: '已学课程',
    icon: 'assets/images/lesson/lesson_detail_tag_learned.png',
  },
  [TagType.REVIEW]: {
    width: 50,
    color: Palette.amber,
    text: 'AI复习',
    icon: 'assets/images/learn/learn_info_file.png',
  },
  [TagType.TEST]: {
    width: 60,
    color: Palette.amber,
    text: '等级测试',
    icon: 'assets/images/learn/learn_info_sign.png',
  },
};

export function badgeTextStyle(color: Color): VTTextStyle {
  return new VTTextStyle({ fontSize: 10, height: 1, font: TextFont.PingFangSCSemibold, color });
}

export function LessonTag({ tagType }: { tagType: TagType }) {
  return <Badge {...TAGS[tagType]} background={withOpacity(Palette.text, 0.3)} />;
}

export function Badge({ text, icon, color, width, background }: BadgeProps) {
  return (
    <Stack alignment="centerLeft">
      <Box
        width={width}
        height={18}
        margin={{ left: 10 }}
        padding={{ right: 6 }}
        alignment="centerRight"
        color={background}
        border={{ color, width: 0.5 }}
        radius={{ topRight: 10, bottomRight: 10 }}
      >
        <Text style={badgeTextStyle(color)} softWrap={false}>
          {text}
        </Text>
      </Box>
      <Box width={20} height={20} shape="circle" color={color} alignment="center">
        <Picture src={icon} />
      </Box>
    </Stack>
  );
}
