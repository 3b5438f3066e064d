/*
 * Builds the rows of the mine tab from the server's tab info, local flags and pushed notices, and
 * tells the bottom tab bar whether to show a dot. requestData stores the response, rebuilds
 * settingList and then publishes the tab's dot; pushed notices come in through updateRedDot, and
 * flags from local storage through _setRedDot. The entries are long-lived objects changed in
 * place, except the study group's, which is replaced whenever the list is rebuilt from complete
 * data. The account's session number ties the loaded data to one user, so a login event and a new
 * request can both discard what belongs to the previous one.
 */
import { SpKeys } from '@/constants/sp_keys';
import { ProjectModePlugin } from '@/infra/plugin/project_mode_plugin';
import { VersionHelper } from '@/infra/plugin/version';
import { RouterUtil } from '@/infra/router/router_util';
import { askServer } from '@/infra/util/ask_server';
import { SpUtil } from '@/infra/util/sp_util';
import { UserLevelUtil } from '@/infra/util/user_level_util';
import { bottomTabBarNotifier, RedDotModel, TabBarItemType } from '@/modules/home/home_notifiers';
import { LoginService } from '@/modules/login/login_service';
import { openProjectMode } from '@/modules/project_mode';
import { AppStatus } from '@/modules/service/app_status';
import { WSChannelManager } from '@/modules/service/channel_message';
import { Account } from '@/packages/account';
import { debugPrint } from '@/platform';
import {
  CRMMemberGroupStatus,
  GroupMentorType,
  ReqOfGetMyTabInfo,
  type RespOfGetMyTabInfo,
  WSChannel,
} from '@/protocol/common';
import type { BuildContext } from '@/toolkit';
import { openCustomerService } from './customer_service';
import { MineMessageCenterModel } from './mine_message_center_model';
import { MineSettingItemModel, type TapAction } from './mine_setting_item_model';
import { openAbout, openCMSLessons } from './open_pages';

const FROM = { log_enter_from: 'mine_tab' };

/**
 * A mentor type without a name here gets an empty event key in configGroupItem. That differs from
 * undefined: the tab still sends the click event, with empty content.
 */
const GROUP_EVENT_KEYS: Partial<Record<GroupMentorType, string>> = {
  [GroupMentorType.MENTOR_TYPE_YEAR_VIP]: 'year_group',
  [GroupMentorType.MENTOR_TYPE_MONTH_VIP]: 'month_group',
  [GroupMentorType.MENTOR_TYPE_CAMP]: 'camp',
};

/**
 * The mine tab's entries, grouped according to the server's tab info, and their red dots. One instance serves the whole
 * run, because the tab bar shows its dot before the tab is mounted. It drops a user's data when the user changes.
 */
export class MinePageModel {
  private static _shared?: MinePageModel;

  static get shared(): MinePageModel {
    MinePageModel._shared ??= new MinePageModel();
    return MinePageModel._shared;
  }

  /** Re-renders the tab. */
  onChanged?: () => void;
  /** During store review the study group, coupons and scholarship are hidden. */
  isInReview = true;
  isProjectMode = false;
  /** Grouped, from top to bottom. */
  settingList: MineSettingItemModel[][] = [];
  /** Undefined until loaded. A failed reload keeps it. */
  myTabInfo: RespOfGetMyTabInfo | undefined;
  mentorType?: GroupMentorType;
  /** The account session that the tab info and the pushed dots belong to. */
  private _session?: number;

