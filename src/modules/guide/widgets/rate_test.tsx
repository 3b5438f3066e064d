/** The card that offers the placement test. Its button replaces the chat page with the test. */
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { openExam } from '@/modules/exam/open_exam';
import { fetchTestHome, placementTestOf } from '@/modules/exam/test_home';
import { Account } from '@/packages/account';
import { debugPrint } from '@/platform';
import type { RespOfGetLevelTestHome } from '@/protocol/common';
import { AnimatedOpacity, Box, MediaInfo, State, Text, view } from '@/toolkit';
import { logClick, logShow } from '../guide_events';
import { isOffline, MAX_FAILURES, putOffOnboarding } from '../open_camp';

const FADE_DELAY_MS = 60;
const FADE_MS = 120;

const buttonStyle = new VTTextStyle({ fontSize: 16, font: TextFont.PingFangSCSemibold, color: Palette.green });

class RateTestState extends State<{ onAppear(): void }> {
  private _opacity = 0;
  private _home?: RespOfGetLevelTestHome;
  /** The user whose unfinished test `_home` names. */
  private _homeUser?: bigint;
  private _failures = 0;

  override initState() {
    this.after(FADE_DELAY_MS, () => {
      this.widget.onAppear();
      this.setState(() => (this._opacity = 1));
    });
    logShow('card', 'level_test', 'new_guide');
    void this._request();
    this.own(Account.instance.addObserver({ observer: this, callback: () => this._followLearner() }));
  }

  private _followLearner(): void {
    if (Account.instance.userID !== this._homeUser) void this._request();
  }

  private async _request(): Promise<void> {
    const { userID } = Account.instance;
    if (userID !== this._homeUser) this._home = undefined;
    this._homeUser = userID;
    const wasOffline = isOffline();
    const response = await fetchTestHome();
    if (userID !== this._homeUser) return;
    if (response?.errNo === 0) this._home = response;
    else if (!(await wasOffline) && !(await isOffline())) this._failures++;
  }

  private _startTest(): void {
    const home = this._home;
    if (home ? !home.campSchema : this._failures >= MAX_FAILURES) return void putOffOnboarding(this.context);
    if (!home) {
      ToastUtil.showShortToast('网络异常，请重试');
      void this._request();
      return;
    }
    logClick('button', 'test_now', 'new_guide');
    const test = placementTestOf(home, { enterFrom: 'new_guide', isLanding: true, scene: 'guide' });
    openExam(this.context, test).catch(debugPrint);
  }

  build() {
    const side = MediaInfo.of(this.context).size.width - 32;
    return (
      <AnimatedOpacity opacity={this._opacity} duration={FADE_MS}>
        <Box
          height={side}
          radius={24}
          picture={{ src: 'assets/images/guide/guide_wechat_lesson_start.png', fit: 'fitWidth' }}
          alignment="bottomCenter"
          padding={{ horizontal: 24, bottom: 33 }}
        >
          <VTGestureDetector onTap={() => this._startTest()}>
            <Box
              height={48}
              radius={24}
              color={Palette.white}
              shadow={{ color: 0x4d02a675, y: 3, blur: 12 }}
              alignment="center"
            >
              <Text style={buttonStyle}>开始测试</Text>
            </Box>
          </VTGestureDetector>
        </Box>
      </AnimatedOpacity>
    );
  }
}

export const RateTest = view(RateTestState);
