/*
 * Lays a page's content over a picture of fixed height that spans the page's width and can be
 * shifted by `top`. The content comes later in the stack, so it covers the picture.
 */
import type { ReactNode } from 'react';
import { Picture, Positioned, PositionedFill, Stack } from '@/toolkit';

export interface PlanBackdropProps {
  src?: string;
  top?: number;
  children: ReactNode;
}

/** Puts a picture behind the upper part of a plan page. */
export function PlanBackdrop({ src = 'assets/images/guide/learn_plan_bg.png', top = 0, children }: PlanBackdropProps) {
  return (
    <Stack clip>
      <Positioned left={0} right={0} top={top} height={453}>
        <Picture src={src} fit="cover" alignment="topCenter" />
      </Positioned>
      <PositionedFill>{children}</PositionedFill>
    </Stack>
  );
}
