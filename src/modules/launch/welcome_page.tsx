/**
 * Routes the user at launch: to the home page if onboarding is finished, otherwise to the onboarding step that the
 * server reports. Shows the loading view meanwhile.
 */

import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { SpKeys } from '@/constants/sp_keys';
import { VTLifecycleState, VTNetPageMixin } from '@/infra/base';
import { CommonPlugin } from '@/infra/plugin/common_plugin';
import { RouterUtil } from '@/infra/router/router_util';
import { askServer } from '@/infra/util/ask_server';
import { Setting } from '@/infra/util/setting';
import { SpUtil } from '@/infra/util/sp_util';
import { TaskType } from '@/modules/guide/chat_steps';
import { openCamp } from '@/modules/guide/open_camp';
import { Account } from '@/packages/account';
import { debugPrint, device } from '@/platform';
import { SESSION_EXPIRED } from '@/protocol/client';
import { NewUserProgress, ReqOfGetNewUserLabel, type RespOfGetNewUserLabel } from '@/protocol/common';
import { Box, lazyPage, PageRoute, PageRouteBuilder, preloadPage, view } from '@/toolkit';
import { finishLanding, hasFinishedLanding } from './new_user';

const GuideVideo = lazyPage(async () => (await import('@/modules/guide/guide_video')).GuideVideo);
const ConfirmLabel = lazyPage(async () => (await import('@/modules/guide/confirm_user_label')).ConfirmLabel);

/** The server does not know this device yet. */
const DEVICE_UNKNOWN = 10014;
/** Worth a retry: the host logs out a user whose session has expired, who then continues as a guest. */
const TRANSIENT_ERRORS = [DEVICE_UNKNOWN, SESSION_EXPIRED];
const DEVICE_ID_DELAY_MS = 500;
const RETRY_DELAY_MS = 600;
const ACCOUNT_TIMEOUT_MS = 3000;

const chatSteps: Partial<Record<NewUserProgress, TaskType>> = {
  [NewUserProgress.ProgressRoleSelect]: TaskType.chatFirst,
  [NewUserProgress.ProgressLevelSelect]: TaskType.chatLevel,
  [NewUserProgress.ProgressLevelTest]: TaskType.chatTest,
};

export interface WelcomePageProps {
  /** Replaces this page with the home page. */
  refreshHome?: () => void;
  /** False replays the flow from the beginning, regardless of the user's progress. */
  start: boolean;
}

class WelcomePageState extends VTNetPageMixin(VTLifecycleState<WelcomePageProps>) {
  private _canRetry = true;
  /** Set when another page covers this one, which has nothing to show by itself. */
  private _asksAgainOnTop = false;

  override initState() {
    super.initState();
    void this.loadData({ netCheck: false });
    Setting.preLoadWechatSettings();
  }

  /** The onboarding was closed unfinished, or a login has closed, after which the user may be another. */
  override onResume(fromApp: boolean) {
    if (fromApp || !this._asksAgainOnTop) return;
    this._asksAgainOnTop = false;
    void this.loadData({ netCheck: false });
  }

  override get followsLogins() {
    return false;
  }

  override async request() {
    if ((await this._isFinishNewUser()) && this.widget.start) {
      debugPrint('welcome fetch request refreshHome ');
      this.widget.refreshHome?.();
      return;
    }
    debugPrint('welcome fetch request _fetchProgress ');
    if (device.isAndroid && !RouterUtil().didInit) this.after(DEVICE_ID_DELAY_MS, () => this._fetchProgress());
    else void this._fetchProgress();
  }

  /** A server that can't tell the next step doesn't keep anybody out of the app. */
  override get backCallBack() {
    return this.widget.start ? this.widget.refreshHome : undefined;
  }

  buildDataWidget(): ReactNode {
    return <Box color={Palette.white} />;
  }

  /** The flag is stored per user, so this waits for the account, unless the host never replies. */
  private async _isFinishNewUser(): Promise<boolean> {
    const timeout = new Promise<void>((resolve) => this.after(ACCOUNT_TIMEOUT_MS, resolve));
    await Promise.race([Account.instance.ready, timeout]);
    return hasFinishedLanding();
  }

  private async _fetchProgress(): Promise<void> {
    debugPrint('welcome fetch progress');
    const response = await askServer((api) => api.GetNewUserLabel(new ReqOfGetNewUserLabel()));
    CommonPlugin.showHome().catch(debugPrint);
    if (this._isCovered()) return;
    if (response?.errNo === 0) {
      this._dispatch(response).catch((error) => {
        debugPrint(error);
        this.setServerErrorState();
      });
    } else if (this._canRetry && (!response || TRANSIENT_ERRORS.includes(response.errNo))) {
      this._canRetry = false;
      this.after(RETRY_DELAY_MS, () => this._fetchProgress());
    } else {
      this.setServerErrorState();
    }
  }

  private async _dispatch(response: RespOfGetNewUserLabel): Promise<void> {
    Setting.preLoadWechatSettings();
    const hasSeenVideo = (await SpUtil.getInstance()).getBool(SpKeys.welcomeVideo, false);
    if (this._isCovered()) return;
    const { progress, campUrl } = response;
    if ((progress === NewUserProgress.ProgressRoleSelect && !hasSeenVideo) || !this.widget.start) {
      const video = <GuideVideo respOfGetNewUserLabel={response} />;
      await preloadPage(video);
      if (this._isCovered()) return;
      void this.context.route?.replaceWith(new PageRouteBuilder(() => video, { duration: 0 }));
      return;
    }
    const type = chatSteps[progress];
    if (type !== undefined) {
      const chat = <ConfirmLabel result={response} type={type} />;
      await preloadPage(chat);
      if (this._isCovered()) return;
      this._asksAgainOnTop = true;
      void this.context.navigator?.push(new PageRoute(() => chat));
    } else if (progress === NewUserProgress.ProgressJoinCamp && campUrl) {
      openCamp(this.context, campUrl);
    } else {
      // A user who has no camp, or only the study group left to join, is checked again at the next launch.
      if (progress === NewUserProgress.ProgressFinish) finishLanding().catch(debugPrint);
      this.widget.refreshHome?.();
    }
  }

  /** If another page covers this one, the next step waits until that has closed. */
  private _isCovered(): boolean {
    if (this.context.route?.isCurrent) return false;
    this._asksAgainOnTop = true;
    return true;
  }
}

export const WelcomePage = view(WelcomePageState);
