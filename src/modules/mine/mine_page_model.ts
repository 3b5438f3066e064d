/** The entries of the mine tab, their red dots, and what the server knows of the user's own area. */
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

  /** Builds the tab again. */
  layoutCallback?: () => void;
  /** None until it was loaded. */
  myTabInfo: RespOfGetMyTabInfo | undefined;
  /** From the top down, in groups. */
  settingList: MineSettingItemModel[][] = [];

  private readonly groupItem = entry(
    'camp',
    '我的学习群',
    'group',
    () => this.myTabInfo?.studyGroupEntrance.wxGroupSchema ?? '',
  );
  private readonly teamClockInItem = entry('team_clock', '组队打卡', 'clockin', () => {
    if (Account.instance.isLogin) void remember(SpKeys.teamClockIn);
    return this.myTabInfo?.studyTeamEntrance.schemaUrl ?? '';
  });
  private readonly wordsBookItem = entry('vocabulary_dict', '单词本', 'wordsbook', () => '//words_book_list');
  private readonly couponItem = entry('coupon', '优惠券', 'coupon', () => '//mine_coupon');
  private readonly feedbackItem = entry('feedback', '客服反馈', 'feedback', () => '//feed_back');
  private readonly learningItems = [
    entry('partner', '学习同伴', 'partner', () => '//study_partner'),
    entry('test', '定级测试', 'test', () => '//grading_test'),
    this.wordsBookItem,
    entry('plan', '学习计划', 'plan', () => '//make_plan'),
    entry('notice', '学习提醒', 'remind', () => '//learn_reminder'),
  ];

  private constructor() {
    this._refreshSettingList();
  }

  /** Everything that the tab shows. */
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

  /** Forgets what belongs to the last user. */
  resetModel(): void {
    this.myTabInfo = undefined;
    this._refreshSettingList();
    for (const item of [this.groupItem, this.couponItem]) item.showRedDot = false;
  }

  /** Whether the dot of the channel's entry is another one now. */
  updateRedDot(channel: WSChannel, show: boolean, ackCallBack: () => void): boolean {
    const item = this.itemOf(channel);
    const isChanged = item !== undefined && this.isListed(item) && item.showRedDot !== show;
    if (isChanged) Object.assign(item, { showRedDot: show, ackCallBack });
    this._notifierTabRedDotIfNeeded();
    return isChanged;
  }

  /** The words book has a dot until it was opened once. */
  async loadWordsBookRedDot(): Promise<void> {
    this.setRedDot(this.wordsBookItem, !(await isRemembered(SpKeys.wordsBook)));
  }

  /** The study team has a dot until a user opened it once. */
  async loadTeamClockInRedDot(): Promise<void> {
    const isNew = !(await isRemembered(SpKeys.teamClockIn));
    this.setRedDot(this.teamClockInItem, isNew && Account.instance.isLogin === true);
  }

  private setRedDot(item: MineSettingItemModel, show: boolean): void {
    if (item.showRedDot === show) return;
    item.showRedDot = show;
    this._notifierTabRedDotIfNeeded();
  }

  private _refreshSettingList(): void {
    const { myTabInfo, learningItems, groupItem, teamClockInItem } = this;
    // The store sees the app without groups and coupons.
    const isWhole = myTabInfo !== undefined && !AppStatus.instance.getLocalAppStatus();
    const groups = isWhole && myTabInfo.has('studyGroupEntrance') ? [groupItem] : [];
    const teams = myTabInfo ? [teamClockInItem] : [];
    this.settingList = [[...groups, ...teams, ...learningItems], ...(isWhole ? [[this.couponItem]] : [])];
    this.settingList.push([this.feedbackItem]);
  }

  private itemOf(channel: WSChannel): MineSettingItemModel | undefined {
    if (channel === WSChannel.CHANNEL_MY_STUDY_GROUP_RED_DOT) return this.groupItem;
    if (channel === WSChannel.CHANNEL_COUPON_RED_DOT) return this.couponItem;
    return channel === WSChannel.CHANNEL_IM_FEEDBACK_RED_DOT ? this.feedbackItem : undefined;
  }

  private isListed(item: MineSettingItemModel): boolean {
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
