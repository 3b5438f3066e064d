import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { POOR_NETWORK_TIP } from '@/constants/tips';
import { VTAppBar, VTLifecycleState, VTNetPageMixin } from '@/infra/base';
import { NotificationPlugin } from '@/infra/plugin/notification_plugin';
import { leavePage } from '@/infra/router/leave_page';
import { askServer } from '@/infra/util/ask_server';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { twoDigits } from '@/infra/util/string_util';
import { waitingTap } from '@/infra/util/timing/waiting_tap';
import { UIUtil } from '@/infra/util/ui_util';
import { confirm } from '@/infra/widget/dialog/confirm';
import { latin, regular } from '@/infra/widget/text/text_styles';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { VTButton } from '@/infra/widget/vt_button';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { debugPrint } from '@/platform';
import { ReqOfSetPlanStudyHint } from '@/protocol/common';
import {
  BackScope,
  Box,
  Column,
  Expanded,
  Padding,
  Picture,
  Row,
  SizedBox,
  Spacer,
  Switch,
  Text,
  view,
} from '@/toolkit';
import { PLAN_MARGIN, planBoldStyle, planTitleStyle } from '../widgets/learn_plan_title';
import { PlanBackdrop } from '../widgets/plan_backdrop';
import { fetchStudyHint, REMINDER_DIVIDER } from './study_hint';
import { showReminderTimeChooser } from './time_chooser';
import { showWxLinkingDialog } from './wechat_dialog';

/** Lets the dialog close, and the resume that this causes pass, before the settings open. */
const SETTINGS_DELAY_MS = 300;

const rowStyle = regular(14, Palette.slate);
const timeStyle = latin(14, Palette.black);

/** Only a definite "no" from the host counts as missing permission. */
async function mayNotify(): Promise<boolean> {
  return (await NotificationPlugin.hasPermission().catch(debugPrint)) !== 0;
}

/** The daily reminder's settings: by notification, by WeChat, and when. Nothing is stored until they are confirmed. */
class LearnReminderState extends VTNetPageMixin(VTLifecycleState) {
  private _settings = { appHint: false, wxHint: false, hintHour: 21, hintMinute: 0 };
  private _isInSystemSettings = false;

  override initState() {
    super.initState();
    void this.loadData();
  }

  override async request() {
    debugPrint('调用request');
    const stored = await fetchStudyHint();
    debugPrint(stored ? '请求用户学习提醒数据成功' : '请求用户学习提醒数据失败');
    if (!stored) return () => this.setNetErrorState();
    const { appHint, wxHint, isBindWx, hintHour, hintMinute } = stored;
    const isAllowed = await mayNotify();
    debugPrint(isAllowed ? '有权限' : '无权限');
    return () => {
      this._settings = { appHint: isAllowed && appHint, wxHint: isBindWx && wxHint, hintHour, hintMinute };
      this.setNormalState();
    };
  }

  override onResume() {
    if (!this._isInSystemSettings) return;
    this._isInSystemSettings = false;
    void mayNotify().then((may) => ToastUtil.showShortToast(may ? '获取权限成功' : '获取权限失败'));
  }

  private _change(changes: Partial<typeof this._settings>): void {
    this.setState(() => Object.assign(this._settings, changes));
  }

  private readonly _onAppSwitchTap = waitingTap(async () => {
    if (this._settings.appHint) return this._change({ appHint: false });
    const isAllowed = await mayNotify();
    debugPrint(isAllowed ? '有通知权限' : '无通知权限');
    if (!isAllowed) return this._offerSystemSettings();
    void TallyoUtil.onEventV3('push_open', { content: 'APP_notice' });
    this._change({ appHint: true });
  });

  private async _offerSystemSettings(): Promise<void> {
    if (!this.context.route?.isCurrent) return;
    const title = '当前推送已关闭，无法收到推送，请去设置中开启';
    if (!(await confirm(this.context, { title, negative: '暂时不用', positive: '去设置' }))) return;
    this.after(SETTINGS_DELAY_MS, () => {
      this._isInSystemSettings = true;
      NotificationPlugin.openNotificationSetting().catch((error) => debugPrint(`openSetting错误！错误信息为${error}`));
    });
  }

