/** The six weeks of one month. */
import type { ReactNode } from 'react';
import { DateUtils } from '@/infra/util/date_utils';
import { LoadingBar } from '@/infra/widget/loading/loading_bar';
import { ClockInStatus } from '@/protocol/common';
import { Center, Column, Expanded, PositionedFill, Row, SizedBox, Stack } from '@/toolkit';
import type { CalendarDayModel, CalendarMonthModel } from '../attendance_model';
import { CalendarDayStyle, CalendarDayView } from './calendar_day_view';

const WEEK_HEIGHT = 52;
const WEEKS = 6;
const LOADING_DELAY_MS = 300;
export const MONTH_HEIGHT = WEEKS * WEEK_HEIGHT;

export function CalendarMonthView({ model, today }: { model: CalendarMonthModel; today: Date }) {
  const cells = [...model.dayItemsMap].map(([key, day]) => (
    <CalendarDayView
      key={key}
      content={String(day.date.getDate())}
      percent={day.progress}
      style={styleOf(day, model.month, today)}
    />
  ));
  return (
    <Stack>
      <Column mainSize="min" cross="stretch">
        {Array.from({ length: WEEKS }, (_, week) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a fixed grid
          <SizedBox key={week} height={WEEK_HEIGHT}>
            <WeekRow cells={cells.slice(7 * week, 7 * week + 7)} />
          </SizedBox>
        ))}
      </Column>
      {model.isLoading && (
        <PositionedFill>
          <LoadingBar initialShow delay={LOADING_DELAY_MS} hasBackground isDarkTheme />
        </PositionedFill>
      )}
    </Stack>
  );
}

export function WeekRow({ cells }: { cells: readonly ReactNode[] }) {
  return (
    <Row>
      {cells.map((cell, weekday) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a fixed grid
        <Expanded key={weekday}>
          <Center>{cell}</Center>
        </Expanded>
      ))}
    </Row>
  );
}

function styleOf({ date, status }: CalendarDayModel, month: Date, today: Date): CalendarDayStyle {
  if (date.getMonth() !== month.getMonth()) return CalendarDayStyle.exclude;
  if (DateUtils.isSameDay(date, today)) return CalendarDayStyle.today;
  if (status === ClockInStatus.HasClock) return CalendarDayStyle.hasClock;
  return status === ClockInStatus.LessDuration ? CalendarDayStyle.lessDuration : CalendarDayStyle.normal;
}
