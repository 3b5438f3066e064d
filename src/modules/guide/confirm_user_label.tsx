import type { ReactNode } from 'react';
import { riseCurve } from '@/constants/movements';
import { VTScaffold, VTStatusBarModeState } from '@/infra/base';
import { RouterUtil } from '@/infra/router/router_util';
import { UIUtil } from '@/infra/util/ui_util';
import { fetchUserLabel } from '@/infra/util/user_label';
import { finishLanding } from '@/modules/launch/new_user';
import { LoginService } from '@/modules/login/login_service';
import { Account, Learner } from '@/packages/account';
import { debugPrint, device, withTimeLimit } from '@/platform';
import { NewUserProgress, type RespOfGetNewUserLabel } from '@/protocol/common';
import {
  BackScope,
  Box,
  Column,
  GlobalKey,
  MediaInfo,
  PageRouteBuilder,
  ScrollController,
  ScrollView,
  Stack,
  view,
} from '@/toolkit';
import { ItemStatus, type StepAfterLogin, stepAfterLogin, TaskType } from './chat_steps';
import { logEnterPage } from './guide_events';
import { openCamp, putOffOnboarding } from './open_camp';
import { SkipTest } from './skip_test';
import { AnimCell } from './widgets/anim_cell';
import { GuideChat, StudentChat } from './widgets/chat_bubbles';
import { OPTION_COUNT } from './widgets/chooser';
import { HeadTitle } from './widgets/head_title';
import { LEVEL_CHOOSER_HEIGHT, LevelChoose, type LevelChooseState } from './widgets/level_choose';
import { RateTest } from './widgets/rate_test';
import { getVocationHeight, VocationChoose, type VocationChooseState } from './widgets/vocation_choose';
import { HeroHeadTitle } from './widgets/welcome_hero';

/** Lets the hero from the welcome video land first. */
const GREETING_DELAY_MS = 360;
const REOPEN_DELAY_MS = 1200;
const OPENING_LOCK_MS = 200;
const SKIP_DELAY_MS = 500;
/** After this time without the server's label, the chat goes on as for a new learner. */
const LABEL_LIMIT_MS = 3000;

type QuestionStep = TaskType.chatVocation | TaskType.chatLevel;

export interface ConfirmLabelProps {
  /** The options and the answers so far. The page writes new answers into it. */
  result: RespOfGetNewUserLabel;
  /** The step to start at. */
  type?: TaskType;
}

/**
 * The chat in which a teacher asks new users for their vocation and level and then offers the placement test. It shows
 * every turn up to the current step; the newest turn's completion or a card's report moves it on. Editing an answer
 * goes back to that question.
 */
class ConfirmLabelState extends VTStatusBarModeState<ConfirmLabelProps> {
  private readonly _vocationKey = new GlobalKey<VocationChooseState>();
  private readonly _levelKey = new GlobalKey<LevelChooseState>();
  private readonly _scrollController = this.own(new ScrollController());
  private _step = TaskType.chatFirst;
  /** Space after the last turn, so that it can scroll clear of an open card. */
  private _placeHolderHeight = 0;
  /** Set while a chooser is about to open. Further requests are ignored, and the next step cancels it. */
  private _cancelOpening?: () => void;
  /** The page was opened at the level question, whose card then waits a little longer. */
  private _isLevelEntry = false;
  /** The user whose answers `result` holds. */
  private _labelUser = Account.instance.userID;
  /** The question whose pick waits for the account's answers. It needn't be asked again. */
  private _pending?: StepAfterLogin;

  override initState() {
    super.initState();
    this._step = this.widget.type ?? TaskType.chatFirst;
    this._isLevelEntry = this._step === TaskType.chatLevel;
    this.own(Account.instance.addObserver({ observer: this, callback: () => void this._followLearner() }));
    logEnterPage('new_guide');
  }

  private _goTo(step: TaskType): void {
    this._cancelOpening?.();
    this._cancelOpening = undefined;
    this.setState(() => {
      this._step = step;
      if (step === TaskType.chatVocation) this._placeHolderHeight = getVocationHeight();
      if (step === TaskType.toTest) this._placeHolderHeight = MediaInfo.read(this.context).padding.bottom + 23;
    });
  }

