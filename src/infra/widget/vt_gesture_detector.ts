/** The app's standard gesture detector, for taps and horizontal drags. */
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
  | 'semanticsLabel'
  | 'excludeFromSemantics'
  | 'dragStartBehavior'
>;

export const VTGestureDetector: ComponentType<VTGestureDetectorProps> = GestureDetector;
