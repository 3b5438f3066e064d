/*
 * Lists the app's buttons in their ready and disabled states. Two loops build most of the entries,
 * one over the named variants of `VTButton` and one over the values of `VTButtonStyle`, and spread
 * them into the shelf. The views written out by hand cover a button with its own builder and a
 * text that does not fit.
 */
import { Palette } from '@/constants/palette';
import { VTButton, VTButtonStyle } from '@/infra/widget/vt_button';
import { Picture, Row } from '@/toolkit';
import type { Pieces } from '../main';

/**
 * `as const` keeps the literal names, so that `VTButton[look]` is type-checked. A name added here
 * gets its own entry.
 */
const LOOKS = ['green', 'greenBorder', 'yellow', 'gold'] as const;

export const pieces: Pieces = {
  ...Object.fromEntries(
    LOOKS.map((look) => {
      // The capital letter is needed: JSX takes a tag in lower case for an HTML element.
      const Button = VTButton[look];
      const pair = () => (
        <Row gap={12}>
          <Button width={150} text="点击重试" />
          <Button width={150} text="点击重试" enable={false} />
        </Row>
      );
      return [`VTButton.${look}`, pair];
    }),
  ),
  'VTButton.custom': () => (
    <VTButton.custom
      width={120}
      height={40}
      radius={8}
      backgroundColor={Palette.background}
      builder={(_, pressed) => (
        <Picture src="assets/images/ic_share.png" width={24} height={24} opacity={pressed ? 0.7 : 1} />
      )}
    />
  ),
  ...Object.fromEntries(
    [VTButtonStyle.green, VTButtonStyle.greenBorder, VTButtonStyle.custom].map((style) => {
      // Shared by both buttons of a pair, so they differ in `disable` alone.
      const look = {
        style,
        textColor: Palette.text,
        backgroundColors: [Palette.background, 0xffe1e4e8],
        borderColor: 0xff7e838c,
      };
      const pair = () => (
        <Row gap={12}>
          <VTButton width={150} data="继续学习" {...look} />
          <VTButton width={150} data="继续学习" {...look} disable />
        </Row>
      );
      // Indexing the enum with its value gives back the name, which works for numeric enums only.
      return [`VTButton ${VTButtonStyle[style]}`, pair];
    }),
  ),
  'too long a text': () => <VTButton.green width={150} text="一行放不下的按钮文字只显示一部分" />,
};
