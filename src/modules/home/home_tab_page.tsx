/**
 * The app's main page: the learn and mine tabs above the tab bar. A tab mounts when first selected and then stays
 * mounted. Pressing back twice within two seconds exits the app.
 */
import { Palette } from '@/constants/palette';
import { isInView, VTLifecycleState, VTScaffold } from '@/infra/base';
import { ScreenUtil } from '@/infra/plugin/screen_util';
import { MirelUtil } from '@/infra/util/log/mirel_util';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { LearnTab } from '@/modules/learn/learn_tab';
import { MinePageModel } from '@/modules/mine/mine_page_model';
import { MineTab } from '@/modules/mine/mine_tab';
import { WSChannelManager } from '@/modules/service/channel_message';
import { debugPrint, lifecycle } from '@/platform';
import { BackScope, IndexedStack, Positioned, Stack, view } from '@/toolkit';
import { BottomTabBar } from './bottom_tab_bar';
import { HomeChannelObserver } from './home_channel_observer';
import {
  bottomTabBarNotifier,
  homeTabNotifier,
  homeTabSwitchNotifier,
  LEARN_TAB,
  MINE_TAB,
  tabNameToIndex,
} from './home_notifiers';

const BACK_WINDOW_MS = 2000;
/** Triggers within this window are logged as one event. */
const ENTER_DEBOUNCE_MS = 500;

/** Stable elements, so that a tab only re-renders when its own state changes. */
const tabs = [
  <LearnTab key={LEARN_TAB} homeTabNotifier={homeTabNotifier} />,
  <MineTab key={MINE_TAB} homeTabNotifier={homeTabNotifier} />,
];

export interface HomeTabPageProps {
  /** "mine" opens the mine tab, anything else the learn tab. */
  tab?: string;
}

class HomeTabPageState extends VTLifecycleState<HomeTabPageProps> {
  private _currentIndex = LEARN_TAB;
  private _lastEnterTime = 0;
  private _backPresses = 0;
  private readonly _channels = new HomeChannelObserver(() => (this._isMineTabAtTop() ? this.context : null));

  override initState() {
    super.initState();
    this.own(lifecycle.listen((state) => state === 'resumed' && this._onReturn()));
    WSChannelManager.addChannelObserver(this._channels);
    this.own(homeTabSwitchNotifier.listen(() => this._handleHomeTabSwitchNotifier()));
    this._setTab();
    this._logEnterTabEvent(this._currentIndex);
    MinePageModel.shared.requestAll().catch(debugPrint);
    this.own(homeTabNotifier.listen(() => this._channels.pullSoon()));
    this._channels.pullSoon();
  }

  override didUpdateWidget(old: HomeTabPageProps) {
    super.didUpdateWidget(old);
    if (old.tab !== this.widget.tab) this._setTab();
  }

  override dispose() {
    ScreenUtil.keepOn(false);
    WSChannelManager.removeChannelObserver(this._channels);
    super.dispose();
  }

  override didPush() {
    MirelUtil.info('test-test', 'homeTab didPush');
    this._logEnterTabEvent(this._currentIndex);
  }

  override didPop() {
    MirelUtil.info('test-test', 'homeTab didPop');
  }

  override didPushNext() {
    MirelUtil.info('test-test', 'homeTab didPushNext');
  }

  override didPopNext() {
    MirelUtil.info('test-test', 'homeTab didPopNext');
    this._onReturn();
  }

  build() {
    const index = this._currentIndex;
    return (
      <BackScope onBack={() => this._onBackPressed()}>
        <VTScaffold
          backgroundColor={Palette.white}
          resizeToAvoidBottomInset={false}
          body={
            <Stack fit="expand">
              <IndexedStack index={index}>{tabs}</IndexedStack>
              <Positioned left={0} right={0} bottom={0}>
                <BottomTabBar notifier={bottomTabBarNotifier} onTap={(tab) => this._onTap(tab)} initTabIndex={index} />
              </Positioned>
            </Stack>
          }
        />
      </BackScope>
    );
  }

  private _onTap(index: number): void {
    if (index === this._currentIndex) return;
    this._logEnterTabEvent(index, { forceLogEvent: true });
    this.setState(() => (this._currentIndex = index));
    homeTabNotifier.value = index;
    if (index === LEARN_TAB) void TallyoUtil.onEventV3('enter_page', { content: 'study', enter_from: 'tab_index' });
  }

  /** Returns true to exit the app. */
  private _onBackPressed(): boolean {
    this._backPresses++;
    if (this._backPresses >= 2) return true;
    ToastUtil.showShortToast('再按一次退出');
    this.after(BACK_WINDOW_MS, () => {
      this._backPresses = 0;
    });
    return false;
  }

  private _isMineTabAtTop(): boolean {
    return this.mounted && this._currentIndex === MINE_TAB && isInView(this.context);
  }

  private _setTab(): void {
    this._currentIndex = tabNameToIndex(this.widget.tab);
    homeTabNotifier.value = this._currentIndex;
  }

  private _handleHomeTabSwitchNotifier(): void {
    const index = homeTabSwitchNotifier.value?.tabIndex;
    if ((index !== LEARN_TAB && index !== MINE_TAB) || index === this._currentIndex) return;
    debugPrint(`_handleHomeTabSwitchNotifier:${index}`);
    this._onTap(index);
  }

  /** Called on a return from another page or from the background. */
  private _onReturn(): void {
    if (this.context.route?.isCurrent) this._logEnterTabEvent(this._currentIndex);
    this._channels.pullSoon();
  }

  private _logEnterTabEvent(index: number, { forceLogEvent = false } = {}): void {
    const now = Date.now();
    const isNew = now - this._lastEnterTime > ENTER_DEBOUNCE_MS;
    this._lastEnterTime = now;
    if (!forceLogEvent && !isNew) return;
    void TallyoUtil.onEventV3('enter_tab', { tab_name: index === MINE_TAB ? 'mine' : 'learn' });
    if (index === MINE_TAB) void TallyoUtil.onEventV3('enter_page', { content: 'mine_tab', enter_from: 'other_tab' });
  }
}

export const HomeTabPage = view(HomeTabPageState);
