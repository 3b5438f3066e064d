/** The mine tab's entries, their red dots, and its server data. */
import { SpKeys } from '@/constants/sp_keys';
import { RouterUtil } from '@/infra/router/router_util';
import { askServer } from '@/infra/util/ask_server';
import { SpUtil } from '@/infra/util/sp_util';
import { bottomTabBarNotifier, RedDotModel, TabBarItemType } from '@/modules/home/home_notifiers';
import { AppStatus } from '@/modules/service/app_status';
import { Account } from '@/packages/account';
import { ReqOfGetMyTabInfo, type RespOfGetMyTabInfo, WSChannel } from '@/protocol/common';
import { MineSettingItemModel } from './mine_setting_item_model';

const FROM = { log_enter_from: 'mine_tab' };

function entry(eventKey: string, title: string, picture: string, route: () => string): MineSettingItemModel {
  const imgPath = `assets/images/mine/mine_${picture}.png`;
  const tapAction: MineSettingItemModel['onTap'] = (context) =>
    void RouterUtil().navigator(context, route(), { params: { ...FROM } });
  return new MineSettingItemModel({ eventKey, title, imgPath, tapAction });
}

export class MinePageModel {
  private static _shared?: MinePageModel;

  static get shared(): MinePageModel {
    MinePageModel._shared ??= new MinePageModel();
    return MinePageModel._shared;
  }

  /** Re-renders the tab. */
  layoutCallback?: () => void;
  /** Undefined until loaded. */
  myTabInfo: RespOfGetMyTabInfo | undefined;
  /** Grouped, from top to bottom. */
  settingList: MineSettingItemModel[][] = [];

  private readonly _groupItem = entry(
    'camp',
    '我的学习群',
    'group',
    () => this.myTabInfo?.studyGroupEntrance.wxGroupSchema ?? '',
  );
  private readonly _teamClockInItem = entry('team_clock', '组队打卡', 'clockin', () => {
    if (Account.instance.isLogin) void remember(SpKeys.teamClockIn);
    return this.myTabInfo?.studyTeamEntrance.schemaUrl ?? '';
  });
  private readonly _wordsBookItem = entry('vocabulary_dict', '单词本', 'wordsbook', () => '//words_book_list');
  private readonly _couponItem = entry('coupon', '优惠券', 'coupon', () => '//mine_coupon');
  private readonly _feedbackItem = entry('feedback', '客服反馈', 'feedback', () => '//feed_back');
  private readonly _learningItems = [
    entry('partner', '学习同伴', 'partner', () => '//study_partner'),
    entry('test', '定级测试', 'test', () => '//grading_test'),
    this._wordsBookItem,
    entry('plan', '学习计划', 'plan', () => '//make_plan'),
    entry('notice', '学习提醒', 'remind', () => '//learn_reminder'),
  ];

  private constructor() {
    this._refreshSettingList();
  }

  /** Fetches everything that the tab shows. */
  async requestAll(): Promise<void> {
    void this.loadWordsBookRedDot();
    void this.loadTeamClockInRedDot();
    await this.requestData();
    this.layoutCallback?.();
  }

  async requestData(): Promise<void> {
    this.myTabInfo = await askServer((api) => api.GetMyTabInfo(new ReqOfGetMyTabInfo()));
    this._refreshSettingList();
    this._notifierTabRedDotIfNeeded();
  }

  /** Clears the previous user's data. */
  resetModel(): void {
    this.myTabInfo = undefined;
    this._refreshSettingList();
    for (const item of [this._groupItem, this._couponItem]) item.showRedDot = false;
  }

  /** Returns whether the dot of the channel's entry changed. */
  updateRedDot(channel: WSChannel, show: boolean, ackCallBack: () => void): boolean {
    const item = this._itemOf(channel);
    const isChanged = item !== undefined && this._isListed(item) && item.showRedDot !== show;
    if (isChanged) Object.assign(item, { showRedDot: show, ackCallBack });
    this._notifierTabRedDotIfNeeded();
    return isChanged;
  }

  /** The words book has a dot until it was opened once. */
  async loadWordsBookRedDot(): Promise<void> {
    this._setRedDot(this._wordsBookItem, !(await isRemembered(SpKeys.wordsBook)));
  }

  /** The study team has a dot until a user opened it once. */
  async loadTeamClockInRedDot(): Promise<void> {
    const isNew = !(await isRemembered(SpKeys.teamClockIn));
    this._setRedDot(this._teamClockInItem, isNew && Account.instance.isLogin === true);
  }

  private _setRedDot(item: MineSettingItemModel, show: boolean): void {
    if (item.showRedDot === show) return;
    item.showRedDot = show;
    this._notifierTabRedDotIfNeeded();
  }

  private _refreshSettingList(): void {
    const { myTabInfo } = this;
    // Groups and coupons are hidden during store review.
    const isWhole = myTabInfo !== undefined && !AppStatus.instance.getLocalAppStatus();
    const groups = isWhole && myTabInfo.has('studyGroupEntrance') ? [this._groupItem] : [];
    const teams = myTabInfo ? [this._teamClockInItem] : [];
    this.settingList = [[...groups, ...teams, ...this._learningItems], ...(isWhole ? [[this._couponItem]] : [])];
    this.settingList.push([this._feedbackItem]);
  }

  private _itemOf(channel: WSChannel): MineSettingItemModel | undefined {
    if (channel === WSChannel.CHANNEL_MY_STUDY_GROUP_RED_DOT) return this._groupItem;
    if (channel === WSChannel.CHANNEL_COUPON_RED_DOT) return this._couponItem;
    return channel === WSChannel.CHANNEL_IM_FEEDBACK_RED_DOT ? this._feedbackItem : undefined;
  }

  private _isListed(item: MineSettingItemModel): boolean {
    return this.settingList.some((group) => group.includes(item));
  }

  private _notifierTabRedDotIfNeeded(): void {
    const show = this.settingList.flat().some((item) => item.showRedDot);
    const count = bottomTabBarNotifier.value?.messageCenterRedDotNumber ?? 0;
    bottomTabBarNotifier.value = new RedDotModel(TabBarItemType.mine, count, show);
  }
}

async function isRemembered(key: string): Promise<boolean> {
  return (await SpUtil.getInstance()).getBool(key, false);
}

async function remember(key: string): Promise<void> {
  await (await SpUtil.getInstance()).putBool(key, true);
}
