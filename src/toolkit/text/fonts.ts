/**
 * The families that the design names, and what draws them where a device has none. `fonts.css` declares the Latin ones,
 * one family for each weight; Chinese comes from the device.
 */
const CHINESE = '"PingFang SC","Noto Sans SC","Noto Sans CJK SC","Source Han Sans SC",sans-serif';

const LATIN_FAMILIES = ['AvenirNext-Regular', 'AvenirNext-Medium', 'AvenirNext-DemiBold', 'AvenirNext-Bold'];

export const CHINESE_FAMILY = 'PingFang SC';

export function familyStack(family: string): string {
  return family === CHINESE_FAMILY ? CHINESE : `"${family}",${CHINESE}`;
}

/**
 * A line's height as a share of the font size, where the style names none. The design was measured with these values,
 * so a device's own font does not decide.
 */
export function naturalHeight(family: string): number {
  return family === CHINESE_FAMILY ? 1.4 : 1.366;
}

let ready: Promise<void> | undefined;

/** Measuring is right only after this. A font that cannot be loaded is replaced by the next in line and holds up nobody. */
export function fontsReady(): Promise<void> {
  // One letter from each file.
  const load = (family: string) => document.fonts.load(`16px "${family}"`, 'aāə');
  ready ??= Promise.allSettled(LATIN_FAMILIES.map(load)).then(() => {});
  return ready;
}
