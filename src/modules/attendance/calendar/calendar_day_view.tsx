/** One cell of the calendar: a weekday title, or a day with the ring of its study time. */
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { type Canvas, Center, type Color, CustomPaint, cssColor, type Painter, type Size, Text } from '@/toolkit';

export enum CalendarDayStyle {
  normal,
  today,
  hasClock,
  lessDuration,
  /** A day of a neighbouring month. */
  exclude,
  weekTitle,
}

const RING_SIZE = 26;
const RING_WIDTH = 2;

const latin = (fontSize: number, color: Color) =>
  new VTTextStyle({ font: TextFont.AvenirNextMedium, fontSize, color, nullHeight: true });
const dayStyle = latin(16, Palette.text);
const excludeStyle = latin(16, Palette.textDisabled);
const weekTitleStyle = latin(14, Palette.textDisabled);
const todayStyle = new VTTextStyle({
  font: TextFont.PingFangSCMedium,
  fontSize: 16,
  color: Palette.green,
  nullHeight: true,
});

export interface CalendarDayViewProps {
  content: string;
  /** How much of a `lessDuration` ring is drawn. */
  percent?: number;
  style: CalendarDayStyle;
}

export function CalendarDayView({ content, percent = 0, style }: CalendarDayViewProps) {
  const ringed = (painter: RingPainter, label: string) => (
    <CustomPaint painter={painter} width={RING_SIZE} height={RING_SIZE} bleed={RING_WIDTH}>
      <Center>
        <Text style={dayStyle} semanticsLabel={`${content}，${label}`}>
          {content}
        </Text>
      </Center>
    </CustomPaint>
  );
  switch (style) {
    case CalendarDayStyle.normal:
      return <Text style={dayStyle}>{content}</Text>;
    case CalendarDayStyle.exclude:
      return <Text style={excludeStyle}>{content}</Text>;
    case CalendarDayStyle.weekTitle:
      return <Text style={weekTitleStyle}>{content}</Text>;
    case CalendarDayStyle.today:
      return <Text style={todayStyle}>今</Text>;
    case CalendarDayStyle.hasClock:
      return ringed(new RingPainter(Palette.green, Palette.white, 1), '已打卡');
    case CalendarDayStyle.lessDuration:
      return ringed(new RingPainter(Palette.amber, Palette.backgroundLight, percent / 100), `完成${percent}%`);
  }
}

/** A disc with a clockwise arc on its edge that starts at the top. */
class RingPainter implements Painter {
  constructor(
    private readonly _progressColor: Color,
    private readonly _backgroundColor: Color,
    /** 1 is a full circle. */
    private readonly _progress: number,
  ) {}

  paint(canvas: Canvas, { width }: Size): void {
    const radius = width / 2;
    const arc = (turns: number) => {
      canvas.beginPath();
      canvas.arc(radius, radius, radius, -Math.PI / 2, -Math.PI / 2 + 2 * Math.PI * turns);
    };
    arc(1);
    canvas.fillStyle = cssColor(this._backgroundColor);
    canvas.fill();
    if (this._progress <= 0) return;
    arc(this._progress);
    canvas.strokeStyle = cssColor(this._progressColor);
    canvas.lineWidth = RING_WIDTH;
    canvas.lineCap = 'round';
    canvas.stroke();
  }
}
