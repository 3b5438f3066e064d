/** The learner's coupons in three tabs by status. All three reload whenever the page becomes visible again. */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { $zh as strings } from '@/generated/i18n';
import { PageStatus, VTAppBar, VTLifecycleState, VTNetPageMixin } from '@/infra/base';
import { askServer } from '@/infra/util/ask_server';
import { UIUtil } from '@/infra/util/ui_util';
import { EmptyView, ServerErrorView } from '@/infra/widget/loading/error';
import { regular } from '@/infra/widget/text/text_styles';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { CouponStatus, ReqOfGetUserCoupons } from '@/protocol/common';
import { Box, Column, Expanded, PageController, PageView, Row, ScrollView, Text, view } from '@/toolkit';
import { CouponCell } from './coupon_cell';
import { MineCouponListModel } from './coupon_list_model';

const TABS = [
  { label: strings.coupon_unused, status: CouponStatus.COUPON_STATUS_UNUSED },
  { label: strings.coupon_used, status: CouponStatus.COUPON_STATUS_USED },
  { label: strings.coupon_invalid, status: CouponStatus.COUPON_STATUS_EXPIRED },
];

const darkStyle = regular(14);
const lightStyle = regular(14, 0xffbbbbbb);

class MineCouponListPageState extends VTNetPageMixin(VTLifecycleState) {
  /** Each tab has its own loading and error views. */
  override pageStatus = PageStatus.normal;
  private readonly _pageController = this.own(new PageController());
  private _selectedIndex = 0;
  /** By tab; `undefined` until its first response. A tab that has loaded once keeps its rows when a reload fails. */
  private readonly _couponLists: (MineCouponListModel[] | 'failed' | undefined)[] = [];

  override initState() {
    super.initState();
    this._reload();
  }

  override onResume() {
    this._reload();
  }

  private _reload(): void {
    void this.loadData({ netCheck: false, showLoading: false });
  }

  override async request(show = (part: () => void) => part()) {
    for (const [tab, { status }] of TABS.entries()) {
      const response = await askServer((api) => api.GetUserCoupons(ReqOfGetUserCoupons.from({ status })));
      if (!this.mounted) return;
      if (response?.errNo === 0) show(() => (this._couponLists[tab] = MineCouponListModel.listOf(response.coupons)));
      else this._couponLists[tab] ??= 'failed';
      this.setState();
    }
    return () => this.setNormalState();
  }

  override buildAppBar() {
    return <VTAppBar titleText={strings.coupon} />;
  }

  buildDataWidget() {
    return (
      <Box color={Palette.background}>
        <Column cross="stretch">
          {this._segmentMenu()}
          <Expanded>
            <PageView
              controller={this._pageController}
              itemCount={TABS.length}
              itemBuilder={(tab) => this._buildTab(tab)}
              onPageChanged={(tab) => this.setState(() => (this._selectedIndex = tab))}
            />
          </Expanded>
        </Column>
      </Box>
    );
  }

  private _segmentMenu(): ReactNode {
    return (
      <Box height={38} color={Palette.white}>
        <Row cross="stretch">
          {TABS.map(({ label }, tab) => (
            <Expanded key={label}>
              <VTGestureDetector behavior="opaque" onTap={() => this._didSelectMenu(tab)}>
                <Column main="end" gap={6}>
                  <Text style={tab === this._selectedIndex ? darkStyle : lightStyle}>{label}</Text>
                  <Box width={20} height={2} color={tab === this._selectedIndex ? Palette.mint : undefined} />
                </Column>
              </VTGestureDetector>
            </Expanded>
          ))}
        </Row>
      </Box>
    );
  }

  private _buildTab(tab: number): ReactNode {
    const rows = this._couponLists[tab];
    if (!rows) return this.buildLoadingWidget();
    if (rows === 'failed') return <ServerErrorView retryClosure={() => this._retry()} />;
    if (rows.length === 0) return <EmptyView title={this._selectedIndex === 0 ? '暂无可使用的优惠券' : '暂无优惠券'} />;
    const padding = { horizontal: 12, top: 8, bottom: UIUtil.getNotchBottomPadding(this.context) };
    return (
      <ScrollView alwaysScrollable clamping padding={padding}>
        <Column mainSize="min" cross="stretch">
          {rows.map((row, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the cells have no state
            <CouponCell key={index} row={row} onTapFoot={() => this.setState(() => (row.expand = true))} />
          ))}
          <Box padding={{ vertical: 24 }} alignment="center">
            <Text style={lightStyle}>撒手吧~我是有底线的</Text>
          </Box>
        </Column>
      </ScrollView>
    );
  }

  /** After a login, `onResume` reloads. */
  private _retry(): void {
    if (!this.logoutInterceptor()) void ToastUtil.duringLoading(() => this.request());
  }

  private _didSelectMenu(tab: number): void {
    if (tab === this._selectedIndex) return;
    this.setState(() => (this._selectedIndex = tab));
    this._pageController.jumpToPage(tab);
  }
}

export const MineCouponListPage = view(MineCouponListPageState);
