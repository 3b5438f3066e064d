import { routerHooks } from '@/infra/router/router_hooks';
import { RouterUtil } from '@/infra/router/router_util';
import { askServer } from '@/infra/util/ask_server';
import { fetchUserLabel } from '@/infra/util/user_label';
import { Account } from '@/packages/account';
import type { BridgeMap } from '@/packages/web_view';
import { debugPrint, Fields, unwatched } from '@/platform';
import { JoinCampStatus, NewUserProgress, ReqOfCanJoinCamp } from '@/protocol/common';
import type { BuildContext } from '@/toolkit';

/** `code` is 1 if a user is logged in; otherwise 0 after waiting for a user fetch, and 2 if there was none. */
export type JsLoginResult = { code: 0 | 1 | 2; is_login: 0 | 1 };

const LOGGED_IN: JsLoginResult = { code: 1, is_login: 1 };

/** Serves "app.login": logs a user in, then runs the onboarding follow-up that the page names as "web_id". */
export class JsLoginManager {
  /** Records that the current user has finished onboarding. Registered by the modules layer. */
  static finishLanding: () => Promise<void> = async () => {};

  /** A user who is already logged in sees nothing, and no follow-up runs. */
  static async login(params: BridgeMap, context: BuildContext): Promise<JsLoginResult> {
    const account = Account.instance;
    const isLoggedIn = () => Boolean(account.isLogin);
    if (isLoggedIn()) return LOGGED_IN;
    const fields = new Fields(params);
    const webId = fields.text('web_id');
    await routerHooks.requestLogin(context, fields.text('log_enter_from') || 'webview');

    const task = account.fetchUserTask;
    await task?.catch(debugPrint);
    if (account.fetchUserTask === task) account.fetchUserTask = undefined;
    const result: JsLoginResult = isLoggedIn() ? LOGGED_IN : { code: task ? 0 : 2, is_login: 0 };

    if (result.is_login && webId === 'newUserProgress') await newUserProgressDone(context);
    if (result.is_login && webId === 'canJoinCamp') await canJoinCamp(context);
    debugPrint(`js_Login_Result ${JSON.stringify(result)}`);
    return result;
  }
}

/** Leaves the page if the user has already finished onboarding. */
async function newUserProgressDone(context: BuildContext): Promise<void> {
  const label = await fetchUserLabel();
  debugPrint(`new user progress : ${label?.progress ?? null}`);
  if (label?.progress !== NewUserProgress.ProgressFinish) return;
  await JsLoginManager.finishLanding();
  leaveFor(context, label.wxGroupSchema);
}

/** Leaves the page unless the user may join the camp. */
async function canJoinCamp(context: BuildContext): Promise<void> {
  const status = (await askServer((api) => api.CanJoinCamp(new ReqOfCanJoinCamp())))?.campStatus;
  debugPrint(`can join camp : ${status ?? null}`);
  if (status === JoinCampStatus.JoinCampJoin || status === JoinCampStatus.JoinCampAddWx) return;
  const label = await fetchUserLabel();
  debugPrint(`new user progress in join camp : ${label?.progress ?? null}`);
  leaveFor(context, label?.progress === NewUserProgress.ProgressFinish ? label.wxGroupSchema : '');
}

/** Replaces the web page with the user's group page, if any, or else the tabs: onboarding would lead back here. */
function leaveFor(context: BuildContext, wxGroupSchema: string): void {
  // The learner may have left during the requests, and then another page would be replaced.
  if (!context.route?.isActive) return;
  const navigation = wxGroupSchema
    ? RouterUtil().navigator(context, wxGroupSchema, {
        params: { log_enter_from: 'new_guide' },
        navigatorType: 'pushReplacement',
      })
    : RouterUtil().goHome(context, { log_enter_from: 'camp_intro', skip_onboarding: true });
  void unwatched(navigation);
}
