/** The logged-in user's profile: avatar, personal data, ways to log in, and the logout button. */
import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { VTAppBar, VTLifecycleState, VTScaffold } from '@/infra/base';
import { UIUtil } from '@/infra/util/ui_util';
import { confirm } from '@/infra/widget/dialog/confirm';
import { medium, styleIn } from '@/infra/widget/text/text_styles';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Account, type AccountEvent, AccountEventType, GenderType, LogoutScene } from '@/packages/account';
import { debugPrint } from '@/platform';
import {
  Box,
  type BuildContext,
  Column,
  Expanded,
  Picture,
  Row,
  ScrollView,
  SizedBox,
  Stack,
  Text,
  useBuildContext,
  view,
} from '@/toolkit';
import { loggedInOnly } from '../mine_page_model';
import { UserAvatar } from '../user_avatar';
import { changeAppleID, changeMobile, changeWechatID } from './profile_bindings';
import { ProfileEdits, type ProfileScreen } from './profile_edits';

const UNBOUND = '待绑定';
const GENDER_NAMES: Record<number, string> = { [GenderType.male]: '男', [GenderType.female]: '女' };

const font = TextFont.PingFangSCRegular;
const barStyle = medium(17, Palette.black);
const titleStyle = styleIn(font, 16);
const valueStyle = styleIn(font, 14, Palette.textHint);
const exitStyle = styleIn(font, 16, Palette.green);

class MineProfilePageState extends VTLifecycleState implements ProfileScreen {
  private readonly _edits = new ProfileEdits(this);
  /** The avatar that was uploaded from this page, and the account session it belongs to. */
  private _avatarFile?: { path: string; session: number };
  private _isLoggingOut = false;
  private _isWechatInstalled = false;
  private _isAppleLoginSupported = false;

  override initState() {
    super.initState();
    const callback = (event: AccountEvent) => this._accountEventCallback(event);
    this.own(Account.instance.addObserver({ observer: this, callback }));
    void this._loadCapabilities();
  }

  override onResume() {
    this.reload();
  }

  showAvatar(path: string): void {
    this._avatarFile = { path, session: Account.instance.session };
  }

  reload(): void {
    this.setState();
    this._fetchUser().catch(debugPrint);
  }

  async exit(): Promise<void> {
    if (this._isLoggingOut) return;
    this._isLoggingOut = true;
    try {
      const close = () => this.context.route?.close();
      await ToastUtil.duringLoading(() => Account.instance.logout(LogoutScene.normal, close), '正在登出');
      if (!Account.instance.isLogin) this.context.route?.close();
    } catch (error) {
      debugPrint(error);
    } finally {
      this._isLoggingOut = false;
    }
  }

  build() {
    return (
      <VTScaffold
        resizeToAvoidBottomInset={false}
        appBar={<VTAppBar title={<Text style={barStyle}>编辑资料</Text>} />}
        body={
          <Column cross="stretch">
            <Expanded>
              <ScrollView clamping>{this._buildItems()}</ScrollView>
            </Expanded>
            {this._buildExit()}
          </Column>
        }
      />
    );
  }

  private _buildItems(): ReactNode {
    const { name, gender = GenderType.unknown, birthday, mobile, wechatName, appleName } = Account.instance;
    const edits = this._edits;
    const binding = (flow: (context: BuildContext) => Promise<void>) => () =>
      void flow(this.context).then(() => this.setState(), debugPrint);
    return (
      <Column mainSize="min" cross="stretch">
        <Box padding={{ vertical: 32 }} alignment="center">
          {this._buildTopSection()}
        </Box>
        <Cell title="昵称" value={name} onTap={() => void edits.changeName()} />
        <Cell title="性别" value={GENDER_NAMES[gender] ?? '去选择'} onTap={() => edits.changeGender()} />
        <Cell title="出生日期" value={birthday || '点击设置'} onTap={() => edits.changeBirthday()} />
        <Cell title="手机号" value={mobile || UNBOUND} onTap={binding(changeMobile)} />
        {this._isWechatInstalled && (
          <Cell title="微信号" value={wechatName || UNBOUND} onTap={binding(changeWechatID)} />
        )}
        {this._isAppleLoginSupported && (
          <Cell title="绑定apple账号" value={appleName || UNBOUND} onTap={binding(changeAppleID)} />
        )}
        <Cell title="修改密码" value="" onTap={() => edits.changePassword()} />
      </Column>
    );
  }

  private _buildTopSection(): ReactNode {
    const file = this._avatarFile?.session === Account.instance.session ? this._avatarFile.path : undefined;
    const change = loggedInOnly(() => this._edits.changeAvatar());
    return (
      <VTGestureDetector semanticsLabel="更换头像" onTap={() => change(this.context)}>
        <Stack alignment="center">
          <Box
            width={80}
            height={80}
            radius={40}
            color={Palette.white}
            shadow={{ color: 0x1f1f2229, y: 4, blur: 16 }}
          />
          <UserAvatar size={74} file={file} />
          <Box width={74} height={74} radius={37} color={0x4d1f2229} />
          <Picture src="assets/images/mine_avatar_modify_icon.png" width={24} height={24} />
        </Stack>
      </VTGestureDetector>
    );
  }

  private _buildExit(): ReactNode {
    const bottom = 16 + UIUtil.getNotchBottomPadding(this.context);
    return (
      <Box margin={{ horizontal: 16, top: 16, bottom }} radius={24} border={{ color: Palette.divider, width: 0.5 }}>
        <VTGestureDetector behavior="opaque" onTap={() => void this._showExitDialog()}>
          <Box height={48} alignment="center">
            <Text style={exitStyle}>退出登录</Text>
          </Box>
        </VTGestureDetector>
      </Box>
    );
  }

  private async _showExitDialog(): Promise<void> {
    if (await confirm(this.context, { title: '是否确认退出', negative: '取消', positive: '确认退出' }))
      await this.exit();
  }

  private async _loadCapabilities(): Promise<void> {
    this._isWechatInstalled = await Account.instance.isWXAppInstalled();
    this._isAppleLoginSupported = await Account.instance.supportAppleLogin();
    this.setState();
  }

  private _accountEventCallback({ type }: AccountEvent): void {
    if (type === AccountEventType.statusChanged && !this._isLoggingOut) this.reload();
  }

  private async _fetchUser(): Promise<void> {
    const account = Account.instance;
    // Closing an edit's dialog starts a fetch. Sharing that one would bring back the values from before the edit.
    await account.fetchUserTask?.catch(debugPrint);
    if (!account.isLogin) return;
    await account.fetchUserProfileAndInfo();
    this.setState();
  }
}

export const MineProfilePage = view(MineProfilePageState);

function Cell({ title, value, onTap }: { title: string; value: string; onTap(): void }) {
  const context = useBuildContext();
  return (
    <VTGestureDetector behavior="translucent" onTap={() => loggedInOnly(onTap)(context)}>
      <Box height={48} padding={{ horizontal: 16 }}>
        <Row>
          <Text style={titleStyle}>{title}</Text>
          <SizedBox width={20} />
          <Expanded>
            <Text style={valueStyle} textAlign="end" maxLines={1} overflow="ellipsis">
              {value}
            </Text>
          </Expanded>
          <SizedBox width={4} />
          <Picture src="assets/images/mine/mine_arrow.png" width={16} height={16} />
        </Row>
      </Box>
    </VTGestureDetector>
  );
}
