import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { VTScaffold, VTStatusBarModeState } from '@/infra/base';
import { UIUtil } from '@/infra/util/ui_util';
import { VTWebView } from '@/infra/web/webview/vt_webview';
import { WebStatus } from '@/infra/web/webview/web_common_params';
import { medium, styleIn } from '@/infra/widget/text/text_styles';
import { SmartBundle } from '@/packages/vt_smart_router';
import {
  AnimatedBuilder,
  AnimationController,
  BackScope,
  Box,
  Column,
  IgnorePointer,
  MediaInfo,
  NamedAnimation,
  Opacity,
  Positioned,
  SizedBox,
  Stack,
  Text,
  view,
} from '@/toolkit';
import { CHAT_BACKDROP } from '../guide_look';
import { putOffOnboarding } from '../open_camp';
import { queryOf } from '../url_query';

/** The web page is revealed after this time, loaded or not. */
const WAIT_MS = 5000;
const PERCENT_DELAY_MS = 100;
/** How long "100%" stays on show. */
const LOADED_MS = 300;
const REVEAL_DELAY_MS = 400;
/** Where the count stops while the web page is still loading. */
const WAITING_PERCENT = 90;

const titleStyle = medium(20, Palette.white);
const percentStyle = styleIn(TextFont.AvenirNextBold, 28, 0xff44d7b6);

export interface GenerateAILessonProps {
  /** A web address, or a route URL of the web container. */
  campUrl: string;
  bundle: SmartBundle;
}

/** A route URL configures the container by itself. A plain address is configured by this route's parameters. */
function webBundleOf({ campUrl, bundle }: GenerateAILessonProps): SmartBundle {
  const query = queryOf(campUrl);
  return new SmartBundle('url' in query ? query : { ...query, ...bundle.params, url: campUrl });
}

/** Shows a robot "generating the course" while the training camp's web page loads below the screen. */
class GenerateAILessonState extends VTStatusBarModeState<GenerateAILessonProps> {
  private readonly _percent = this.own(new AnimationController({ upperBound: 100 }));
  private _webBundle!: SmartBundle;
  private _isCovering = true;
  private _isPercentVisible = false;

  override initState() {
    super.initState();
    this._webBundle = webBundleOf(this.widget);
    void this._percent.animateTo(WAITING_PERCENT, { duration: WAIT_MS });
    this.after(WAIT_MS, () => this._startWebView());
    this.after(PERCENT_DELAY_MS, () => this.setState(() => (this._isPercentVisible = true)));
  }

  private _webPageCallback(status: WebStatus): void {
    if (status === WebStatus.start) return;
    this._percent.stop();
    if (status !== WebStatus.finish) return;
    this._percent.value = 100;
    this.after(LOADED_MS, () => this._startWebView());
  }

  private _startWebView(): void {
    this.after(REVEAL_DELAY_MS, () => {
      this.setStatusBarDarkMode(false);
      this.setState(() => (this._isCovering = false));
    });
  }

  build() {
    const { height } = MediaInfo.of(this.context).size;
    const body = (
      <Stack fit="expand" clip>
        <Box color={CHAT_BACKDROP}>{this._isCovering && this._buildAILesson()}</Box>
        <Positioned left={0} right={0} bottom={this._isCovering ? -height : 0} height={height}>
          <IgnorePointer ignoring={this._isCovering}>
            <VTWebView
              bundle={this._webBundle}
              webPageCallback={(status) => this._webPageCallback(status)}
              onLeave={() => putOffOnboarding(this.context)}
            />
          </IgnorePointer>
        </Positioned>
      </Stack>
    );
    return (
      <BackScope onBack={() => false}>
        <VTScaffold body={body} resizeToAvoidBottomInset={false} />
      </BackScope>
    );
  }

  private _buildAILesson(): ReactNode {
    return (
      <Column>
        <SizedBox height={UIUtil.getNotchTopPadding(this.context) + 158} />
        <SizedBox width={146} height={131}>
          <NamedAnimation path="assets/lottie/robot/data.json" />
        </SizedBox>
        <SizedBox height={30} />
        <Text style={titleStyle}>正在为你生成专属课程</Text>
        <SizedBox height={33} />
        <Opacity opacity={this._isPercentVisible ? 1 : 0}>
          <AnimatedBuilder by={this._percent}>
            {() => <Text style={percentStyle}>{`${Math.ceil(this._percent.value)}%`}</Text>}
          </AnimatedBuilder>
        </Opacity>
      </Column>
    );
  }
}

export const GenerateAILesson = view(GenerateAILessonState);
