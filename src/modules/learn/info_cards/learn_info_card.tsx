/**
 * The card under the learning map. It shows the main card, which belongs to the user's position, or fetches the card of
 * the node that was tapped. A second tap on a node enters the lesson of the card that is shown for it.
 */
import type { ReactNode } from 'react';
import { askServer } from '@/infra/util/ask_server';
import { LoadingBar } from '@/infra/widget/loading/loading_bar';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { type HomeCard, HomeMapNodeType, LessonMapNodeId, ReqOfGetMapNodeCardInfo } from '@/protocol/common';
import {
  AnimatedSwitcher,
  type Animation,
  Curves,
  FadeTransition,
  IgnorePointer,
  PositionedFill,
  Stack,
  State,
  view,
} from '@/toolkit';
import { LearnNodeNotification } from '../learn_notification';
import {
  currentPosNode,
  learnEnterLessonDetail,
  learnMapCardChangedNotifier,
  learnNodeTapNotifier,
  learnRefreshCard,
} from '../learn_notifier';
import { studyLesson } from './card_actions';
import { LearnInfo, type LearnInfoLesson } from './card_info';
import { logCardShow } from './card_log';
import { LearnInfoView } from './learn_info_view';

export interface LearnInfoCardProps {
  /** The main card. */
  card: HomeCard;
}

const CROSS_FADE_MS = 420;
const LOADING_DELAY_MS = 500;

class LearnInfoCardState extends State<LearnInfoCardProps> {
  private _card!: HomeCard;
  private _info?: LearnInfo;
  /** Changes with the card, to start a cross-fade. */
  private _viewKey = 0;
  /** The node whose card should be shown. Responses for any other node are dropped. */
  private _wantedNodeId?: LessonMapNodeId;
  /** The node of the latest request, while that is running. */
  private _requestNodeId?: LessonMapNodeId;
  private _needRefreshCard = false;

  override initState() {
    learnNodeTapNotifier.value = null;
    this._adopt(this.widget.card);
    this.own(learnNodeTapNotifier.listen(() => this._onNodeTap()));
    this.own(learnEnterLessonDetail.listen(() => this._onEnterLessonDetail()));
    this.own(learnRefreshCard.listen(() => (this._needRefreshCard = true)));
  }

  override didUpdateWidget(old: LearnInfoCardProps) {
    if (!old.card.equals(this.widget.card)) {
      // A node that was tapped during the refresh stays selected, as its card is still to come.
      if (!this._isLoading) learnNodeTapNotifier.value = null;
      this._show(this.widget.card);
    }
    if (this._needRefreshCard) this._refreshCard();
    this._needRefreshCard = false;
  }

  build() {
    return (
      <Stack>
        <AnimatedSwitcher
          duration={CROSS_FADE_MS}
          curve={Curves.easeInOutSine}
          alignment="bottomCenter"
          transition={crossFade}
        >
          <LearnInfoView key={this._viewKey} learnInfo={this._info} context={this.context} />
        </AnimatedSwitcher>
        <PositionedFill>
          {this._isLoading && <LoadingBar initialShow delay={LOADING_DELAY_MS} isDarkTheme hasBackground />}
        </PositionedFill>
      </Stack>
    );
  }

  private get _isMainCard(): boolean {
    return this._card.equals(this.widget.card);
  }

  private get _lesson(): LearnInfoLesson | undefined {
    return this._info?.type === 'lesson' ? this._info.data : undefined;
  }

  private get _isLoading(): boolean {
    const nodeId = this._requestNodeId;
    return !!nodeId?.equals(this._wantedNodeId) && !this._shows(nodeId);
  }

  /** While a tapped node's card is loading, the one on screen belongs to another node. */
  private _shows(nodeId: LessonMapNodeId): boolean {
    if (nodeId.equals(currentPosNode)) return this._isMainCard;
    return String(nodeId.lessonId) === this._lesson?.card.lessonId.id;
  }

  private _onNodeTap(): void {
    const nodeId = learnNodeTapNotifier.value?.tapNodeId;
    if (!nodeId) this._wantedNodeId = undefined;
    else if (nodeId.equals(currentPosNode)) this._showMainCard();
    else void this._loadCard(nodeId);
  }

  private _onEnterLessonDetail(): void {
    const lesson = this._lesson;
    if (!lesson?.enable || lesson.card.isPrepareLesson) return;
    if (this._shows(learnNodeTapNotifier.value?.tapNodeId ?? currentPosNode)) studyLesson(this.context, lesson);
  }

  /** Fetches a tapped lesson's card again, as its progress may have changed. */
  private _refreshCard(): void {
    const id = this._lesson?.card.lessonId.id ?? '';
    if (this._isMainCard || !/^\d+$/.test(id)) return;
    // A card that is still loading is fresh, and is wanted more than this one.
    if (this._wantedNodeId?.equals(this._requestNodeId)) return;
    const nodeType = HomeMapNodeType.HOME_MAP_NODE_TYPE_LESSON;
    void this._loadCard(LessonMapNodeId.from({ nodeType, lessonId: BigInt(id) }));
  }

  private async _loadCard(nodeId: LessonMapNodeId): Promise<void> {
    this.setState(() => (this._wantedNodeId = nodeId));
    if (nodeId.equals(this._requestNodeId)) return;
    this.setState(() => (this._requestNodeId = nodeId));
    const response = await askServer((api) => api.GetMapNodeCardInfo(ReqOfGetMapNodeCardInfo.from({ nodeId })));
    if (this._requestNodeId === nodeId) this.setState(() => (this._requestNodeId = undefined));
    if (!response || !this.mounted || !nodeId.equals(this._wantedNodeId)) return;
    if (response.errNo !== 0) ToastUtil.showShortToast('请求失败，请稍后再试');
    else if (!response.card.equals(this._card)) this._show(response.card);
  }

  private _showMainCard(): void {
    this.setState(() => (this._wantedNodeId = undefined));
    this._show(this.widget.card);
  }

  private _show(card: HomeCard): void {
    if (!card.equals(this._card)) this.setState(() => this._adopt(card));
    learnMapCardChangedNotifier.value++;
    if (this._lesson?.isAIReview) {
      new LearnNodeNotification(!learnNodeTapNotifier.value?.isFromMap).dispatch(this.context);
    }
  }

  private _adopt(card: HomeCard): void {
    this._card = card;
    this._info = LearnInfo.card(card);
    this._viewKey++;
    if (this._info) logCardShow(this._info);
  }
}

export const LearnInfoCard = view(LearnInfoCardState);

function crossFade(card: ReactNode, animation: Animation<number>, leaves: boolean): ReactNode {
  return (
    <IgnorePointer ignoring={leaves}>
      <FadeTransition by={animation}>{card}</FadeTransition>
    </IgnorePointer>
  );
}
