import { askServer } from '@/infra/util/ask_server';
import { DateUtils } from '@/infra/util/date_utils';
import {
  type CampGoalProgress,
  ClockInStatus,
  ReqOfGetClockInRecord,
  type RespOfGetClockInRecord,
  type StudyPlanMission,
} from '@/protocol/common';

const FIRST_YEAR = 2020;
const HOUR_MS = 3_600_000;
/** Check-in days roll over at midnight in UTC+6, which is 02:00 in China. */
const CHECK_IN_ZONE_HOURS = 6;

export const CalendarUtils = {
  /** Returns a date whose local fields are those of the check-in time zone's clock. */
  now(): Date {
    const zone = new Date(Date.now() + CHECK_IN_ZONE_HOURS * HOUR_MS);
    const [year, month, day] = [zone.getUTCFullYear(), zone.getUTCMonth(), zone.getUTCDate()];
    return new Date(year, month, day, zone.getUTCHours(), zone.getUTCMinutes(), zone.getUTCSeconds());
  },
};

export interface CalendarDayModel {
  readonly date: Date;
  readonly status: ClockInStatus;
  /** The share of the time that a check-in needs, in percent. */
  readonly progress?: number;
}

export interface CalendarMonthModel {
  /** The first day of the month. */
  readonly month: Date;
  /** The position in `monthModels`. */
  readonly index: number;
  /** The 42 days of the grid in display order, by "yyyy-MM-dd". */
  readonly dayItemsMap: Map<string, CalendarDayModel>;
  /** Whether a response has filled at least one day. */
  isLoaded: boolean;
  /** Whether it is being loaded for the first time. */
  isLoading: boolean;
}

/** The summary in a full response. The page shows its totals above the calendar. */
export interface CalendarPageModel {
  readonly engIncentive: string;
  readonly chiIncentive: string;
  readonly imageUrl: string;
  /** Whole minutes. */
  readonly todayLearnTime: number;
  readonly clockInCount: number;
  readonly scholarshipProgress: string;
  readonly aimPlanFormat: string;
  readonly aimPlanArgs: readonly string[];
}

/**
 * The check-in page's data: every month from January 2020 to the current one, each loaded when it is first shown, and
 * the totals. `today` is fixed at creation. A failed request changes nothing.
 */
export class AttendanceModel {
  readonly today = CalendarUtils.now();
  readonly monthModels: readonly CalendarMonthModel[];
  /** The month that the calendar shows. */
  currentMonthModel: CalendarMonthModel;
  /** Undefined until a full load has succeeded. */
  pageModel?: CalendarPageModel;
  campGoal?: CampGoalProgress;
  studyPlanMission?: StudyPlanMission;
  /** Called at the end of every `load`, successful or not. */
  callback?: (month: CalendarMonthModel) => void;

  constructor() {
    // A device whose clock is before the first year still gets its current month.
    const start = this.today.getFullYear() < FIRST_YEAR ? this.today : new Date(FIRST_YEAR, 0, 1);
    this.monthModels = [...DateUtils.monthsInRange(start, DateUtils.nextMonth(this.today))].map(emptyMonth);
    this.currentMonthModel = this.monthModels.at(-1)!;
  }

  /**
   * Loads the month of `date` unless it is cached; with `onlyCalendar` false, always loads it and the totals. Resolves
   * with false if the request failed.
   */
  async load(date: Date, options: { onlyCalendar?: boolean } = {}): Promise<boolean> {
    return (await this.fetch(date, options))();
  }

  /** Like `load`, but resolves with a function that applies the response. */
  async fetch(date: Date, { onlyCalendar = true }: { onlyCalendar?: boolean }): Promise<() => boolean> {
    const model = this.monthModels.find(({ month }) => DateUtils.m(month) === DateUtils.m(date));
    if (!model) return () => false;
    const isCached = onlyCalendar && model.isLoaded;
    model.isLoading = !model.isLoaded;
    const response = isCached ? undefined : await this._request(model, onlyCalendar);
    model.isLoading = false;
    return () => {
      if (response) this._take(model, response, onlyCalendar);
      this.callback?.(model);
      return isCached || response !== undefined;
    };
  }

  private async _request(
    model: CalendarMonthModel,
    onlyCalendar: boolean,
  ): Promise<RespOfGetClockInRecord | undefined> {
    const request = ReqOfGetClockInRecord.from({
      year: model.month.getFullYear(),
      month: model.month.getMonth() + 1,
      onlyCalendar: onlyCalendar ? 1 : 0,
    });
    const response = await askServer((api) => api.GetClockInRecord(request));
    return response?.errNo === 0 ? response : undefined;
  }

  private _take(model: CalendarMonthModel, response: RespOfGetClockInRecord, onlyCalendar: boolean): void {
    this.campGoal = response.has('campGoal') ? response.campGoal : undefined;
    this.studyPlanMission = response.has('studyPlanMission') ? response.studyPlanMission : undefined;
    if (!onlyCalendar) {
      this.pageModel = {
        engIncentive: response.engIncentive,
        chiIncentive: response.chiIncentive,
        imageUrl: response.image.url,
        todayLearnTime: Math.trunc(response.todayLearnTime / 60),
        clockInCount: response.hasClockCnt,
        scholarshipProgress: response.scholarshipProgress,
        aimPlanFormat: response.newAimPlanDesc.format,
        aimPlanArgs: response.newAimPlanDesc.args,
      };
    }
    for (const { date, status, progress } of response.infos) {
      const day = model.dayItemsMap.get(date);
      if (!day) continue;
      model.dayItemsMap.set(date, { date: day.date, status, progress });
      model.isLoaded = true;
    }
  }
}

function emptyMonth(month: Date, index: number): CalendarMonthModel {
  const days = DateUtils.daysInMonth(month).map(
    (date) => [DateUtils.apiDayFormat(date), { date, status: ClockInStatus.NotStudy }] as const,
  );
  return { month, index, dayItemsMap: new Map(days), isLoaded: false, isLoading: false };
}
