/**
 * A capsule with today's study time and the check-in goal; tapping it opens the calendar. It announces a new record
 * once.
 */

import { TextFont } from '@/constants/fonts';
import { livelySpring } from '@/constants/movements';
import { Palette } from '@/constants/palette';
import { RouterUtil } from '@/infra/router/router_util';
import { twoDigits } from '@/infra/util/string_util';
import { UIUtil } from '@/infra/util/ui_util';
import { RingProgressChart } from '@/infra/widget/ring_progress_chart';
import { latinBold, semibold } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { debugPrint } from '@/platform';
import type { CalendarEntrance } from '@/protocol/common';
import {
  AnimationController,
  Box,
  Center,
  clamp,
  Moving,
  Padding,
  Picture,
  Row,
  SizedBox,
  SpringSimulation,
  Stack,
  State,
  Text,
  view,
} from '@/toolkit';

export interface StudyTimeProps {
  calendarEntrance: CalendarEntrance;
}

const HEIGHT = 44;
const RECORD_WIDTH = 110;
const RECORD_DELAY_MS = 1600;

const progressTextStyle = latinBold(16, Palette.green);
const minTextStyle = semibold(12, Palette.green);
const recordTextStyle = new VTTextStyle({
  font: TextFont.PingFangSCSemibold,
  fontSize: 14,
  height: 1,
  color: Palette.green,
});

class StudyTimeState extends State<StudyTimeProps> {
  /** Cross-fades from the study time to the record. */
  private readonly _recordFade = this.own(new AnimationController({ duration: 760 }));
  /** Slides both lines up; the bounds allow for overshoot. */
  private readonly _recordSlide = this.own(new AnimationController({ duration: 760, upperBound: 2 * HEIGHT }));

  override initState() {
    super.initState();
    this._forward();
  }

  override didUpdateWidget(old: StudyTimeProps) {
    super.didUpdateWidget(old);
    if (old.calendarEntrance.newRecord !== this.widget.calendarEntrance.newRecord) this._forward();
  }

  build() {
    return <VTGestureDetector onTap={() => this._onTap()}>{this._animWidget()}</VTGestureDetector>;
  }

  private _forward(): void {
    if (!this.widget.calendarEntrance.newRecord) {
      this._recordFade.value = 0;
      this._recordSlide.value = 0;
      return;
    }
    const show = () => {
      if (!this.widget.calendarEntrance.newRecord) return;
      void this._recordFade.forward(0);
      void this._recordSlide.animateWith(new SpringSimulation(livelySpring, 0, HEIGHT, 0));
    };
    this.after(RECORD_DELAY_MS, show);
  }

  private _onTap(): void {
    void RouterUtil().navigator(this.context, '//attendance', { params: { log_enter_from: 'study_time' } });
  }

  private _animWidget() {
    const { newRecord } = this.widget.calendarEntrance;
    const { _studyTimeWith: studyTimeWith } = this;
    const width = newRecord ? Math.max(studyTimeWith, RECORD_WIDTH) : studyTimeWith;
    debugPrint(`studyTimeWith:${studyTimeWith} width:${width}`);
    const { _recordFade: recordFade, _recordSlide: recordSlide } = this;
    const line = (below: number, opacity: () => number) => () => ({
      opacity: opacity(),
      transform: `translateY(${below - recordSlide.value}px)`,
    });
    return (
      <Box
        width={width}
        height={HEIGHT}
        padding={{ left: 8 }}
        color={Palette.white}
        radius={24}
        shadow={{ color: Palette.shadow, y: 2, blur: 8 }}
      >
        <Stack alignment="centerLeft" clip>
          <Moving by={[recordFade, recordSlide]} className="tk-one" style={line(0, () => 1 - recordFade.value)}>
            {this._studyTime()}
          </Moving>
          <Moving by={[recordFade, recordSlide]} className="tk-one" style={line(HEIGHT, () => recordFade.value)}>
            {newRecordLine}
          </Moving>
        </Stack>
      </Box>
    );
  }

  private _studyTime() {
    return (
      <SizedBox height={HEIGHT}>
        <Padding padding={{ right: 10, bottom: 1 }}>
          <Row mainSize="min">
            {this._progressWidget()}
            <SizedBox width={2} />
            <Text style={progressTextStyle}>{this._progressText}</Text>
            <Text style={minTextStyle} strutStyle={{ fontSize: 16, leading: 0.5, forceStrutHeight: true }}>
              分钟
            </Text>
          </Row>
        </Padding>
      </SizedBox>
    );
  }

  private _progressWidget() {
    if (this._progress >= 1) return <Picture src="assets/images/learn/ic_check_finish.png" width={20} height={20} />;
    return (
      <SizedBox width={20} height={20}>
        <Padding padding={{ top: 1 }}>
          <Center>
            <RingProgressChart radius={8} ringWidth={2} percent={this._progress} />
          </Center>
        </Padding>
      </SizedBox>
    );
  }

  private get _progress(): number {
    const { userStudyDuration, clockInThreshold } = this.widget.calendarEntrance;
    return clockInThreshold <= 0 ? 0 : clamp(userStudyDuration / clockInThreshold, 0, 1);
  }

  private get _progressText(): string {
    const { userStudyDuration, clockInThreshold } = this.widget.calendarEntrance;
    const minutes = (seconds: number) => twoDigits(Math.trunc(seconds / 60));
    return `${minutes(userStudyDuration)}/${minutes(clockInThreshold)}`;
  }

  private get _studyTimeWith(): number {
    const texts = [
      { text: this._progressText, textStyle: progressTextStyle },
      { text: '分钟', textStyle: minTextStyle },
    ];
    return texts.reduce((sum, text) => sum + UIUtil.getTextWidth(text).width, 30 + 10);
  }
}

export const StudyTime = view(StudyTimeState);

const newRecordLine = (
  <SizedBox height={HEIGHT}>
    <Row mainSize="min">
      <Picture src="assets/images/learn/ic_check_mark.png" width={20} height={20} />
      <Padding padding={{ left: 2, top: 2 }}>
        <Text style={recordTextStyle}>生成新纪录</Text>
      </Padding>
    </Row>
  </SizedBox>
);
