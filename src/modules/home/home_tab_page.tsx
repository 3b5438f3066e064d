/**
 * The app's main page: the learn tab and the mine tab over the tab bar. A tab is made when it is first shown and then
 * stays as it is. A second "back" within two seconds leaves the app.
 */
import { VTLifecycleState, VTScaffold } from '@/infra/base';
import { ScreenUtil } from '@/infra/plugin/screen_util';
import { MirelUtil } from '@/infra/util/mirel_util';
import { TallyoUtil } from '@/infra/util/tallyo_util';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { LearnTab } from '@/modules/learn/learn_tab';
import { MinePageModel } from '@/modules/mine/mine_page_model';
import { MineTab } from '@/modules/mine/mine_tab';
import { WSChannelManager } from '@/modules/service/channel_message';
import { debugPrint, lifecycle } from '@/platform';
import { BackScope, IndexedStack, Positioned, Stack, view } from '@/toolkit';
import { BottomTabBar } from './bottom_tab_bar';
import { HomeChannelObserver } from './home_channel_observer';
import { bottomTabBarNotifier, homeTabNotifier, homeTabSwitchNotifier, tabNameToIndex } from './home_notifiers';

const LEARN = 0;
const MINE = 1;
const BACK_WINDOW = 2000;
/** Several causes for one event come within this time. */
const SAME_ENTER = 500;

/** The same views every time, so that a tab is built again only on its own wish. */
const tabs = [
  <LearnTab key={LEARN} homeTabNotifier={homeTabNotifier} />,
  <MineTab key={MINE} homeTabNotifier={homeTabNotifier} />,
];

export interface HomeTabPageProps {
  /** "mine" opens the mine tab, anything else the learn tab. */
  tab?: string;
}

export class HomeTabPageState extends VTLifecycleState<HomeTabPageProps> {
  private currentIndex = LEARN;
  private lastEnterTime = 0;
  private backPresses = 0;
  private readonly channels = new HomeChannelObserver(() => (this.isMineTabAtTop() ? this.context : null));

  override initState() {
    super.initState();
    this.own(lifecycle.listen((state) => state === 'resumed' && this.logReturn()));
    WSChannelManager.addChannelObserver(this.channels);
    this.own(homeTabSwitchNotifier.listen(() => this._handleHomeTabSwitchNotifier()));
    this._setTab();
    this._logEnterTabEvent(this.currentIndex);
    MinePageModel.shared.requestAll().catch(debugPrint);
    this.own(homeTabNotifier.listen(() => this.channels.pullSoon()));
    this.channels.pullSoon();
  }

  override didUpdateWidget(old: HomeTabPageProps) {
    super.didUpdateWidget(old);
    if (old.tab !== this.widget.tab) this._setTab();
  }

  override dispose() {
    ScreenUtil.keepOn(false);
    WSChannelManager.removeChannelObserver(this.channels);
    super.dispose();
  }

  override didPush() {
    MirelUtil.info('test-test', 'homeTab didPush');
    this._logEnterTabEvent(this.currentIndex);
  }

  override didPop() {
    MirelUtil.info('test-test', 'homeTab didPop');
  }

  override didPushNext() {
    MirelUtil.info('test-test', 'homeTab didPushNext');
  }

  override didPopNext() {
    MirelUtil.info('test-test', 'homeTab didPopNext');
    this.logReturn();
    this.channels.pullSoon();
  }

  build() {
    const index = this.currentIndex;
    return (
      <BackScope onBack={() => this.onBackPressed()}>
        <VTScaffold
          backgroundColor={0xffffffff}
          resizeToAvoidBottomInset={false}
          body={
            <Stack fit="expand">
              <IndexedStack index={index}>{tabs}</IndexedStack>
              <Positioned left={0} right={0} bottom={0}>
                <BottomTabBar notifier={bottomTabBarNotifier} onTap={(tab) => this.onTap(tab)} initTabIndex={index} />
              </Positioned>
            </Stack>
          }
        />
      </BackScope>
    );
  }

  private onTap(index: number): void {
    if (index === this.currentIndex) return;
    this._logEnterTabEvent(index, { forceLogEvent: true });
    this.setState(() => {
      this.currentIndex = index;
    });
    homeTabNotifier.value = index;
    if (index === LEARN) void TallyoUtil.onEventV3('enter_page', { content: 'study', enter_from: 'tab_index' });
  }

  /** True leaves the app. */
  private onBackPressed(): boolean {
    this.backPresses++;
    if (this.backPresses >= 2) return true;
    ToastUtil.showShortToast('再按一次退出');
    setTimeout(() => {
      this.backPresses = 0;
    }, BACK_WINDOW);
    return false;
  }

  private isMineTabAtTop(): boolean {
    return this.currentIndex === MINE && (this.context.route?.isCurrent ?? false);
  }

  private _setTab(): void {
    this.currentIndex = tabNameToIndex(this.widget.tab);
    homeTabNotifier.value = this.currentIndex;
  }

  private _handleHomeTabSwitchNotifier(): void {
    const index = homeTabSwitchNotifier.value?.tabIndex;
    if ((index !== LEARN && index !== MINE) || index === this.currentIndex) return;
    debugPrint(`_handleHomeTabSwitchNotifier:${index}`);
    this.onTap(index);
  }

  /** The user is back, from another page or another app. */
  private logReturn(): void {
    if (this.context.route?.isCurrent) this._logEnterTabEvent(this.currentIndex);
  }

  private _logEnterTabEvent(index: number, { forceLogEvent = false } = {}): void {
    const now = Date.now();
    const isNew = now - this.lastEnterTime > SAME_ENTER;
    this.lastEnterTime = now;
    if (!forceLogEvent && !isNew) return;
    void TallyoUtil.onEventV3('enter_tab', { tab_name: index === MINE ? 'mine' : 'learn' });
    if (index === MINE) void TallyoUtil.onEventV3('enter_page', { content: 'mine_tab', enter_from: 'other_tab' });
  }
}

export const HomeTabPage = view(HomeTabPageState);
