/** The page on which the learner chooses a target level, sees how long it takes, and stores the plan. */
import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { NO_NETWORK_TIP, POOR_NETWORK_TIP } from '@/constants/tips';
import { VTAppBar, VTLifecycleState, VTNetPageMixin } from '@/infra/base';
import { RouterUtil } from '@/infra/router/router_util';
import { askServer } from '@/infra/util/ask_server';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { hasNetwork } from '@/infra/util/net_util';
import { sendWork } from '@/infra/util/send_work';
import { waitingTap } from '@/infra/util/timing/waiting_tap';
import { UIUtil } from '@/infra/util/ui_util';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { VTButton } from '@/infra/widget/vt_button';
import { debugPrint } from '@/platform';
import { ReqOfGetLevelInfo, ReqOfSetLearnPlan, RespOfGetLevelInfo } from '@/protocol/common';
import {
  Column,
  Expanded,
  Padding,
  PageRoute,
  Positioned,
  ScrollView,
  SizedBox,
  Stack,
  ValueNotifier,
  view,
} from '@/toolkit';
import { aimDaysOf, type CoursePosition, calculateLesson, estimateDuration } from './plan_estimate';
import { PlanGuidance } from './plan_guide/plan_guidance';
import { ESTIMATE_CARD_HEIGHT, EstimateCard } from './widgets/estimate_card';
import { LearnPlanLevelSelector } from './widgets/learn_plan_level_selector';
import { LearnPlanTitle, PLAN_MARGIN } from './widgets/learn_plan_title';
import { gradeName, type LevelSelectorItemModel } from './widgets/level_selector_model';
import { OwnLayer } from './widgets/own_layer';
import { PlanBackdrop } from './widgets/plan_backdrop';

export interface MakeLearnPlanProps {
  /** Returns to the home page after saving, instead of showing the plan's guidance. */
  toHome: boolean;
  /**
   * Reported as `enter_from` with the `enter_page` event; unlike `scene` it isn't part of the
   * request.
   */
  enterFrom: string;
  /** Passed to the server. */
  scene: string;
}

/**
 * Holds the server's level info and the target under the handle. The selector writes `_chosen`,
 * while the title, the estimate and `_onConfirm` read it, so all three agree on one target.
 */
class MakeLearnPlanState extends VTNetPageMixin(VTLifecycleState<MakeLearnPlanProps>) {
  private _levelInfo = RespOfGetLevelInfo.empty;
  /** Changes many times a second during a drag, so only the title and the estimate follow it. */
  private readonly _chosen = this.own(new ValueNotifier<LevelSelectorItemModel | undefined>(undefined));

  override initState() {
    super.initState();
    void this.loadData({ showLoading: false });
  }

  /**
   * Waits for the server first and hands the state change back as a function, so no field is
   * touched until the caller runs it.
   */
  override async request() {
    const { scene, enterFrom } = this.widget;
    const response = await askServer((api) => api.GetLevelInfo(ReqOfGetLevelInfo.from({ scene })));
    return () => {
      // An intercepted response leaves `_levelInfo` as it was and reports no `enter_page`.
      if (this.serverErrorInterceptor(response)) return;
      // Stored before `setNormalState`, because the build methods read it.
      this._levelInfo = response;
      this.setNormalState();
      void TallyoUtil.onEventV3('enter_page', { content: 'plan_make', enter_from: enterFrom });
    };
  }

  /**
   * Taps that come while a save is still running are dropped, so one confirmation sends one plan.
   */
  private readonly _onConfirm = waitingTap(async () => {
    // Without a choice, as in an empty course, the tap ends before the login is asked for. After a
    // login the learner has to confirm again, since the interceptor ends this tap.
    if (!this._chosen.value || this.logoutInterceptor()) return;
    const failure = await this._submitAim(this._chosen.value);
    // The answer may come after the page has closed; then neither a toast nor a navigation may
    // follow.
    if (!this.context.route?.isActive) return;
    if (failure) ToastUtil.showShortToast(failure);
    else this._leave();
  });

  /** Resolves with the message to show if the plan was not stored. */
  private async _submitAim({ levelId, stoneId }: CoursePosition): Promise<string | undefined> {
    // Whatever throws in here becomes a message, so `_onConfirm` needs no handling of its own.
    try {
      // Asked before sending, so a learner who is offline gets a tip of their own instead of the
      // one for a failed save.
      if (!(await hasNetwork())) return NO_NETWORK_TIP;
      // The study days come from the level info and not from the selector. `aimDaysOf` falls back
      // to 5, so 0 is never sent.
      const plan = { aimLevel: levelId, aimMileStone: stoneId, aimStudyDays: aimDaysOf(this._levelInfo) };
      // Bound to the learner of this page: if another one logs in during the network check, the
      // plan isn't sent for them.
      const response = await sendWork(this.learner, (api) => api.SetLearnPlan(ReqOfSetLearnPlan.from(plan)));
      // A missing response counts as a failure just like an `errNo` other than 0.
      return response?.errNo === 0 ? undefined : POOR_NETWORK_TIP;
    } catch (error) {
      debugPrint(error);
      return '呀，服务器开小差了';
    }
  }

