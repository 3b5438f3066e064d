/** The pop-up after a review lesson: how the mastery of two knowledge points changed. */
import { Palette } from '@/constants/palette';
import { RouterUtil } from '@/infra/router/router_util';
import { LanguageText } from '@/infra/widget/text/language_text';
import { medium, semibold } from '@/infra/widget/text/text_styles';
import { VTButton } from '@/infra/widget/vt_button';
import { debugPrint } from '@/platform';
import type { RespOfCompleteLesson } from '@/protocol/common';
import {
  Box,
  type BuildContext,
  Column,
  Padding,
  Picture,
  Positioned,
  SizedBox,
  Stack,
  Text,
  useBuildContext,
  withOpacity,
} from '@/toolkit';
import { CloseNoticeBox } from '../learn_excess/close_notice_box';
import { showPopUpDialog, whileOpen } from '../pop_up_dialog';
import { ProgressLine } from './progress_line';
import { type Degree, shownDegrees } from './shown_degrees';

const NAVY = 0xff0d1d61;
const praiseStyle = medium(12, withOpacity(NAVY, 0.8));
const titleStyle = semibold(16, NAVY);
const pointStyle = medium(16, Palette.textSecondary);

/** The button and the close mark both open the full report. Resolves when that has replaced the dialog, or on back. */
export function showReviewReportPopUpNotice(
  context: BuildContext,
  response: RespOfCompleteLesson,
  enterFrom: string,
): Promise<void> {
  return showPopUpDialog(context, <ReviewExperienceReportPop response={response} enterFrom={enterFrom} />);
}

function ReviewExperienceReportPop({ response, enterFrom }: { response: RespOfCompleteLesson; enterFrom: string }) {
  const context = useBuildContext();
  const { upper, lower } = shownDegrees(response.reportSummary.partKps);
  const openReport = async () => {
    const params = { log_enter_from: enterFrom };
    await RouterUtil()
      .navigator(context, response.h5ReportSchema, { params, navigatorType: 'pushReplacement' })
      .catch(debugPrint);
    // If no report opened, this is the only way out on iOS.
    context.route?.close();
  };
  return (
    <CloseNoticeBox width={295} height={416} callback={openReport}>
      <Box color={Palette.white} radius={16} clip>
        <Column cross="stretch">
          <Head />
          <SizedBox height={82}>{upper && <Point point={upper} />}</SizedBox>
          <SizedBox height={82}>{lower && <Point point={lower} />}</SizedBox>
          <Padding padding={{ horizontal: 20, top: 24 }}>
            <VTButton.green text="查看全部知识点" onTap={whileOpen(context, openReport)} />
          </Padding>
        </Column>
      </Box>
    </CloseNoticeBox>
  );
}

function Head() {
  return (
    <Stack>
      <Picture src="assets/images/lesson/review_experience_pop.png" width={295} height={148} fit="cover" />
      <Positioned left={28} top={36}>
        <Text style={praiseStyle}>恭喜完成复习课！</Text>
      </Positioned>
      <Positioned left={28} top={102}>
        <Box width={48} height={8} radius={6} color={0xffffd5a8} />
      </Positioned>
      <Positioned left={28} top={60}>
        <Text style={titleStyle}>{'这些知识点的\n掌握度有变化哦'}</Text>
      </Positioned>
    </Stack>
  );
}

function Point({ point }: { point: Degree }) {
  return (
    <Column cross="stretch" gap={4}>
      <Box height={58} padding={{ horizontal: 28, top: 10 }} alignment="bottomLeft">
        <LanguageText text={point.knowledgePoint} style={pointStyle} maxLines={2} overflow="ellipsis" />
      </Box>
      <Padding padding={{ left: 28 }}>
        <ProgressLine startValue={point.previousDegree} endValue={point.degree} />
      </Padding>
    </Column>
  );
}
