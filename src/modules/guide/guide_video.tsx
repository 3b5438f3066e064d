/** The video that welcomes new users. When it ends or is skipped, the onboarding chat replaces it. */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { SpKeys } from '@/constants/sp_keys';
import { VTLifecycleState, VTScaffold } from '@/infra/base';
import { RouterUtil } from '@/infra/router/router_util';
import { SpUtil } from '@/infra/util/sp_util';
import { UIUtil } from '@/infra/util/ui_util';
import { VideoPlayerWidget } from '@/infra/video/video_player';
import { RingProgressChart } from '@/infra/widget/ring_progress_chart';
import { latin, medium } from '@/infra/widget/text/text_styles';
import { VTButton } from '@/infra/widget/vt_button';
import { Account } from '@/packages/account';
import { VideoPlayerController } from '@/packages/vt_video_player';
import { debugPrint, unwatched } from '@/platform';
import type { RespOfGetNewUserLabel } from '@/protocol/common';
import {
  BackScope,
  Box,
  Expanded,
  Opacity,
  Padding,
  PageRouteBuilder,
  Picture,
  Positioned,
  Row,
  Stack,
  Text,
  view,
  withOpacity,
} from '@/toolkit';
import { ConfirmLabel } from './confirm_user_label';
import { logClick, logEnterPage } from './guide_events';
import { VIDEO_COVER } from './guide_look';
import { HeroTransVideo } from './widgets/welcome_hero';

const VIDEO = 'assets/video/oral_video.mp4';
/** Lets the cover appear before it takes off. */
const LEAVE_DELAY_MS = 200;
const FLIGHT_MS = 360;

const secondsStyle = medium(14, Palette.green);
const unitStyle = secondsStyle.copyWith({ fontSize: 10 });
const goStyle = latin(20, Palette.white);

class GuideVideoState extends VTLifecycleState<{ respOfGetNewUserLabel: RespOfGetNewUserLabel }> {
  private readonly _userID = Account.instance.userID;
  /** The player view disposes it. */
  private readonly _controller = VideoPlayerController.asset(VIDEO);
  private _phase: 'starting' | 'playing' | 'leaving' = 'starting';
  private _progress = 1;
  private _secondsLeft?: number;

  override initState() {
    super.initState();
    this.own(this._controller.listen(() => this._followPlayback()));
    this.own(this._controller.addStatusListener({ onCompleted: () => this._onCompleted() }));
    logEnterPage('launch_page');
  }

  /** The player view pauses and resumes by itself. A learner who has logged in on a page above needs no welcome. */
  override onResume(fromApp: boolean) {
    if (fromApp) void unwatched(this._controller.seekTo(0));
    else if (Account.instance.userID !== this._userID) this._next();
  }

  private _followPlayback(): void {
    const { isPlaying, position, duration } = this._controller.value;
    if (!isPlaying || this._phase === 'leaving') return;
    this.setState(() => {
      this._phase = 'playing';
      this._progress = position / (duration || 1);
      if (duration) this._secondsLeft = Math.trunc(duration / 1000) - Math.trunc(position / 1000);
    });
  }

  private _onCompleted(): void {
    this._progress = 0;
    this._secondsLeft = 0;
    this._next();
  }

  private _onSkip(): void {
    logClick('button', 'go', 'launch_page');
    this._next();
  }

  private _next(): void {
    if (this._phase === 'leaving') return;
    this.setState(() => (this._phase = 'leaving'));
    SpUtil.getInstance()
      .then((store) => store.putBool(SpKeys.welcomeVideo, true))
      .catch(debugPrint);
    // A video that is still loading must not start either.
    if (this.context.route) this.context.route.isFinished = true;
    this._controller.gate.check();
    this.after(LEAVE_DELAY_MS, () => void this._leave());
  }

  private async _leave(): Promise<void> {
    const { route } = this.context;
    if (!(await route?.whenCurrent())) return;
    // A learner who has logged in on a page above the video may need no onboarding.
    if (Account.instance.userID !== this._userID) return void RouterUtil().goHome(this.context, {});
    const chat = <ConfirmLabel result={this.widget.respOfGetNewUserLabel} />;
    void route?.replaceWith(new PageRouteBuilder(() => chat, { duration: FLIGHT_MS }));
  }

  build() {
    const cover = <Box color={Palette.white} picture={{ src: VIDEO_COVER, fit: 'cover' }} />;
    const body = (
      <Stack fit="expand">
        {/* A player reports "playing" before its first frame is on screen. */}
        {cover}
        <VideoPlayerWidget.asset
          assetName={VIDEO}
          controller={this._controller}
          needsLooping={false}
          autoPlay
          aspectRatio={0.5625}
        />
        <HeroTransVideo>{this._phase !== 'playing' && cover}</HeroTransVideo>
        <Positioned top={Math.max(40, UIUtil.getNotchTopPadding(this.context))} right={20} width={38} height={38}>
          {this._buildCountdown()}
        </Positioned>
        <Positioned left={20} right={20} bottom={48 + UIUtil.getNotchBottomPadding(this.context)}>
          <VTButton.green builder={(_, highlighted) => goContent(highlighted)} onTap={() => this._onSkip()} />
        </Positioned>
      </Stack>
    );
    return (
      <BackScope onBack={() => false}>
        <VTScaffold body={body} />
      </BackScope>
    );
  }

  private _buildCountdown(): ReactNode {
    return (
      <Stack alignment="center">
        <RingProgressChart
          radius={19}
          ringWidth={4}
          percent={this._progress}
          bgColor={withOpacity(Palette.green, 0.2)}
          ringColors={[Palette.green, Palette.green]}
          animated={false}
        />
        {this._secondsLeft !== undefined && (
          <Row mainSize="min" cross="baseline">
            <Text style={secondsStyle}>{this._secondsLeft}</Text>
            <Text style={unitStyle}>s</Text>
          </Row>
        )}
      </Stack>
    );
  }
}

function goContent(highlighted: boolean): ReactNode {
  return (
    <Opacity opacity={highlighted ? 0.7 : 1}>
      <Padding padding={{ left: 32, right: 20 }}>
        <Row>
          <Expanded>
            <Text style={goStyle} textAlign="center" maxLines={1}>
              GO
            </Text>
          </Expanded>
          <Picture src="assets/images/guide/guide_video_path_ic.png" width={12} height={12} />
        </Row>
      </Padding>
    </Opacity>
  );
}

export const GuideVideo = view(GuideVideoState);
