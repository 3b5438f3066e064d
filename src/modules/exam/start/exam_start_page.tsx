import { Palette } from '@/constants/palette';
import { VTAppBarBackButton, VTLifecycleState, VTNetPageMixin } from '@/infra/base';
import { leavePage } from '@/infra/router/leave_page';
import { RouterUtil } from '@/infra/router/router_util';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { UIUtil } from '@/infra/util/ui_util';
import { openBySchema } from '@/infra/web/webview/open_by_schema';
import { confirm } from '@/infra/widget/dialog/confirm';
import { VTImage } from '@/infra/widget/image/vt_image';
import { latinBold, medium, regular, semibold } from '@/infra/widget/text/text_styles';
import { VTButton } from '@/infra/widget/vt_button';
import { VTPressedWidget } from '@/infra/widget/vt_pressed_widget';
import { debugPrint, device, unwatched } from '@/platform';
import type { RespOfGetLevelTestHome } from '@/protocol/common';
import {
  Box,
  Column,
  MediaInfo,
  Opacity,
  Padding,
  Positioned,
  Row,
  SizedBox,
  Spacer,
  Stack,
  Text,
  view,
} from '@/toolkit';
import { ExamColors, SIDE_MARGIN } from '../exam_look';
import { openExam } from '../open_exam';
import { fetchTestHome, placementTestOf } from '../test_home';

/** On a narrower screen the picture would lie under the pitch. */
const MIN_WIDTH_FOR_CLIPBOARD = 360;

interface Props {
  /** The page is part of onboarding. */
  isLanding: boolean;
  /** Used until the server has named one. */
  campUrl: string;
  enterFrom: string;
  scene: string;
}

/** The entrance to the placement test. */
class ExamStartPageState extends VTNetPageMixin(VTLifecycleState<Props>) {
  private _home?: RespOfGetLevelTestHome;

  override initState() {
    super.initState();
    // On iOS this only stops the swipe, which is the one way out of the loading view.
    this.interceptBack = this.widget.isLanding && device.isAndroid;
    void this.loadData();
  }

  override async request() {
    const home = await fetchTestHome();
    return () => {
      if (this.serverErrorInterceptor(home)) return;
      this._home = home;
      this.interceptBack = this.widget.isLanding;
      void TallyoUtil.onEventV3('enter_page', {
        content: 'test_entrance',
        enter_from: this.widget.enterFrom,
        test_id: String(home.unFinishTestId),
      });
      this.setNormalState();
    };
  }

  override async onBackPressed() {
    this._leave();
    return false;
  }

  override get backCallBack() {
    return () => this._leave();
  }

  private _leave(): void {
    if (!this.widget.isLanding) {
      leavePage(this.context);
      return;
    }
    const params = { camp_url: this._home?.campSchema ?? this.widget.campUrl, no_level: false };
    void unwatched(RouterUtil().navigator(this.context, '//skip_test', { params, navigatorType: 'pushReplacement' }));
  }

  private async _onStart(home: RespOfGetLevelTestHome): Promise<void> {
    const question = { title: '之前有未完成的测试，是否继续进行测试？', negative: '重新开始', positive: '继续测试' };
    const continues = home.unFinishTestId !== 0n && (await confirm(this.context, question));
    if (continues === undefined || this.logoutInterceptor()) return;
    logClick(continues ? 'continue_test' : 'start_test');
    const { isLanding, enterFrom, scene } = this.widget;
    const testId = continues ? home.unFinishTestId : 0n;
    debugPrint([
      testId,
      home.lessonId.id,
      home.feedBack,
      home.answerProgress,
      home.estimateExerCnt,
      enterFrom,
      isLanding,
      scene,
    ]);
    await openExam(this.context, placementTestOf(home, { learner: this.learner, testId, isLanding, enterFrom, scene }));
  }

