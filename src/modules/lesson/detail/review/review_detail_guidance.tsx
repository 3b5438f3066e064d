/** The one-time coach mark over an experience review, which points at the first knowledge point's loss of mastery. */

import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { SpKeys } from '@/constants/sp_keys';
import { showRecognizeDialog } from '@/infra/rich_text/recognize_dialog';
import { SpUtil } from '@/infra/util/sp_util';
import { regular, styleIn } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { logHostFailure } from '@/platform';
import { IMLessonType, type UserKnowledgePoint, type UserLessonDetail } from '@/protocol/common';
import { Box, type BuildContext, MediaInfo, Picture, Positioned, Row, Stack, Text, useBuildContext } from '@/toolkit';
import { BANNER_HEIGHT, CARD_SPACING, DECREASE_ICON, MASTERY_CHANGE_COLOR, reviewHeaderHeight } from './review_look';

const hintStyle = regular(16, Palette.white);
const changeStyle = styleIn(TextFont.AvenirNextRegular, 12, MASTERY_CHANGE_COLOR);

/** Resolves with the point to explain if the guidance is due, and marks it as shown. */
export async function takeReviewGuidance({ id, kpSources }: UserLessonDetail): Promise<UserKnowledgePoint | undefined> {
  const [source] = kpSources;
  if (id.type !== IMLessonType.LESSON_TYPE_EXPERIENCE_REVIEW || !source) return undefined;
  const sp = await SpUtil.getInstance();
  if (!sp.getBool(SpKeys.firstTimeToReviewPreview, true)) return undefined;
  await sp.putBool(SpKeys.firstTimeToReviewPreview, false).catch(logHostFailure);
  return source.knowledgePoints[0];
}

/** Resolves when it has closed. */
export function showReviewGuidance(context: BuildContext, point: UserKnowledgePoint): Promise<unknown> {
  const guidance = <ReviewDetailGuidance preMastery={point.previousMastery} curMastery={point.currMastery} />;
  return showRecognizeDialog(context, () => guidance, { barrierDismissible: false, opacity: 0 });
}

function ReviewDetailGuidance({ preMastery, curMastery }: { preMastery: number; curMastery: number }) {
  const context = useBuildContext();
  const cardTop = reviewHeaderHeight(MediaInfo.of(context).size.width) + BANNER_HEIGHT + 2 * CARD_SPACING + 1;
  return (
    <VTGestureDetector onTap={() => context.route?.close()}>
      <Box color={Palette.scrim}>
        <Stack>
          <Positioned top={cardTop + 5} right={21} width={273} height={48}>
            <Text style={hintStyle} maxLines={2}>
              学而时习之，久不巩固的话知识点掌握度就会下降哦。
            </Text>
          </Positioned>
          <Positioned top={cardTop} right={300}>
            <Picture src="assets/images/dialog/loop_up_word_intro_bubble1.png" width={25} height={31.45} fit="cover" />
          </Positioned>
          <Positioned top={cardTop + 35} right={12}>
            <Picture src="assets/images/dialog/loop_up_word_intro_bubble2.png" width={19} height={16} fit="cover" />
          </Positioned>
          <Positioned top={cardTop + 37} right={55.5}>
            <Box width={1} height={40} color={Palette.white} />
          </Positioned>
          <Positioned top={cardTop + 77} right={53}>
            <Box width={6} height={6} shape="circle" color={Palette.white} />
          </Positioned>
          <Positioned top={cardTop + 92} right={21}>
            <Box width={69} height={32} radius={16} color={Palette.white}>
              <Row main="center">
                <Text
                  style={changeStyle}
                >{`${preMastery < curMastery ? '+' : '-'}${Math.abs(preMastery - curMastery)}%`}</Text>
                <Picture src={DECREASE_ICON} width={12} height={12} />
              </Row>
            </Box>
          </Positioned>
        </Stack>
      </Box>
    </VTGestureDetector>
  );
}
