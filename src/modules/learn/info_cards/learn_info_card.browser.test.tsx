import { expect, test, vi } from 'vitest';
import { Account } from '@/packages/account';
import { fakeHost } from '@/platform/testing';
import { fakeServer } from '@/protocol/client/testing';
import {
  HomeCard,
  HomeCardType,
  HomeLessonCard,
  HomeMapNodeType,
  LessonMapNodeId,
  type ReqOfGetMapNodeCardInfo,
  RespOfGetMapNodeCardInfo,
} from '@/protocol/common';
import { settle, show } from '@/toolkit/testing';
import { setupTapMapNode } from '../map/map_movement';
import { LearnInfoCard } from './learn_info_card';

const cardOf = (lesson: bigint | string) =>
  HomeCard.from({
    cardType: HomeCardType.HOME_CARD_TYPE_LESSON,
    lessonCard: HomeLessonCard.from({ title: `lesson ${lesson}` }),
  });
const nodeOf = (lessonId: bigint) =>
  LessonMapNodeId.from({ nodeType: HomeMapNodeType.HOME_MAP_NODE_TYPE_LESSON, lessonId });

test('a card that comes late does not take the place of the one that was asked for after it', async () => {
  const host = fakeHost({ tallyo: { onEventV3: () => null } });
  Account.forget();
  const answers = new Map<bigint, () => void>();
  fakeServer(host, {
    GetMapNodeCardInfo: ({ nodeId: { lessonId } }: ReqOfGetMapNodeCardInfo) =>
      new Promise<RespOfGetMapNodeCardInfo>((resolve) => {
        answers.set(lessonId, () => resolve(RespOfGetMapNodeCardInfo.from({ errNo: 0, card: cardOf(lessonId) })));
      }),
  });
  const { element } = await show(<LearnInfoCard card={cardOf('of today')} />);
  setupTapMapNode(false, nodeOf(1n));
  setupTapMapNode(false, nodeOf(2n));
  await vi.waitFor(() => expect(answers.size).toBe(2));
  answers.get(2n)!();
  await vi.waitFor(() => expect(element.textContent).toContain('lesson 2'));
  answers.get(1n)!();
  await settle(4);
  expect(element.textContent).toContain('lesson 2');
  setupTapMapNode(true);
  await vi.waitFor(() => expect(element.textContent).toContain('lesson of today'));
});
