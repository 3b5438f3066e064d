/** The sheet that picks the reminder's time on three wheels: half of the day, hour, and minute in steps of ten. */
import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { twoDigits } from '@/infra/util/string_util';
import { UIUtil } from '@/infra/util/ui_util';
import { Util } from '@/infra/util/util';
import { showKXModalBottomSheet } from '@/infra/widget/dialog/modal_bottom_sheet';
import { TapShield } from '@/infra/widget/tap_shield';
import { medium } from '@/infra/widget/text/text_styles';
import { VTButton } from '@/infra/widget/vt_button';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { device, unwatched, vibration } from '@/platform';
import {
  type Alignment,
  BackScope,
  Box,
  type BuildContext,
  Center,
  Column,
  clamp,
  Expanded,
  FixedExtentScrollController,
  IgnorePointer,
  Padding,
  Picture,
  Positioned,
  Row,
  SizedBox,
  Stack,
  State,
  Text,
  view,
  WheelView,
} from '@/toolkit';
import { REMINDER_DIVIDER } from './study_hint';

const ROW_HEIGHT = 56;

const titleStyle = medium(16);
const rowStyles = (selectedFont: TextFont, otherFont: TextFont) => ({
  selected: new VTTextStyle({ fontSize: 16, font: selectedFont, color: Palette.green, letterSpacing: 0 }),
  other: new VTTextStyle({ fontSize: 16, font: otherFont, color: Palette.textHint, letterSpacing: -0.17 }),
});
const wordStyles = rowStyles(TextFont.PingFangSCMedium, TextFont.PingFangSCRegular);
const numberStyles = rowStyles(TextFont.AvenirNextBold, TextFont.AvenirNextDemiBold);

export interface TimeOfDay {
  hour: number;
  minute: number;
}

/** Resolves with the chosen time, or `undefined` if the sheet was closed with its icon. */
export function showReminderTimeChooser(context: BuildContext, initial: TimeOfDay): Promise<TimeOfDay | undefined> {
  const options = { enableDrag: false, barrierDismissibleFlag: false };
  return showKXModalBottomSheet<TimeOfDay>(context, () => <TimeChooser initial={initial} />, options);
}

class TimeChooserState extends State<{ initial: TimeOfDay }> {
  private _halfDay!: FixedExtentScrollController;
  private _hour!: FixedExtentScrollController;
  private _minute!: FixedExtentScrollController;

  override initState() {
    const { hour, minute } = this.widget.initial;
    this._halfDay = this.own(new FixedExtentScrollController(hour > 11 ? 1 : 0));
    this._hour = this.own(new FixedExtentScrollController(hour % 12));
    this._minute = this.own(new FixedExtentScrollController(Math.trunc(minute / 10)));
  }

  private _onRowChanged(): void {
    if (device.isIOS) void unwatched(vibration.impact('light'));
    void unwatched(Util.impactFeedback({ time: 5, amplitude: 2 }));
    this.setState();
  }

  private _hourAt(row: number): number {
    return row + 12 * rowOf(this._halfDay, 2);
  }

  private _confirm(): void {
    this.context.route?.close({ hour: this._hourAt(rowOf(this._hour, 12)), minute: rowOf(this._minute, 6) * 10 });
  }

  build() {
    const line = { color: REMINDER_DIVIDER, width: 0.5 };
    return (
      <BackScope onBack={() => false}>
        <TapShield>
          <Box color={Palette.white} radius={{ topLeft: 16, topRight: 16 }}>
            <Column mainSize="min" cross="stretch">
              {this._buildTopBar()}
              <Box height={192} padding={{ horizontal: 30, vertical: 11 }}>
                <Stack fit="expand">
                  <Row cross="stretch">
                    {this._buildWheel(this._halfDay, 2, 'centerLeft', (row) => (row ? '下午' : '上午'))}
                    {this._buildWheel(this._hour, 12, 'center', (row) => `${twoDigits(this._hourAt(row))}点`)}
                    {this._buildWheel(this._minute, 6, 'centerRight', (row) => `${twoDigits(row * 10)}分`)}
                  </Row>
                  <IgnorePointer>
                    <Center>
                      <Box width={Infinity} height={ROW_HEIGHT} border={{ top: line, bottom: line }} />
                    </Center>
                  </IgnorePointer>
                </Stack>
              </Box>
              <Padding padding={{ horizontal: 16, bottom: UIUtil.getNotchBottomPadding(this.context) + 16 }}>
                <VTButton.green text="确定" textFont={TextFont.PingFangSCSemibold} onTap={() => this._confirm()} />
              </Padding>
            </Column>
          </Box>
        </TapShield>
      </BackScope>
    );
  }

  private _buildTopBar(): ReactNode {
    return (
      <SizedBox height={56}>
        <Stack alignment="center">
          <Text style={titleStyle}>设置提醒时间</Text>
          <Positioned right={4} top={8} width={44} height={44}>
            <VTGestureDetector behavior="opaque" semanticsLabel="关闭" onTap={() => this.context.route?.close()}>
              <Center>
                <Picture
                  src="assets/images/appbar/back_close_black.png"
                  width={16}
                  height={16}
                  color={Palette.textDisabled}
                />
              </Center>
            </VTGestureDetector>
          </Positioned>
        </Stack>
      </SizedBox>
    );
  }

  private _buildWheel(
    controller: FixedExtentScrollController,
    rows: number,
    alignment: Alignment,
    labelOf: (row: number) => string,
  ): ReactNode {
    const { selected, other } = controller === this._halfDay ? wordStyles : numberStyles;
    const padding = { left: alignment === 'centerLeft' ? 30 : 0, right: alignment === 'centerRight' ? 30 : 0 };
    return (
      <Expanded>
        <WheelView
          controller={controller}
          itemExtent={ROW_HEIGHT}
          itemCount={rows}
          onSelectedItemChanged={() => this._onRowChanged()}
          itemBuilder={(row) => (
            <Box alignment={alignment} padding={padding}>
              <Text style={row === rowOf(controller, rows) ? selected : other} softWrap={false}>
                {labelOf(row)}
              </Text>
            </Box>
          )}
        />
      </Expanded>
    );
  }
}

/** A wheel that is pulled past its end still selects its outermost row. */
function rowOf({ selectedItem }: FixedExtentScrollController, rows: number): number {
  return clamp(selectedItem, 0, rows - 1);
}

const TimeChooser = view(TimeChooserState);
