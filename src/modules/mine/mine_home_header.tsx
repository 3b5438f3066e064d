/**
 * The user at the top of the mine tab. It shrinks to a bar while the list is scrolled up and grows while it is pulled
 * down.
 */

import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { POOR_NETWORK_TIP } from '@/constants/tips';
import { RouterUtil } from '@/infra/router/router_util';
import { UserLevelUtil } from '@/infra/util/user_level_util';
import { regular } from '@/infra/widget/text/text_styles';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { VTRedDot } from '@/infra/widget/vt_red_dot';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { LoginService } from '@/modules/login/login_service';
import { Account } from '@/packages/account';
import type { RespOfGetMyTabInfo } from '@/protocol/common';
import {
  Box,
  Column,
  clamp,
  Flexible,
  Hairline,
  IgnorePointer,
  Opacity,
  Picture,
  Positioned,
  Row,
  type ScrollController,
  SizedBox,
  Stack,
  State,
  Text,
  view,
} from '@/toolkit';
import { MineMessageCenterModel, mineMessageCenterRedDotNotifier } from './mine_message_center_model';
import { MineScrollPhysics } from './mine_scroll_physics';
import { openProfile } from './open_pages';
import { UserAvatar } from './user_avatar';

const BAR = 44;
const USER = 112;
const semibold = TextFont.PingFangSCSemibold;
const smallName = new VTTextStyle({ font: semibold, fontSize: 16, color: Palette.text, nullHeight: true });
const largeName = new VTTextStyle({ font: semibold, fontSize: 24, color: 0xff4c3020, nullHeight: true });
const hint = regular(12, 0xff4c3020);

export interface MineHomeHeaderProps {
  data?: RespOfGetMyTabInfo;
  /** Controller of the list under the header. */
  controller: ScrollController;
  /** Height of the status bar. */
  topPadding: number;
}

class MineHomeHeaderState extends State<MineHomeHeaderProps> {
  private readonly _messages = MineMessageCenterModel.getInstance();

  override initState() {
    this._messages.setCustomizeTap({
      onTapCustomiz: (context) => void RouterUtil().navigator(context, this.widget.data!.internalMessageSchema),
    });
    this.own(mineMessageCenterRedDotNotifier.listen(() => this.setState()));
  }

  build() {
    const { topPadding: top } = this.widget;
    const height = this._getCurrentHeight();
    const scale = Math.min(1, (height - top - BAR) / (USER - BAR));
    return (
      <Box height={height} color={Palette.white} clip>
        <Stack fit="expand">
          <Opacity opacity={scale}>
            <Box gradient={{ colors: [0xfff5cda2, 0xffffe8cf] }} />
          </Opacity>
          <VTGestureDetector
            behavior="translucent"
            semanticsLabel="个人资料"
            onTap={scale > 0.8 ? this._userTap : undefined}
          >
            <SizedBox />
          </VTGestureDetector>
          {/* The names would take the touches meant for the detector below. */}
          <IgnorePointer>
            {this._buildSmallName(scale)}
            {this._buildLargeName(scale)}
          </IgnorePointer>
          {this._buildAvatar(scale)}
          {scale === 0 && (
            <Positioned left={0} right={0} bottom={0}>
              <Hairline color={Palette.background} />
            </Positioned>
          )}
          {this._buildMessageCenter()}
        </Stack>
      </Box>
    );
  }

  private _getCurrentHeight(): number {
    const { controller, topPadding } = this.widget;
    const height = USER + topPadding - (controller.safeOffset ?? 0);
    return clamp(height, BAR + topPadding, USER + topPadding + MineScrollPhysics.kMaxScrollOffset);
  }

  private get _name(): string {
    return Account.instance.isLogin ? Account.instance.name : '立即登录';
  }

  private _buildSmallName(scale: number): ReactNode {
    return (
      <Positioned left={43} top={this.widget.topPadding} right={BAR} height={BAR}>
        <Opacity opacity={Math.max(0, (0.2 - scale) / 0.2)}>
          <Box alignment="centerLeft">
            <Text style={smallName} maxLines={1} overflow="fade">
              {this._name}
            </Text>
          </Box>
        </Opacity>
      </Positioned>
    );
  }

  private _buildLargeName(scale: number): ReactNode {
    const badge = UserLevelUtil.imageData;
    return (
      <Positioned left={92} top={this.widget.topPadding} right={16} height={USER}>
        <Opacity opacity={Math.max(0, (scale - 0.2) / 0.8)}>
          <Column main="center" cross="start">
            <Row gap={4}>
              <Flexible>
                <Text style={largeName} maxLines={1} overflow="fade">
                  {this._name}
                </Text>
              </Flexible>
              {badge && <Picture src={badge.url} width={badge.width} height={badge.height} />}
            </Row>
            <Text style={hint} maxLines={1} overflow="ellipsis">
              {Account.instance.isLogin ? '查看并编辑个人资料' : '登录开启你的英语学习之旅'}
            </Text>
          </Column>
        </Opacity>
      </Positioned>
    );
  }

  private _buildAvatar(scale: number): ReactNode {
    const disc = 24 + 40 * scale;
    const image = 22 + 38 * scale;
    const shadow = { color: 0x1f1f2229, y: 2 + 2 * scale, blur: 8 + 8 * scale };
    return (
      <Positioned left={11 + 5 * scale} top={this.widget.topPadding + 10 + 14 * scale} width={disc} height={disc}>
        <VTGestureDetector semanticsLabel="头像" onTap={this._userTap}>
          <Box color={Palette.white} radius={disc / 2} shadow={shadow} alignment="center">
            <UserAvatar size={image} />
          </Box>
        </VTGestureDetector>
      </Positioned>
    );
  }

  private _buildMessageCenter(): ReactNode {
    const { topPadding: top } = this.widget;
    const count = Account.instance.isLogin ? this._messages.unreadCount : 0;
    return (
      <Positioned top={0} right={0} width={38} height={top + 30.5}>
        <VTGestureDetector behavior="translucent" semanticsLabel="消息中心" onTap={() => this._onMessagesTap()}>
          <Stack alignment="bottomLeft">
            <Picture src="assets/images/mine/internal_message_black.png" width={20} height={17} />
            <Positioned top={top + (count > 1 ? 5 : 7)} right={count > 1 ? 12 : 13}>
              <VTRedDot number={count} />
            </Positioned>
          </Stack>
        </VTGestureDetector>
      </Positioned>
    );
  }

  /** The tap tells the server that the messages are read, so it only counts if they can be opened. */
  private _onMessagesTap(): void {
    const { context } = this;
    if (!Account.instance.isLogin) void LoginService.requestLogin(context, 'mine');
    else if (this.widget.data?.internalMessageSchema) this._messages.onTap(context);
    else ToastUtil.showShortToast(POOR_NETWORK_TIP);
  }

  private readonly _userTap = () => {
    const { context } = this;
    if (!Account.instance.isLogin) void LoginService.requestLogin(context, 'mine');
    else void openProfile(context);
  };
}

export const MineHomeHeader = Object.assign(view(MineHomeHeaderState), { userHeight: USER });
