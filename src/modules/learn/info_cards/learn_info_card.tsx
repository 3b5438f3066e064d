/**
 * The card under the learning map: the actions for the user's current node or the tapped one. So far it only has a
 * title and a button for lessons.
 */
import { TextFont } from '@/constants/fonts';
import { RouterUtil } from '@/infra/router/router_util';
import { askServer } from '@/infra/util/ask_server';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { VTButton } from '@/infra/widget/vt_button';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { LoginService } from '@/modules/login/login_service';
import { type HomeCard, HomeCardType, IMLessonType, ReqOfGetMapNodeCardInfo } from '@/protocol/common';
import { Box, Column, SizedBox, State, sameValue, Text, view } from '@/toolkit';
import {
  currentPosNode,
  learnEnterLessonDetail,
  learnMapCardChangedNotifier,
  learnMapLevelNotifier,
  learnNodeTapNotifier,
} from '../learn_notifier';

export interface LearnInfoCardProps {
  /** The card for the user's current node. */
  card: HomeCard;
}

const titleStyle = new VTTextStyle({ font: TextFont.PingFangSCSemibold, fontSize: 18, color: 0xff1f2229 });
const textStyle = new VTTextStyle({ font: TextFont.PingFangSCRegular, fontSize: 14, color: 0xff656a73 });

/** Card types that hide the map. */
const hiddenMaps: Partial<Record<HomeCardType, number>> = {
  [HomeCardType.HOME_CARD_TYPE_LEVEL_TEST]: 1,
  [HomeCardType.HOME_CARD_TYPE_LEVEL_OVERFLOW]: 2,
};

class LearnInfoCardState extends State<LearnInfoCardProps> {
  private _card!: HomeCard;

  override initState() {
    super.initState();
    this._show(this.widget.card);
    this.own(learnNodeTapNotifier.listen(() => void this._onNodeTap()));
    this.own(learnEnterLessonDetail.listen(() => this._onEnterLesson()));
  }

  override didUpdateWidget(old: LearnInfoCardProps) {
    super.didUpdateWidget(old);
    if (!sameValue(old.card, this.widget.card)) this._show(this.widget.card);
  }

  build() {
    const { title, text, action } = this._contents();
    return (
      <Box
        width={Infinity}
        margin={{ horizontal: 16 }}
        padding={20}
        color={0xffffffff}
        radius={16}
        shadow={{ color: 0x0d1f2229, y: 3, blur: 12 }}
      >
        <Column mainSize="min" cross="stretch">
          <Text style={titleStyle}>{title}</Text>
          <Text style={textStyle}>{text}</Text>
          {action && <SizedBox height={16} />}
          {action}
        </Column>
      </Box>
    );
  }

  private _show(card: HomeCard): void {
    this._card = card;
    learnMapLevelNotifier.value = hiddenMaps[card.cardType] ?? 0;
    this.setState();
    learnMapCardChangedNotifier.value++;
  }

  private async _onNodeTap(): Promise<void> {
    const nodeId = learnNodeTapNotifier.value?.tapNodeId;
    if (!nodeId) return;
    if (nodeId.equals(currentPosNode)) {
      this._show(this.widget.card);
      return;
    }
    const response = await askServer((api) => api.GetMapNodeCardInfo(ReqOfGetMapNodeCardInfo.from({ nodeId })));
    // The view was unmounted, or another node was tapped during the request.
    if (!this.mounted || !nodeId.equals(learnNodeTapNotifier.value?.tapNodeId)) return;
    if (response?.errNo === 0) {
      // Keep the current card if the response has none.
      if (response.has('card')) this._show(response.card);
    } else if (response) ToastUtil.showShortToast('请求失败，请稍后再试');
  }

  /** Opens the selected node's lesson; its card may still be loading. */
  private _onEnterLesson(): void {
    const tapped = learnNodeTapNotifier.value?.tapNodeId;
    const isShown = tapped?.has('lessonId')
      ? String(tapped.lessonId) === this._card.lessonCard.lessonId.id
      : sameValue(this._card, this.widget.card);
    if (isShown) this._openLesson();
  }

  private _openLesson(): void {
    const { cardType, lessonCard } = this._card;
    if (cardType !== HomeCardType.HOME_CARD_TYPE_LESSON || lessonCard.isLocked) return;
    const { id, type } = lessonCard.lessonId;
    const params = { lesson_id: id, lesson_type: IMLessonType[type], log_enter_from: 'home_card' };
    void RouterUtil().navigator(this.context, '//lesson_detail', { params });
  }

  private _contents() {
    const card = this._card;
    switch (card.cardType) {
      case HomeCardType.HOME_CARD_TYPE_LESSON: {
        const { title, description, isLocked } = card.lessonCard;
        const action = <VTButton.green text="开始学习" enable={!isLocked} onTap={() => this._openLesson()} />;
        return { title, text: description, action };
      }
      case HomeCardType.HOME_CARD_TYPE_LEVEL_TEST:
        return { title: card.levelTestCard.title, text: card.levelTestCard.description };
      case HomeCardType.HOME_CARD_TYPE_MILESTONE_TEST:
        return { title: card.milestoneTestCard.title, text: card.milestoneTestCard.description };
      case HomeCardType.HOME_CARD_TYPE_LESSON_END:
        return { title: card.allLessonEndCard.title, text: card.allLessonEndCard.tips };
      case HomeCardType.HOME_CARD_TYPE_LEVEL_OVERFLOW:
        return { title: card.levelOverflowCard.title, text: card.levelOverflowCard.description };
      default: {
        const logIn = () => void LoginService.requestLogin(this.context, 'home_card');
        const action = <VTButton.green text="登录" onTap={logIn} />;
        return { title: '晴砚英语启航版', text: '登录开启英语学习之旅', action };
      }
    }
  }
}

export const LearnInfoCard = view(LearnInfoCardState);
