/** Content of the gender picker sheet. Closes the sheet, then calls `onGender`. */

import { Palette } from '@/constants/palette';
import { regular } from '@/infra/widget/text/text_styles';
import { GenderType } from '@/packages/account';
import { Box, type BuildContext, Column, Hairline, MediaInfo, SizedBox, State, Text, view } from '@/toolkit';
import { VTGestureDetector } from '../vt_gesture_detector';

const labelStyle = regular(16, 0xff32374e);

class GenderPickerWidgetState extends State<{ onGender(gender: GenderType): void }> {
  build(context: BuildContext) {
    const bottom = MediaInfo.of(context).padding.bottom || 16;
    return (
      <Box height={180} margin={{ left: 16, right: 16, bottom }} color={Palette.white} radius={12}>
        <Column cross="stretch">
          <Choice height={60} text="男" onTap={() => this._choose(GenderType.male)} />
          <Hairline color={Palette.dividerCool} />
          <Choice height={59} text="女" onTap={() => this._choose(GenderType.female)} />
          <Hairline color={Palette.dividerCool} />
          <SizedBox height={19} />
          <Choice text="取消" onTap={() => this._dismiss()} />
        </Column>
      </Box>
    );
  }

  private _choose(gender: GenderType): void {
    this._dismiss();
    this.widget.onGender(gender);
  }

  private _dismiss(): void {
    this.context.route?.close();
  }
}

export const GenderPickerWidget = view(GenderPickerWidgetState);

function Choice({ text, height, onTap }: { text: string; height?: number; onTap(): void }) {
  return (
    <VTGestureDetector onTap={onTap}>
      <Box height={height} color={Palette.white} radius={12} alignment="center">
        <Text style={labelStyle}>{text}</Text>
      </Box>
    </VTGestureDetector>
  );
}
