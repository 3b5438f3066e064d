import { createElement, Fragment, type ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { isInView, VTLifecycleState } from '@/infra/base';
import { UIUtil } from '@/infra/util/ui_util';
import { debugPrint } from '@/platform';
import {
  Box,
  type BuildContext,
  Column,
  GlobalKey,
  Positioned,
  ScrollController,
  ScrollView,
  SizedBox,
  Stack,
  view,
} from '@/toolkit';
import { ActivityInheritedMixin } from '../../activity_inherited';
import { headerBottom } from '../../header/header_height';
import { showBubbleLookUpWordIntro } from '../../intro/look_up_word_intro';
import { messageAppearLog } from '../../monitor/activity_log';
import { type HornPlayManager, PlayMode } from '../../video/horn_play_manager';
import { ActivityBottomButton, activityBottomButtonH } from '../chat_buttons';
import { scrollToBottom } from '../message/chat_timing';
import type { MessageItem } from '../message/message_model';
import { LoadingCell, MessageControllerButton } from './list_controls';
import { MessageTimeline } from './message_timeline';

export interface MessageAppearListProps {
  /** Compared by identity: another non-empty array starts the chat over. */
  messageItems: readonly MessageItem[];
  onCompletedTap(): void;
  /** The bubble and the word that the word lookup intro points at. */
  bubbleIntroKey?: GlobalKey;
  firstEnglishWord?: string;
  /** The queue to which the cells add their speakers. */
  playManager?: HornPlayManager;
  completedButtonText?: string;
}

const SCROLL_REST_MS = 333;
/** Scroll offsets are fractional, while the extent is rounded. */
const END_TOLERANCE = 1;

/**
 * A chat that writes itself. `MessageTimeline` decides when items appear; this view renders them, scrolls after them
 * and starts their speakers. Cells are rendered from the same elements every time, so a new one rebuilds no other.
 */
class MessageAppearListState extends ActivityInheritedMixin(VTLifecycleState<MessageAppearListProps>) {
  private readonly _scrollController = this.own(new ScrollController());
  private readonly _nextCellKey = new GlobalKey();
  private readonly _timeline = this.own(
    new MessageTimeline({
      onChange: () => this.setState(),
      onAppear: () => (this._hasNewCells = true),
      onFollow: () => this._follow(),
      showIntro: (item) => this._showIntro(item),
    }),
  );
  private _hasNewCells = false;
  private _cancelScrollCheck?: () => void;

  override initState() {
    super.initState();
    this.own(this._scrollController.listen(() => this._onScroll()));
    if (!isInView(this.context)) this._timeline.onPagePause();
    this._initItems();
  }

  override didUpdateWidget() {
    this._initItems();
  }

  override onPause(): void {
    this._timeline.onPagePause();
    this.widget.playManager?.stopAndClear();
  }

  /** Deferred, because a page often closes or opens another one right after its dialog has closed. */
  override onResume(): void {
    debugPrint('onResume');
    this.after(0, () => isInView(this.context) && this._timeline.onPageResume());
  }

  build(context: BuildContext) {
    const { shownItems, hasNextCell, bar } = this._timeline;
    const padding = { horizontal: 16, bottom: activityBottomButtonH(context) + 24 };
    return (
      <Stack fit="expand">
        <ScrollView
          controller={this._scrollController}
          padding={padding}
          // A picture that shrinks on loading can make the rest of the chat fit, which no scrolling would report.
          onResize={() => this._checkScrolledToEnd()}
        >
          <Column mainSize="min" cross="start">
            {shownItems.map(({ cells }, key) => createElement(Fragment, { key }, ...cells))}
            {hasNextCell && (
              <SizedBox globalKey={this._nextCellKey}>
                <LoadingCell onNextTap={() => this._onNextTap()} />
              </SizedBox>
            )}
          </Column>
        </ScrollView>
        {bar !== 'hidden' && (
          <Positioned left={0} right={0} bottom={0}>
            <Box color={Palette.white}>{this._buttons()}</Box>
          </Positioned>
        )}
      </Stack>
    );
  }

  override afterBuild() {
    if (!this._hasNewCells) return;
    this._hasNewCells = false;
    this.widget.playManager?.startPlay();
    this._checkScrolledToEnd();
  }

  private _buttons(): ReactNode {
    const { completedButtonText = '我会了，继续', onCompletedTap } = this.widget;
    if (this._timeline.bar === 'completed') {
      return <ActivityBottomButton buttonText={completedButtonText} onTap={onCompletedTap} />;
    }
    return (
      <MessageControllerButton
        isPlaying={this._timeline.isPlaying}
        onPlayPauseTap={() => this._onPlayPauseTap()}
        onShowAllTap={() => this._playAllMessage()}
      />
    );
  }

  private _initItems(): void {
    if (this._timeline.start(this.widget.messageItems)) this.widget.playManager?.setPlayMode(PlayMode.playReplace);
  }

  private _onNextTap(): void {
    this._timeline.skipAhead();
    this._log('next_interpret');
  }

  private _onPlayPauseTap(): void {
    this._timeline.togglePlaying();
    this._log('pause_interpret');
  }

  private _playAllMessage(): void {
    this.widget.playManager?.setPlayMode(PlayMode.playAfter);
    this._timeline.showAll();
  }

  private _follow(): void {
    // A check left over from the last scroll would find the new next cell out of view, and pause the chat.
    this._cancelScrollCheck?.();
    scrollToBottom(this._scrollController);
  }

  private _onScroll(): void {
    this._cancelScrollCheck?.();
    this._cancelScrollCheck = this.after(SCROLL_REST_MS, () => {
      if (!this._timeline.isPlaying || !this._isNextCellOutOfView()) return;
      debugPrint('_topVisible:onPlayPauseTap');
      this._onPlayPauseTap();
    });
    this._checkScrolledToEnd();
  }

  private _checkScrolledToEnd(): void {
    if (this._timeline.bar !== 'hidden') return;
    const { offset, maxExtent, position } = this._scrollController;
    // A covered page is not laid out.
    if (position?.viewport && offset >= maxExtent - END_TOLERANCE) this._timeline.onScrolledToEnd();
  }

  private _isNextCellOutOfView(): boolean {
    const { box } = this._nextCellKey;
    // A covered page is not laid out.
    if (!box?.height) return false;
    const barTop = UIUtil.getScreenSizeHeight() - activityBottomButtonH(this.context);
    return box.top >= barTop || box.top + box.height <= headerBottom(this.context);
  }

  private _showIntro({ extraTopPadding }: MessageItem): Promise<void> {
    const { bubbleIntroKey: introKey, firstEnglishWord: word = '' } = this.widget;
    return showBubbleLookUpWordIntro(this.context, { word, introKey, extraTopPadding });
  }

  private _log(content: string): void {
    if (this.activityInherited) messageAppearLog(content, this.activityInherited.model);
  }
}

export const MessageAppearList = view(MessageAppearListState);
