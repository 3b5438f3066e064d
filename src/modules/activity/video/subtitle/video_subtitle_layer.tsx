import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { RecognizerWordText } from '@/infra/rich_text/recognizer_word_text';
import { UIUtil } from '@/infra/util/ui_util';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { unwatched } from '@/platform';
import type { VideoSubtitle } from '@/protocol/common';
import {
  AnimatedSwitcher,
  type BuildContext,
  Column,
  GlobalKey,
  IgnorePointer,
  MediaInfo,
  Padding,
  Positioned,
  Stack,
  State,
  Text,
  view,
} from '@/toolkit';
import { showVideoLookUpWordIntro } from '../../intro/look_up_word_intro';
import type { CommonVideoController } from '../common_video_controller';
import { keySubtitleIsEmpty, subtitleIsEmpty } from '../common_video_util';
import { VideoSubtitleType } from '../common_video_value';
import { KnowledgePointAnim } from './knowledge_point';

interface Props {
  controller: CommonVideoController;
  subtitle: VideoSubtitle | undefined;
  /** Set when `subtitle` is the line for the lookup hint. */
  introWord: string | undefined;
}

const RESUME_NOTICE_MS = 1500;
const RESUME_NOTICE_HEIGHT = 28;
const LINE_FADE_MS = 30;
/** The hint is not worth showing on a line that has less than this left. */
const INTRO_MIN_REMAINING_MS = 100;

const onVideo = { color: Palette.white, shadows: [{ color: 0x4d000000, y: 1, blur: 1 }] };
const englishStyle = new VTTextStyle({ ...onVideo, fontSize: 22, font: TextFont.AvenirNextDemiBold });
const chineseStyle = new VTTextStyle({ ...onVideo, fontSize: 16, font: TextFont.PingFangSCRegular });
const tappedStyle = englishStyle.copyWith({ backgroundColor: Palette.green });

/** What the learner reads over the video while no question is open. */
class VideoSubtitleLayerState extends State<Props> {
  private _isShowLastPosition = false;
  private _isIntroTried = false;
  private readonly _videoIntroKey = new GlobalKey();

  override initState() {
    this._takeResumeNotice();
    this.own(
      this.widget.controller.listen(() => {
        if (this._takeResumeNotice()) this.setState();
        this._tryIntro();
      }),
    );
  }

  build(context: BuildContext) {
    const lineBottom = MediaInfo.of(context).size.height * 0.2;
    // On a short screen the notice moves down, or it would overlap the line.
    const noticeBottom = Math.min(UIUtil.getNotchBottomPadding(context) + 97, lineBottom - RESUME_NOTICE_HEIGHT);
    return (
      <Stack fit="expand">
        <Band bottom={lineBottom}>{this._subtitleOrKnowledgePoint()}</Band>
        {this._isShowLastPosition && (
          <Band bottom={noticeBottom}>
            <PlainLine text="已为你跳转至上次播放进度" />
          </Band>
        )}
      </Stack>
    );
  }

  private _subtitleOrKnowledgePoint(): ReactNode {
    const { subtitle, controller, introWord } = this.widget;
    const type = controller.value.videoSubtitle;
    if (type === VideoSubtitleType.none) return <PlainLine text="- 字幕已隐藏 -" />;
    const showsChinese = type === VideoSubtitleType.all;
    if (subtitle && !keySubtitleIsEmpty(subtitle)) {
      return <KnowledgePointAnim keyPoint={subtitle.extend.keyPoint} showsChinese={showsChinese} />;
    }
    return (
      <AnimatedSwitcher duration={LINE_FADE_MS} alignment="bottomCenter">
        {subtitle && !subtitleIsEmpty(subtitle) && (
          <Column key={subtitle.english} mainSize="min" gap={4}>
            <RecognizerWordText
              data={subtitle.english}
              originalSentence={subtitle.english}
              introPosKey={introWord ? this._videoIntroKey : undefined}
              textAlign="center"
              position="subtitle"
              style={englishStyle}
              tapTextStyle={tappedStyle}
            />
            {showsChinese && <PlainLine text={subtitle.chinese} />}
          </Column>
        )}
      </AnimatedSwitcher>
    );
  }

  private _takeResumeNotice(): boolean {
    if (!this.widget.controller.takeResumeNotice()) return false;
    this._isShowLastPosition = true;
    this.after(RESUME_NOTICE_MS, () => this.setState(() => (this._isShowLastPosition = false)));
    return true;
  }

  private _tryIntro(): void {
    const { controller, subtitle, introWord } = this.widget;
    if (this._isIntroTried || !introWord || !subtitle || !this.context.route?.isCurrent) return;
    if (controller.value.isSwiping) return;
    // With subtitles switched off there is no word to point at, and the hint's one showing would be wasted.
    if (!this._videoIntroKey.box || controller.value.position > subtitle.end - INTRO_MIN_REMAINING_MS) return;
    this._isIntroTried = true;
    void unwatched(showVideoLookUpWordIntro(this.context, introWord, this._videoIntroKey));
  }
}

export const VideoSubtitleLayer = view(VideoSubtitleLayerState);

function Band({ bottom, children }: { bottom: number; children: ReactNode }) {
  return (
    <Positioned left={0} right={0} bottom={bottom}>
      <Padding padding={{ horizontal: 16 }}>{children}</Padding>
    </Positioned>
  );
}

/** Lets taps through to the video. */
function PlainLine({ text }: { text: string }) {
  return (
    <IgnorePointer>
      <Text style={chineseStyle} textAlign="center">
        {text}
      </Text>
    </IgnorePointer>
  );
}