  /**
   * Going home skips the `click` event. Otherwise the guidance replaces this route, so going back
   * from there doesn't return to the selector.
   */
  private _leave(): void {
    if (this.widget.toHome) return void RouterUtil().goHome(this.context, { log_enter_from: 'plan_make' });
    void TallyoUtil.onEventV3('click', { content: 'creat_own_plan', position: 'plan_make' });
    void this.context.route?.replaceWith(new PageRoute(() => <PlanGuidance enterFrom="plan_make" />));
  }

  buildDataWidget(): ReactNode {
    return (
      <PlanBackdrop>
        <Column cross="stretch">
          <VTAppBar backgroundColor={Palette.transparent} />
          <Expanded>
            <ScrollView clamping>
              <Stack>
                {this._buildMain()}
                <OwnLayer by={this._chosen}>
                  {() => (
                    <Stack>
                      <Positioned left={PLAN_MARGIN} right={PLAN_MARGIN} top={30}>
                        {this._buildTitle()}
                      </Positioned>
                    </Stack>
                  )}
                </OwnLayer>
              </Stack>
            </ScrollView>
          </Expanded>
          <Padding padding={{ horizontal: 20, top: 8, bottom: UIUtil.getNotchBottomPadding(this.context) + 20 }}>
            <VTButton.green text="确定专属计划" textFont={TextFont.PingFangSCSemibold} onTap={this._onConfirm} />
          </Padding>
        </Column>
      </PlanBackdrop>
    );
  }

  /**
   * A learner with `userLevel` 0 has no grade to start from and gets a sentence without one. Both
   * parts of the title test the same field, as their wordings only fit together in pairs.
   */
  private _buildTitle(): ReactNode {
    const { userLevel, mileStone, levelIntro } = this._levelInfo;
    const level = levelIntro.find(({ levelId }) => levelId === userLevel);
    const stone = level?.mileStone.findLast(({ stoneId }) => stoneId === mileStone);
    const current = gradeName({ levelName: level?.levelName, stoneName: stone?.stoneName, stoneId: mileStone });
    return (
      <LearnPlanTitle
        title={userLevel ? `我希望将英语水平从${current}` : '我期望在晴砚英语启航版课程体系中'}
        titleBold={`${userLevel ? '提升至' : '提升英语到'}${gradeName(this._chosen.value)}`}
        itemList={this._chosen.value?.describe ?? []}
        controlLastItemWidth
      />
    );
  }

  /**
   * The top padding keeps the space into which `buildDataWidget` lays the title. The callback only
   * sets `_chosen`, so dragging doesn't rebuild the selector.
   */
  private _buildMain(): ReactNode {
    return (
      <Padding padding={{ top: 220, bottom: 20 }}>
        <Column mainSize="min" cross="stretch">
          <LearnPlanLevelSelector levelInfo={this._levelInfo} resultCallback={(item) => (this._chosen.value = item)} />
          <SizedBox height={ESTIMATE_CARD_HEIGHT}>
            <Stack>
              <OwnLayer by={this._chosen}>{() => this._buildEstimate()}</OwnLayer>
            </Stack>
          </SizedBox>
        </Column>
      </Padding>
    );
  }

  /**
   * Until the selector has reported a choice, the stored target is used, and without one the
   * estimate is 0 lessons. For example, 20 lessons at 5 days a week give 4 weeks.
   */
  private _buildEstimate(): ReactNode {
    const info = this._levelInfo;
    const current = { levelId: info.userLevel, stoneId: info.mileStone };
    const stored = info.aimLevel ? { levelId: info.aimLevel, stoneId: info.aimMileStone } : undefined;
    const target = this._chosen.value ?? stored;
    const lessons = target ? calculateLesson(current, target, info.levelIntro) : 0;
    // The fallbacks here are only shown; the duration is computed with the days from `aimDaysOf`.
    return (
      <EstimateCard
        minutesPerDay={info.perDayMinutes || '30'}
        daysPerWeek={info.perWeekDays || '5-7'}
        duration={estimateDuration(lessons, aimDaysOf(info))}
      />
    );
  }
}

export const MakeLearnPlan = view(MakeLearnPlanState);
