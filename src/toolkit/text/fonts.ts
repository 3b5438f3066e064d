/**
 * The design's font families and their fallbacks. `fonts.css` declares the Latin ones, one family per weight; Chinese
 * fonts come from the device.
 */
const CHINESE = '"PingFang SC","Noto Sans SC","Noto Sans CJK SC","Source Han Sans SC",sans-serif';

const LATIN_FAMILIES = ['AvenirNext-Regular', 'AvenirNext-Medium', 'AvenirNext-DemiBold', 'AvenirNext-Bold'];

export const CHINESE_FAMILY = 'PingFang SC';

export function familyStack(family: string): string {
  return family === CHINESE_FAMILY ? CHINESE : `"${family}",${CHINESE}`;
}

/**
 * Returns the default line height as a multiple of the font size. The design was measured with these values, so they
 * override the device font's metrics.
 */
export function naturalHeight(family: string): number {
  return family === CHINESE_FAMILY ? 1.4 : 1.366;
}

let ready: Promise<void> | undefined;

/**
 * Resolves when the fonts are loaded; measurements are wrong before that. A font that fails to load falls back and does
 * not block.
 */
export function fontsReady(): Promise<void> {
  // One character from each font file.
  const load = (family: string) => document.fonts.load(`16px "${family}"`, 'aāə');
  ready ??= Promise.allSettled(LATIN_FAMILIES.map(load)).then(() => {});
  return ready;
}