  /** @param reopen closes both cards first and waits for the chat to drop back to the question */
  private _openChooser(question: QuestionStep, { reopen = false } = {}): void {
    this._isLevelEntry = false;
    if (this._cancelOpening) return;
    const isLevel = question === TaskType.chatLevel;
    const { roles, levels } = this.widget.result;
    if ((isLevel ? levels : roles).length < OPTION_COUNT) return void putOffOnboarding(this.context);
    this._goTo(question);
    if (isLevel) this._placeHolderHeight = LEVEL_CHOOSER_HEIGHT;
    const open = () => {
      this._cancelOpening = this.after(OPENING_LOCK_MS, () => (this._cancelOpening = undefined));
      (isLevel ? this._levelKey : this._vocationKey).currentState?.open();
    };
    if (reopen) {
      this._dismissChoosers();
      this._cancelOpening = this.after(REOPEN_DELAY_MS, open);
    } else {
      open();
    }
  }

  private _dismissChoosers(): void {
    this._vocationKey.currentState?.dismiss();
    this._levelKey.currentState?.dismiss();
  }

  /** Waits for the pending rebuild, which may change the chat's height. */
  private _scrollToEnd(): void {
    this.after(0, () => {
      const animation = { duration: device.isIOS ? 700 : 540, curve: riseCurve };
      void this._scrollController.animateTo(this._scrollController.maxExtent, animation);
    });
  }

  private async _onVocationReport(status: ItemStatus): Promise<void> {
    switch (status) {
      case ItemStatus.start:
        return this._scrollToEnd();
      case ItemStatus.onLogin:
        await LoginService.requestLogin(this.context, 'new_guide_card');
        return this.setState(); // Removes the login row.
      case ItemStatus.end: {
        const label = await withTimeLimit(fetchUserLabel(), LABEL_LIMIT_MS).catch(() => undefined);
        if (label?.progress === NewUserProgress.ProgressFinish) return this._toHome();
        const hasLevel = label?.progress === NewUserProgress.ProgressLevelTest;
        if (this._step === TaskType.chatVocation) this._goTo(hasLevel ? TaskType.chatTest : TaskType.editVocation);
      }
    }
  }

  /** After a login, nothing is stored before the account's own answers are known: a pick could overwrite them. */
  private async _mayStore(): Promise<boolean> {
    const learner = new Learner();
    this._pending = this._step === TaskType.chatLevel ? 'level' : 'vocation';
    await this._followLearner().finally(() => (this._pending = undefined));
    return learner.isCurrent && learner.userID === this._labelUser;
  }

  /** A beginner skips the placement test. */
  private _onLevelPicked(index: number): void {
    const { result } = this.widget;
    result.initLevel = result.levels[index]!;
    if (index > 0) this._goTo(TaskType.editLevel);
    else this.after(SKIP_DELAY_MS, () => this._skipTest());
  }

  private _skipTest(): void {
    const page = <SkipTest campUrl={this.widget.result.campUrl} noLevel />;
    void this.context.route?.replaceWith(new PageRouteBuilder(() => page, { duration: 0 }));
  }

  /** If the user has changed since the label was loaded, loads the new user's and opens the step that it leads to. */
  private async _followLearner(): Promise<void> {
    const account = Account.instance;
    if (account.userID === this._labelUser) return;
    if (!account.userInfo) await account.fetchUserProfileAndInfo().catch(debugPrint);
    const label = await fetchUserLabel();
    if (!label || !this.mounted || account.userID === this._labelUser) return;
    this._labelUser = account.userID;
    const { result } = this.widget;
    result.userRole = label.userRole;
    if (label.has('initLevel')) result.initLevel = label.initLevel;
    const step = stepAfterLogin(result, label.progress, account.userInfo?.aimLevel ?? '');
    if (step === this._pending) return;
    switch (step) {
      case 'vocation':
        return this._openChooser(TaskType.chatVocation, { reopen: true });
      case 'level':
        return this._openChooser(TaskType.chatLevel, { reopen: true });
      case 'test':
        this._dismissChoosers();
        return this._goTo(Math.max(this._step, TaskType.chatTest));
      case 'camp':
        this._dismissChoosers();
        return openCamp(this.context, result.campUrl);
      case 'home':
        this._dismissChoosers();
        return this._toHome();
      case 'stay':
        return this.setState();
    }
  }