  /**
   * Replaced by a new object on a rebuild, so read the field again instead of holding on to the
   * item.
   */
  studyGroupItem: MineSettingItemModel | undefined;
  readonly partnerItem = entry('学习同伴', 'partner', 'partner', (context) => open(context, '//study_partner'));
  /**
   * The visit is saved without waiting, so the page opens at once. Saving doesn't touch the dot,
   * which goes when loadTeamClockInRedDot next reads the flag. A logged-out tap saves nothing, so
   * the user still gets the dot after logging in.
   */
  readonly teamClockInItem = entry('组队打卡', 'clockin', 'team_clock', (context) => {
    if (Account.instance.isLogin) this.handleTeamClockInRedDot().catch(debugPrint);
    this.enterTeamClockIn(context);
  });
  readonly testItem = entry(
    '定级测试',
    'test',
    'test',
    loggedInOnly((context) => open(context, '//grading_test', { show_close: true, ...FROM })),
  );
  readonly wordsBookItem = entry('单词本', 'wordsbook', 'vocabulary_dict', (context) =>
    open(context, '//words_book_list', FROM),
  );
  /**
   * The schema is read when the user taps, so tab info that arrives later takes effect without
   * rebuilding the entry.
   */
  readonly planItem = entry(
    '学习计划',
    'plan',
    'plan',
    loggedInOnly((context) =>
      open(context, this.myTabInfo?.studyPlanSchema ?? '//make_plan', { ...FROM, to_home: false }),
    ),
  );
  readonly reminderItem = entry('学习提醒', 'remind', 'notice', (context) => open(context, '//learn_reminder'));
  readonly couponItem = entry('优惠券', 'coupon', 'coupon', (context) => open(context, '//mine_coupon', FROM));
  readonly rewardItem = entry('我的奖学金', 'reward', 'reward', (context) => this.enterScholarship(context));
  readonly feedbackItem = entry('客服反馈', 'feedback', 'feedback', loggedInOnly(openCustomerService));
  readonly aboutItem = entry('关于晴砚英语启航版', 'info', 'info', openAbout);
  /**
   * Without an event key the tab sends no click event for this entry.
   */
  readonly debugItem = entry('Debug:工程模式', 'info', undefined, (context) => openProjectMode(context.navigator));
  readonly cmsLessonItem = entry('CMS Lesson', 'info', undefined, (context) =>
    openCMSLessons(context, this.myTabInfo?.userLessonPreview.previewLessons ?? []),
  );

  /**
   * Gives the tab rows before the first response. The field initializers above have run by now, so
   * the entries exist. With no tab info, the study group, team, coupon and scholarship entries are
   * left out.
   */
  private constructor() {
    this._refreshSettingList();
  }

  /** Whether the user may preview unpublished lessons. */
  get cmsLessons(): boolean {
    return this.myTabInfo?.userLessonPreview.isPreviewUser ?? false;
  }

  /** Loads everything that the tab shows, and from then on follows logins and logouts. */
  async requestAll(): Promise<void> {
    // The tab can't do this: it isn't mounted until it is first selected.
    Account.instance.addObserver({ observer: this, callback: () => this._dropPreviousUser() });
    // The small loads run beside requestData and catch their own errors, so a failing one neither
    // delays nor hides the tab info. A failure of requestData itself goes to the caller.
    this._loadDebug().catch(debugPrint);
    this._refreshSettingList();
    this._loadAppVersion().catch(debugPrint);
    this.loadWordsBookRedDot().catch(debugPrint);
    this.loadTeamClockInRedDot().catch(debugPrint);
    await this.requestData();
    this.onChanged?.();
  }

  async requestData(): Promise<void> {
    // Must come before the request: it records the current session and removes a previous user's
    // rows, which would otherwise stay visible while the server answers.
    this._dropPreviousUser();
    // Taken before the await to compare with afterwards. If session 4 asks and session 5 is active
    // when the answer arrives, the answer is discarded.
    const { session } = Account.instance;
    this.isInReview = AppStatus.instance.getLocalAppStatus();
    const response = await askServer((api) => api.GetMyTabInfo(new ReqOfGetMyTabInfo()));
    // The next user's tab info may have arrived already.
    if (session !== Account.instance.session) return;
    // After a missing response or a non-zero errNo the old info stays, but the list is still
    // rebuilt, because the review status may have changed above.
    if (response?.errNo === 0) this.myTabInfo = response;
    this._refreshSettingList();
    // The pull has to follow the rebuild: updateRedDot ignores a study group notice as long as
    // there is no entry to carry its dot.
    if (this._settingListHasSetting(this.studyGroupItem)) {
      await WSChannelManager.instance.pullChannel([WSChannel.CHANNEL_MY_STUDY_GROUP_RED_DOT]);
    }
    this._notifierTabRedDotIfNeeded();
  }

