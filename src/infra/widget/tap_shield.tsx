import { GestureDetector, type GestureDetectorProps } from '@/toolkit';

/**
 * Claims the taps that no control inside it takes, so that they don't reach what lies around or beneath it. A sheet
 * closes on an unclaimed tap, so content that must stay open goes in here.
 */
export function TapShield(props: Pick<GestureDetectorProps, 'behavior' | 'children'>) {
  return <GestureDetector {...props} excludeFromSemantics onTap={() => {}} />;
}
