/** The app's version and update, store rating, contact address and legal documents. */
import type { ReactNode } from 'react';
import { buildSettings } from '@/constants/build_settings';
import { Palette } from '@/constants/palette';
import { BasePageState } from '@/infra/base';
import { CommonPlugin } from '@/infra/plugin/common_plugin';
import { ProjectModePlugin } from '@/infra/plugin/project_mode_plugin';
import { VersionHelper } from '@/infra/plugin/version';
import { VTRouter } from '@/infra/router/vt_router';
import { fetchUpdateInfo } from '@/infra/upgrade/upgrade';
import { UpgradeDialog } from '@/infra/upgrade/upgrade_dialog';
import { waitingTap } from '@/infra/util/timing/waiting_tap';
import { VTCommonUrl } from '@/infra/util/url/vt_common_url';
import { regular } from '@/infra/widget/text/text_styles';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Account } from '@/packages/account';
import { clipboard, debugPrint, device, withTimeLimit } from '@/platform';
import {
  Box,
  Column,
  FittedBox,
  GestureDetector,
  Hairline,
  MediaInfo,
  Picture,
  RichText,
  Row,
  SizedBox,
  Spacer,
  Text,
  TextSpan,
  view,
} from '@/toolkit';

/** This many taps on the rights line, then a long press, reveal the ids that support asks for. */
const DIAGNOSTIC_TAPS = 5;
const UPDATE_LIMIT_MS = 30_000;
/** Below this screen height the gap above the rows would push the last line off the page. */
const SHORT_SCREEN = 600;

const noteStyle = regular(12, Palette.textHint);
const linkStyle = regular(12, 0xff4984fa);

class AboutState extends BasePageState {
  override title = '晴砚英语启航版';
  override resizeToAvoidBottomInset = false;
  private _currentVersion = '';
  private _hasNewVersion = false;
  private _tapCount = 0;
  private _diagnostic?: string;

  override initState() {
    super.initState();
    this._getInfo().catch(debugPrint);
  }

  buildContentWidget() {
    return (
      <Column>
        <Spacer flex={64} />
        <Picture src="assets/images/about_icon.png" width={64} height={64} />
        <Box padding={{ vertical: 20 }}>
          <Picture src="assets/images/about_name_icon.png" width={110} height={26} />
        </Box>
        <Text style={regular(14, Palette.text)}>{this._currentVersion}</Text>
        <SizedBox height={MediaInfo.of(this.context).size.height < SHORT_SCREEN ? 0 : 52} />
        <LinkRow
          title="版本更新"
          value={this._currentVersion}
          hasDot={this._hasNewVersion}
          onTap={() => void this._update()}
        />
        <LinkRow title="给软件评分" onTap={() => CommonPlugin.scoreMarket().catch(debugPrint)} />
        {device.isAndroid && this._buildH5Link('申请使用权限', VTCommonUrl.requestPrivilege)}
        {device.isAndroid && this._buildH5Link('第三方SDK列表', VTCommonUrl.thirdSDK)}
        <Spacer flex={94} />
        <Text style={noteStyle}>{`客服邮箱：${buildSettings.customerServiceEmail}`}</Text>
        <Spacer flex={15} />
        {this._buildProtocols()}
        {this._buildRights()}
        <Spacer flex={50} />
      </Column>
    );
  }

  private _buildH5Link(title: string, url: string): ReactNode {
    return <LinkRow title={title} onTap={() => VTRouter.enterWebView(this.context, { url, title })} />;
  }

  private _buildProtocols(): ReactNode {
    const link = (text: string, onTap: () => void) => new TextSpan({ text, style: linkStyle, recognizer: { onTap } });
    const children = [
      link('《晴砚英语启航版用户协议》', () => VTRouter.userProtocol(this.context)),
      '和',
      link('《晴砚英语启航版隐私协议》', () => VTRouter.privacyProtocol(this.context)),
    ];
    return (
      <Box padding={{ horizontal: 8 }}>
        <FittedBox fit="scaleDown">
          <RichText text={new TextSpan({ style: noteStyle, children })} />
        </FittedBox>
      </Box>
    );
  }

  private _buildRights(): ReactNode {
    const count = () => {
      if (this._tapCount < DIAGNOSTIC_TAPS) this._tapCount++;
    };
    return (
      <GestureDetector excludeFromSemantics onTap={count} onLongPress={() => this._showDiagnostic().catch(debugPrint)}>
        <Box padding={{ top: 10, horizontal: 20 }}>
          <Text style={regular(10, Palette.textHint)} textAlign="center">
            {this._diagnostic ?? buildSettings.rightsLine}
          </Text>
        </Box>
      </GestureDetector>
    );
  }

  private async _getInfo(): Promise<void> {
    const version = (await CommonPlugin.getVersion())?.trim();
    this.setState(() => (this._currentVersion = version ? `V${version}` : ''));
    this._hasNewVersion = await VersionHelper.hasNewVersion();
    this.setState();
  }

  private readonly _update = waitingTap(async () => {
    if (!this._hasNewVersion) return void ToastUtil.showShortToast('当前已是最新版本');
    const info = await withTimeLimit(fetchUpdateInfo({ isActive: false }), UPDATE_LIMIT_MS);
    if (info && this.context.route?.isCurrent) void UpgradeDialog.show(this.context, info);
  });

  private async _showDiagnostic(): Promise<void> {
    if (this._tapCount !== DIAGNOSTIC_TAPS) return;
    this._tapCount++;
    const build = await ProjectModePlugin.getBuildInfo();
    const text = `did=${build?.device_id ?? ''} uid=${Account.instance.userID ?? 0} channel=${build?.channel ?? ''}`;
    this.setState(() => (this._diagnostic = text));
    await clipboard.setText(text);
  }
}

export const About = view(AboutState);

interface LinkRowProps {
  title: string;
  value?: string;
  hasDot?: boolean;
  onTap(): void;
}

function LinkRow({ title, value, hasDot, onTap }: LinkRowProps) {
  return (
    <>
      <VTGestureDetector behavior="opaque" onTap={onTap}>
        <Box height={52} padding={{ left: 20, right: 10 }}>
          <Row>
            <Text style={regular(16, Palette.text)}>{title}</Text>
            {hasDot && (
              <Box width={8} height={8} margin={{ left: 5, bottom: 16 }} radius={4} color={Palette.redStrong} />
            )}
            <Spacer />
            {value && <Text style={regular(14, Palette.textHint)}>{value}</Text>}
            <Picture src="assets/images/ic_arrow_right_small.png" width={24} height={24} />
          </Row>
        </Box>
      </VTGestureDetector>
      <Hairline color={Palette.background} indent={20} />
    </>
  );
}