  /** Forgets the tab info and the dots of the entries that depend on it. */
  resetModel(): void {
    this.myTabInfo = undefined;
    this._refreshSettingList();
    this.couponItem.clearRedDot();
    // Without tab info the rebuild above skips configGroupItem, so the old item is still in the
    // field although it is no longer listed. If its dot stayed, configGroupItem would copy it to
    // the next user's entry.
    this.studyGroupItem?.clearRedDot();
  }

  /** Applies a pushed notice. Returns whether the dot of the channel's entry changed. */
  updateRedDot(channel: WSChannel, show: boolean, ackCallBack: () => void): boolean {
    const item = this._itemOf(channel);
    // A repeated notice, such as true for a dot that already shows, keeps the earlier
    // acknowledgement and returns false. So does a channel without an entry.
    const isChanged = item !== undefined && item.showRedDot !== show;
    if (isChanged) Object.assign(item, { showRedDot: show, ackCallBack });
    this._notifierTabRedDotIfNeeded();
    return isChanged;
  }

  /** The words book has a dot until it was opened once. */
  async loadWordsBookRedDot(): Promise<void> {
    this._setRedDot(this.wordsBookItem, await isUnvisited(SpKeys.wordsBook));
  }

  /** The study team has a dot for a logged-in user until it was opened once. */
  async loadTeamClockInRedDot(): Promise<void> {
    const isNew = await isUnvisited(SpKeys.teamClockIn);
    // The flag is stored under one key for all users of the device, so the login has to be checked
    // separately. An undefined login state counts as logged out.
    this._setRedDot(this.teamClockInItem, isNew && Account.instance.isLogin === true);
  }

  async handleTeamClockInRedDot(): Promise<void> {
    await (await SpUtil.getInstance()).putBool(SpKeys.teamClockIn, true);
  }

  enterScholarship(context: BuildContext): void {
    open(context, this.myTabInfo?.scholarshipSchema ?? '', FROM);
  }

  enterTeamClockIn(context: BuildContext): void {
    open(context, this.myTabInfo?.studyTeamEntrance.schemaUrl ?? '', FROM);
  }

  /** Rebuilds the study group's entry from the tab info. A pushed dot survives. */
  configGroupItem(): void {
    // Kept aside because the field is emptied first: if the tab info has no study group, the
    // method returns early and leaves no entry behind.
    const previous = this.studyGroupItem;
    this.studyGroupItem = undefined;
    if (!this.myTabInfo?.has('studyGroupEntrance')) return;
    const { mentorType, groupStatus, wxGroupSchema } = this.myTabInfo.studyGroupEntrance;
    this.mentorType = mentorType;
    const eventKey = GROUP_EVENT_KEYS[mentorType] ?? '';
    const item = entry('我的学习群', 'group', eventKey, (context) => open(context, wxGroupSchema));
    item.content = groupStatus === CRMMemberGroupStatus.MEMBER_GROUP_STATUS_INIT ? '待加入' : '';
    item.showRedDot = previous?.showRedDot ?? false;
    item.ackCallBack = previous?.ackCallBack;
    this.studyGroupItem = item;
  }

  private _dropPreviousUser(): void {
    const { session } = Account.instance;
    // On the first call _session is undefined and falls back to the current session, so nothing is
    // dropped. With 3 stored and 4 current, the user has changed.
    const isSameUser = session === (this._session ?? session);
    // Stored before the reset, so that a second call in the same session, from the observer or
    // from requestData, returns without clearing anything again.
    this._session = session;
    if (isSameUser) return;
    this.resetModel();
    // resetModel covers the coupon and study group dots; the feedback dot and the message centre's
    // state have to be cleared here.
    this.feedbackItem.clearRedDot();
    MineMessageCenterModel.getInstance().reset();
    this.loadTeamClockInRedDot().catch(debugPrint);
    this._notifierTabRedDotIfNeeded();
    this.onChanged?.();
  }

  private async _loadDebug(): Promise<void> {
    if (!(await ProjectModePlugin.isProjectMode())) return;
    this.isProjectMode = true;
    this.onChanged?.();
  }

  private async _loadAppVersion(): Promise<void> {
    // The dot gets no acknowledgement callback, so tapping the entry doesn't remove it.
    if (await VersionHelper.hasNewVersion()) this._setRedDot(this.aboutItem, true);
  }

