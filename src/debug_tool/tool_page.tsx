/** What the developer pages have in common. */
import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { VTAppBar, VTScaffold } from '@/infra/base';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { clipboard, logHostFailure } from '@/platform';
import { Box, type Color, Column, Padding, SafeArea, ScrollView, Text } from '@/toolkit';

export function regular(fontSize: number, color: Color = Palette.text, lineHeight?: number): VTTextStyle {
  return new VTTextStyle({ font: TextFont.PingFangSCRegular, fontSize, color, lineHeight });
}

interface ToolPageProps {
  title: string;
  /** A text button at the right of the app bar. */
  action?: { text: string; onTap(): void };
  children: ReactNode;
}

export function ToolPage({ title, action, children }: ToolPageProps) {
  const rightAction = action && (
    <VTGestureDetector behavior="opaque" onTap={action.onTap}>
      <Padding padding={{ horizontal: 16, vertical: 10 }}>
        <Text style={regular(16)}>{action.text}</Text>
      </Padding>
    </VTGestureDetector>
  );
  return <VTScaffold appBar={<VTAppBar titleText={title} rightAction={rightAction} shadowed />} body={children} />;
}

/** Full-width rows that scroll, and end above the screen's bottom inset. */
export function ScrollingColumn({ inset = 0, children }: { inset?: number; children: ReactNode }) {
  return (
    <ScrollView padding={{ vertical: inset }}>
      <SafeArea top={false}>
        <Column mainSize="min" cross="stretch">
          {children}
        </Column>
      </SafeArea>
    </ScrollView>
  );
}

/** A list row with a divider below it. */
export function Divided({ children }: { children: ReactNode }) {
  return (
    <Column mainSize="min" cross="stretch">
      {children}
      <Box height={0.5} color={Palette.divider} />
    </Column>
  );
}

export async function copyText(text: string, toast: string): Promise<void> {
  await clipboard.setText(text).then(() => ToastUtil.showShortToast(toast), logHostFailure);
}
