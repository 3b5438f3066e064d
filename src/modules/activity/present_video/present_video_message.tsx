/*
 * Builds the cells of a timed chat and hands them to a list widget. Shortly after opening, a
 * stored flag decides whether an introductory line is included; then the items are put together in
 * one go, along with the first English word and a key for the bubble that holds it. On completion
 * the model's present-message flag is cleared before the base class takes over.
 */
import { CellAppearAnimation } from '@/infra/widget/animation/cell_appear_animation';
import { debugPrint } from '@/platform';
import type { BubbleGroup } from '@/protocol/common';
import { GlobalKey, Padding, view } from '@/toolkit';
import type { ActivityModel } from '../data/activity_model';
import { isHasShowLessonIntro, LessonIntroType, saveShowLessonIntro } from '../intro/lesson_intro_flags';
import { TextAudio } from '../widget/audio_bubbles';
import { Replay } from '../widget/chat_buttons';
import { MessageItem } from '../widget/message/message_model';
import { MessageAppearList } from '../widget/timed_list/message_appear_list';
import { appearingAvatar, groupItems } from '../widget/timed_list/teacher_cells';
import { TimedChatState } from '../widget/timed_list/timed_chat_state';
import { findFirstEnglishWord } from './first_english_word';

export interface PresentVideoMessageProps {
  model: ActivityModel;
  data: readonly BubbleGroup[];
  onReplayTap(): void;
}

const START_DELAY_MS = 100;
const OPENING_SHOW_TIME_MS = 500;

/** The key points of a teaching video as a timed chat, opened by the button that plays the video again. */
class PresentVideoMessageState extends TimedChatState<PresentVideoMessageProps> {
  /**
   * Undefined until `_start` has read the flag; until then the page has no list.
   */
  private _items?: MessageItem[];
  private _firstEnglishWord = '';
  private readonly _bubbleIntroKey = new GlobalKey();

  override initState() {
    super.initState();
    this.after(START_DELAY_MS, () => void this._start());
  }

  build() {
    return this.page(
      this._items && (
        <MessageAppearList
          messageItems={this._items}
          playManager={this.playManager}
          bubbleIntroKey={this._bubbleIntroKey}
          firstEnglishWord={this._firstEnglishWord}
          onCompletedTap={() => this.onCompletedTap()}
        />
      ),
    );
  }

  protected override onCompletedTap(): void {
    this.widget.model.setIsPresentMessage(false);
    super.onCompletedTap();
  }

  private async _start(): Promise<void> {
    // A failed read counts as already shown, so a storage error leaves the line out rather than
    // repeating it on each visit.
    const showIntro = !(await isHasShowLessonIntro(LessonIntroType.presentBubble).catch(() => true));
    if (!this.mounted) return;
    // Saved before the line appears and without waiting, so the list is not held up by storage.
    if (showIntro) saveShowLessonIntro(LessonIntroType.presentBubble).catch(debugPrint);
    this.setState(() => this._initItems(showIntro));
  }

  private _initItems(showIntro: boolean): void {
    const { data } = this.widget;
    const first = findFirstEnglishWord(data);
    const intro = first && { msg: first.msg, key: this._bubbleIntroKey };
    const replay = (
      <CellAppearAnimation>
        <Replay onTap={() => this.widget.onReplayTap()} />
      </CellAppearAnimation>
    );
    this._firstEnglishWord = first?.word ?? '';
    // The opening item brings the avatar, so the first group goes without one. With the intro line
    // and two groups the order is: avatar and replay button, intro line, group 0 without avatar,
    // group 1 with avatar.
    this._items = [
      new MessageItem([appearingAvatar, replay], OPENING_SHOW_TIME_MS),
      ...(showIntro ? [new MessageItem([introLine], OPENING_SHOW_TIME_MS)] : []),
      ...data.flatMap((group, i) => groupItems(group, { playManager: this.playManager, hasAvatar: i > 0, intro })),
    ];
  }
}

export const PresentVideoMessage = view(PresentVideoMessageState);

const introLine = (
  <CellAppearAnimation>
    <Padding padding={{ top: 16 }}>
      <TextAudio text="今天学习的重点就是这里的超实用句型哦" />
    </Padding>
  </CellAppearAnimation>
);