  private async _toHome(): Promise<void> {
    await finishLanding();
    await RouterUtil().goHome(this.context, { log_enter_from: 'new_guide' });
  }

  build() {
    const { result } = this.widget;
    const top = UIUtil.getNotchTopPadding(this.context);
    const bottom = UIUtil.getNotchBottomPadding(this.context) + 16;
    const body = (
      <Stack fit="expand" clip>
        <Box color={0xff161c3b} padding={{ top, bottom }}>
          <ScrollView
            controller={this._scrollController}
            clamping
            padding={{ horizontal: 16, top: 36, bottom: this._placeHolderHeight }}
          >
            {this._buildTurns()}
          </ScrollView>
        </Box>
        <VocationChoose
          globalKey={this._vocationKey}
          respOfGetNewUserLabel={result}
          mayStore={() => this._mayStore()}
          confirmCallback={(index) => (result.userRole = result.roles[index]!)}
          itemCallback={(status) => void this._onVocationReport(status)}
        />
        <LevelChoose
          globalKey={this._levelKey}
          respOfGetNewUserLabel={result}
          mayStore={() => this._mayStore()}
          confirmCallback={(index) => this._onLevelPicked(index)}
          itemCallback={(status) => status === ItemStatus.start && this._scrollToEnd()}
        />
      </Stack>
    );
    return (
      <BackScope onBack={() => false}>
        <VTScaffold body={body} resizeToAvoidBottomInset={false} />
      </BackScope>
    );
  }

  private _buildTurns(): ReactNode {
    const { result } = this.widget;
    const step = this._step;
    const asksLevel = step < TaskType.chatTest || result.has('initLevel');
    const edit = (question: QuestionStep) => () => this._openChooser(question, { reopen: true });
    const turn = (own: TaskType, onDone: () => void, content: ReactNode) =>
      step >= own && (
        <AnimCell
          needAnim={step === own && !this._cancelOpening}
          delayTime={own === TaskType.chatFirst ? GREETING_DELAY_MS : 0}
          completedCallBack={() => this._step === own && onDone()}
        >
          {content}
        </AnimCell>
      );
    return (
      <Column mainSize="min" cross="stretch">
        <HeroHeadTitle />
        {turn(
          TaskType.chatFirst,
          () => this._goTo(TaskType.chatVocation),
          <GuideChat content="Hi，欢迎加入「晴砚英语启航版」，我是来自美国的 Marlo 博士，接下来我将作为你的老师，陪伴你轻松学英语" />,
        )}
        {turn(
          TaskType.chatVocation,
          () => this._openChooser(TaskType.chatVocation),
          <GuideChat
            content="为了给你制定专属学习方案，老师需要先了解你现在的情况，请先简单介绍一下自己吧"
            bottomMargin={24}
          />,
        )}
        {turn(
          TaskType.editVocation,
          () => this._goTo(TaskType.chatLevel),
          <>
            <HeadTitle isGuider={false} />
            <StudentChat
              content="我现在是一名 "
              contentVarible={result.userRole.title}
              onEdit={edit(TaskType.chatVocation)}
            />
          </>,
        )}
        {asksLevel &&
          turn(
            TaskType.chatLevel,
            () => this._openChooser(TaskType.chatLevel, { reopen: this._isLevelEntry }),
            <>
              <HeadTitle isGuider />
              <GuideChat content="那你的英语水平是？" bottomMargin={68} />
            </>,
          )}
        {asksLevel &&
          turn(
            TaskType.editLevel,
            () => this._goTo(TaskType.chatTest),
            <>
              <HeadTitle isGuider={false} />
              <StudentChat
                content="我的英语水平是 "
                contentVarible={result.initLevel.title}
                onEdit={edit(TaskType.chatLevel)}
              />
            </>,
          )}
        {turn(
          TaskType.chatTest,
          () => this._goTo(TaskType.toTest),
          <>
            <HeadTitle isGuider />
            <GuideChat content="为了给你量身定制学习计划，先来做一个简短的英语水平测试吧!测试由美国常春藤名校教研团队专业打造，准确率高达98%" />
          </>,
        )}
        {step === TaskType.toTest && <RateTest onAppear={() => this._scrollToEnd()} />}
      </Column>
    );
  }
}

export const ConfirmLabel = view(ConfirmLabelState);
