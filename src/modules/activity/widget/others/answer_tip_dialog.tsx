/** The sheet in which the teacher names what an exercise tests and gives a hint. */
import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { showKXModalBottomSheet } from '@/infra/widget/dialog/modal_bottom_sheet';
import { VTImage } from '@/infra/widget/image/vt_image';
import { TapShield } from '@/infra/widget/tap_shield';
import { LanguageText } from '@/infra/widget/text/language_text';
import { medium, regular } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import type { IMLessonType } from '@/protocol/common';
import {
  Align,
  BackScope,
  Box,
  type BuildContext,
  Column,
  Positioned,
  ScrollView,
  Stack,
  useBuildContext,
} from '@/toolkit';
import { ActivityUtil } from '../../extension/activity_type';
import { AiAvatar, AnchorAvatar } from '../avatars';
import { MessageButton } from '../chat_buttons';

interface AnswerTipProps {
  avatar: string;
  tip: string;
  knowledgePoints: readonly string[];
  /** The sheet opened by itself after a wrong answer. It can then only be left through its button. */
  auto: boolean;
  lessonType?: IMLessonType;
  /** Called after the button has closed the sheet; not after the close icon. */
  callback?(auto: boolean): void;
}

const MAX_SCREEN_SHARE = 0.7;
const TOP_PADDING = 52;
const BUTTON_GAP = 24;
const BUTTON_HEIGHT = 48;
const AVATAR_SIZE = 56;

const headingStyle = medium(14, Palette.green);
const tipStyle = regular(14, Palette.textSecondary);

/** The barrier, dragging and the back key all leave the sheet open. */
function show(context: BuildContext, props: AnswerTipProps): void {
  void showKXModalBottomSheet(
    context,
    () => (
      <BackScope onBack={() => false}>
        <AnswerTipSheet {...props} />
      </BackScope>
    ),
    { barrierDismissibleFlag: false, enableDrag: false, customBarrierColor: Palette.scrim },
  );
}

export const AnswerTipDialogWidget = { show };

function AnswerTipSheet({ avatar, tip, knowledgePoints, auto, lessonType, callback }: AnswerTipProps) {
  const context = useBuildContext();
  const bottom = 16 + UIUtil.getNotchBottomPadding(context);
  const maxHeight = UIUtil.getScreenSizeHeight() * MAX_SCREEN_SHARE - TOP_PADDING - BUTTON_GAP - BUTTON_HEIGHT - bottom;
  const confirm = () => {
    if (!context?.route?.isActive) return;
    context.route.close();
    callback?.(auto);
  };
  return (
    <TapShield behavior="opaque">
      <Stack>
        <Box
          color={Palette.white}
          radius={{ topLeft: 16, topRight: 16 }}
          padding={{ horizontal: 16, top: TOP_PADDING, bottom }}
        >
          <Column mainSize="min" cross="stretch" gap={BUTTON_GAP}>
            <Box maxHeight={maxHeight}>
              <ScrollView>
                <Column mainSize="min" cross="start" gap={4}>
                  <LanguageText text={`本题考点：「${knowledgePoints.join(', ')}」`} style={headingStyle} />
                  <LanguageText text={tip} style={tipStyle} />
                </Column>
              </ScrollView>
            </Box>
            <MessageButton title={auto ? '重新答题' : '继续答题'} callback={confirm} />
          </Column>
        </Box>
        <Positioned left={0} right={0} top={-AVATAR_SIZE / 2}>
          <Align alignment="topCenter">
            {ActivityUtil.isReviewLesson(lessonType) ? (
              <AiAvatar size={AVATAR_SIZE} />
            ) : (
              <AnchorAvatar imageUrl={avatar} size={AVATAR_SIZE} borderWidth={4} />
            )}
          </Align>
        </Positioned>
        <Positioned left={16} top={32}>
          <VTImage.asset url="assets/images/message/message_answer_quotation_mark.png" width={16} height={12} />
        </Positioned>
        {!auto && (
          <Positioned right={4} top={4}>
            <VTGestureDetector behavior="opaque" semanticsLabel="关闭" onTap={() => context?.route?.close()}>
              <Box width={48} height={48} alignment="center">
                <VTImage.asset url="assets/images/message/message_dialog_close.png" width={24} height={24} />
              </Box>
            </VTGestureDetector>
          </Positioned>
        )}
      </Stack>
    </TapShield>
  );
}
