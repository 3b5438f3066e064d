/** How text looks. Values that are left out come from the style around it. */
import type { Color } from '../core/color';
import { sameContent } from '../core/equality';
import type { LinearGradient, Shadow } from '../layout/decoration';

/** How far two texts or styles differ: what must be done to show the other one. */
export enum RenderComparison {
  identical,
  /** Only what a tap does. */
  metadata,
  paint,
  layout,
}

export type TextDecoration = 'none' | 'underline' | 'overline' | 'lineThrough';
export type TextDecorationStyle = 'solid' | 'double' | 'dotted' | 'dashed' | 'wavy';

/** Fills glyphs, or the place behind them. */
export interface TextPaint {
  color?: Color;
  gradient?: LinearGradient;
  /** What the gradient spans, from the text's top left corner; by default the whole text. */
  rect?: { left: number; top: number; width: number; height: number };
}

export interface TextStyleOptions {
  /** False: takes nothing from the style around it. */
  inherit?: boolean;
  color?: Color;
  backgroundColor?: Color;
  fontFamily?: string;
  fontSize?: number;
  fontWeight?: number;
  fontStyle?: 'normal' | 'italic';
  /** The line's height as a factor of the font size. */
  height?: number;
  letterSpacing?: number;
  wordSpacing?: number;
  /** In place of `color`. */
  foreground?: TextPaint;
  /** In place of `backgroundColor`. */
  background?: TextPaint;
  shadows?: readonly Shadow[];
  decoration?: TextDecoration;
  decorationColor?: Color;
  decorationStyle?: TextDecorationStyle;
  decorationThickness?: number;
}

const LAYOUT = [
  'inherit',
  'fontFamily',
  'fontSize',
  'fontWeight',
  'fontStyle',
  'height',
  'letterSpacing',
  'wordSpacing',
] as const;

const PAINT = [
  'color',
  'backgroundColor',
  'foreground',
  'background',
  'shadows',
  'decoration',
  'decorationColor',
  'decorationStyle',
  'decorationThickness',
] as const;

export class TextStyle {
  // Declared only: a style holds no more than it was given, which keeps merging cheap.
  readonly inherit: boolean;
  declare readonly color?: Color;
  declare readonly backgroundColor?: Color;
  declare readonly fontFamily?: string;
  declare readonly fontSize?: number;
  declare readonly fontWeight?: number;
  declare readonly fontStyle?: 'normal' | 'italic';
  declare readonly height?: number;
  declare readonly letterSpacing?: number;
  declare readonly wordSpacing?: number;
  declare readonly foreground?: TextPaint;
  declare readonly background?: TextPaint;
  declare readonly shadows?: readonly Shadow[];
  declare readonly decoration?: TextDecoration;
  declare readonly decorationColor?: Color;
  declare readonly decorationStyle?: TextDecorationStyle;
  declare readonly decorationThickness?: number;

  constructor(options: TextStyleOptions = {}) {
    Object.assign(this, options);
    this.inherit = options.inherit ?? true;
  }

  /** This style with some values replaced; it is a plain one, whatever class this is. */
  copyWith(options: TextStyleOptions): TextStyle {
    const values: Record<string, unknown> = { ...(this as TextStyleOptions) };
    for (const [key, value] of Object.entries(options)) if (value !== undefined) values[key] = value;
    // The two ways to colour exclude each other: the newer one holds.
    if (options.color !== undefined && !options.foreground) values['foreground'] = undefined;
    if (options.backgroundColor !== undefined && !options.background) values['background'] = undefined;
    return new TextStyle(values);
  }

  /** The style of a text in `other` that stands inside text of this style. */
  merge(other: TextStyle | null | undefined): TextStyle {
    if (!other || other === this) return this;
    if (!other.inherit || (this.inherit && other.covers(this))) return other;
    return this.copyWith({ ...other, inherit: this.inherit });
  }

  /** Says itself all that the other one says, so nothing of that one would be left. */
  private covers(other: TextStyle): boolean {
    for (const key in other) {
      const name = key as keyof TextStyleOptions;
      if (other[name] !== undefined && this[name] === undefined) return false;
    }
    return true;
  }

  compareTo(other: TextStyle): RenderComparison {
    if (this === other) return RenderComparison.identical;
    if (LAYOUT.some((key) => this[key] !== other[key])) return RenderComparison.layout;
    return PAINT.some((key) => !sameContent(this[key], other[key]))
      ? RenderComparison.paint
      : RenderComparison.identical;
  }
}
