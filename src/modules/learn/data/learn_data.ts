/** Tracks whether the day's first completed lesson has been reported to the server. */
import { SpKeys } from '@/constants/sp_keys';
import { DateUtils } from '@/infra/util/date_utils';
import { SpUtil } from '@/infra/util/sp_util';
import { debugPrint } from '@/platform';

const { firstTimeCompleteLessonPerDay, completedLessonDate } = SpKeys;

/** Resolves with true if a lesson was completed and nothing has been reported today. */
export async function needSetFirstTimeCompleteLessonPerDay(): Promise<boolean> {
  try {
    const sp = await SpUtil.getInstance();
    const now = new Date();
    const completed = sp.getString(completedLessonDate);
    if (!completed || sp.getString(firstTimeCompleteLessonPerDay) === DateUtils.apiDayFormat(now)) return false;
    if (now <= DateUtils.apiDayParse(completed)) return false;
    debugPrint('needSetFirstTimeCompleteLessonPerDay:true');
    return true;
  } catch (error) {
    debugPrint(error);
    return false;
  }
}

export function saveFirstTimeCompleteLessonPerDay(): Promise<void> {
  return store(DateUtils.apiDayFormat(new Date()));
}

/** Clears both dates for the next user. */
export function learnDataOnLoginStatusChange(_isLogin: boolean): Promise<void> {
  return store('');
}

async function store(toldDay: string): Promise<void> {
  try {
    const sp = await SpUtil.getInstance();
    await sp.putString(firstTimeCompleteLessonPerDay, toldDay);
    await sp.putString(completedLessonDate, '');
  } catch (error) {
    debugPrint(error);
  }
}
