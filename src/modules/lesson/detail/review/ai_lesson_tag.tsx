import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { GradientText } from '@/infra/widget/text/gradient_text';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { Box, Picture, Row, Stack, withOpacity } from '@/toolkit';
import { REVIEW_PAGE_COLOR } from './review_look';

const colors = [0xff6236ff, 0xff44d7b6, 0xffc0edff];
const style = new VTTextStyle({ fontSize: 10, height: 1, font: TextFont.PingFangSCSemibold });

/** The review lesson's badge with its expected duration. `time` is in seconds. */
export function AILessonTag({ time }: { time: number }) {
  const minutes = Math.trunc(time / 60);
  return (
    <Stack alignment="centerLeft">
      <Box
        margin={{ left: 10 }}
        minWidth={minutes < 10 ? 87 : 92}
        padding={0.5}
        radius={10}
        gradient={{ colors, stops: [0, 0.74, 1] }}
      >
        <Box
          height={15}
          padding={{ left: 13, right: 5 }}
          radius={{ topRight: 10, bottomRight: 10 }}
          color={REVIEW_PAGE_COLOR}
        >
          <Row mainSize="min" gap={3.5}>
            <GradientText data="AI 复习" gradient={{ colors }} style={style} />
            <Box width={1} height={6} color={withOpacity(Palette.white, 0.2)} />
            <GradientText data={`${minutes}分钟`} gradient={{ colors }} style={style} />
          </Row>
        </Box>
      </Box>
      <Picture src="assets/images/lesson/ic_lesson_robot.png" width={20} height={20} />
    </Stack>
  );
}
