/** The check-in calendar, made from the time that the learner really studied. */
import { ClockInStatus, DayClockInfo, RespOfGetClockInRecord } from '@/protocol/common';
import { CHECK_IN_SECONDS, checkInDays, SCHOLARSHIP_DAYS, studiedToday, studyDays } from '../course/study_time';
import { campGoalProgress } from '../home_notices/summaries';
import type { Answers } from '../operations';
import { planMission, planOf } from '../plan/plan';
import type { User } from '../world';

/** Every day of the month, so that the app caches a month without study too. */
function daysOf(user: User, year: number, month: number): DayClockInfo[] {
  // `month` counts from 1 but `Date.UTC` counts from 0, so day 0 here is the last day of the
  // requested month: 2021 and 2 give 28 February, hence 28.
  const length = new Date(Date.UTC(year, month, 0)).getUTCDate();
  return Array.from({ length }, (_, index) => {
    // Built and formatted in UTC, so the machine's time zone can't shift the date. The text, like
    // 2021-02-10, must match the keys of `studyDays`.
    const date = new Date(Date.UTC(year, month - 1, index + 1)).toISOString().slice(0, 10);
    const seconds = studyDays(user).get(date) ?? 0;
    // Rounding down keeps a day just short of the goal below 100, in agreement with `statusOf`.
    const progress = Math.min(100, Math.floor((100 * seconds) / CHECK_IN_SECONDS));
    return DayClockInfo.from({ date, status: statusOf(seconds), progress });
  });
}

function statusOf(seconds: number): ClockInStatus {
  if (seconds >= CHECK_IN_SECONDS) return ClockInStatus.HasClock;
  return seconds > 0 ? ClockInStatus.LessDuration : ClockInStatus.NotStudy;
}

export const answers: Answers = {
  GetClockInRecord({ year, month, onlyCalendar }, user) {
    const record = RespOfGetClockInRecord.from({ errNo: 0, infos: daysOf(user, year, month) });
    // A reply carries either the plan's mission or the camp goal, depending on whether the user
    // has a plan.
    if (planOf(user)) record.studyPlanMission = planMission(user);
    else record.campGoal = campGoalProgress(user);
    // A calendar-only reply still has the days and the mission or goal, but no totals.
    if (onlyCalendar) return record;
    record.todayLearnTime = Math.round(studiedToday(user));
    record.hasClockCnt = checkInDays(user).length;
    // Shows a count such as 1 out of the required days until the goal is met, then a fixed text.
    record.scholarshipProgress =
      record.hasClockCnt < SCHOLARSHIP_DAYS ? `${record.hasClockCnt}/${SCHOLARSHIP_DAYS}天` : '已达成';
    return record;
  },
};
