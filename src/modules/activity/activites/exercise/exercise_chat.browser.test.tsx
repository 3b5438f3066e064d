import { expect, test } from 'vitest';
import { holdTime, show } from '@/toolkit/testing';
import { MessageCellType, MessageModel } from '../../widget/message/message_model';
import { ExerciseChat } from './exercise_chat';

holdTime();

test("adding or replacing a message doesn't render the other cells again", async () => {
  let renders = 0;
  const chat = new ExerciseChat();
  chat.add({
    type: MessageCellType.custom,
    get view() {
      renders++;
      return null;
    },
  });
  const shown = await show(chat.render());
  chat.add(MessageModel.text('first'));
  await shown.show(chat.render());
  chat.replaceLast(MessageModel.text('second'));
  await shown.show(chat.render());
  expect([shown.element.textContent, renders]).toEqual(['second', 1]);
});
