/** How long each learner has studied on each day. Check-ins follow from it. All times are in seconds. */
import type { User } from '../world';

/** A day with this much study is a check-in. */
export const CHECK_IN_SECONDS = 10 * 60;
/** This many check-ins earn the scholarship. */
export const SCHOLARSHIP_DAYS = 30;

/** Minutes of the two known accounts, from today backwards. */
const pastMinutes: Record<string, number[]> = {
  '13800000001': [
    5, 14, 18, 12, 4, 0, 11, 16, 13, 0, 0, 15, 7, 12, 17, 10, 0, 13, 11, 4, 0, 14, 12, 0, 0, 16, 10, 6, 12, 0, 15, 11,
    0, 13,
  ],
  '13800000002': [16, 12, 15, 18, 11, 14, 17, 13, 10, 16, 12, 15, 0, 14, 11, 18, 13, 12, 8, 15, 16],
};

const HOUR_MS = 60 * 60 * 1000;

/** The check-in day as "yyyy-MM-dd". As in the app's calendar, it rolls over at midnight in UTC+6. */
export function dayOf(date: Date): string {
  return new Date(date.getTime() + 6 * HOUR_MS).toISOString().slice(0, 10);
}

function newDays(user: User): Map<string, number> {
  const days = (pastMinutes[user.account.phone] ?? []).map((minutes, daysAgo) => {
    const date = new Date(Date.now() - daysAgo * 24 * HOUR_MS);
    return [dayOf(date), minutes * 60] as const;
  });
  return new Map(days.filter(([, seconds]) => seconds > 0));
}

/** Seconds by day, for the days with any study. */
export const studyDays = (user: User): ReadonlyMap<string, number> => user.part(newDays);

export function addStudyTime(user: User, seconds: number, date = new Date()): void {
  const day = dayOf(date);
  if (seconds > 0) user.part(newDays).set(day, (studyDays(user).get(day) ?? 0) + seconds);
}

export const studiedToday = (user: User) => studyDays(user).get(dayOf(new Date())) ?? 0;

export const studiedInAll = (user: User) => [...studyDays(user).values()].reduce((sum, seconds) => sum + seconds, 0);

/** Oldest first. */
export function checkInDays(user: User): string[] {
  return [...studyDays(user)].flatMap(([day, seconds]) => (seconds >= CHECK_IN_SECONDS ? [day] : [])).sort();
}

/** Today beats every earlier day, and there is one to beat. */
export function isRecordDay(user: User): boolean {
  const today = dayOf(new Date());
  const earlier = [...studyDays(user)].filter(([day]) => day !== today);
  return earlier.length > 0 && earlier.every(([, seconds]) => seconds < studiedToday(user));
}
