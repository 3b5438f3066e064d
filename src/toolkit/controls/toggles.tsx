/** Switch and check box. Both are controlled: they show `value` and only report the value that a tap asks for. */
import type { ReactNode } from 'react';
import { Curves } from '../animation/curves';
import { TransitionBuilder } from '../animation/implicit';
import { type Color, cssColor, mixColors } from '../core/color';
import { GestureDetector } from '../gestures/gesture_detector';
import { ACCENT, DISABLED_OPACITY, SECONDARY_TEXT } from './defaults';

export interface ToggleProps {
  value: boolean;
  /** Without it the control is disabled. */
  onChanged?(value: boolean): void;
  /** The colour while `value` is true. */
  activeColor?: Color;
  /**
   * Becomes the `aria-label`. The controls draw no text, so they give assistive technology no name
   * without it.
   */
  semanticsLabel?: string;
}

const SWITCH_DURATION_MS = 200;
const SWITCH_ON = 0xff34c759;
const SWITCH_OFF = 0xffe9e9eb;
/**
 * The width of 51 less the height of 31: the distance between a square at the left end and one at
 * the right end.
 */
const THUMB_TRAVEL = 20;

/** An iOS-style switch, 51 by 31. */
export function Switch({ activeColor = SWITCH_ON, ...props }: ToggleProps) {
  // Colour and thumb both derive from `t`, so they stay in step: at 0.5 the colour is halfway
  // between off and on and the thumb has moved 10 px.
  return (
    <Toggle kind="switch" width={51} height={31} {...props}>
      <TransitionBuilder value={props.value ? 1 : 0} duration={SWITCH_DURATION_MS} curve={Curves.ease}>
        {(t) => (
          <div className="tk-switch" style={{ backgroundColor: cssColor(mixColors(SWITCH_OFF, activeColor, t)) }}>
            <div style={{ transform: `translateX(${t * THUMB_TRAVEL}px)` }} />
          </div>
        )}
      </TransitionBuilder>
    </Toggle>
  );
}

/** An 18 by 18 check box in a tap target of 48 by 48. */
export function Checkbox({ activeColor = ACCENT, ...props }: ToggleProps) {
  // Used for the outline, and for the fill while checked. Unlike the switch, the box changes at
  // once, without a transition.
  const color = cssColor(props.value ? activeColor : SECONDARY_TEXT);
  return (
    <Toggle kind="checkbox" width={48} height={48} {...props}>
      <svg width={18} height={18} fill="none" strokeWidth={2} aria-hidden="true">
        <rect x={1} y={1} width={16} height={16} rx={1.5} stroke={color} fill={props.value ? color : undefined} />
        {props.value && <path d="M3.5 9L7.3 12.8L14.5 5.2" stroke="#fff" />}
      </svg>
    </Toggle>
  );
}

interface ToggleFrameProps extends ToggleProps {
  kind: 'switch' | 'checkbox';
  width: number;
  height: number;
  children: ReactNode;
}

/**
 * The frame that both controls share: size, semantics and the tap. It keeps no state, so if the
 * parent ignores a report, the next tap reports the same value again; with `value` true, both taps
 * report false.
 */
function Toggle({ kind, width, height, value, onChanged, semanticsLabel, children }: ToggleFrameProps) {
  // The two kinds are themselves ARIA role names. React writes a false `aria-` value out as
  // "false", so the unchecked state is exposed too.
  const semantics = { role: kind, 'aria-checked': value, 'aria-disabled': !onChanged, 'aria-label': semanticsLabel };
  const opacity = onChanged ? undefined : DISABLED_OPACITY;
  // Without `onChanged` the detector gets no tap handler at all.
  return (
    <GestureDetector onTap={onChanged && (() => onChanged(!value))}>
      <div className="tk-toggle tk-hit" style={{ width, height, opacity }} {...semantics}>
        {children}
      </div>
    </GestureDetector>
  );
}
