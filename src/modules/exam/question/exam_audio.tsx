import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { AudioPlay, type AudioPlayState } from '@/infra/audio/audio_play';
import { MediaStatus, mediaNotifier } from '@/infra/audio/media_notifier';
import { isInView } from '@/infra/base';
import { FlareView } from '@/infra/widget/animation/flare_view';
import { VTImage } from '@/infra/widget/image/vt_image';
import { RingProgressChart } from '@/infra/widget/ring_progress_chart';
import { latinBold } from '@/infra/widget/text/text_styles';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { AnimatedSwitcher, Center, GlobalKey, IgnorePointer, Stack, State, Text, view, withOpacity } from '@/toolkit';

const SET_UP_DELAY_MS = 100;
const TICK_MS = 500;
const COUNT_DOWN_FROM = 5;
const ICON = { width: 44, height: 44 };

interface ExamAudioProps {
  vid: string;
  /** Lets the count-down run. Turning it off stops the clip too. */
  start: boolean;
  /** Called whenever a playback has completed or failed, but not when it was stopped. */
  onPlayEnd?(): void;
}

/** A question's audio button: it counts from 5 to 1, plays the clip once by itself, and then plays it on every tap. */
class ExamAudioState extends State<ExamAudioProps> {
  /** 'yielded' from the first sound of any medium on, its own included: it then waits for taps. */
  private _step: 'countdown' | 'ready' | 'yielded' = 'countdown';
  private _countDown = COUNT_DOWN_FROM;
  private _cancelTick?: () => void;
  private readonly _audio = new GlobalKey<AudioPlayState>();

  override initState() {
    this.after(SET_UP_DELAY_MS, () => {
      if (this.widget.start) this._scheduleTick();
      this.own(mediaNotifier.listen(() => this._onMediaChange()));
    });
  }

  override didUpdateWidget(old: ExamAudioProps) {
    const { start } = this.widget;
    if (start === old.start) return;
    if (start) {
      if (this._step === 'countdown') this._scheduleTick();
      return;
    }
    this._cancelTick?.();
    // Not during the parent's build: stopping notifies other views.
    this.after(0, () => this._audio.currentState?.pauseOrStop());
    if (this._step === 'yielded') return;
    this._step = 'countdown';
    this._countDown = COUNT_DOWN_FROM;
  }

  private _scheduleTick(): void {
    this._cancelTick?.();
    this._cancelTick = this.after(TICK_MS, () => {
      // A clip that played unheard would use up a play and start the question's clock.
      if (!isInView(this.context)) return this._scheduleTick();
      if (this._countDown === 1) return this.setState(() => (this._step = 'ready'));
      this.setState(() => this._countDown--);
      this._scheduleTick();
    });
  }

  private _onMediaChange(): void {
    if (this._step === 'yielded' || mediaNotifier.value.status !== MediaStatus.Play) return;
    this._cancelTick?.();
    this.setState(() => (this._step = 'yielded'));
  }

  build() {
    if (this._step === 'countdown') {
      return (
        <Ring progress={0}>
          <AnimatedSwitcher duration={100}>
            <Text key={this._countDown} style={latinBold(30, Palette.mint)}>
              {this._countDown}
            </Text>
          </AnimatedSwitcher>
        </Ring>
      );
    }
    return (
      <AudioPlay
        globalKey={this._audio}
        vid={this.widget.vid}
        autoPlay={this._step === 'ready'}
        needProgress
        onPlayComplete={this.widget.onPlayEnd}
        onPlayFail={this.widget.onPlayEnd}
        builder={(isPlaying, { progress }) => (
          <Ring progress={progress}>
            {isPlaying ? (
              <FlareView path="assets/flare/player.flr" name="player" fit="contain" {...ICON} />
            ) : (
              <VTImage.asset url="assets/images/exam/ic_play.png" semanticLabel="播放" {...ICON} />
            )}
          </Ring>
        )}
      />
    );
  }
}

const ExamAudio = view(ExamAudioState);

function Ring({ progress, children }: { progress: number; children: ReactNode }) {
  return (
    <Stack alignment="center">
      {children}
      <RingProgressChart
        radius={36}
        ringWidth={4}
        percent={progress}
        bgColor={withOpacity(Palette.mint, 0.14)}
        ringColors={[Palette.mint, Palette.mint]}
      />
    </Stack>
  );
}

interface StemAudioProps extends ExamAudioProps {
  isLocked: boolean;
  /** The toast for a tap that the button does not take, because it is locked or still counting down. */
  refusal?: string;
}

/** The centred audio button of a question's stem. */
export function StemAudio({ isLocked, refusal, ...audio }: StemAudioProps) {
  return (
    <Center>
      <VTGestureDetector behavior="opaque" onTap={refusal ? () => ToastUtil.showShortToast(refusal) : undefined}>
        <IgnorePointer ignoring={isLocked}>
          <ExamAudio {...audio} />
        </IgnorePointer>
      </VTGestureDetector>
    </Center>
  );
}