  private _setRedDot(item: MineSettingItemModel, show: boolean): void {
    // An unchanged dot causes neither a tab bar update nor a render.
    if (item.showRedDot === show) return;
    item.showRedDot = show;
    this._notifierTabRedDotIfNeeded();
    this.onChanged?.();
  }

  private _refreshSettingList(): void {
    const { myTabInfo } = this;
    const isComplete = myTabInfo !== undefined && !this.isInReview;
    // Has to run before the list is put together, because it replaces studyGroupItem and the list
    // must hold the new object.
    if (isComplete) this.configGroupItem();
    this.teamClockInItem.content = myTabInfo?.studyTeamEntrance.descText;
    this.testItem.content = UserLevelUtil.levelID > 0 ? '' : '去测试';
    const learning = [
      ...(isComplete && this.studyGroupItem ? [this.studyGroupItem] : []),
      this.partnerItem,
      ...(myTabInfo ? [this.teamClockInItem] : []),
      this.testItem,
      this.wordsBookItem,
      this.planItem,
      this.reminderItem,
    ];
    // The order of the pushes is the order on screen. With tab info, outside review and without
    // debug or preview rights, this gives three groups: learning, coupon with scholarship, and
    // feedback with about.
    this.settingList = [learning];
    if (isComplete) this.settingList.push([this.couponItem, this.rewardItem]);
    this.settingList.push([this.feedbackItem, this.aboutItem]);
    if (this.isProjectMode) this.settingList.push([this.debugItem]);
    if (this.cmsLessons) this.settingList.push([this.cmsLessonItem]);
  }

  private _itemOf(channel: WSChannel): MineSettingItemModel | undefined {
    if (channel === WSChannel.CHANNEL_MY_STUDY_GROUP_RED_DOT) return this.studyGroupItem;
    if (channel === WSChannel.CHANNEL_COUPON_RED_DOT) return this.couponItem;
    return channel === WSChannel.CHANNEL_IM_FEEDBACK_RED_DOT ? this.feedbackItem : undefined;
  }

  /**
   * Compares by identity, so a study group item that has since been replaced counts as not listed.
   * The type guard also lets filter remove undefined.
   */
  private _settingListHasSetting(item: MineSettingItemModel | undefined): item is MineSettingItemModel {
    return item !== undefined && this.settingList.some((group) => group.includes(item));
  }

  private _notifierTabRedDotIfNeeded(): void {
    // These two count only while listed, so that a notice for a hidden entry, for example during
    // store review, doesn't light up the tab bar.
    const listed = [this.couponItem, this.studyGroupItem].filter((item) => this._settingListHasSetting(item));
    const counted = [...listed, this.aboutItem, this.wordsBookItem, this.feedbackItem, this.teamClockInItem];
    const show = counted.some((item) => item.showRedDot);
    // The notifier's value holds the message centre's number as well, so it is carried over into
    // the new object; otherwise a change of a row's dot would wipe it.
    const count = bottomTabBarNotifier.value?.messageCenterRedDotNumber ?? 0;
    bottomTabBarNotifier.value = new RedDotModel(TabBarItemType.mine, count, show);
  }
}

/**
 * The picture name becomes part of the asset path: partner gives
 * assets/images/mine/mine_partner.png.
 */
function entry(title: string, picture: string, eventKey: string | undefined, tapAction: TapAction) {
  return new MineSettingItemModel({ title, icon: `assets/images/mine/mine_${picture}.png`, eventKey, tapAction });
}

function open(context: BuildContext, url: string, params: Record<string, unknown> = {}): void {
  // The parameters are copied, so the router never receives the shared FROM object itself.
  void RouterUtil().navigator(context, url, { params: { ...params } });
}

/** A logged-out user is asked to log in instead, and has to tap again. */
export function loggedInOnly(action: TapAction): TapAction {
  // The login state is checked at the tap, not when the entry is created, so the same entry works
  // before and after a login.
  return (context) => (Account.instance.isLogin ? action(context) : LoginService.requestLogin(context, 'mine_tab'));
}

async function isUnvisited(key: string): Promise<boolean> {
  // A key that was never written reads as false and therefore counts as unvisited.
  return !(await SpUtil.getInstance()).getBool(key, false);
}
