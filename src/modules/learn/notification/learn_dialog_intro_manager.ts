/**
 * Decides what may pop up over the learn page, so that one thing shows at a time. The pop-ups and hints themselves are
 * still to be built: until then it knows what is due and shows nothing.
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

  /** Raised by the learn tab while it loads the home data: no hints meanwhile. */
  isFetchingHomeData = false;
  /** The learn page is in front. */
  isInLearn = true;

  /** The notice tells that the learner has passed a level. */
  static needShowAdvancePop(notice: HomeNotice | undefined): boolean {
    const popUp = notice?.popUp;
    return popUp?.popType === HomePopUpType.HomeAdvancePop && popUp.advancePop.finishInfo.title !== '';
  }

  /** The notice is about the lesson just learned, so it comes after the walk on the map. */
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
