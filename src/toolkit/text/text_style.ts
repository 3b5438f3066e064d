/** Text styles. Omitted values are inherited from the enclosing style. */
import type { Color } from '../core/color';
import { sameContent } from '../core/equality';
import type { LinearGradient, Shadow } from '../layout/decoration';

/** How much two spans or styles differ, in order of the work needed to update. */
export enum RenderComparison {
  identical,
  /** Only tap handling differs. */
  metadata,
  paint,
  layout,
}

export type TextDecoration = 'none' | 'underline' | 'overline' | 'lineThrough';
export type TextDecorationStyle = 'solid' | 'double' | 'dotted' | 'dashed' | 'wavy';

/** A fill for glyphs or their background. */
export interface TextPaint {
  color?: Color;
  gradient?: LinearGradient;
  /** The gradient's bounds relative to the text's top left corner; defaults to the whole text. */
  rect?: { left: number; top: number; width: number; height: number };
}

export interface TextStyleOptions {
  /** If false, inherits nothing from the enclosing style. */
  inherit?: boolean;
  color?: Color;
  backgroundColor?: Color;
  fontFamily?: string;
  fontSize?: number;
  fontWeight?: number;
  fontStyle?: 'normal' | 'italic';
  /** The line height as a multiple of the font size. */
  height?: number;
  letterSpacing?: number;
  wordSpacing?: number;
  /** Replaces `color`. */
  foreground?: TextPaint;
  /** Replaces `backgroundColor`. */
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
  // Declared only: an instance has just the properties it was given, which keeps merging cheap.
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

  /** Returns a copy with some values replaced. The copy is a plain `TextStyle`, even for a subclass. */
  copyWith(options: TextStyleOptions): TextStyle {
    const values: Record<string, unknown> = { ...(this as TextStyleOptions) };
    for (const [key, value] of Object.entries(options)) if (value !== undefined) values[key] = value;
    // `color` and `foreground` are mutually exclusive; the newer one wins.
    if (options.color !== undefined && !options.foreground) values['foreground'] = undefined;
    if (options.backgroundColor !== undefined && !options.background) values['background'] = undefined;
    return new TextStyle(values);
  }

  /** Returns `other` merged over this style. */
  merge(other: TextStyle | null | undefined): TextStyle {
    if (!other || other === this) return this;
    if (!other.inherit || (this.inherit && other.covers(this))) return other;
    return this.copyWith({ ...other, inherit: this.inherit });
  }

  /** True if this style sets every property that `other` sets, so that merging would change nothing. */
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