  buildDataWidget() {
    const home = this._home!;
    const { width } = MediaInfo.of(this.context).size;
    const top = UIUtil.getNotchTopPadding(this.context);
    const bottom = UIUtil.getNotchBottomPadding(this.context) + 24;
    return (
      <Stack fit="expand" clip>
        <Positioned left={0} top={0}>
          <VTImage.asset url="assets/images/guide/learn_plan_bg.png" width={width} height={(width * 453) / 375} />
        </Positioned>
        <Positioned left={0} top={0}>
          <VTImage.asset url="assets/images/exam/bg_decoration.png" width={width} height={(width * 260) / 375} />
        </Positioned>
        {width >= MIN_WIDTH_FOR_CLIPBOARD && (
          <Positioned right={0} top={top + 250}>
            <VTImage.asset url="assets/images/exam/decoration_bg.png" width={120} height={160} />
          </Positioned>
        )}
        <Padding padding={{ horizontal: SIDE_MARGIN, top: top + 44, bottom }}>
          <Column cross="stretch">
            <Spacer flex={2} />
            <Pitch />
            <Spacer flex={3} />
            {this._buildActions(home)}
          </Column>
        </Padding>
        <Positioned left={16} top={top + 10}>
          <VTAppBarBackButton.closeIcon onLeadingTab={() => this._leave()} />
        </Positioned>
      </Stack>
    );
  }

  private _buildActions(home: RespOfGetLevelTestHome) {
    const isUnfinished = home.unFinishTestId !== 0n;
    const openHistory = () => {
      openBySchema(this.context, home.historySchema);
      logClick('test_history');
    };
    return (
      <Column mainSize="min" gap={16}>
        <Text style={regular(12, ExamColors.grey)} maxLines={1}>
          {`${home.beginTime} - ${home.endTime} 剩余测试 ${home.remainChance}/${home.totalChance}`}
        </Text>
        <VTButton.green
          text={isUnfinished ? '继续测试' : '开始测试'}
          enable={isUnfinished || home.remainChance !== 0}
          onTap={() => void unwatched(this._onStart(home))}
        />
        <SizedBox height={20}>{home.hasHistory && <HistoryLink onTap={openHistory} />}</SizedBox>
      </Column>
    );
  }
}

export const ExamStartPage = view(ExamStartPageState);

function logClick(content: string): void {
  void TallyoUtil.onEventV3('click', { target_type: 'button', content, position: 'test_entrance' });
}

function Pitch() {
  const promise = (icon: number, text: string) => (
    <Row gap={10}>
      <VTImage.asset url={`assets/images/exam/slogan_icon_${icon}.png`} width={24} height={24} />
      <Text style={medium(16, ExamColors.ink)}>{text}</Text>
    </Row>
  );
  return (
    <Column mainSize="min" cross="start">
      <Row cross="baseline" gap={6}>
        <Text style={latinBold(64, Palette.mint)}>5</Text>
        <Text style={semibold(30, Palette.mint)}>分钟</Text>
      </Row>
      <Text style={semibold(30, ExamColors.ink)}>测出真实英语水平</Text>
      <Box margin={{ vertical: 28 }} width={28} height={4} radius={2} color={ExamColors.ink} />
      <Column mainSize="min" cross="start" gap={16}>
        <Text style={regular(14, ExamColors.grey)}>测试结束你可以获得</Text>
        {promise(2, '精准全面的英语水平报告')}
        {promise(1, '系统高效的专属提升计划')}
      </Column>
    </Column>
  );
}

function HistoryLink({ onTap }: { onTap(): void }) {
  return (
    <VTPressedWidget
      onTap={onTap}
      builder={(_, pressed) => (
        <Opacity opacity={pressed ? 0.6 : 1}>
          <Row mainSize="min" gap={2}>
            <Text style={regular(13, Palette.textSecondary)}>历史测试结果</Text>
            <VTImage.asset url="assets/images/exam/exam_start_enter.png" width={16} height={16} />
          </Row>
        </Opacity>
      )}
    />
  );
}
