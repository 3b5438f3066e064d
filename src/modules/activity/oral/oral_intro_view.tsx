import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { showIntroDialog } from '@/infra/widget/dialog/intro_dialog';
import { IntroBubble, IntroPointer } from '@/infra/widget/intro_bubble';
import { medium } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { unwatched } from '@/platform';
import { Box, type BuildContext, Column, type LinearGradient, SizedBox, Text, useBuildContext } from '@/toolkit';
import { isHasShowLessonIntro, LessonIntroType, saveShowLessonIntro } from '../intro/lesson_intro_flags';
import { RecordDisc } from './record/record_button';

const textStyle = medium(16, Palette.white);
const gradient: LinearGradient = {
  colors: [Palette.greenEnd, Palette.greenStart],
  begin: 'centerRight',
  end: [0, 0.8],
};

/** Opens the coach mark, once per installation. Stays due while the page is covered. Doesn't wait for it to close. */
export async function showOralIntro(context: BuildContext): Promise<void> {
  if ((await isHasShowLessonIntro(LessonIntroType.oralButtonIntro)) || !context.route?.isCurrent) return;
  void unwatched(saveShowLessonIntro(LessonIntroType.oralButtonIntro));
  void showIntroDialog(context, <OralIntroIntroView />);
}

/** The coach mark for the record button, shown in a dialog. A tap anywhere closes it. */
function OralIntroIntroView({ callback }: { callback?: () => void }) {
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
          <IntroBubble>
            <Text style={textStyle} maxLines={1} overflow="ellipsis">
              点击可以进行录音或重录哦
            </Text>
          </IntroBubble>
          <IntroPointer length={40} />
          <SizedBox height={12} />
          <Box width={96} height={96} shape="circle" color={Palette.white} alignment="center">
            <RecordDisc gradient={gradient} />
          </Box>
        </Column>
      </Box>
    </VTGestureDetector>
  );
}
