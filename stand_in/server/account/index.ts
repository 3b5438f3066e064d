/** User profiles and the per-user flags that the server stores. */
import {
  RespOfGetUserInfo,
  RespOfGetUserSpecialStatus,
  RespOfReportUserSpecialEvent,
  SpecialEventType,
  UserInfo,
  UserVIPInfo,
} from '@/protocol/common';
import { setOffer } from '../course/offers';
import { progress } from '../course/progress';
import { finishOnboarding, onboarding } from '../onboarding';
import type { Answers } from '../operations';
import { planOf } from '../plan/plan';
import { inDays } from '../time';
import type { User } from '../world';

/** Returns a learner's profile. Other operations mutate it too: a plan sets the goal, a lesson or test the level. */
export function profile(user: User): UserInfo {
  // The account is the source for name, phone, picture and gender, so a change there shows up in
  // the next profile.
  const { name, phone, avatarUrl, gender } = user.account;
  const { userRole, initLevel } = onboarding(user);
  const { stops, at } = progress(user);
  // Level and milestone come from the stop where the user stands in the course, so `at` must be a
  // valid index into `stops`.
  const { level: userLevel, stage: userMilestone } = stops[at]!.milestone;
  const own = { nickName: name, phone, avatarUrl, gender, userLevel, userMilestone };
  // `Object.assign` writes into the object that `part` returns and returns that same object. The
  // fields in `own` are therefore overwritten on each call, while others, such as
  // `planStudyMinutes`, keep what was last set.
  const info = Object.assign(user.part(newProfile), own);
  // Unset onboarding answers are skipped, so they don't overwrite a value that the profile already
  // holds.
  if (userRole) info.userRole = userRole;
  if (initLevel) info.selfSelectedLevel = initLevel;
  const aim = planOf(user)?.aim;
  if (aim) Object.assign(info, { aimLevel: aim.level, aimMilestone: aim.stage });
  return info;
}

/**
 * Holds only what can't be derived from the account, the onboarding or the course; `profile` fills
 * in the rest.
 */
function newProfile(): UserInfo {
  return UserInfo.from({
    vipInfo: UserVIPInfo.from({ isVip: true, isPaid: true, expiredTimeUtc: inDays(90) }),
    planStudyMinutes: 20,
  });
}

/**
 * Written by `ReportUserSpecialEvent` and read by `GetUserSpecialStatus`, which relies on `part`
 * handing back the same map for a user each time.
 */
const marks = (user: User) => user.part(newMarks);
const newMarks = () => new Map<string, string>();

export const answers: Answers = {
  GetUserInfo: (_, user) =>
    RespOfGetUserInfo.from({ errNo: 0, userId: BigInt(user.account.id), userInfo: profile(user) }),

  GetUserSpecialStatus({ keys }, user) {
    // Keys that were never set are left out of the reply: asking for a and b when only a is set
    // gives one entry. Testing with `has` keeps a key whose value is an empty string.
    const status = new Map(keys.flatMap((key) => (marks(user).has(key) ? [[key, marks(user).get(key)!]] : [])));
    return RespOfGetUserSpecialStatus.from({ errNo: 0, status });
  },

  ReportUserSpecialEvent({ eventType, readCampReport, setUserStatusEvent }, user) {
    // Clears the offer whatever the event type is, because this field is checked on its own.
    if (readCampReport) setOffer(user, undefined);
    if (eventType === SpecialEventType.EVENT_TYPE_SET_STATUS) {
      for (const [key, value] of setUserStatusEvent.status) marks(user).set(key, value);
    }
    if (eventType === SpecialEventType.EVENT_TYPE_ENTER_CAMP_GROUP) finishOnboarding(user);
    return RespOfReportUserSpecialEvent.from({ errNo: 0 });
  },
};
