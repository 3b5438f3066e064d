/*
 * Runs the card of one tapped word from its slide-in until its route closes. The lookup result
 * picks the body, the measured height of that body sizes the card, and a single offset moves the
 * card for the slide-in, for drags and for the way out. Vertical drags are received here and
 * passed on either to the card or to the explanations. Outside taps, downward drags and the detail
 * link share one dismissal, which takes effect once and reports to the owner before the route
 * goes.
 */
import type { ReactNode } from 'react';
import { swiftCurve } from '@/constants/movements';
import { Palette } from '@/constants/palette';
import type { AudioPlayState } from '@/infra/audio/audio_play';
import { VTLifecycleState } from '@/infra/base';
import { ScreenUtil } from '@/infra/plugin/screen_util';
import { RouterUtil } from '@/infra/router/router_util';
import { waitingTap } from '@/infra/util/timing/waiting_tap';
import { UIUtil } from '@/infra/util/ui_util';
import { LoadingBar } from '@/infra/widget/loading/loading_bar';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { debugPrint } from '@/platform';
import type { UserLessonDetail } from '@/protocol/common';
import {
  Align,
  AnimatedBox,
  AnimatedOpacity,
  AnimationController,
  Box,
  type BuildContext,
  FadeTransition,
  GestureDetector,
  GlobalKey,
  Moving,
  Positioned,
  ScrollController,
  SizedBox,
  Stack,
  view,
} from '@/toolkit';
import { WordBoardContent, WordBoardError, WordBoardStatus } from './word_board_content';
import { type FoundWord, lookUpWord } from './word_lookup';

export interface WordBoardProps {
  word: string;
  /** The sentence and the lesson in which the word was tapped. */
  sentence?: string;
  /**
   * Sent with the sentence when the word is collected; the lookup itself uses neither.
   */
  lesson?: UserLessonDetail;
  /** Shows a link to the word's detail page. */
  needWordDetail: boolean;
  /**
   * If false, the card leaves the screen setting alone, both on and off.
   */
  needScreenKeep: boolean;
  /** Called once, just before the card's route closes. */
  onDismiss(): void;
}

/**
 * Both the height of the card before a result is measured, without the bottom inset, and the
 * distance it rises at the start.
 */
const START_HEIGHT = 173;
/**
 * How far the card slides out if its box can't be measured.
 */
const UNMEASURED_HEIGHT = 500;
const SLIDE_IN = { duration: 240, curve: swiftCurve };
const CHANGE = { duration: 180, curve: swiftCurve };
/**
 * Longer than the 180 ms of `CHANGE`, so the card has left the screen and the dimming is gone when
 * the route closes.
 */
const CLOSE_DELAY_MS = 240;

/**
 * The card for a tapped word. It fills a transparent route: it dims the page, rises, looks the word up, grows to the
 * result, and closes its route itself after a tap outside or a downward drag.
 */
class WordBoardState extends VTLifecycleState<WordBoardProps> {
  private _lookup: FoundWord | 'loading' | 'unknown' | 'failed' = 'loading';
  /**
   * Undefined until a found word has been laid out. Until then the card keeps its loading height
   * and the content is transparent; the two error bodies never set it.
   */
  private _contentHeight?: number;
  /**
   * Never reset. Once true, late lookup results, drags and further dismissals are ignored.
   */
  private _isDismissing = false;
  /** How far the card stands below its rest position. */
  private readonly _offset = this.own(
    new AnimationController({ upperBound: Number.MAX_SAFE_INTEGER, value: START_HEIGHT }),
  );
  private readonly _dimming = this.own(new AnimationController({ value: 0 }));
  private readonly _scroll = this.own(new ScrollController());
  private _dragged?: 'card' | 'text';
  private readonly _boardKey = new GlobalKey();
  private readonly _contentKey = new GlobalKey();
  private readonly _audioKey = new GlobalKey<AudioPlayState>();

  /**
   * The lookup waits for the 240 ms slide-in, so a quick answer can't resize the card while it is
   * still rising.
   */
  override initState() {
    super.initState();
    void this._offset.animateTo(0, SLIDE_IN);
    void this._dimming.animateTo(0.7, CHANGE);
    this.after(SLIDE_IN.duration, () => void this._lookUp());
  }

  override didPush(): void {
    this._keepScreenOn(true);
  }

  override onResume(): void {
    this._keepScreenOn(true);
  }

  override onPause(): void {
    this._keepScreenOn(false);
  }

  /**
   * The empty tap handler on the card takes taps there, which would otherwise reach the outer
   * detector and dismiss it.
   */
  build(context: BuildContext) {
    return (
      <Stack fit="expand">
        <FadeTransition by={this._dimming}>
          <Box color={Palette.text} />
        </FadeTransition>
        <VTGestureDetector behavior="opaque" onTap={() => this._dismiss()}>
          <Align alignment="bottomCenter">
            <Moving
              by={this._offset}
              className="tk-one"
              style={() => ({ transform: `translateY(${this._offset.value}px)` })}
            >
              <GestureDetector
                excludeFromSemantics
                onTap={() => {}}
                onVerticalDragStart={() => this._startDrag()}
                onVerticalDragUpdate={({ delta }) => this._drag(delta.y)}
                onVerticalDragEnd={({ velocity }) => this._endDrag(velocity.y)}
              >
                <SizedBox globalKey={this._boardKey} width={Number.POSITIVE_INFINITY}>
                  <AnimatedBox
                    {...CHANGE}
                    height={this._contentHeight ?? START_HEIGHT + UIUtil.getNotchBottomPadding(context)}
                    color={Palette.white}
                    radius={{ topLeft: 16, topRight: 16 }}
                    clip
                  >
                    {this._body()}
                  </AnimatedBox>
                </SizedBox>
              </GestureDetector>
            </Moving>
          </Align>
        </VTGestureDetector>
      </Stack>
    );
  }

