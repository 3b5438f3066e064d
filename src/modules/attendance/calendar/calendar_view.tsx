/** The month calendar. Its arrows and swipes page through the model's months, which load as they are reached. */
import type { ReactNode } from 'react';
import { UIUtil } from '@/infra/util/ui_util';
import { latinBold, medium } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import {
  Box,
  Column,
  Picture,
  RichText,
  Row,
  SnappingScrollPhysics,
  State,
  TabController,
  TabPageView,
  TextSpan,
  view,
} from '@/toolkit';
import type { AttendanceModel } from '../attendance_model';
import { CalendarDayStyle, CalendarDayView } from './calendar_day_view';
import { CalendarMonthView, MONTH_HEIGHT, WeekRow } from './calendar_month_view';

const WEEKDAYS = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'];
const ARROWS = {
  previous: { step: -1, label: '上个月' },
  next: { step: 1, label: '下个月' },
};

const numberStyle = latinBold(20);
const unitStyle = medium(20);

/** Needs a faster fling than other pagers to turn the page, and settles sooner. */
class CalendarPageScrollPhysics extends SnappingScrollPhysics {
  override readonly tolerance = { distance: 4 * UIUtil.pixel, velocity: 300 * UIUtil.pixel };
}

class CalendarViewState extends State<{ data: AttendanceModel }> {
  private readonly _physics = new CalendarPageScrollPhysics();
  private _tabs!: TabController;

  override initState() {
    const { data } = this.widget;
    this._tabs = this.own(
      new TabController({ length: data.monthModels.length, initialIndex: data.currentMonthModel.index }),
    );
    this.own(this._tabs.listen(() => this._handleTabSelection()));
    data.callback = () => this.setState();
    void data.load(data.today);
  }

  build() {
    const { monthModels, today } = this.widget.data;
    const titles = WEEKDAYS.map((day) => (
      <CalendarDayView key={day} content={day} style={CalendarDayStyle.weekTitle} />
    ));
    return (
      <Column mainSize="min" cross="stretch">
        {this._buildHeader()}
        <Box margin={{ horizontal: 5, top: 12 }}>
          <WeekRow cells={titles} />
        </Box>
        <Box height={MONTH_HEIGHT} margin={{ horizontal: 5, bottom: 16 }}>
          <TabPageView
            controller={this._tabs}
            physics={this._physics}
            itemBuilder={(index) => <CalendarMonthView model={monthModels[index]!} today={today} />}
          />
        </Box>
      </Column>
    );
  }

  private _buildHeader(): ReactNode {
    const { month } = this.widget.data.currentMonthModel;
    const children = [
      new TextSpan({ text: `${month.getFullYear()} ${month.getMonth() + 1}`, style: numberStyle }),
      new TextSpan({ text: '月', style: unitStyle }),
    ];
    return (
      <Box padding={{ left: 16, top: 16 }}>
        <Row>
          <Box margin={{ right: 4 }}>
            <RichText text={new TextSpan({ children })} />
          </Box>
          {this._buildArrow('previous')}
          {this._buildArrow('next')}
        </Row>
      </Box>
    );
  }

  private _buildArrow(direction: keyof typeof ARROWS): ReactNode {
    const { step, label } = ARROWS[direction];
    const target = this._tabs.index + step;
    const isAtEnd = target < 0 || target >= this._tabs.length;
    return (
      <VTGestureDetector behavior="opaque" semanticsLabel={label} onTap={() => this._tabs.animateTo(target)}>
        <Box padding={8}>
          <Picture
            src={`assets/images/calendar/calendar_${direction}${isAtEnd ? '_light' : ''}.png`}
            width={16}
            height={16}
          />
        </Box>
      </VTGestureDetector>
    );
  }

  private _handleTabSelection(): void {
    const { data } = this.widget;
    this.setState(() => (data.currentMonthModel = data.monthModels[this._tabs.index]!));
    void data.load(data.currentMonthModel.month);
  }
}

export const CalendarView = view(CalendarViewState);
