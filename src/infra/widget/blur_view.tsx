/** Blurs what lies behind its child. */
import type { ReactNode } from 'react';
import { BackdropBlur } from '@/toolkit';

export interface BlurViewProps {
  sigmaX?: number;
  sigmaY?: number;
  children?: ReactNode;
}

/** A browser blurs alike in both directions, with the mean of the two. */
export function BlurView({ sigmaX = 1, sigmaY = 1, children }: BlurViewProps) {
  return <BackdropBlur sigma={(sigmaX + sigmaY) / 2}>{children}</BackdropBlur>;
}