  /** Asks the server each time: the binding happens in WeChat. */
  private readonly _onWeChatSwitchTap = waitingTap(async () => {
    if (this.logoutInterceptor()) return;
    const stored = await fetchStudyHint();
    if (!this.mounted) return;
    if (!stored) {
      ToastUtil.showShortToast(POOR_NETWORK_TIP);
    } else if (this._settings.wxHint) {
      this._change({ wxHint: false });
    } else if (stored.isBindWx) {
      void TallyoUtil.onEventV3('push_open', { content: 'wechat_notice' });
      this._change({ wxHint: true });
    } else if (this.context.route?.isCurrent) {
      await showWxLinkingDialog(this.context, stored);
    }
  });

  private async _onTimeTap(): Promise<void> {
    const { hintHour: hour, hintMinute: minute } = this._settings;
    const chosen = await showReminderTimeChooser(this.context, { hour, minute });
    debugPrint(chosen ? `点击确定返回，更新时间 [${chosen.hour}, ${chosen.minute}]` : '点击叉号返回，不更新时间');
    if (chosen) this._change({ hintHour: chosen.hour, hintMinute: chosen.minute });
  }

  /** Closes at once; a failure is reported on the page below. */
  private async _onConfirm(): Promise<void> {
    if (this.logoutInterceptor()) return;
    const request = ReqOfSetPlanStudyHint.from(this._settings);
    leavePage(this.context);
    const response = await askServer((api) => api.SetPlanStudyHint(request));
    if (response?.errNo !== 0) ToastUtil.showShortToast(POOR_NETWORK_TIP);
  }

  private async _onBack(): Promise<void> {
    const title = '学习提醒设置尚未完成，是否继续？';
    const stays = await confirm(this.context, { title, negative: '退出', positive: '继续' });
    if (stays === false) leavePage(this.context);
  }

  buildDataWidget(): ReactNode {
    return (
      <BackScope onBack={() => false}>
        <PlanBackdrop>
          <Column cross="stretch">
            <VTAppBar backgroundColor={Palette.transparent} backClosure={() => void this._onBack()} />
            <Padding padding={{ horizontal: PLAN_MARGIN, top: 52 }}>
              <Column mainSize="min" cross="stretch">
                <Text style={planTitleStyle}>打开提醒</Text>
                <SizedBox height={2} />
                <Text style={planBoldStyle}>让学习成为一种习惯</Text>
                <SizedBox height={37.5} />
                {this._buildSettings()}
              </Column>
            </Padding>
            <Spacer />
            <Padding padding={{ horizontal: 16, bottom: UIUtil.getNotchBottomPadding(this.context) + 16 }}>
              <VTButton.green
                text="确认设置"
                textFont={TextFont.PingFangSCSemibold}
                onTap={() => void this._onConfirm()}
              />
            </Padding>
          </Column>
        </PlanBackdrop>
      </BackScope>
    );
  }

  private _buildSettings(): ReactNode {
    const { appHint, wxHint, hintHour, hintMinute } = this._settings;
    return (
      <>
        <SwitchRow icon="appIcon" title="APP每日学习提醒" value={appHint} onTap={this._onAppSwitchTap} />
        <SwitchRow icon="wxIcon" title="微信每日学习提醒" value={wxHint} onTap={this._onWeChatSwitchTap} />
        {(appHint || wxHint) && (
          <VTGestureDetector behavior="opaque" onTap={() => void this._onTimeTap()}>
            <SettingRow icon="timeIcon" title="学习提醒时间">
              <Text style={timeStyle}>{`${twoDigits(hintHour)}:${twoDigits(hintMinute)}`}</Text>
              <Picture src="assets/images/mine/mine_arrow.png" width={16} height={16} />
            </SettingRow>
          </VTGestureDetector>
        )}
      </>
    );
  }
}

interface RowProps {
  icon: string;
  title: string;
}

function SettingRow({ icon, title, children }: RowProps & { children: ReactNode }) {
  return (
    <SizedBox height={59}>
      <Row gap={8}>
        <Picture src={`assets/images/${icon}.png`} width={24} height={24} />
        <Expanded>
          <Text style={rowStyle}>{title}</Text>
        </Expanded>
        {children}
      </Row>
    </SizedBox>
  );
}

function SwitchRow({ value, onTap, ...row }: RowProps & { value: boolean; onTap(): void }) {
  return (
    <Box border={{ bottom: { color: REMINDER_DIVIDER } }}>
      <SettingRow {...row}>
        <Switch value={value} onChanged={onTap} activeColor={Palette.emeraldLight} semanticsLabel={row.title} />
      </SettingRow>
    </Box>
  );
}

export const LearnReminder = view(LearnReminderState);
