/*
 * Waits 700 ms, then turns the activity's note entries into one flat message list. The list widget
 * plays it with the play manager of the base state, which also handles the completion tap.
 */
import type { Activity } from '@/protocol/common';
import { view } from '@/toolkit';
import type { MessageItem } from '../widget/message/message_model';
import { MessageAppearList } from '../widget/timed_list/message_appear_list';
import { groupItems } from '../widget/timed_list/teacher_cells';
import { TimedChatState } from '../widget/timed_list/timed_chat_state';

const START_DELAY_MS = 700;

/** A lesson's notes, told by the teacher as a timed chat. */
class PresentNotesMainState extends TimedChatState<{ data: Activity }> {
  private _items: MessageItem[] = [];

  override initState() {
    super.initState();
    // Until the timer fires, `build` passes an empty list. Filling it inside `setState` triggers
    // the rebuild that shows the messages.
    this.after(START_DELAY_MS, () => this.setState(() => this._initItems()));
  }

  build() {
    return this.page(
      <MessageAppearList
        messageItems={this._items}
        playManager={this.playManager}
        onCompletedTap={() => this.onCompletedTap()}
      />,
    );
  }

  private _initItems(): void {
    const { noteEntries } = this.widget.data.presentNotesActivity;
    this._items = noteEntries.flatMap((entry) => groupItems(entry, { playManager: this.playManager }));
  }
}

export const PresentNotesMain = view(PresentNotesMainState);
