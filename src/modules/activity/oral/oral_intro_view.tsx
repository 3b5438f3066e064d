import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { showRecognizeDialog } from '@/infra/rich_text/recognize_dialog';
import { UIUtil } from '@/infra/util/ui_util';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { unwatched } from '@/platform';
import {
  BackScope,
  Box,
  type BuildContext,
  Column,
  Flexible,
  type LinearGradient,
  Picture,
  Row,
  SizedBox,
  Text,
  useBuildContext,
} from '@/toolkit';
import { isHasShowLessonIntro, LessonIntroType, saveShowLessonIntro } from '../intro/lesson_intro_flags';
import { RecordDisc } from './record/record_button';

const textStyle = new VTTextStyle({ fontSize: 16, font: TextFont.PingFangSCMedium, color: Palette.white });
const gradient: LinearGradient = {
  colors: [Palette.greenEnd, Palette.greenStart],
  begin: 'centerRight',
  end: [0, 0.8],
};

/** Opens the coach mark, once per installation. While the page is covered it stays due. Doesn't wait for it to close. */
export async function showOralIntro(context: BuildContext): Promise<void> {
  if ((await isHasShowLessonIntro(LessonIntroType.oralButtonIntro)) || !context.route?.isCurrent) return;
  void unwatched(saveShowLessonIntro(LessonIntroType.oralButtonIntro));
  const intro = () => (
    <BackScope onBack={() => false}>
      <OralIntroIntroView />
    </BackScope>
  );
  void showRecognizeDialog(context, intro, { barrierDismissible: false });
}

/** The coach mark for the record button, shown in a dialog. A tap anywhere closes it. */
export function OralIntroIntroView({ callback }: { callback?: () => void }) {
  const context = useBuildContext();
  const close = () => {
    if (!context.route?.isActive) return;
    callback?.();
    context.route?.close();
  };
  return (
    <VTGestureDetector behavior="opaque" onTap={close}>
      <Box alignment="bottomCenter" padding={{ bottom: UIUtil.getNotchBottomPadding(context) + 4 }}>
        <Column mainSize="min">
          <Row mainSize="min" gap={7}>
            <Box padding={{ bottom: 10 }}>
              <Picture src="assets/images/dialog/loop_up_word_intro_bubble1.png" width={26} height={34} />
            </Box>
            <Flexible>
              <Text style={textStyle} maxLines={1} overflow="ellipsis">
                点击可以进行录音或重录哦
              </Text>
            </Flexible>
            <Box padding={{ top: 28 }}>
              <Picture src="assets/images/dialog/loop_up_word_intro_bubble2.png" width={19} height={16} />
            </Box>
          </Row>
          <Box width={1} height={40} color={Palette.white} />
          <Box width={6} height={6} shape="circle" color={Palette.white} />
          <SizedBox height={12} />
          <Box width={96} height={96} shape="circle" color={Palette.white} alignment="center">
            <RecordDisc gradient={gradient} />
          </Box>
        </Column>
      </Box>
    </VTGestureDetector>
  );
}
