import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { AudioPlayState } from '@/infra/audio/audio_play';
import { HornPlay } from '@/infra/audio/horn_play_widget';
import { MediaStatus, mediaNotifier } from '@/infra/audio/media_notifier';
import { isInView } from '@/infra/base';
import { VTImage } from '@/infra/widget/image/vt_image';
import {
  AnimationController,
  cssColor,
  GlobalKey,
  IgnorePointer,
  Moving,
  PositionedFill,
  Row,
  State,
  Text,
  view,
  withOpacity,
} from '@/toolkit';
import { clipSeconds } from '../audio_bubbles';
import { chatEnglishStyle } from '../message/bubble';
import { ChoiceAnswerWidget, OptionColumn } from './answer_base';
import { OptionCard } from './option_card';
import { optionLook } from './option_look';
import { AnsweredStatus, ChoiceOptionModel } from './option_models';

const SERIES_GAP_MS = 300;
const PLAYING_BORDER = { color: withOpacity(Palette.green, 0.5), width: 0.5 };

export class AnswerAudioOptionModel extends ChoiceOptionModel {
  readonly second = clipSeconds(this.option.video);
  readonly hornKey = new GlobalKey<AudioPlayState>();
}

function isClipPlaying(): boolean {
  const { lastStarted } = mediaNotifier;
  return lastStarted instanceof AudioPlayState && lastStarted.isStarted;
}

/** A column of clips. Playing one selects it; the page judges the selection with `answer`. */
export class AnswerAudioSelectionWidget extends ChoiceAnswerWidget<AnswerAudioOptionModel> {
  /** Called when an option becomes the selection. */
  enableCallback?: () => void;
  /** Called when the selection is withdrawn. */
  disableCallback?: () => void;

  private readonly _exercise = this.activity.exercise.singleAudioChoice;
  readonly options = this._exercise.options.map(
    (option, index) => new AnswerAudioOptionModel(index, option, this._exercise.answerIndex),
  );
  /** The option that was played last. It stays selected when its clip ends. */
  private _selected?: AnswerAudioOptionModel;
  /** Keys the progress fill, so that every start restarts it. */
  private _starts = 0;
  private _seriesTurn?: ReturnType<typeof setTimeout>;

  // Subscribed before the speakers mount, so this listener runs while the interrupted one still counts as playing.
  override onMount() {
    return [mediaNotifier.listen(() => this._onMediaChange()), () => this._abortSeries()];
  }

  /**
   * Plays and selects every option in turn, until a tap, an answer or another medium interrupts. The delay before an
   * option is the length of its own clip, and longer if the question or the option before it still plays.
   */
  playAllSeries(startMs: number): void {
    this._playFrom(0, startMs);
  }

  private _playFrom(index: number, startMs: number): void {
    const model = this.options[index];
    if (!model) return;
    let isCovered = false;
    const turn = () => {
      const context = this.viewState?.context;
      // A clip that the dialog interrupted resumes a moment after it has closed.
      const wasCovered = isCovered;
      isCovered = !!context && !isInView(context);
      // Behind a dialog, an option would be selected unheard. During another clip, it would cut that off.
      if (isCovered || wasCovered || isClipPlaying()) {
        this._seriesTurn = setTimeout(turn, SERIES_GAP_MS);
        return;
      }
      this._playFrom(index + 1, 0);
      if (context) this._play(model);
    };
    this._seriesTurn = setTimeout(turn, startMs + model.second * 1000 + SERIES_GAP_MS);
  }

  select(model: AnswerAudioOptionModel): void {
    if (this.answered) return;
    this._abortSeries();
    this._play(model);
  }

  /** Judges the selection, if any, and calls back at once with the time that the result animation still takes. */
  answer(callback: (delayMs: number, isRight: boolean, indexes: number[]) => void): void {
    const chosen = this._selected;
    if (!chosen || this.answered) return;
    this._abortSeries();
    callback(this.judge(chosen), chosen.isAnswer, [chosen.index]);
  }

  override reset(): void {
    this._selected = undefined;
    super.reset();
  }

  private _abortSeries(): void {
    clearTimeout(this._seriesTurn);
  }

  private _play(model: AnswerAudioOptionModel): void {
    const horn = model.hornKey.currentState;
    this._selected = model;
    this._starts++;
    this.redraw();
    mediaNotifier.announce(MediaStatus.Play, horn);
    horn?.togglePlay();
    this.enableCallback?.();
  }

  /** Another medium that cuts the selected clip short withdraws the selection. */
  private _onMediaChange(): void {
    const { status, source } = mediaNotifier.value;
    const horn = this._selected?.hornKey.currentState;
    if (status !== MediaStatus.Play || !horn?.isPlaying || source === horn) return;
    this._abortSeries();
    this._selected = undefined;
    this.redraw();
    this.disableCallback?.();
  }

  build() {
    return <OptionColumn>{this.options.map((model) => this._item(model))}</OptionColumn>;
  }

  private _item(model: AnswerAudioOptionModel) {
    const isPlaying = model === this._selected && model.status === AnsweredStatus.unselected;
    return this.buildOption(
      model,
      isPlaying && <AnswerAudioOptionAnimation key={this._starts} second={model.second} />,
    );
  }

  /** @param progress the positioned progress layer while the option is the selection */
  protected buildOption(model: AnswerAudioOptionModel, progress: ReactNode): ReactNode {
    const { status, second } = model;
    const style = chatEnglishStyle.copyWith({ color: optionLook(status).text });
    return (
      <OptionCard
        key={model.index}
        model={model}
        letterStyle={style}
        border={progress ? PLAYING_BORDER : undefined}
        underlay={progress}
        onTap={() => this.select(model)}
      >
        <Row gap={8}>
          <Speaker model={model} />
          <Text style={style}>{`${second}″`}</Text>
        </Row>
      </OptionCard>
    );
  }
}

export function Speaker({ model: { status, hornKey, option } }: { model: AnswerAudioOptionModel }) {
  if (status !== AnsweredStatus.unselected) {
    const tint = status === AnsweredStatus.correct ? 'white' : 'red';
    return <VTImage.asset url={`assets/images/audio/hornplay_${tint}.png`} width={24} height={24} />;
  }
  return (
    <IgnorePointer>
      <HornPlay
        globalKey={hornKey}
        vid={option.video.vid}
        supportTab={false}
        supportTabPause={false}
        pausedWithState={false}
      />
    </IgnorePointer>
  );
}

const FILL = cssColor(withOpacity(0xff83f2c2, 0.2));
const CLEAR = cssColor(withOpacity(0xff83f2c2, 0));

/** A clip's progress: a fading green spreads over the card in the first half, and turns solid in the second. */
class AnswerAudioOptionAnimationState extends State<{ second: number }> {
  private readonly _progress = this.own(new AnimationController());

  override initState() {
    this._progress.duration = this.widget.second * 1000;
    void this._progress.forward();
  }

  build() {
    return (
      <PositionedFill>
        <Moving by={this._progress} style={this._style} />
      </PositionedFill>
    );
  }

  private readonly _style = () => {
    const front = this._progress.value * 200;
    const [solidTo, clearFrom] = [Math.max(0, front - 100), Math.min(100, front)];
    return { backgroundImage: `linear-gradient(to right, ${FILL} ${solidTo}%, ${CLEAR} ${clearFrom}%)` };
  };
}

const AnswerAudioOptionAnimation = view(AnswerAudioOptionAnimationState);
