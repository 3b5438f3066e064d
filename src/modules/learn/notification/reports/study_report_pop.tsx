/** A report of the learner's study so far, which invites them to make a study plan. */
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { RouterUtil } from '@/infra/router/router_util';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { DialogBody } from '@/infra/widget/dialog/dialog_body';
import { medium, regular, semibold, styleIn } from '@/infra/widget/text/text_styles';
import { VTButton } from '@/infra/widget/vt_button';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { type StudyPlanPopUp, StudyPlanPopUpType } from '@/protocol/common';
import {
  Box,
  type BuildContext,
  Column,
  Expanded,
  Flexible,
  MediaInfo,
  Padding,
  Picture,
  Positioned,
  Row,
  Stack,
  Text,
  useBuildContext,
  withOpacity,
} from '@/toolkit';
import { handlePopUp, showPopUpDialog, whileOpen } from '../pop_up_dialog';

interface ReportProps {
  popUp: StudyPlanPopUp;
}

const ATTENTION = 0xffff9b3d;

/** The two variants of the report. */
const LEARN = { content: 'study_plan2', Header: LearnHeader, background: { color: Palette.white } };
const ARCHIVE = {
  content: 'study_plan1',
  Header: ArchiveHeader,
  background: { picture: { src: 'assets/images/plan_learn_back.png', fit: 'fill' } },
} as const;

export function showStudyReportPopUpNotice(
  context: BuildContext,
  popUp: StudyPlanPopUp,
  popKey: string,
): Promise<void> {
  return showPopUpDialog(context, <StudyReportPopUp popUp={popUp} popKey={popKey} />);
}

function StudyReportPopUp({ popUp, popKey }: ReportProps & { popKey: string }) {
  const context = useBuildContext();
  const { content, Header, background } =
    popUp.popType === StudyPlanPopUpType.STUDY_PLAN_LEARN_REPORT ? LEARN : ARCHIVE;
  const openPlan = async () => {
    void handlePopUp(popKey, true);
    const visit = RouterUtil().navigator(context, '//make_plan', { navigatorType: 'pushReplacement' });
    void TallyoUtil.onEventV3('click', { target_type: 'button', content: 'receive_plan', position: content });
    await visit;
  };
  const close = () => {
    context.route?.close();
    void TallyoUtil.onEventV3('close', { target_type: 'popup', content, position: 'study' });
  };
  return (
    <Column mainSize="min" gap={32}>
      <Flexible>
        <Box width={MediaInfo.of(context).size.width - 80} radius={16} {...background}>
          <Column mainSize="min" cross="stretch">
            <DialogBody>
              <Header popUp={popUp} />
              <CommonStudyInfo popUp={popUp} />
            </DialogBody>
            <Padding padding={{ horizontal: 20, top: 28, bottom: 32 }}>
              <VTButton.green text="领取专属学习计划" onTap={whileOpen(context, openPlan)} />
            </Padding>
          </Column>
        </Box>
      </Flexible>
      <VTGestureDetector semanticsLabel="关闭弹窗" onTap={whileOpen(context, close)}>
        <Picture src="assets/images/appbar/back_close.png" width={24} height={24} />
      </VTGestureDetector>
    </Column>
  );
}

function LearnHeader({ popUp }: ReportProps) {
  return (
    <Stack>
      <Positioned left={24} top={36}>
        <Picture src="assets/images/studyReportText.webp" width={153} height={28} />
      </Positioned>
      <Padding padding={{ horizontal: 24, top: 48, bottom: 29 }}>
        <Row gap={9}>
          <Expanded>
            <Titles popUp={popUp} subTitleFont={TextFont.PingFangSCRegular} />
          </Expanded>
          <Picture src="assets/images/study_report.webp" width={70} height={70} />
        </Row>
      </Padding>
    </Stack>
  );
}

function ArchiveHeader({ popUp }: ReportProps) {
  return (
    <Padding padding={{ horizontal: 24, top: 37, bottom: 17 }}>
      <Row cross="start" gap={11}>
        <Picture src="assets/images/robot_pop.png" width={50} height={66} />
        <Expanded>
          <Titles popUp={popUp} subTitleFont={TextFont.PingFangSCLight} />
        </Expanded>
      </Row>
    </Padding>
  );
}

function Titles({ popUp, subTitleFont }: ReportProps & { subTitleFont: TextFont }) {
  return (
    <Column mainSize="min" cross="start" gap={2}>
      <Text style={medium(24)}>{popUp.reportTitle}</Text>
      <Text style={styleIn(subTitleFont, 16)}>{popUp.subTitle}</Text>
    </Column>
  );
}

function CommonStudyInfo({ popUp }: ReportProps) {
  const { learnTime, correctRate, correctNeedImprove, oralScore, oralNeedImprove } = popUp;
  const [fill, pointColor] = correctNeedImprove || oralNeedImprove ? [ATTENTION, 0xffff6f14] : [0xff00cb81, 0xff02a675];
  const divider = <Box width={1} height={35} margin={{ bottom: 4 }} color={Palette.dividerLight} />;
  return (
    <Padding padding={{ horizontal: 24 }}>
      <Column mainSize="min" cross="stretch" gap={28}>
        <Row main="spaceBetween" cross="end">
          <Figure value={`${Math.round(Math.abs(learnTime) / 60)}`} unit="分钟" caption="学习总时长" />
          {divider}
          <Figure value={`${correctRate}%`} caption="习题正确率" isHighlighted={correctNeedImprove} />
          {divider}
          <Figure value={`${oralScore}`} unit="分" caption="口语得分" isHighlighted={oralNeedImprove} />
        </Row>
        <Box padding={12} radius={8} color={withOpacity(fill, 0.1)}>
          <Column mainSize="min" cross="start" gap={2}>
            <Text style={styleIn(TextFont.PingFangSCLight, 14)}>{popUp.pointTitle}</Text>
            <Text style={semibold(14, pointColor)}>{popUp.nextPoint}</Text>
          </Column>
        </Box>
      </Column>
    </Padding>
  );
}

function Figure(props: { value: string; unit?: string; caption: string; isHighlighted?: boolean }) {
  const color = props.isHighlighted ? ATTENTION : Palette.text;
  return (
    <Column mainSize="min">
      <Row mainSize="min" cross="baseline" gap={2}>
        <Text style={styleIn(TextFont.AvenirNextBold, 20, color)}>{props.value}</Text>
        {props.unit && <Text style={semibold(12, color)}>{props.unit}</Text>}
      </Row>
      <Text style={regular(12, Palette.textSecondary)}>{props.caption}</Text>
    </Column>
  );
}
