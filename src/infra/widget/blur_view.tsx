/** Blurs the backdrop behind its children. */
import type { ReactNode } from 'react';
import { BackdropBlur } from '@/toolkit';

export interface BlurViewProps {
  sigmaX?: number;
  sigmaY?: number;
  children?: ReactNode;
}

/** CSS has only a uniform blur, so the mean of `sigmaX` and `sigmaY` is used. */
export function BlurView({ sigmaX = 1, sigmaY = 1, children }: BlurViewProps) {
  return <BackdropBlur sigma={(sigmaX + sigmaY) / 2}>{children}</BackdropBlur>;
}
