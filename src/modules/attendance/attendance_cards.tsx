/** The cards of the check-in page above the calendar. */
import type { ReactNode } from 'react';
import { CenterText, TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { RouterUtil } from '@/infra/router/router_util';
import { UIUtil } from '@/infra/util/ui_util';
import { StudyProgressWidget } from '@/infra/widget/study/study_progress';
import { medium, regular, styleIn } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import type { StudyPlanMission } from '@/protocol/common';
import { Box, Column, Expanded, Hairline, Picture, Row, Text, useBuildContext } from '@/toolkit';
import type { CalendarPageModel } from './attendance_model';

const titleStyle = medium(14, Palette.textSecondary);
const textStyle = new VTTextStyle({
  font: TextFont.PingFangSCSemibold,
  fontSize: 16,
  lineHeight: 32,
  color: Palette.text,
});
const valueStyle = styleIn(TextFont.AvenirNextBold, 24);
const unitStyle = regular(12, Palette.textSecondary);
const remainStyle = regular(14, Palette.textSecondary);

export function AttendanceCard({ children }: { children: ReactNode }) {
  return (
    <Box margin={{ horizontal: 16 }} radius={12} color={Palette.white} shadow={{ color: 0x141f2229, y: 2, blur: 16 }}>
      {children}
    </Box>
  );
}

export function TotalsCard({ totals }: { totals: CalendarPageModel }) {
  return (
    <AttendanceCard>
      <Box padding={{ vertical: 20 }}>
        <Row cross="start">
          <StudyInfo title="今日学习" value={totals.todayLearnTime} unit="分钟" />
          <StudyInfo title="累计打卡" value={totals.clockInCount} unit="天" />
          <StudyInfo title="奖学金进度" text={totals.scholarshipProgress} />
        </Row>
      </Box>
    </AttendanceCard>
  );
}

interface StudyInfoProps {
  title: string;
  value?: number;
  unit?: string;
  /** Shown instead of the value unless empty. */
  text?: string;
}

function StudyInfo({ title, value = 0, unit, text }: StudyInfoProps) {
  return (
    <Expanded>
      <Box border={text ? undefined : { right: { color: Palette.divider, width: 0.5 } }}>
        <Column mainSize="min" gap={4}>
          <Text style={titleStyle} maxLines={1}>
            {title}
          </Text>
          {text ? (
            <Text style={textStyle} maxLines={1}>
              {text}
            </Text>
          ) : (
            <Row main="center" cross="baseline" gap={4}>
              <Text style={valueStyle} maxLines={1}>
                {value}
              </Text>
              <Text style={unitStyle} maxLines={1}>
                {unit}
              </Text>
            </Row>
          )}
        </Column>
      </Box>
    </Expanded>
  );
}

/** The progress of the study plan, with a link to the plan if the server has a text for it. */
export function AttendanceProgressCard({ studyPlanMission }: { studyPlanMission: StudyPlanMission }) {
  const context = useBuildContext();
  const { remainText } = studyPlanMission;
  const openPlan = () =>
    void RouterUtil().navigator(context, '//make_plan', { params: { log_enter_from: 'calendar' } });
  return (
    <AttendanceCard>
      <Column mainSize="min" cross="stretch">
        <Box padding={16}>
          <StudyProgressWidget lineWidth={UIUtil.getScreenSizeWidth() - 64} studyPlanMission={studyPlanMission} />
        </Box>
        {remainText && (
          <>
            <Hairline color={Palette.divider} />
            <VTGestureDetector behavior="opaque" onTap={openPlan}>
              <Box height={48} padding={{ horizontal: 16 }}>
                <Row gap={8}>
                  <Box width={4} height={4} radius={2} color={Palette.green} />
                  <Expanded>
                    <CenterText data={remainText} style={remainStyle} overflow="ellipsis" forceSingle />
                  </Expanded>
                  <Picture src="assets/images/ic_attendance_right.png" width={16} height={16} />
                </Row>
              </Box>
            </VTGestureDetector>
          </>
        )}
      </Column>
    </AttendanceCard>
  );
}
