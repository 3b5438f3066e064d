/** The two controls that every record bar is made of: the button that starts a recording, the wave that submits it. */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { VTPressWidget } from '@/infra/base';
import { FlareView } from '@/infra/widget/animation/flare_view';
import { regular } from '@/infra/widget/text/text_styles';
import { VTPressedWidget } from '@/infra/widget/vt_pressed_widget';
import {
  Box,
  type Color,
  Column,
  type LinearGradient,
  MediaInfo,
  Opacity,
  Picture,
  SizedBox,
  State,
  Text,
  useBuildContext,
  view,
  withOpacity,
} from '@/toolkit';

const PRESSED_OPACITY = 0.7;
const WAVE_ASPECT = 0.072;

const oralGradient: LinearGradient = { colors: [Palette.greenStart, Palette.greenEnd] };

const captionStyle = (color: Color) => regular(12, color);

/** The green disc with the microphone. */
export function RecordDisc({ size = 72, iconSize = 32, gradient = oralGradient }) {
  const shadow = { color: withOpacity(Palette.green, 0.3), y: 4, blur: 16 };
  return (
    <Box width={size} height={size} shape="circle" gradient={gradient} shadow={shadow} alignment="center">
      <Picture src="assets/images/lesson/ic_record.png" width={iconSize} height={iconSize} color={Palette.white} />
    </Box>
  );
}

export interface RecordButtonProps {
  onTap(): void;
  /** A caption below the button. It takes no taps. */
  buttonText?: string;
  /** Stands below the button and dims with it. */
  footer?: ReactNode;
  /** The diameter; default 72. */
  buttonWidth?: number;
  /** The size of the icon; default 32. */
  recordWidth?: number;
}

class RecordButtonState extends VTPressWidget(State<RecordButtonProps>) {
  build() {
    const { onTap, buttonText, footer, buttonWidth = 72, recordWidth } = this.widget;
    const child = <RecordDisc size={buttonWidth} iconSize={recordWidth} />;
    return (
      <Opacity opacity={this.pressed ? PRESSED_OPACITY : 1}>
        <Column mainSize="min" main="center" gap={4}>
          {this.pressWidget({ child, onTap, semanticsLabel: buttonText ?? '录音' })}
          {buttonText && <Text style={captionStyle(Palette.textSecondary)}>{buttonText}</Text>}
          {footer}
        </Column>
      </Opacity>
    );
  }
}

export const RecordButton = view(RecordButtonState);

export function RecordRipple({ onTap, textColor = Palette.textSecondary }: { onTap(): void; textColor?: Color }) {
  const { width } = MediaInfo.of(useBuildContext()).size;
  return (
    <VTPressedWidget
      onTap={onTap}
      builder={(_, pressed) => (
        <Column mainSize="min">
          <FlareView.recordWave width={width} height={width * WAVE_ASPECT} />
          <SizedBox height={4} />
          <Text style={captionStyle(withOpacity(textColor, pressed ? PRESSED_OPACITY : 1))}>点击波纹，提交录音</Text>
        </Column>
      )}
    />
  );
}
