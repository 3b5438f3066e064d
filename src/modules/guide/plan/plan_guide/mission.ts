/** Fits the server's plan mission to the room that the guidance page has. */
import type { RespOfStudyPlanMission, StudyPlanMedal } from '@/protocol/common';

const MEDALS_IN_ROW = 7;
const FINISHED_IN_ROW = 5;

/** Cuts the texts in place. */
export function trimMission(data: RespOfStudyPlanMission): void {
  data.tinyTitle = data.tinyTitle.slice(0, 16);
  data.mainTitle = data.mainTitle.slice(0, 10);
  data.levelInfo = data.levelInfo.map((line) => line.slice(0, 20));
  for (const medal of data.medalList) {
    medal.intro = medal.intro.slice(0, 20);
    medal.medalName = medal.medalName.slice(0, 8);
  }
  if (!data.has('card')) return;
  const { card } = data;
  card.mainTitle = card.mainTitle.slice(0, 20);
  card.tinyTitle = card.tinyTitle.slice(0, 25);
  card.nowLevel = card.nowLevel.slice(0, 6);
  card.nextLevel = card.nextLevel.slice(0, 6);
}

export function finishedLength(medals: readonly StudyPlanMedal[]): number {
  return medals.filter((medal) => medal.isFinished).length;
}

/** The medals of the card's row: the latest finished ones and those that follow. */
export function medalShowList(medals: readonly StudyPlanMedal[]): StudyPlanMedal[] {
  const first = Math.max(0, finishedLength(medals) - FINISHED_IN_ROW);
  return medals.slice(first, first + MEDALS_IN_ROW);
}

/** The last earned medal before the first unearned one; the first medal if all are earned. */
export function lastMedalIndex(medals: readonly StudyPlanMedal[]): number {
  return Math.max(0, medals.findIndex((medal) => !medal.isFinished) - 1);
}
