/**
 * The card under the learning map: what the user can do at their own place or at the tapped node. So far it has a title
 * and a button for lessons.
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
  /** For the user's own place. */
  card: HomeCard;
}

const titleStyle = new VTTextStyle({ font: TextFont.PingFangSCSemibold, fontSize: 18, color: 0xff1f2229 });
const textStyle = new VTTextStyle({ font: TextFont.PingFangSCRegular, fontSize: 14, color: 0xff656a73 });

/** Cards that leave no room for the map. */
const hiddenMaps: Partial<Record<HomeCardType, number>> = {
  [HomeCardType.HOME_CARD_TYPE_LEVEL_TEST]: 1,
  [HomeCardType.HOME_CARD_TYPE_LEVEL_OVERFLOW]: 2,
};

class LearnInfoCardState extends State<LearnInfoCardProps> {
  private _card!: HomeCard;

  override initState() {
    super.initState();
    this.show(this.widget.card);
    this.own(learnNodeTapNotifier.listen(() => void this.onNodeTap()));
    this.own(learnEnterLessonDetail.listen(() => this.onEnterLesson()));
  }

  override didUpdateWidget(old: LearnInfoCardProps) {
    super.didUpdateWidget(old);
    if (!sameValue(old.card, this.widget.card)) this.show(this.widget.card);
  }

  build() {
    const { title, text, action } = this.contents();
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

  private show(card: HomeCard): void {
    this._card = card;
    learnMapLevelNotifier.value = hiddenMaps[card.cardType] ?? 0;
    this.setState();
    learnMapCardChangedNotifier.value++;
  }

  private async onNodeTap(): Promise<void> {
    const nodeId = learnNodeTapNotifier.value?.tapNodeId;
    if (!nodeId) return;
    if (nodeId.equals(currentPosNode)) {
      this.show(this.widget.card);
      return;
    }
    const response = await askServer((api) => api.GetMapNodeCardInfo(ReqOfGetMapNodeCardInfo.from({ nodeId })));
    // Meanwhile another node was tapped, or the map is gone.
    if (!this.mounted || !nodeId.equals(learnNodeTapNotifier.value?.tapNodeId)) return;
    if (response?.errNo === 0) {
      // Without a card in the answer the shown one stays.
      if (response.has('card')) this.show(response.card);
    } else if (response) ToastUtil.showShortToast('请求失败，请稍后再试');
  }

  /** The map asks for the lesson of the selected node, of which the card may still be on its way. */
  private onEnterLesson(): void {
    const tapped = learnNodeTapNotifier.value?.tapNodeId;
    const isShown = tapped?.has('lessonId')
      ? String(tapped.lessonId) === this._card.lessonCard.lessonId.id
      : sameValue(this._card, this.widget.card);
    if (isShown) this.openLesson();
  }

  private openLesson(): void {
    const { cardType, lessonCard } = this._card;
    if (cardType !== HomeCardType.HOME_CARD_TYPE_LESSON || lessonCard.isLocked) return;
    const { id, type } = lessonCard.lessonId;
    const params = { lesson_id: id, lesson_type: IMLessonType[type], log_enter_from: 'home_card' };
    void RouterUtil().navigator(this.context, '//lesson_detail', { params });
  }

  private contents() {
    const card = this._card;
    switch (card.cardType) {
      case HomeCardType.HOME_CARD_TYPE_LESSON: {
        const { title, description, isLocked } = card.lessonCard;
        const action = <VTButton.green text="开始学习" enable={!isLocked} onTap={() => this.openLesson()} />;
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
