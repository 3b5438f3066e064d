/**
 * The overlays of the learning map: the info card with the teacher's message and the back-to-position button above it,
 * the study time, and the top notice. It also triggers the learn page's pop-ups and coach marks.
 */
import { VTLifecycleState, VTStateMixin } from '@/infra/base';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { UIUtil } from '@/infra/util/ui_util';
import { homeTabNotifier, LEARN_TAB } from '@/modules/home/home_notifiers';
import { tabBarHeight } from '@/modules/home/tab_bar_height';
import { Account } from '@/packages/account';
import { debugPrint } from '@/platform';
import type { CalendarEntrance, HomeCard, HomeNotice } from '@/protocol/common';
import { Box, Column, GlobalKey, MediaInfo, Positioned, Row, Stack, view } from '@/toolkit';
import { LearnInfoCard } from './info_cards/learn_info_card';
import { PosIndicator } from './intro/anchor_intro';
import { CalendarIntro, TextBookIntro } from './intro/home_intros';
import { LearnInherited } from './learn_inherited';
import { LearnLevelState } from './learn_level';
import {
  LearnNodeNotification,
  learnMapFinishAniForCommentNotifier,
  learnMapFinishAniNotifier,
} from './learn_notification';
import {
  learnLessonAni,
  learnMapLevelNotifier,
  learnMapPosVisibleNotifier,
  learnMapTeacherBubbleNotifier,
} from './learn_notifier';
import { setupTapMapNode } from './map/map_movement';
import { LearnDialogIntroManager } from './notification/learn_dialog_intro_manager';
import { TeacherBubble } from './notification/teacher_bubble';
import { TopNotification } from './notification/top_notification';
import { StudyTime } from './study_time';

export interface LearnCardLayerProps {
  /** The card for the user's current node. */
  card: HomeCard;
  notice: HomeNotice | undefined;
  calendarEntrance: CalendarEntrance;
  isFromHomeReq: boolean;
}

const MARGIN = 16;
/** Lets the page settle before a pop-up shows. */
const DIALOG_DELAY_MS = 20;

class LearnCardLayerState extends VTStateMixin(VTLifecycleState<LearnCardLayerProps>) {
  /** True while the user's position is off screen. */
  private _posIndicatorWanted = false;
  private _posIndicatorShown = false;
  private readonly _posIndicatorKey = new GlobalKey();
  private _anchorIntroDue = false;
  /** The update dialog is only allowed the first time. */
  private _mayShowUpdate = true;

  override initState() {
    super.initState();
    this._showDialogIntro();
    const soon = () => queueMicrotask(() => this.setState());
    this.own(learnMapPosVisibleNotifier.listen(() => this._onLearnMapPosVisibleChange()));
    this.own(learnMapTeacherBubbleNotifier.listen(() => this.setState()));
    this.own(homeTabNotifier.listen(() => homeTabNotifier.value === LEARN_TAB && this._showDialogIntro()));
    this.own(learnMapLevelNotifier.listen(soon));
    this.own(learnLessonAni.listen(() => this.widget.notice && this._showDialogIntro()));
    this.own(learnMapFinishAniNotifier.listen(() => this._onHomeAniFinish()));
  }

  override didUpdateWidget(old: LearnCardLayerProps) {
    super.didUpdateWidget(old);
    this._showDialogIntro();
  }

  override onResume(): void {
    // The map below resumes first. A button that it brings back on a return is not explained.
    this._anchorIntroDue = false;
    this._showDialogIntro();
  }

  override afterBuild() {
    super.afterBuild();
    if (!this._anchorIntroDue) return;
    this._anchorIntroDue = false;
    this._showAnchorIntro();
  }

  build() {
    const { notice, isFromHomeReq } = this.widget;
    return (
      <Stack fit="expand">
        <Positioned left={0} right={0} bottom={tabBarHeight(this.context) + MARGIN}>
          {this._bottom()}
        </Positioned>
        {this._isMapShown && Account.instance.isLogin && (
          <Positioned top={this._textbookTop()} right={MARGIN}>
            {this._calendar()}
          </Positioned>
        )}
        <TopNotification notice={notice?.topNotice} isFromHomeReq={isFromHomeReq} />
      </Stack>
    );
  }

  private get _isMapShown(): boolean {
    return learnMapLevelNotifier.value === 0;
  }

  private get _showsPosIndicator(): boolean {
    return this._posIndicatorWanted && this._isMapShown && (Account.instance.isLogin ?? false);
  }

  private _bottom() {
    const { card, isFromHomeReq } = this.widget;
    const isShown = this._showsPosIndicator;
    if (isShown && !this._posIndicatorShown) void TallyoUtil.onEventV3('show', { content: 'anchor_point' });
    this._posIndicatorShown = isShown;
    return (
      <Column mainSize="min">
        {isShown && (
          <Box globalKey={this._posIndicatorKey} padding={{ right: MARGIN, bottom: MARGIN }}>
            <Row main="end">
              <PosIndicator onTap={() => this._goToUser()} />
            </Row>
          </Box>
        )}
        {this._isMapShown && (
          <TeacherBubble imNotice={learnMapTeacherBubbleNotifier.value} isFromHomeReq={isFromHomeReq} />
        )}
        <LearnInfoCard key="card" globalKey={LearnInherited.of(this.context)?.cardKey} card={card} />
      </Column>
    );
  }

  private _goToUser(): void {
    setupTapMapNode(true, undefined, { isFromIndicator: true });
    new LearnNodeNotification(true).dispatch(this.context);
    void TallyoUtil.onEventV3('click', { content: 'anchor_point' });
  }

  private _calendar() {
    return <StudyTime calendarEntrance={this.widget.calendarEntrance} />;
  }

  private _textbookTop(): number {
    return UIUtil.getNotchTopPadding(this.context) + 12;
  }

  private _showDialogIntro(): void {
    this.after(DIALOG_DELAY_MS, () => this._askForDialogs());
  }

  private _askForDialogs(): void {
    const { notice } = this.widget;
    // Called again when the walk ends.
    if (learnLessonAni.value && LearnDialogIntroManager.showPopUpAfterLessonAni(notice)) return;
    const place = { top: this._textbookTop() };
    void LearnDialogIntroManager.instance.show(
      this.context,
      notice,
      <TextBookIntro {...place} left={MARGIN} childW={44} introChild={LearnLevelState.genTextBook()} />,
      <CalendarIntro {...place} right={MARGIN} childW={112} introChild={this._calendar()} />,
      this._mayShowUpdate,
    );
    this._mayShowUpdate = false;
  }

  private _showAnchorIntro(): void {
    if (homeTabNotifier.value !== LEARN_TAB || !this._showsPosIndicator) return;
    const row = this._posIndicatorKey.box;
    if (!row) return;
    const posy = MediaInfo.read(this.context).size.height - row.top;
    LearnDialogIntroManager.instance.showAnchorIntro(this.context, () => this._goToUser(), posy).catch(debugPrint);
  }

  private _onLearnMapPosVisibleChange(): void {
    const isWanted = learnMapPosVisibleNotifier.value;
    if (isWanted === null) return;
    if (isWanted) this._anchorIntroDue = true;
    this.setState(() => (this._posIndicatorWanted = isWanted));
  }

  /** A pending notice takes priority over the rating prompt. */
  private _onHomeAniFinish(): void {
    if (!this.widget.notice) learnMapFinishAniForCommentNotifier.value = learnMapFinishAniNotifier.value;
  }
}

export const LearnCardLayer = view(LearnCardLayerState);
