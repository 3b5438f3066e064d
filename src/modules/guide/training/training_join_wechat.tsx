/*
 * Plays a short chat that ends in a card with two steps, copying the teacher's WeChat id and then
 * the group code, and keeps track of which are done. `request` fetches both values before the chat
 * is built. After that, finished animations move `_turn` forward, and taps on the card go through
 * `_copy`, which fills `_finished`. That set decides which steps look done, whether the second one
 * is locked and whether onboarding can be completed.
 */
import type { ReactNode } from 'react';
import { riseCurve } from '@/constants/movements';
import { VTNetPageMixin, VTStatusBarModeState } from '@/infra/base';
import { CommonPlugin } from '@/infra/plugin/common_plugin';
import { leavePage } from '@/infra/router/leave_page';
import { RouterUtil } from '@/infra/router/router_util';
import { askServer } from '@/infra/util/ask_server';
import { UIUtil } from '@/infra/util/ui_util';
import { confirm } from '@/infra/widget/dialog/confirm';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { VTButton } from '@/infra/widget/vt_button';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { finishLanding } from '@/modules/launch/new_user';
import { Account } from '@/packages/account';
import { clipboard, debugPrint } from '@/platform';
import { GroupMentorType, ReqOfGetUserGroupGuide, RespOfGetUserGroupGuide } from '@/protocol/common';
import { Box, Column, Opacity, Picture, Positioned, ScrollController, ScrollView, Stack, view } from '@/toolkit';
import { logClick, logEnterPage, logShow } from '../guide_events';
import { CHAT_BACKDROP } from '../guide_look';
import { putOffOnboarding } from '../open_camp';
import { AnimCell } from '../widgets/anim_cell';
import { GuideChat } from '../widgets/chat_bubbles';
import { HeadTitle } from '../widgets/head_title';
import { JoinChat, WeChatAward } from './group_cards';

/**
 * The pause between the choice in the dialog and the switch to WeChat.
 */
const WECHAT_DELAY_MS = 500;
/** The chat scrolls below the back arrow's row, not through it. */
const BACK_ROW_HEIGHT = 44;
/**
 * Used for both refusals: copying the code too early, and starting to learn before the code step
 * is finished.
 */
const ADD_TEACHER_FIRST = '请先添加老师微信哦';

/** The turns of the chat, in order. */
enum TaskType {
  /**
   * The order counts, as `_turn` is incremented and compared with `>=`. Members see the join card
   * already at the second value.
   */
  chatTeacher,
  chatAward,
  chatJoinWeChat,
}

/**
 * `field` names the property of the server's response that this step shows and copies. `as const`
 * keeps it a literal type, so that `_guide[step.field]` type-checks.
 */
const addTeacher = {
  title: '添加班主任微信',
  label: '微信号',
  field: 'weChatId',
  hint: '到微信添加朋友页面粘贴微信号并搜索',
  copyEvent: 'copy_wechat',
  dialogEvent: 'camp_wechat',
} as const;
const sendCode = {
  title: '发送入群码给班主任',
  label: '入群码',
  field: 'verificationCode',
  hint: '在添加好友时粘贴并发送',
  copyEvent: 'copy_code',
  dialogEvent: 'code_wechat',
} as const;
/**
 * The two constants are compared by identity, in `_isLocked` and as members of `_finished`, so
 * pass them on as they are and never as copies.
 */
type JoinStep = typeof addTeacher | typeof sendCode;

export interface JoinWeChatProps {
  /** The last page of onboarding: it has no way back, and its steps must be taken in order. */
  newLanding: boolean;
  /** The group of year members instead of the camp's. */
  memberGroup: boolean;
}

