/**
 * Sends analytics events: `TallyoUtil.onEventV3('click', { content: 'textbook' })`. Common user and build parameters
 * are added to every event. Callers need not await it.
 */

import { Account } from '@/packages/account';
import { Tallyo } from '@/packages/vt_tallyo';
import { unwatched } from '@/platform';
import type { UserInfo } from '@/protocol/common';
import { ProjectModePlugin } from '../../plugin/project_mode_plugin';

type Params = Record<string, unknown>;

/** Steps of the subscription funnel: the `content` values for each event name. */
const GROWTH_STEPS: Record<string, unknown[]> = {
  enter_page: ['test_page', 'test_result', 'camp_wechat', 'camp_wechat_oneclick'],
  click: ['join_camp', 'still_join_camp', 'copy_wechat', 'copy_code', 'join_class', 'begin_study'],
  close: ['camp_wechat_oneclick'],
};

const flag = (on: boolean | undefined) => (on ? '1' : '0');

export class TallyoUtil {
  /** Set by the welcome page. Returns whether the user has finished onboarding. */
  static hasFinishedNewUser: () => boolean = () => false;
  private static _isProjectMode?: boolean;

  /** Entries of `extMap` override common parameters with the same name. */
  static onEventV3(event: string, extMap: Params = {}): Promise<void> {
    return unwatched(TallyoUtil._send(event, extMap));
  }

  private static async _send(event: string, extMap: Params): Promise<void> {
    const common = await TallyoUtil._commonParams(event, extMap);
    Tallyo.onEventV3(event, { ...common, ...extMap });
  }

  private static async _commonParams(event: string, extMap: Params): Promise<Params> {
    const { isLogin, userInfo } = Account.instance;
    const params: Params = {
      is_login: flag(isLogin),
      ...(userInfo && userParams(userInfo)),
      is_new_user: TallyoUtil.hasFinishedNewUser() ? 0 : 1,
    };
    TallyoUtil._isProjectMode ??= await ProjectModePlugin.isProjectMode();
    params._debug_mode = TallyoUtil._isProjectMode ? 1 : 0;
    if (GROWTH_STEPS[event]?.includes(extMap.content)) params.growth_deepevent = 1;
    return params;
  }
}

function userParams({ userLevel, userRole, selfSelectedLevel, vipInfo }: UserInfo): Params {
  const params: Params = {
    user_level: userLevel,
    occupation: String(userRole.role),
    init_level: String(selfSelectedLevel.initLevel),
    is_vip: flag(vipInfo.isVip),
    is_experience: flag(vipInfo.isTrail),
  };
  if (vipInfo.has('expiredTimeUtc')) params.expired_vip = flag(Number(vipInfo.expiredTimeUtc) < Date.now() / 1000);
  return params;
}
