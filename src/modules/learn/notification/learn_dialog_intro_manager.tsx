import type { ReactNode } from 'react';
import { fetchUpdateInfo, type UpdateInfo } from '@/infra/upgrade/upgrade';
import { UpgradeDialog } from '@/infra/upgrade/upgrade_dialog';
import { showIntroDialog } from '@/infra/widget/dialog/intro_dialog';
import { VTOverlay } from '@/infra/widget/vt_overlay';
import { AppStoreFavourableComment } from '@/modules/guide/appstore_favourable_comment';
import { homeTabNotifier, LEARN_TAB } from '@/modules/home/home_notifiers';
import { Account, Learner } from '@/packages/account';
import { debugPrint } from '@/platform';
import { type HomeNotice, HomePopUpType } from '@/protocol/common';
import type { BuildContext } from '@/toolkit';
import { AnchorIntro } from '../intro/anchor_intro';
import { IntroType, isHasShowIntro, isLearned, saveShowIntro } from '../intro_data';
import { learnMapFinishAniForCommentNotifier } from '../learn_notification';
import { homePopIMTopACK } from './home_pop_im_top_ack';

type ACKStatus = 'padding' | 'done' | 'error';

const LESSONS_BEFORE_RATING = 3;

const afterTheWalk = [
  HomePopUpType.HomeCLockInPop,
  HomePopUpType.HomeCompanionSelfExcess,
  HomePopUpType.CombinedClockInAndExcess,
];

/**
 * Decides what pops up over the learn tab, one thing at a time: a server pop-up, the coach marks, the update dialog or
 * the rating prompt. All but a forced update need the learn page in front. Each server pop-up is acknowledged once.
 */
export class LearnDialogIntroManager {
  private static _instance?: LearnDialogIntroManager;

  /** Set by the learn tab while it fetches the home data; suppresses coach marks. */
  isFetchingHomeData = false;
  private _tabIndex = homeTabNotifier.value;
  /** No route covers the learn page, and the app is in the foreground. */
  private _isInLearn = true;
  private _isShowing = false;
  /** An update dialog that waits for its turn. */
  private _pendingUpdate?: { context: BuildContext; info: UpdateInfo };
  /** Whose notices the next two fields are about. */
  private _learner = new Learner();
  private _lastNotice?: HomeNotice;
  private readonly _ackStatusMap = new Map<string, ACKStatus>();
  private readonly _subscriptions = [
    homeTabNotifier.listen(() => this._onHomeTabChanged()),
    learnMapFinishAniForCommentNotifier.listen(() => this._onHomeAniFinish()),
  ];

  private constructor() {
    debugPrint(`_tabIndex:init:${this._tabIndex}`);
  }

  static get instance(): LearnDialogIntroManager {
    return (LearnDialogIntroManager._instance ??= new LearnDialogIntroManager());
  }

  /** Drops the singleton, for tests. */
  static forget(): void {
    for (const unsubscribe of LearnDialogIntroManager._instance?._subscriptions ?? []) unsubscribe();
    LearnDialogIntroManager._instance = undefined;
  }

  /** Whether the notice is about the lesson just finished, and so must wait for the walk. */
  static showPopUpAfterLessonAni(notice: HomeNotice | undefined): boolean {
    return notice !== undefined && afterTheWalk.includes(notice.popUp.popType);
  }

  /** Whether the notice announces a level-up that is still to be shown. */
  needShowAdvancePop(notice: HomeNotice): boolean {
    const { popType, advancePop } = notice.popUp;
    const isLevelUp = popType === HomePopUpType.HomeAdvancePop && advancePop.finishInfo.title !== '';
    return isLevelUp && !notice.equals(this._lastNotice);
  }

  reset(): void {
    this._isInLearn = true;
    this._tabIndex = LEARN_TAB;
  }

  setIsInLearn(value: boolean): void {
    this._isInLearn = value;
  }

  /**
   * Starts what is due: the notice's pop-up if it is new, else the coach marks, else the update dialog. An optional
   * update gives way to the others until the next start; a forced one follows them.
   */
  async show(
    context: BuildContext,
    notice: HomeNotice | undefined,
    textBookIntro: ReactNode,
    calendarIntro: ReactNode,
    needUpdate: boolean,
  ): Promise<void> {
    if (!this._learner.isCurrent) {
      this._learner = new Learner();
      this._lastNotice = undefined;
      this._ackStatusMap.clear();
    }
    const isKnown = notice?.equals(this._lastNotice);
    if (notice && isKnown) void this.tryPopUpAck(notice.popUp.popKey);
    debugPrint(`_tabIndex:show: ${this._tabIndex}`);
    const isTaken =
      this._isShowing ||
      (!isKnown && this._tryShowPopUp(context, notice)) ||
      (await this._tryShowIntro(context, textBookIntro, calendarIntro));
    if (needUpdate) this._tryShowUpdate(context, { onlyForced: isTaken }).catch(debugPrint);
    else if (!isTaken) void this._showPendingUpdate();
  }