/** Leads into the study group on WeChat in two steps: copy the head teacher's id, then the code to send them. */
class JoinWeChatState extends VTNetPageMixin(VTStatusBarModeState<JoinWeChatProps>) {
  override statusBarDarkMode = false;
  private readonly _scrollController = this.own(new ScrollController());
  /**
   * Held only by this state object: a newly created page starts with no step finished.
   */
  private readonly _finished = new Set<JoinStep>();
  private _turn = TaskType.chatTeacher;
  private _guide = RespOfGetUserGroupGuide.empty;

  override initState() {
    super.initState();
    const { newLanding, memberGroup } = this.widget;
    // Only onboarding intercepts back, as elsewhere the arrow leaves the page.
    this.interceptBack = newLanding;
    void this.loadData();
    if (newLanding) Account.instance.fetchUserInfo().catch(debugPrint);
    if (!memberGroup) logEnterPage('camp_wechat');
  }

  override async onBackPressed() {
    return false;
  }

  /** In onboarding this is the only page. */
  override get backCallBack() {
    return this.widget.newLanding ? () => putOffOnboarding(this.context) : undefined;
  }

  override async request() {
    const mentorType = this.widget.memberGroup
      ? GroupMentorType.MENTOR_TYPE_YEAR_VIP
      : GroupMentorType.MENTOR_TYPE_CAMP;
    const response = await askServer((api) => api.GetUserGroupGuideV2(ReqOfGetUserGroupGuide.from({ mentorType })));
    // The response is stored before the normal state is set, because the card reads its values
    // from `_guide`. After a server error neither happens, and `_guide` stays empty.
    return () => {
      if (this.serverErrorInterceptor(response)) return;
      this._guide = response;
      this.setStatusBarDarkMode(true);
      this.setNormalState();
    };
  }

  /**
   * Only the code step in onboarding can be locked, until the teacher step is finished. Elsewhere
   * the steps may be taken in either order.
   */
  private _isLocked(step: JoinStep): boolean {
    return step === sendCode && this.widget.newLanding && !this._finished.has(addTeacher);
  }

  private async _copy(step: JoinStep): Promise<void> {
    if (this._isLocked(step)) return void ToastUtil.showShortToast(ADD_TEACHER_FIRST);
    // Not awaited: a failure to write is only logged, and the dialog appears regardless.
    clipboard.setText(this._guide[step.field]).catch(debugPrint);
    logClick('button', step.copyEvent, 'camp_wechat');
    // A finished step still copies its value again, for a learner who has lost it, but doesn't
    // repeat the dialog.
    if (this._finished.has(step)) return void ToastUtil.showShortToast('已复制');

    logShow('popup', step.dialogEvent, step.dialogEvent);
    const question = { title: '复制成功！', content: step.hint, negative: '取消', positive: '打开微信' };
    const opensWeChat = await confirm(this.context, question);
    // `undefined` means that neither button was chosen. The step stays unfinished, so the next
    // copy shows the dialog again.
    if (opensWeChat === undefined) return;
    logClick('popup', opensWeChat ? 'open_wechat' : 'cancel', step.dialogEvent);
    if (opensWeChat) {
      await new Promise<void>((resolve) => this.after(WECHAT_DELAY_MS, resolve));
      if (!(await CommonPlugin.openWeChat())) ToastUtil.showShortToast('没有安装微信客户端');
    }
    // Reached for "cancel" as well, and if WeChat couldn't be opened: the value has been handed
    // over for copying, and the learner can go on by hand. In onboarding, finishing the first step
    // here unlocks the second.
    this.setState(() => this._finished.add(step));
  }

  private async _toHome(): Promise<void> {
    // The button is only dimmed until then, not disabled, so the check has to be here.
    if (!this._finished.has(sendCode)) return void ToastUtil.showShortToast(ADD_TEACHER_FIRST);
    // A failure is logged and doesn't keep the learner from going home.
    await finishLanding().catch(debugPrint);
    await RouterUtil().goHome(this.context, { log_enter_from: 'camp_wechat', force: true });
  }

