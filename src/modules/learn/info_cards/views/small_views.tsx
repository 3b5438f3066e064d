/** The cards that consist of a header, a short text and their buttons. */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { CommonPlugin } from '@/infra/plugin/common_plugin';
import { RouterUtil } from '@/infra/router/router_util';
import { askServer } from '@/infra/util/ask_server';
import { waitingTap } from '@/infra/util/timing/waiting_tap';
import { VTImage } from '@/infra/widget/image/vt_image';
import { regular } from '@/infra/widget/text/text_styles';
import {
  type CampReportCard,
  type HomeLevelTestCard,
  type HomeStudyPlanCard,
  type LevelOverflowCard,
  type MilestoneTestCard,
  ReqOfReportUserSpecialEvent,
} from '@/protocol/common';
import { Box, type BuildContext, Column, Padding, Text } from '@/toolkit';
import { LearnDataHelper } from '../../learn_inherited';
import { LearnNodeNotification } from '../../learn_notification';
import { type CardViewProps, ifLoggedIn, openFromCard, openGradingTest } from '../card_actions';
import { logCardClick } from '../card_log';
import { LearnInfoComponentsButtons } from './components/buttons';
import {
  type HeaderProps,
  LearnInfoComponentsCongratulation,
  LearnInfoComponentsDesc,
  LearnInfoComponentsHeader,
} from './components/headers';

function SmallCard({ desc, children, ...header }: HeaderProps & { desc: string; children: ReactNode }) {
  return (
    <Padding padding={{ horizontal: 16, vertical: 20 }}>
      <Column mainSize="min" cross="stretch">
        <LearnInfoComponentsHeader {...header} />
        <LearnInfoComponentsDesc text={desc} />
        {children}
      </Column>
    </Padding>
  );
}

/** Returns a tap handler that reports the click and then acts. */
const logged = (content: string, action: () => unknown) => () => {
  logCardClick(content);
  action();
};

export function LearnInfoGradingTestView({ data, context }: CardViewProps<HomeLevelTestCard>) {
  return (
    <SmallCard text={data.title} duration={data.predictCostSec} desc={data.description}>
      <LearnInfoComponentsButtons text="开始测试" onTap={logged('test', () => openGradingTest(context))} />
    </SmallCard>
  );
}

export function LearnInfoLevelTestView({ data, context }: CardViewProps<MilestoneTestCard>) {
  const start = logged('advance_test', () => openFromCard(context, '//upgrade_test_preview'));
  return (
    <SmallCard text={data.title} isLevelTest duration={data.predictCostSec} desc={data.description}>
      <LearnInfoComponentsButtons text="开始测试" onTap={start} />
    </SmallCard>
  );
}

export function LearnInfoMakePlanView({ data, context }: CardViewProps<HomeStudyPlanCard>) {
  const start = logged('study_plan', () => openFromCard(context, '//make_plan'));
  return (
    <SmallCard text={data.title} duration={data.predictCostSec} desc={data.description}>
      <LearnInfoComponentsButtons text="制定计划" onTap={start} />
    </SmallCard>
  );
}

export function LearnInfoNotLoginView({ context }: { context: BuildContext }) {
  // If the user is logged in already, this card is out of date.
  const logIn = () => ifLoggedIn(context, () => LearnDataHelper.fetchData(context));
  return (
    <SmallCard text="晴砚英语启航版" desc="登录开启英语学习之旅">
      <LearnInfoComponentsButtons text="立即登录" onTap={logIn} />
    </SmallCard>
  );
}

const goOnAfterReport = waitingTap(async (context: BuildContext) => {
  const request = ReqOfReportUserSpecialEvent.from({ readCampReport: true });
  const response = await askServer((api) => api.ReportUserSpecialEvent(request));
  if (response?.errNo !== 0) return;
  LearnDataHelper.fetchData(context);
  new LearnNodeNotification(true).dispatch(context);
});

export function LearnInfoCampReportView({ data, context }: CardViewProps<CampReportCard>) {
  const openReport = logged('camp_report', () => RouterUtil().navigator(context, data.reportSchema));
  const goOn = logged('camp_report_next', () => goOnAfterReport(context));
  return (
    <SmallCard text={data.title} desc={data.subtitle}>
      <LearnInfoComponentsButtons text="查看报告" onTap={openReport} secondary={{ text: '下一节课', onTap: goOn }} />
    </SmallCard>
  );
}

const noticeStyle = regular(14, Palette.textSecondary);

const openStore = waitingTap(() => CommonPlugin.openQuorvel());

/** Recommends the brand's main app to a learner who is above the course. */
export function LearnInfoHighLevelView({ data }: { data: LevelOverflowCard }) {
  return (
    <Column mainSize="min" cross="stretch">
      <LearnInfoComponentsCongratulation text={data.title} />
      <Padding padding={{ horizontal: 16, top: 32, bottom: 20 }}>
        <Column mainSize="min">
          <Box width={72} height={72} radius={16} border={{ color: Palette.divider, width: 0.5 }} clip>
            <VTImage url={data.icon} width={72} height={72} />
          </Box>
          <Padding padding={{ vertical: 12 }}>
            <Text style={noticeStyle} textAlign="center" maxLines={1} overflow="ellipsis">
              {data.description}
            </Text>
          </Padding>
          <LearnInfoComponentsButtons text="立即下载" onTap={() => void openStore()} />
        </Column>
      </Padding>
    </Column>
  );
}
