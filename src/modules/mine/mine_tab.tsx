/** The mine tab: a pinned header, and groups of entries that scroll beneath it. */

import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { VTLifecycleState, VTStateMixin } from '@/infra/base';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { UIUtil } from '@/infra/util/ui_util';
import { PLAIN_DOT } from '@/infra/widget/vt_red_dot';
import { MINE_TAB, mineTabRedDotNotifier } from '@/modules/home/home_notifiers';
import { tabBarHeight } from '@/modules/home/tab_bar_height';
import { Account, type AccountEvent, AccountEventType } from '@/packages/account';
import { debugPrint } from '@/platform';
import {
  Box,
  type BuildContext,
  Column,
  Positioned,
  ScrollController,
  ScrollView,
  SizedBox,
  Stack,
  type ValueNotifier,
  view,
} from '@/toolkit';
import { MineHomeHeader } from './mine_home_header';
import { MinePageModel } from './mine_page_model';
import { MineScrollPhysics } from './mine_scroll_physics';
import { MineSettingItem } from './mine_setting_item';
import type { MineSettingItemModel } from './mine_setting_item_model';

/** After a login the server needs a moment to recognise the user. */
const LOGIN_DELAY_MS = 200;

/**
 * Without homeTabNotifier the tab never counts as selected, so it skips the dot reloads on resume
 * and the user info fetch on selection.
 */
export interface MineTabProps {
  /** Index of the home page's selected tab. */
  homeTabNotifier?: ValueNotifier<number>;
}

class MineTabState extends VTStateMixin(VTLifecycleState<MineTabProps>) {
  static readonly tabName = 'mine_tab';

  private readonly _controller = this.own(new ScrollController());
  private readonly _physics = new MineScrollPhysics();
  private readonly _model = MinePageModel.shared;
  /**
   * The login state as of the last request. _accountEventCallback compares it with the current one
   * to tell a login or logout from a mere update of the user's info.
   */
  private _isLogin = Account.instance.isLogin ?? false;

  override initState() {
    super.initState();
    const { homeTabNotifier } = this.widget;
    if (homeTabNotifier) this.own(homeTabNotifier.listen(() => this._handleHomeTabNotifier()));
    this.own(mineTabRedDotNotifier.listen(() => this.setState()));
    this._addObservers();
    // The header's position is computed in build from the scroll offset, so a scroll needs a
    // render to keep it pinned.
    this._controller.addListener(() => this.setState());
    // The model is shared and has a single callback, so the tab mounted last receives the updates.
    // It is set before requestAll, which reports its results through it.
    this._model.onChanged = () => this.setState();
    this._model.requestAll().catch(debugPrint);
  }

  override onResume(_fromApp: boolean) {
    Account.instance.fetchUserProfileAndInfo().catch(debugPrint);
    // The profile is refreshed whichever tab is selected, the dots only while this one is. The
    // user may be returning from a page whose visit removes a dot.
    if (this.widget.homeTabNotifier?.value !== MINE_TAB) return;
    this._model.loadWordsBookRedDot().catch(debugPrint);
    this._model.loadTeamClockInRedDot().catch(debugPrint);
  }

  build(context: BuildContext) {
    const top = UIUtil.getNotchTopPadding(context);
    // The list scrolls by whole device pixels, so the header must too.
    const offset = Math.round(this._controller.offset / UIUtil.pixel) * UIUtil.pixel;
    return (
      <ScrollView
        controller={this._controller}
        physics={this._physics}
        alwaysScrollable
        padding={{ bottom: tabBarHeight(context) + 32 }}
      >
        <Stack>
          {this._getMineItems(top)}
          <Positioned left={0} right={0} top={offset}>
            <MineHomeHeader data={this._model.myTabInfo} controller={this._controller} topPadding={top} />
          </Positioned>
        </Stack>
      </ScrollView>
    );
  }

  private _getMineItems(top: number): ReactNode {
    return (
      <Column mainSize="min" cross="stretch">
        <SizedBox height={MineHomeHeader.userHeight + top} />
        <Box height={16} color={Palette.white} />
        {this._model.settingList.map((group) => (
          <Box key={group[0]!.title} padding={{ bottom: 16 }}>
            <Column mainSize="min" cross="stretch">
              {group.map((item) => this._buildCommonCell(item))}
            </Column>
          </Box>
        ))}
      </Column>
    );
  }

  private _buildCommonCell(item: MineSettingItemModel): ReactNode {
    const { title, icon, content, eventKey } = item;
    const open = (context: BuildContext) => {
      // The click is logged before the tap is handled, so it is recorded even if the action leaves
      // the tab.
      const click = { target_type: 'button', content: eventKey, page_name: MineTabState.tabName };
      if (eventKey !== undefined) void TallyoUtil.onEventV3('click', click);
      item.onTap(context);
    };
    const dot = item.showRedDot ? PLAIN_DOT : 0;
    return (
      <MineSettingItem key={title} imgPath={icon} title={title} content={content} redDotNumber={dot} onTap={open} />
    );
  }

  private _handleHomeTabNotifier(): void {
    if (this.widget.homeTabNotifier?.value !== MINE_TAB) return;
    Account.instance.fetchUserInfo().catch(debugPrint);
  }

  private _addObservers(): void {
    const callback = (event: AccountEvent) => this._accountEventCallback(event);
    this.own(Account.instance.addObserver({ observer: this, callback }));
    this.own(Account.instance.addUserInfoObserver({ observer: this, callback }));
  }

  private _accountEventCallback({ type }: AccountEvent): void {
    // initState already starts the first load through requestAll.
    if (type === AccountEventType.init) return;
    // The login state is read in the deferred step, not when the event arrives. If it differs from
    // the last request's, the old user's data goes at once, while the new request waits 200 ms
    // after a login and 0 after a logout. Other events keep the data and just reload it.
    this.after(0, () => {
      const isLogin = Account.instance.isLogin ?? false;
      if (isLogin !== this._isLogin) this._model.resetModel();
      this.setState();
      this.after(isLogin ? LOGIN_DELAY_MS : 0, () => this._requestData().catch(debugPrint));
    });
  }

  private async _requestData(): Promise<void> {
    // Set before the await, so that an event arriving during the request is compared with the
    // state this request was made for.
    this._isLogin = Account.instance.isLogin ?? false;
    await this._model.requestData();
    this.setState();
  }
}

export const MineTab = view(MineTabState);
