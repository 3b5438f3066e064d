import type { ReactElement } from 'react';
import { CellAppearAnimation } from '@/infra/widget/animation/cell_appear_animation';
import { Column, Padding } from '@/toolkit';
import { MessageCell } from '../../widget/message/message_cell';
import { MessageCellType, type MessageModel } from '../../widget/message/message_model';

/**
 * The room under the last cell. It also covers the distance that a new cell springs up from; with less, the scroll
 * range would change, and the whole list be repainted, on every frame of the spring.
 */
export const CHAT_BOTTOM_GAP = 24;

interface Entry {
  readonly key: number;
  readonly message: MessageModel;
  /** Created once: React skips an element that it has already rendered, so a new cell leaves the others alone. */
  readonly cell: ReactElement;
}

function isAvatar(message: MessageModel | undefined): boolean {
  return message?.type === MessageCellType.avatar || message?.type === MessageCellType.avatarText;
}

function gapAbove(message: MessageModel, previous: MessageModel | undefined): number {
  if (message.type === MessageCellType.answerOption) return 48;
  if (isAvatar(message)) return 24;
  return isAvatar(previous) ? 12 : 16;
}

/** The messages of an exercise page and their cells. The page rebuilds after changing it. */
export class ExerciseChat {
  private readonly _entries: Entry[] = [];
  private _nextKey = 0;

  add(message: MessageModel, { animate = true } = {}): void {
    this._put(this._entries.length, this._nextKey++, message, animate);
  }

  /** Shows `message` in the cell of the last message of its kind, if there is one. */
  replaceLast(message: MessageModel): void {
    const index = this._entries.findLastIndex((entry) => entry.message.type === message.type);
    if (index >= 0) this._put(index, this._entries[index]!.key, message, false);
  }

  /** Remounts the voice messages, which makes them play again. */
  replayVoices(): void {
    this._entries.forEach(({ message }, index) => {
      if (message.type === MessageCellType.voice)
        this._put(index, this._nextKey++, { ...message, played: false }, false);
    });
  }

  render(): ReactElement {
    return (
      <Column mainSize="min" cross="stretch">
        {this._entries.map(({ cell }) => cell)}
      </Column>
    );
  }

  private _put(index: number, key: number, message: MessageModel, animate: boolean): void {
    const cell = (
      <CellAppearAnimation key={key} needAnim={animate}>
        <Padding padding={{ top: gapAbove(message, this._entries[index - 1]?.message) }}>
          <MessageCell model={message} />
        </Padding>
      </CellAppearAnimation>
    );
    this._entries[index] = { key, message, cell };
  }
}
