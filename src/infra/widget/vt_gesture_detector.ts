/** Takes taps and horizontal drags: the detector of nearly everything that can be touched. */
import type { ComponentType } from 'react';
import { GestureDetector, type GestureDetectorProps } from '@/toolkit';

export type VTGestureDetectorProps = Pick<
  GestureDetectorProps,
  | 'children'
  | 'onTapDown'
  | 'onTapUp'
  | 'onTap'
  | 'onTapCancel'
  | 'onHorizontalDragDown'
  | 'onHorizontalDragStart'
  | 'onHorizontalDragUpdate'
  | 'onHorizontalDragEnd'
  | 'onHorizontalDragCancel'
  | 'behavior'
  | 'dragStartBehavior'
>;

export const VTGestureDetector: ComponentType<VTGestureDetectorProps> = GestureDetector;