  /**
   * A found word is first built invisibly at the loading height, then measured here, and the new
   * state makes the card grow and the content fade in. A height of 412.3 is stored as 412; the
   * next build measures the same, so the updates stop.
   */
  override afterBuild() {
    const height = this._contentKey.box?.height;
    // Rounded, because a box that is being moved measures with small errors.
    if (height && Math.round(height) !== this._contentHeight)
      this.setState(() => (this._contentHeight = Math.round(height)));
  }

  private _body(): ReactNode {
    const word = this._lookup;
    switch (word) {
      case 'loading':
        return (
          <WordBoardStatus>
            <LoadingBar initialShow />
          </WordBoardStatus>
        );
      case 'unknown':
        return <WordBoardError text="抱歉，暂时查不到该词释义" />;
      case 'failed':
        return <WordBoardError text="查词失败，请重试" />;
      default:
        // Without a bottom edge the content takes its natural height rather than the card's, which
        // is what makes it measurable.
        return (
          <Stack fit="expand">
            <Positioned left={0} right={0} top={0}>
              <AnimatedOpacity {...CHANGE} opacity={this._contentHeight === undefined ? 0 : 1}>
                <SizedBox globalKey={this._contentKey}>
                  <WordBoardContent
                    word={word}
                    scrollController={this._scroll}
                    audioKey={this._audioKey}
                    onCollectTap={() => void this._onTapCollect(word)}
                    onDetailTap={this.widget.needWordDetail ? () => this._openDetail(word) : undefined}
                  />
                </SizedBox>
              </AnimatedOpacity>
            </Positioned>
          </Stack>
        );
    }
  }

  private async _lookUp(): Promise<void> {
    const result = await lookUpWord(this.widget.word);
    if (!this._isDismissing) this.setState(() => (this._lookup = result));
  }

  /**
   * `toggleCollected` changes the word object in place, so an empty state update is enough to
   * redraw the button. If it resolves with false, nothing has changed.
   */
  private readonly _onTapCollect = waitingTap(async (word: FoundWord) => {
    const { sentence = '', lesson } = this.widget;
    if (await word.toggleCollected(this.context, { sentence, lesson })) this.setState();
  });

  /**
   * The detail page opens only after the card has slid out. During a dismissal a second tap is
   * dropped together with its callback, so the page can't open twice. The dictionary's spelling is
   * passed on, which may differ from the tapped text.
   */
  private _openDetail({ info }: FoundWord): void {
    this._dismiss(() => {
      RouterUtil()
        .navigator(this.context, '//words_book_detail', { params: { word: info.spell } })
        .catch(debugPrint);
    });
  }

  /**
   * The card can't rise above its rest position: at 30, a move of -50 gives 0, not -20.
   */
  private _dragTo(offset: number): void {
    if (!this._isDismissing) this._offset.value = Math.max(0, offset);
  }

  /**
   * Stops a scroll still in motion and forgets what the last drag moved. The card is put at its
   * rest position, so its distance counts from 0.
   */
  private _startDrag(): void {
    this._scroll.position?.stop();
    this._dragged = undefined;
    this._dragTo(0);
  }

  /** Scrolls long explanations. If they are at their top, a downward drag moves the card. */
  private _drag(distance: number): void {
    // A move of 0 has no direction. At the top of the text it would choose the card and keep the
    // rest of the drag from scrolling.
    if (distance === 0) return;
    const { offset, maxExtent, position } = this._scroll;
    // For the whole drag: one that scrolls back to the top must not go on to close the card.
    this._dragged ??= offset > 0 || (distance < 0 && maxExtent > 0) ? 'text' : 'card';
    if (this._dragged === 'text') position?.drag(distance);
    else this._dragTo(this._offset.value + distance);
  }

  /**
   * There is no minimum distance: a card left even 1 px low closes, while one pushed back to 0
   * stays open.
   */
  private _endDrag(velocity: number): void {
    if (this._dragged === 'text') this._scroll.position?.release(-velocity);
    else if (this._offset.value !== 0) this._dismiss();
  }

  /**
   * The flag is set first, so a second call can't start another timer or call `onDismiss` again.
   * The sound stops at once; the owner, the callback and the route follow after the delay.
   */
  private _dismiss(callback?: () => void): void {
    if (this._isDismissing) return;
    this._isDismissing = true;
    this._audioKey.currentState?.pauseOrStop();
    void this._dimming.animateTo(0, CHANGE);
    void this._offset.animateTo(this._boardKey.box?.height ?? UNMEASURED_HEIGHT, CHANGE);
    this.after(CLOSE_DELAY_MS, () => {
      this.widget.onDismiss();
      // First, while the card's route can still tell whether another page has opened above it.
      callback?.();
      this.context.route?.close();
    });
  }

  private _keepScreenOn(on: boolean): void {
    if (this.widget.needScreenKeep) ScreenUtil.keepOn(on);
  }
}

export const WordBoard = view(WordBoardState);
