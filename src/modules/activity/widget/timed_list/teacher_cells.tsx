/** Turns the server's bubble groups into items of the timed message list. */

import { CellAppearAnimation } from '@/infra/widget/animation/cell_appear_animation';
import type { BubbleGroup, BubbleMsg } from '@/protocol/common';
import { type GlobalKey, Padding, useBuildContext } from '@/toolkit';
import { ActivityInherited } from '../../activity_inherited';
import type { HornPlayManager } from '../../video/horn_play_manager';
import { MessageCell } from '../message/message_cell';
import { MessageItem, MessageModel } from '../message/message_model';
import { BubbleMsgCell } from './bubble_msg_cell';

/** The avatar of the enclosing lesson's teacher, with the gap that separates two groups. */
export function TeacherAvatarCell() {
  const lesson = ActivityInherited.of(useBuildContext())?.data;
  return (
    <Padding padding={{ top: 24 }}>
      <MessageCell model={MessageModel.avatar(lesson?.teacherIcon.url ?? '', lesson?.id.type, { horizontalEdge: 0 })} />
    </Padding>
  );
}

export const appearingAvatar = (
  <CellAppearAnimation>
    <TeacherAvatarCell />
  </CellAppearAnimation>
);

export interface GroupItemsOptions {
  playManager: HornPlayManager;
  /** Whether the first bubble comes with the teacher's avatar. Default true. */
  hasAvatar?: boolean;
  /** The bubble that the word lookup intro points at, and the key that its cell takes. */
  intro?: { msg: BubbleMsg; key: GlobalKey };
}

/** One item for each bubble. */
export function groupItems({ msgs }: BubbleGroup, { playManager, hasAvatar = true, intro }: GroupItemsOptions) {
  return msgs.map((msg, i) => {
    const opensGroup = hasAvatar && i === 0;
    const paddingTop = opensGroup ? 12 : 16;
    const introKey = intro?.msg === msg ? intro.key : undefined;
    const cell = (
      <BubbleMsgCell key="bubble" msg={msg} paddingTop={paddingTop} playManager={playManager} globalKey={introKey} />
    );
    const cells = opensGroup ? [appearingAvatar, cell] : [cell];
    return new MessageItem(cells, msg.showTimeMs, !!introKey, introKey ? paddingTop : 0);
  });
}
