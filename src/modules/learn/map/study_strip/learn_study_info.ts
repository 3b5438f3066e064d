/** The content of a node's strip on the learning map: the lesson, the learner's rank and the companions there. */
import { Account } from '@/packages/account';
import type { StudyCompanion } from '@/protocol/common';
import type { LearnNodeModel } from '../map_nodes';
import type { LearnRow } from '../path/learn_row';

export class LearnStudyInfo {
  constructor(
    readonly lessonName?: string,
    readonly companions?: readonly StudyCompanion[],
    /** Zero-based; only the top three are shown. */
    readonly ranking?: number,
  ) {}

  get hasCompanionsInfo(): boolean {
    return (this.companions?.length ?? 0) > 0;
  }

  /** The learner's one-based rank, or undefined if it isn't shown. */
  get place(): number | undefined {
    return isShownPlace(this.ranking) ? this.ranking + 1 : undefined;
  }

  get isEmpty(): boolean {
    return this.lessonName === undefined && !this.hasCompanionsInfo && this.place === undefined;
  }
}

const SHOWN_PLACES = 3;

const rankingOf = ({ rank, rankOffset }: LearnNodeModel) => (rank === undefined ? undefined : rank + rankOffset);
const isShownPlace = (ranking: number | undefined): ranking is number =>
  ranking !== undefined && ranking >= 0 && ranking < SHOWN_PLACES;

/** Returns the strip content for the row's node; `from` is the content to animate from. */
export function studyInfoOf(row: LearnRow): { from?: LearnStudyInfo; info: LearnStudyInfo } | undefined {
  const { ani, node, index, mapInfo, endMapInfo } = row;
  const isUserHere = row.isAt(row.currentNode) && !row.isCurrentOnEdge;
  const arrives = (ani?.currentHeaderOpacityValue ?? 0) > 0;
  const isBegin = ani !== undefined && index === mapInfo.currentIndex && !mapInfo.isOnEdge;
  const isEnd = arrives && index === endMapInfo.currentIndex && !endMapInfo.isOnEdge;
  const isPassed =
    ani !== undefined && index > (endMapInfo.currentIndex ?? index) && index < (mapInfo.currentIndex ?? 0);
  const target = isBegin || isEnd ? infoAfterLesson(row.endMapNode, isEnd) : undefined;
  if (!target && !isUserHere && !node.companions?.length) return undefined;

  const hasTitle = node.isLesson && isUserHere && Account.instance.isLogin === true && !isEnd && !isPassed;
  const title = hasTitle ? node.title : undefined;
  const ranking = rankingOf(node);
  const own =
    isUserHere && !ani && isShownPlace(ranking)
      ? new LearnStudyInfo(title, undefined, ranking)
      : new LearnStudyInfo(title, node.companions, ranking);
  if (!target) return { info: own };
  return isBegin && arrives ? { info: target } : { from: own, info: target };
}

function infoAfterLesson(node: LearnNodeModel | undefined, isEnd: boolean): LearnStudyInfo | undefined {
  if (!node) return undefined;
  const ranking = rankingOf(node);
  const shown = isShownPlace(ranking) ? ranking : undefined;
  // At a node that the user has left, the rank is that of the companions there.
  if (!isEnd) return new LearnStudyInfo(undefined, node.companions, node.companions?.length ? shown : undefined);
  const title = node.isLesson ? node.title : undefined;
  return new LearnStudyInfo(title, shown === undefined ? node.companions : undefined, shown);
}
