/** The coach mark that points at the AI teacher's reason for recommending a review exercise. Shown in a dialog. */
import { Palette } from '@/constants/palette';
import { regular } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { AiTip, IMLessonType } from '@/protocol/common';
import { Box, Column, Flexible, Padding, Picture, Row, SizedBox, Text, useBuildContext } from '@/toolkit';
import { headerBottom } from '../header/header_height';
import { AvatarCell } from '../widget/message/avatar_cell';
import { MessageModel } from '../widget/message/message_model';

export interface ReviewExperienceIntroViewProps {
  tipText: string;
  callback?: () => void;
}

const hintStyle = regular(16, Palette.white);

export function ReviewExperienceIntroView({ tipText, callback }: ReviewExperienceIntroViewProps) {
  const context = useBuildContext();
  const aiTip = AiTip.from({ tips: tipText });
  const tip = MessageModel.avatarText('', IMLessonType.LESSON_TYPE_EXPERIENCE_REVIEW, aiTip, { horizontalEdge: 0 });
  const close = () => {
    callback?.();
    context.route?.close();
  };
  return (
    <VTGestureDetector behavior="opaque" onTap={close}>
      <Box width={Infinity} height={Infinity} padding={{ left: 16, top: headerBottom() + 24 }}>
        <Column cross="start">
          <AvatarCell model={tip} />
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
