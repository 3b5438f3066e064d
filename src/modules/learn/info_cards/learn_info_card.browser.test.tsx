import { beforeEach, expect, test, vi } from 'vitest';
import { RouterUtil } from '@/infra/router/router_util';
import { Account } from '@/packages/account';
import { fakeHost } from '@/platform/testing';
import { fakeServer } from '@/protocol/client/testing';
import {
  HomeCard,
  HomeCardType,
  HomeLessonCard,
  HomeMapNodeType,
  LessonID,
  LessonMapNodeId,
  type ReqOfGetMapNodeCardInfo,
  RespOfGetMapNodeCardInfo,
} from '@/protocol/common';
import { settle, show } from '@/toolkit/testing';
import { learnNodeTapNotifier } from '../learn_notifier';
import { setupTapMapNode } from '../map/map_movement';
import { LearnInfoCard } from './learn_info_card';

const cardOf = (lesson: bigint | string) =>
  HomeCard.from({
    cardType: HomeCardType.HOME_CARD_TYPE_LESSON,
    lessonCard: HomeLessonCard.from({ title: `lesson ${lesson}`, lessonId: LessonID.from({ id: String(lesson) }) }),
  });
const nodeOf = (lessonId: bigint) =>
  LessonMapNodeId.from({ nodeType: HomeMapNodeType.HOME_MAP_NODE_TYPE_LESSON, lessonId });

/** Callbacks that release the held card response, by lesson id. */
const answers = new Map<bigint, () => void>();

beforeEach(() => {
  const host = fakeHost({ tallyo: { onEventV3: () => null } });
  Account.forget();
  answers.clear();
  learnNodeTapNotifier.value = null;
  fakeServer(host, {
    GetMapNodeCardInfo: ({ nodeId: { lessonId } }: ReqOfGetMapNodeCardInfo) =>
      new Promise<RespOfGetMapNodeCardInfo>((resolve) => {
        answers.set(lessonId, () => resolve(RespOfGetMapNodeCardInfo.from({ errNo: 0, card: cardOf(lessonId) })));
      }),
  });
});

test('a late card response does not replace a newer one', async () => {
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

test("a second tap opens the tapped node's lesson, but only once its card has loaded", async () => {
  const open = vi.spyOn(RouterUtil(), 'navigator').mockResolvedValue(null);
  const opened = () => open.mock.calls.map(([, , options]) => options?.params?.lesson_id);
  const { element } = await show(<LearnInfoCard card={cardOf('of today')} />);
  setupTapMapNode(false, nodeOf(1n));
  setupTapMapNode(false, nodeOf(1n));
  expect(opened()).toEqual([]);
  await vi.waitFor(() => expect(answers.size).toBe(1));
  answers.get(1n)!();
  await vi.waitFor(() => expect(element.textContent).toContain('lesson 1'));
  setupTapMapNode(false, nodeOf(1n));
  expect(opened()).toEqual(['1']);
  setupTapMapNode(true);
  setupTapMapNode(true);
  expect(opened()).toEqual(['1', 'of today']);
});
