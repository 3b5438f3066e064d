import { Palette } from '@/constants/palette';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { VideoPlayerWidget } from '@/infra/video/video_player';
import { LoadingBar } from '@/infra/widget/loading/loading_bar';
import { latinBold, regular } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { VideoPlayerController } from '@/packages/vt_video_player';
import { unwatched } from '@/platform';
import type { PhonemeTip } from '@/protocol/common';
import {
  AbsorbPointer,
  Center,
  Column,
  MediaInfo,
  Opacity,
  Padding,
  Picture,
  SizedBox,
  Stack,
  State,
  Text,
  view,
} from '@/toolkit';
import { coverUrlOf } from '../../video/common_video_util';
import { VideoFailedView } from '../../video/video_failed_view';
import type { IndexNotifier } from './index_notifier';

const phonemeStyle = latinBold(24);
const introStyle = regular(14, Palette.textSecondary);

interface Props {
  training: PhonemeTip;
  index: number;
  indexes: IndexNotifier;
  /** Called when the learner starts this item's video. */
  indexCallBack(index: number): void;
}

/** One phoneme's video and explanation. The video pauses when another item's starts. */
export class PhoneticSymbolItemViewState extends State<Props> {
  /** Disposed by the video view. */
  private _controller!: VideoPlayerController;
  /** The state of the learner's latest start; `none` again once the video plays. */
  private _start: 'none' | 'loading' | 'failed' = 'none';

  override initState() {
    const { training, index, indexes } = this.widget;
    this._controller = VideoPlayerController.videoId(training.video.vid);
    this.own(
      this._controller.listen(() => {
        if (this._controller.value.isPlaying) this._start = 'none';
        this.setState();
      }),
    );
    // A player that can't be created beforehand is created again when the learner starts it.
    const onFailed = () => indexes.elusiveIndex === index && this._setStart('failed');
    this.own(this._controller.addStatusListener({ onFailed }));
    this.own(indexes.listen(() => indexes.elusiveIndex !== index && this.pause()));
  }

  build() {
    const { video, phoneme, introText } = this.widget.training;
    const { width } = MediaInfo.of(this.context).size;
    const height = (width / 375) * 211;
    return (
      <Column cross="stretch" mainSize="min">
        <VTGestureDetector
          behavior="translucent"
          semanticsLabel={`/${phoneme}/ 发音讲解`}
          onTap={() => this._videoToggle()}
        >
          <SizedBox height={height}>
            <Stack fit="expand" clip>
              {/* The video view would claim the tap itself. */}
              <AbsorbPointer>
                <LoadingBar initialShow={this._start === 'loading'}>
                  <VideoPlayerWidget.videoId
                    videoId={video.vid}
                    controller={this._controller}
                    needsLooping={false}
                    aspectRatio={1.78125}
                    videoCover={{ url: coverUrlOf(video), width, height }}
                  />
                </LoadingBar>
              </AbsorbPointer>
              <Center>
                <Opacity opacity={this._controller.value.isPlaying || this._start !== 'none' ? 0 : 1}>
                  <Picture src="assets/images/video_pause.png" scale={3} />
                </Opacity>
              </Center>
              {this._start === 'failed' && <VideoFailedView onTap={() => this._videoToggle()} />}
            </Stack>
          </SizedBox>
        </VTGestureDetector>
        <Padding padding={{ horizontal: 16, top: 16, bottom: 24 }}>
          <Column cross="start" gap={4}>
            <Text style={phonemeStyle} maxLines={1} overflow="ellipsis">{`/${phoneme}/`}</Text>
            <Text style={introStyle}>{introText}</Text>
          </Column>
        </Padding>
      </Column>
    );
  }

  pause(): void {
    if (!this._controller.gate.isStarted) return;
    this._setStart('none');
    void unwatched(this._controller.pause());
  }

  private _setStart(start: typeof this._start): void {
    this.setState(() => (this._start = start));
  }

  private _videoToggle(): void {
    if (this._controller.value.isPlaying) {
      this.pause();
      return;
    }
    const { index, indexes, indexCallBack } = this.widget;
    indexes.elusiveIndex = index;
    indexes.increaseIndex(index);
    indexCallBack(index);
    void TallyoUtil.onEventV3('click', { content: 'play_video', type: 'phone' });
    this._setStart('loading');
    void unwatched(this._controller.play());
  }
}

export const PhoneticSymbolItemView = view(PhoneticSymbolItemViewState);
