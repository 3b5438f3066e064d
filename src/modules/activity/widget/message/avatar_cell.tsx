/** The avatar row above a group of messages, with the exercise's AI tip beside the teacher. */
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { VTImage } from '@/infra/widget/image/vt_image';
import { GradientText } from '@/infra/widget/text/gradient_text';
import { regular } from '@/infra/widget/text/text_styles';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import type { AiTip } from '@/protocol/common';
import { Box, Flexible, type LinearGradient, Positioned, Row, SizedBox, Stack, Text } from '@/toolkit';
import { ActivityUtil } from '../../extension/activity_type';
import { AiAvatar, AnchorAvatar, UserAvatarWidget } from '../avatars';
import { edgeOf, MessageSide } from './bubble';
import type { AvatarMessage } from './message_model';

const SIZE = 40;
const BORDER = 4;

export function AvatarCell({ model }: { model: AvatarMessage }) {
  const { aiTip, avatar, isReceived = true } = model;
  const isReview = ActivityUtil.isReviewLesson(model.lessonType);
  const labelWidth = UIUtil.getScreenSizeWidth() - 2 * edgeOf(model) - 30;
  let face = <AnchorAvatar imageUrl={avatar} size={SIZE} borderWidth={BORDER} />;
  if (!isReceived) face = <UserAvatarWidget diameter={SIZE} borderWidth={BORDER} />;
  else if (isReview) face = <AiAvatar size={SIZE} />;
  return (
    <MessageSide model={model}>
      <SizedBox width={SIZE} height={SIZE}>
        <Stack>
          {aiTip?.tips && (
            <Positioned left={20} bottom={0}>
              {isReview ? <ReviewLabel tips={aiTip.tips} /> : <TipLabel aiTip={aiTip} maxWidth={labelWidth} />}
            </Positioned>
          )}
          <Positioned left={0} top={isReceived && isReview ? 2 : 0}>
            {face}
          </Positioned>
        </Stack>
      </SizedBox>
    </MessageSide>
  );
}

const tipStyle = regular(10, 0xff30d99b);

function TipLabel({ aiTip, maxWidth }: { aiTip: AiTip; maxWidth: number }) {
  return (
    <Box height={20} maxWidth={maxWidth} radius={18} padding={{ left: 24, right: 6, vertical: 1 }}>
      <Row mainSize="min" gap={2}>
        <Flexible>
          <Text style={tipStyle} maxLines={1} overflow="ellipsis">
            {aiTip.tips}
          </Text>
        </Flexible>
        {aiTip.iconUri && <VTImage url={aiTip.iconUri} width={12} height={12} />}
      </Row>
    </Box>
  );
}

const reviewStyle = new VTTextStyle({ fontSize: 12, lineHeight: 18, font: TextFont.PingFangSCRegular });
const reviewGradient: LinearGradient = {
  colors: [0xff6236ff, 0xff1cbbff, 0xff3aacff],
  stops: [0, 0.68, 1],
  begin: 'bottomLeft',
  end: 'topRight',
};

function ReviewLabel({ tips }: { tips: string }) {
  return (
    <Box height={20} margin={{ bottom: 1 }} padding={1} radius={18} gradient={reviewGradient}>
      <Box radius={18} color={Palette.white} padding={{ left: 23, right: 7 }}>
        <GradientText data={tips} gradient={reviewGradient} style={reviewStyle} />
      </Box>
    </Box>
  );
}
