import type { ReactNode } from 'react';
import { buildSettings } from '@/constants/build_settings';
import { CommonPlugin } from '@/infra/plugin/common_plugin';
import { ProjectModePlugin } from '@/infra/plugin/project_mode_plugin';
import { pushPage } from '@/infra/router/push_page';
import { Account } from '@/packages/account';
import { debugPrint, logHostFailure } from '@/platform';
import { lazyPage, Padding, Row, State, showStandardDialog, Text, view } from '@/toolkit';
import { kill, showChangeFailed } from '../exit_countdown';
import { HttpList } from '../http_log/http_list';
import { HttpHeader } from '../network/http_header';
import { ServerList } from '../network/server_list';
import { regular, ScrollingColumn, ToolPage } from '../tool_page';
import { onNewUserModeEnabled, pseudoDeviceId, unbindingApple, unbindingWechat } from './actions';
import { DEBUG_SWITCHES, type DebugSwitch } from './debug_switches';
import { EventVerification } from './event_verification';
import { CheckBoxItem, Group, InfoCopyItem, InfoTapItem, RowButton, rowStyle, SectionTitle } from './rows';

// These pages pull in most of the app.
const CMSLesson = lazyPage(async () => (await import('../qa/cms_lesson')).CMSLesson);
const ExamTestChoice = lazyPage(async () => (await import('../qa/exam_test_choice')).ExamTestChoice);
const DebugPage = lazyPage(async () => (await import('../test_page/debug_page')).DebugPage);

/** The developers' home page: entries to the other tools, the debug switches and the build information. */
class ProjectModeState extends State {
  private _serverHost = buildSettings.releaseApiHost;
  private _isNewUserMode = false;
  private readonly _ticks = new Map<DebugSwitch, boolean>();
  private _buildInfo: Record<string, unknown> = {};

  override initState() {
    void this._loadInfo()
      .catch(debugPrint)
      .finally(() => this.setState());
  }

  build() {
    const account = Account.instance;
    const unbind = (action: () => Promise<void>) => () => void action().then(() => this.setState());
    return (
      <ToolPage title="debug info">
        <ScrollingColumn inset={10}>
          <SectionTitle text="教研相关" isFirst />
          <Group>
            <InfoTapItem title="·CMS Lesson" onTap={() => this._open(<CMSLesson />)} />
            <InfoTapItem title="·教研质验" onTap={() => this._openQaChooser().catch(logHostFailure)} />
          </Group>
          <SectionTitle text="配置入口" />
          <Group>
            <InfoTapItem title="·选择服务器: " subTitle={this._serverHost} onTap={() => this._selectServerHost()} />
            <InfoTapItem title="·HTTP Header" onTap={() => this._open(<HttpHeader />)} />
            <InfoTapItem title="·页面测试入口" onTap={() => this._open(<DebugPage />)} />
            <InfoTapItem title="·Mivo请求列表" onTap={() => this._open(<HttpList />)} />
          </Group>
          <SectionTitle text="环境选择" />
          <Group>{DEBUG_SWITCHES.map((one) => this._switchRow(one))}</Group>
          <Group>
            <EventVerification />
          </Group>
          <Group>{this._newUserModeRow()}</Group>
          <SectionTitle text="Build Info" />
          <Group>
            <Padding padding={{ bottom: 12 }}>
              <Text style={regular(20)}>----- 长按复制！-----</Text>
            </Padding>
            {Object.entries(this._buildInfo).map(([key, value]) => (
              <InfoCopyItem key={key} title={key} value={String(value ?? '')} />
            ))}
          </Group>
          {account.hasWechat && <InfoTapItem title="解绑当前微信" onTap={unbind(unbindingWechat)} />}
          {account.hasAppleID && <InfoTapItem title="解绑当前appleID" onTap={unbind(unbindingApple)} />}
        </ScrollingColumn>
      </ToolPage>
    );
  }

  private _switchRow(debugSwitch: DebugSwitch) {
    const change = async (value: boolean) => {
      await debugSwitch.write(value);
      this.setState(() => this._ticks.set(debugSwitch, value));
      if (debugSwitch.needsRestart) await kill();
    };
    const { label, read } = debugSwitch;
    const ticked = read?.() ?? this._ticks.get(debugSwitch) ?? false;
    return (
      <CheckBoxItem
        key={label}
        title={label}
        value={ticked}
        onChanged={(value) => void change(value).catch(showChangeFailed)}
      />
    );
  }

  private _newUserModeRow() {
    return (
      <Row main="spaceBetween">
        <Text style={rowStyle}>{`新用户模式\n(mode=${this._isNewUserMode})`}</Text>
        <RowButton text="还原did" width={66} onTap={() => void onNewUserModeEnabled(false)} />
        <RowButton text="生成新did" width={78} onTap={() => void onNewUserModeEnabled(true)} />
      </Row>
    );
  }

  private async _loadInfo(): Promise<void> {
    this._serverHost = (await ProjectModePlugin.getServerHost()) || this._serverHost;
    this._isNewUserMode = (await ProjectModePlugin.isNewUserMode()) ?? false;
    for (const debugSwitch of DEBUG_SWITCHES) {
      if (debugSwitch.load) this._ticks.set(debugSwitch, await debugSwitch.load());
    }
    this._buildInfo = { ...(await ProjectModePlugin.getBuildInfo()), user_id: Account.instance.userID ?? 0 };
    this._buildInfo.session_id = (await CommonPlugin.getAppInfo())?.sid;
    this.setState();
    // The refreshed account decides which unbinding rows are shown.
    await Account.instance.fetchUserProfileAndInfo();
  }

  private _open(page: ReactNode): void {
    void pushPage(this.context, page);
  }

  private async _openQaChooser(): Promise<void> {
    this._open(<ExamTestChoice did={await pseudoDeviceId()} />);
  }

  private _selectServerHost(): void {
    void showStandardDialog(this.context, () => <ServerList />);
  }
}

export const ProjectMode = view(ProjectModeState);