  buildDataWidget(): ReactNode {
    const { newLanding } = this.widget;
    const top = UIUtil.getNotchTopPadding(this.context);
    const bottom = UIUtil.getNotchBottomPadding(this.context);
    const padding = newLanding ? { top: 36, bottom: 5 } : { top: 16, bottom: bottom + 30 };
    // The frame lies outside the scroll view, so the chat can't pass under the fixed controls. In
    // onboarding it keeps 98 free at the bottom for the button, which starts at 30. Otherwise it
    // keeps the back row, where the arrow of 24 has 10 above and below it.
    const frame = newLanding ? { top, bottom: bottom + 98 } : { top: top + BACK_ROW_HEIGHT };
    return (
      <Stack fit="expand">
        <Box color={CHAT_BACKDROP} padding={frame}>
          <ScrollView controller={this._scrollController} clamping padding={{ horizontal: 20, ...padding }}>
            {this._buildTurns()}
          </ScrollView>
        </Box>
        {newLanding ? (
          <Positioned left={20} right={20} bottom={bottom + 30}>
            <Opacity opacity={this._finished.has(sendCode) ? 1 : 0.3}>
              <VTButton.green text="开始学习" onTap={() => void this._toHome()} />
            </Opacity>
          </Positioned>
        ) : (
          <Positioned left={14} top={top + 10}>
            <VTGestureDetector semanticsLabel="返回" onTap={() => leavePage(this.context)}>
              <Picture src="assets/images/back_arr_wechat.png" width={24} height={24} />
            </VTGestureDetector>
          </Positioned>
        )}
      </Stack>
    );
  }

  private _buildTurns(): ReactNode {
    // Members get no benefits card: their chat ends with the second turn.
    const isMember = this.widget.memberGroup && !this.widget.newLanding;
    const greeting = isMember
      ? '添加年课程专属学习群，班主任一对一点评指导，365天陪伴你的学习成长！'
      : '添加老师微信，1v1制定专属学习计划，随时解答你的学习问题';
    // Completing the greeting takes the turn from 0 to 1, and the benefits card takes it from 1 to
    // 2. For members it stops at 1.
    const next = () => this.setState(() => this._turn++);
    // `maxExtent` is read when the animation has completed, so it includes the card that was just
    // added.
    const scrollToEnd = () =>
      void this._scrollController.animateTo(this._scrollController.maxExtent, { duration: 540, curve: riseCurve });
    // Rebuilt with each build, so finishing a step updates both entries at once: in onboarding the
    // first becomes finished and the second active.
    const actions = [addTeacher, sendCode].map((step) => ({
      title: step.title,
      subTitle: `${step.label}:${this._guide[step.field]}`,
      isActive: !this._isLocked(step),
      isFinished: this._finished.has(step),
      // `_copy` is started without waiting, so its errors must be caught here.
      onCopy: () => void this._copy(step).catch(debugPrint),
    }));
    // The card's turn is tested with `===`, which works because its own callback scrolls instead
    // of calling `next`: nothing moves the turn past it. `needAnim` holds only for the newest
    // cell, and members get the card without an animation.
    return (
      <Column mainSize="min" cross="stretch">
        <AnimCell needAnim={this._turn === TaskType.chatTeacher} completedCallBack={next}>
          <HeadTitle isGuider />
          <GuideChat content={greeting} />
        </AnimCell>
        {!isMember && this._turn >= TaskType.chatAward && (
          <AnimCell needAnim={this._turn === TaskType.chatAward} completedCallBack={next}>
            <WeChatAward />
          </AnimCell>
        )}
        {this._turn === (isMember ? TaskType.chatAward : TaskType.chatJoinWeChat) && (
          <AnimCell needAnim={!isMember} completedCallBack={scrollToEnd}>
            <JoinChat joinAction={actions} />
          </AnimCell>
        )}
      </Column>
    );
  }
}

export const JoinWeChat = view(JoinWeChatState);
