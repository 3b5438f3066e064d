/** The coach mark that points at the AI teacher's reason for recommending a review exercise. Shown in a dialog. */
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import {
  Box,
  Column,
  Flexible,
  type LinearGradient,
  Padding,
  Picture,
  Positioned,
  Row,
  SizedBox,
  Stack,
  Text,
  useBuildContext,
} from '@/toolkit';

export interface ReviewExperienceIntroViewProps {
  tipText: string;
  callback?: () => void;
}

const gradient: LinearGradient = {
  colors: [0xff6236ff, 0xff1cbbff, 0xff3aacff],
  stops: [0, 0.68, 1],
  begin: 'bottomLeft',
  end: 'topRight',
};
const hintStyle = new VTTextStyle({ fontSize: 16, font: TextFont.PingFangSCRegular, color: Palette.white });

export function ReviewExperienceIntroView({ tipText, callback }: ReviewExperienceIntroViewProps) {
  const context = useBuildContext();
  const close = () => {
    callback?.();
    context.route?.close();
  };
  return (
    <VTGestureDetector behavior="opaque" onTap={close}>
      <Box width={Infinity} height={Infinity} padding={{ left: 16, top: UIUtil.getNotchTopPadding() + 44 + 24 }}>
        <Column cross="start">
          <Tip text={tipText} />
          <Padding padding={{ left: 42, top: 10 }}>
            <Column mainSize="min">
              <Box width={6} height={6} radius={3} color={Palette.white} />
              <Box width={1} height={40} color={Palette.white} />
            </Column>
          </Padding>
          <Hint />
        </Column>
      </Box>
    </VTGestureDetector>
  );
}

function Tip({ text }: { text: string }) {
  const foreground = { gradient, rect: { left: 0, top: 0, width: 12 * text.length, height: 20 } };
  const style = new VTTextStyle({ fontSize: 12, lineHeight: 18, font: TextFont.PingFangSCRegular, foreground });
  return (
    <SizedBox width={Infinity} height={40}>
      <Stack>
        <Positioned left={20} bottom={0}>
          <Box height={20} radius={18} gradient={gradient} padding={1}>
            <Box radius={18} color={Palette.white} padding={{ left: 23, right: 7 }}>
              <Text style={style} maxLines={1}>
                {text}
              </Text>
            </Box>
          </Box>
        </Positioned>
        <Positioned left={0} top={2}>
          <Picture src="assets/images/lesson/lesson_ai_avatar.png" width={40} height={40} />
        </Positioned>
      </Stack>
    </SizedBox>
  );
}

function Hint() {
  return (
    <Row>
      <Picture src="assets/images/dialog/loop_up_word_intro_bubble1.png" width={26} height={34} />
      <SizedBox width={6} />
      <Flexible>
        <Text style={hintStyle} maxLines={1} overflow="ellipsis">
          这里会展示每道题的推荐理由~
        </Text>
      </Flexible>
      <Padding padding={{ left: 11, top: 10, bottom: 18 }}>
        <Picture src="assets/images/dialog/loop_up_word_intro_bubble2.png" width={19} height={16} />
      </Padding>
    </Row>
  );
}
