/**
 * Plays a list of steps on its child in sequence, on one controller. It starts on mount; later props apply as if they
 * had been there from the start.
 */
import { type CSSProperties, cloneElement, isValidElement, type ReactNode } from 'react';
import { debugPrint } from '@/platform';
import {
  AnimatedBuilder,
  AnimationController,
  type Color,
  cssColor,
  interval,
  Moving,
  State,
  Text,
  type TextProps,
  type TextStyle,
  view,
} from '@/toolkit';
import { type Animator, type AnimatorOptions, C, H, O, Parallel, TS, TX, TY, type ValueAnimator } from './animator';

export enum AnimationType {
  once,
  /** Repeats forward indefinitely. @public */
  repeat,
  /** Repeats forward and backward indefinitely. */
  reverse,
}

export interface AnimatorSetProps {
  /**
   * Read only on mount; a later change does not switch the playing mode.
   */
  animationType: AnimationType;
  /**
   * Read on every build, but laid out over the duration computed on mount.
   */
  animatorSet: readonly Animator[];
  /** Logs each step's interval. */
  debug?: boolean;
  children?: ReactNode;
}

/** One step's value over the whole run, from 0 to 1. */
interface Track<T = any> {
  readonly step: ValueAnimator<T>;
  readonly at: (time: number) => T;
}

/** The animated properties. Only the last step of each kind takes effect, except translations, which add up. */
interface Effects {
  readonly x: readonly Track<number>[];
  readonly y: readonly Track<number>[];
  readonly opacities: readonly Track<number>[];
  readonly color?: Track<Color>;
  readonly height?: Track<number>;
  readonly textStyle?: Track<TextStyle>;
}

/**
 * Applies to each axis separately, and further steps are ignored: with five `TX` steps of 1 px,
 * the child ends at 4 px.
 */
const MOST_TRANSLATIONS = 4;
const MOST_OPACITIES = 16;

class AnimatorSetState extends State<AnimatorSetProps> {
  private readonly _controller = this.own(new AnimationController());
  private _effects!: Effects;
  private _opacity = 1;

  override initState() {
    const { animationType, animatorSet } = this.widget;
    const total = animatorSet.reduce((sum, step) => sum + step.delay + step.duration, 0);
    // At least 1, so that an empty list or zero-length steps do not make `layOut` divide by zero.
    this._controller.duration = Math.max(1, total);
    if (animationType === AnimationType.once) void this._controller.forward();
    else this._controller.repeat({ reverse: animationType === AnimationType.reverse });
  }

  build() {
    const { animatorSet, debug = false, children } = this.widget;
    this._effects = effectsOf(layOut(animatorSet, this._controller.duration, debug));
    const { color, height, opacities } = this._effects;
    // Seeds the fallback of `_opacityAt`. A step from 0.7 to 0.7 never leaves its start value, so
    // this is what makes it show at 0.7.
    this._opacity = opacities[0]?.at(this._controller.value) ?? 1;
    return (
      <Moving
        by={this._controller}
        className={`tk-one${height ? ' tk-h' : ''}${color ? ' tk-hit' : ''}`}
        style={this._style}
      >
        {this._restyled(children)}
      </Moving>
    );
  }

  /**
   * Reads `_effects`, so `build` must set that before `Moving` calls this. Properties without a
   * step get a neutral value, except opacity, which falls back to the last one shown.
   */
  private readonly _style = (): CSSProperties => {
    const { value } = this._controller;
    const { x, y, color, height } = this._effects;
    const sum = (tracks: Effects['x']) => tracks.reduce((total, track) => total + track.at(value), 0);
    return {
      transform: x.length + y.length > 0 ? `translate(${sum(x)}px,${sum(y)}px)` : 'none',
      opacity: this._opacityAt(value),
      backgroundColor: color ? cssColor(color.at(value)) : '',
      height: height ? `${height.at(value)}px` : '',
    };
  };

  /** Returns the opacity of the most recently active step. */
  private _opacityAt(time: number): number {
    // Searches from the end of the list. With steps 1 to 0.5 and then 0 to 0.25, the second still
    // sits at its start value while the first runs, so the first decides; once the second moves,
    // it takes over.
    const moved = this._effects.opacities.findLast(({ step, at }) => at(time) !== step.from);
    this._opacity = moved?.at(time) ?? this._opacity;
    return this._opacity;
  }

  private _restyled(child: ReactNode): ReactNode {
    const { textStyle } = this._effects;
    // Only a direct `Text` child qualifies, not one nested deeper. Its own `style` is replaced by
    // the animated one, not merged with it.
    if (!textStyle || !isValidElement<TextProps>(child) || child.type !== Text) return child;
    return (
      <AnimatedBuilder by={this._controller}>
        {() => cloneElement(child, { style: textStyle.at(this._controller.value) })}
      </AnimatedBuilder>
    );
  }
}

function effectsOf(tracks: readonly Track[]): Effects {
  const of = <T,>(type: new (options: AnimatorOptions<T>) => ValueAnimator<T>): Track<T>[] =>
    tracks.filter(({ step }) => step instanceof type);
  return {
    x: of(TX).slice(0, MOST_TRANSLATIONS),
    y: of(TY).slice(0, MOST_TRANSLATIONS),
    opacities: of(O).slice(0, MOST_OPACITIES),
    color: of(C).at(-1),
    height: of(H).at(-1),
    textStyle: of(TS).at(-1),
  };
}

/** Gives each step an interval that starts where the previous one ends. */
function layOut(steps: readonly Animator[], total: number, debug: boolean): Track[] {
  // Running position as a share of `total`. For two 100 ms steps, the second with a delay of 50,
  // the total is 250: the first gets 0 to 0.4 and the second 0.6 to 1.
  let end = 0;
  return steps.flatMap((step) => {
    const start = end + step.delay / total;
    end = start + step.duration / total;
    const { duration, delay } = step;
    if (debug) {
      debugPrint(`duration=${total} anim.duration=${duration} anim.delay=${delay} start=${start} end=${end}`);
    }
    const members = step instanceof Parallel ? step.animators : [step as ValueAnimator<any>];
    // Members of a `Parallel` share its interval and keep just their own values and curve. The
    // ends are pulled in from 0 and 1, so a step that ends the run reaches its final value
    // slightly before progress 1.
    return members.map((member) => trackOf(member, start <= 0 ? 0.001 : start, end >= 1 ? 0.999 : end, debug));
  });
}

function trackOf(step: ValueAnimator<any>, start: number, end: number, debug: boolean): Track {
  const { from, to, constructor } = step;
  if (debug) {
    debugPrint(`anim = ${constructor.name}| anim.from = ${from}| anim.to = ${to}| start = ${start}| end = ${end}`);
  }
  const share = interval(start, end, step.curve);
  return { step, at: (time) => step.at(share(time)) };
}

export const AnimatorSet = view(AnimatorSetState);