  /** Does nothing for a key that was accepted or is in flight. */
  async tryPopUpAck(popKey: string): Promise<void> {
    if ((this._ackStatusMap.get(popKey) ?? 'error') !== 'error') return;
    this._ackStatusMap.set(popKey, 'padding');
    const response = await homePopIMTopACK({ popKey });
    this._ackStatusMap.set(popKey, response?.errNo === 0 ? 'done' : 'error');
  }

  async isCanShowCalendarOrTextbookIntro(): Promise<boolean> {
    const areShown = (await isHasShowIntro(IntroType.calendar)) && (await isHasShowIntro(IntroType.textbook));
    return !areShown && (await isLearned());
  }

  /**
   * Explains the back-to-position button, once per installation.
   * @param posy from the bottom of the screen to the top of the button
   */
  async showAnchorIntro(context: BuildContext, callback: () => void, posy: number): Promise<void> {
    if (await isHasShowIntro(IntroType.anchor)) return;
    if (this._isShowing || !context.route?.isCurrent) return;
    saveShowIntro(IntroType.anchor).catch(debugPrint);
    void this._occupy(() => showIntroDialog(context, <AnchorIntro posy={posy} callback={callback} />));
  }

  private get _isInFront(): boolean {
    return this._tabIndex === LEARN_TAB && this._isInLearn;
  }

  /** Holds the busy flag until `task` has settled. */
  private async _occupy(task: () => Promise<void>): Promise<void> {
    this._isShowing = true;
    try {
      await task();
    } catch (error) {
      debugPrint(error);
    } finally {
      this._isShowing = false;
    }
    await this._showPendingUpdate();
  }

  /** Returns whether the notice's pop-up was started. */
  private _tryShowPopUp(context: BuildContext, notice: HomeNotice | undefined): boolean {
    if (!this._isInFront || !notice || notice.popUp.popType === HomePopUpType.HomeUnknownPop) return false;
    debugPrint('enter pop');
    void this._occupy(async () => {
      const { showHomePopUp } = await import('./show_home_pop_up');
      if (!context.mounted || !this._isInFront) return;
      this._lastNotice = notice;
      void this.tryPopUpAck(notice.popUp.popKey);
      await showHomePopUp(context, notice.popUp);
    });
    return true;
  }

  /** Resolves with whether the coach marks have their turn, without waiting for them to close. */
  private async _tryShowIntro(
    context: BuildContext,
    textBookIntro: ReactNode,
    calendarIntro: ReactNode,
  ): Promise<boolean> {
    const areDue = await this.isCanShowCalendarOrTextbookIntro();
    if (!areDue || !this._isInFront || !Account.instance.isLogin || this.isFetchingHomeData) return false;
    if (this._isShowing) return true;
    void this._occupy(async () => {
      await this._showIntro(context, calendarIntro, IntroType.calendar);
      await this._showIntro(context, textBookIntro, IntroType.textbook);
    });
    return true;
  }

  /** Resolves when the coach mark is tapped away or its page is replaced. One that can't be shown now stays due. */
  private async _showIntro(context: BuildContext, child: ReactNode, type: IntroType): Promise<void> {
    if ((await isHasShowIntro(type)) || !this._isInFront || !context.route?.isActive) return;
    saveShowIntro(type).catch(debugPrint);
    await new Promise<void>((resolve) => {
      const overlay = new VTOverlay({ child, onTap: resolve });
      overlay.show(context);
      void context.route?.popped.then(() => {
        overlay.tryRemoveEntry();
        resolve();
      });
    });
  }

  private async _tryShowUpdate(context: BuildContext, { onlyForced }: { onlyForced: boolean }): Promise<void> {
    const info = await fetchUpdateInfo();
    debugPrint('learn card layer _tryShowUpdate');
    if (!info || (onlyForced && !info.forceUpdate)) return;
    // The card layer asks only once, so the dialog has to wait rather than be dropped.
    this._pendingUpdate = { context, info };
    await this._showPendingUpdate();
  }

  private async _showPendingUpdate(): Promise<void> {
    const update = this._pendingUpdate;
    if (!update || this._isShowing || !(update.info.forceUpdate || this._isInFront)) return;
    this._pendingUpdate = undefined;
    await this._occupy(() => UpgradeDialog.show(update.context, update.info));
  }

  private _onHomeTabChanged(): void {
    this._tabIndex = homeTabNotifier.value;
    debugPrint(`_tabIndex:onchange:${this._tabIndex}`);
  }

  private _onHomeAniFinish(): void {
    const studyCount = learnMapFinishAniForCommentNotifier.value?.studyCount ?? 0;
    if (!this._isInFront || this._isShowing || studyCount < LESSONS_BEFORE_RATING) return;
    void this._occupy(async () => {
      const isDue = await AppStoreFavourableComment.shouldShow();
      if (isDue && this._isInFront) await AppStoreFavourableComment.show();
    });
  }
}
