export * from './fitting_text';
export { fontsReady } from './fonts';
export * from './measure';
export type { ParagraphOptions, StrutStyle, TextAlign, TextOverflow } from './paragraph';
export * from './text';
export * from './text_span';
export * from './text_style';
