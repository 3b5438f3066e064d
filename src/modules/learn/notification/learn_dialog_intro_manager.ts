/**
 * Arbitrates the learn page's pop-ups, so that one shows at a time. The pop-ups and coach marks aren't built yet, so it
 * only tracks what is due.
 */
import type { ReactNode } from 'react';
import { type HomeNotice, HomePopUpType } from '@/protocol/common';
import type { BuildContext } from '@/toolkit';

const afterTheWalk = [
  HomePopUpType.HomeCLockInPop,
  HomePopUpType.HomeCompanionSelfExcess,
  HomePopUpType.CombinedClockInAndExcess,
];

export class LearnDialogIntroManager {
  static readonly instance = new LearnDialogIntroManager();

  /** Set by the learn tab while it fetches the home data; suppresses coach marks. */
  isFetchingHomeData = false;
  /** True while the learn page is in front. */
  isInLearn = true;

  /** Whether the notice announces a level-up. */
  static needShowAdvancePop(notice: HomeNotice | undefined): boolean {
    const popUp = notice?.popUp;
    return popUp?.popType === HomePopUpType.HomeAdvancePop && popUp.advancePop.finishInfo.title !== '';
  }

  /** Whether the notice is about the lesson just finished, and so must wait for the walk. */
  static showPopUpAfterLessonAni(notice: HomeNotice | undefined): boolean {
    return notice !== undefined && afterTheWalk.includes(notice.popUp.popType);
  }

  reset(): void {
    this.isInLearn = true;
  }

  setIsInLearn(value: boolean): void {
    this.isInLearn = value;
  }

  /** Shows what is due: a pop-up of the notice, else the two hints, else, if allowed, the update dialog. */
  async show(
    _context: BuildContext | null,
    _notice: HomeNotice | undefined,
    _textBookIntro: ReactNode,
    _calendarIntro: ReactNode,
    _mayShowUpdate: boolean,
  ): Promise<void> {}

  /**
   * Explains once the button that leads back to the user's place.
   * @param _posy from the screen's end up to the button's row
   */
  async showAnchorIntro(_context: BuildContext | null, _callback: () => void, _posy: number): Promise<void> {}
}
