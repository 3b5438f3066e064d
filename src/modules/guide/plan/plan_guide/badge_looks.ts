/** The pictures and texts of the plan's medals. Lengths are for a medal of `DESIGN_SIZE`. */
import type { Color, Point, Shadow } from '@/toolkit';

export const DESIGN_SIZE = 140;

export interface Lettering {
  /** From bottom to top. */
  colors: readonly [Color, Color];
  shadows: readonly Shadow[];
}

interface BadgeLook {
  imagePath: string;
  title: Lettering;
  subtitle: Lettering;
}

const shadow = (color: Color, x: number, y: number, blur: number): Shadow => ({ color, x, y, blur });

const silver: BadgeLook = {
  imagePath: 'assets/images/guide/badge_1.png',
  title: { colors: [0xffc8c8c8, 0xfffbfbfb], shadows: [shadow(0xcc4b4b4b, 0, 1, 0), shadow(0xff545454, 0, 1, 1)] },
  subtitle: { colors: [0xffe2e2e2, 0xfff5f5f5], shadows: [shadow(0xcc4d4d4d, 0, 1, 0), shadow(0xcc4e4e4e, 0, 1, 1)] },
};
const gold: BadgeLook = {
  imagePath: 'assets/images/guide/badge_2.png',
  title: { colors: [0xfffbedc9, 0xfffbfbfb], shadows: [shadow(0xff806520, 0, 1, 0), shadow(0xcc847352, 0, 1, 1)] },
  subtitle: { colors: [0xfffbf5e4, 0xfffcfcfc], shadows: [shadow(0xff8a6d2a, -1, 0, 0), shadow(0xff886d2a, 0, 0, 1)] },
};
const roseGold: BadgeLook = {
  imagePath: 'assets/images/guide/badge_3.png',
  title: { colors: [0xffffc9b3, 0xfffff0ea], shadows: [shadow(0xff954b31, 0, 1, 1), shadow(0xff9b5137, 0, 1, 0)] },
  subtitle: { colors: [0xffffcfbb, 0xfffff2ed], shadows: [shadow(0xffba8e79, 0, 0, 1), shadow(0xff9b5137, -1, 0, 0)] },
};
const unearned: BadgeLook = {
  imagePath: 'assets/images/guide/badge_4.png',
  title: { colors: silver.title.colors, shadows: [shadow(0xff545454, 0, 1, 1), shadow(0xff777272, 0, 1, 0)] },
  subtitle: {
    colors: silver.subtitle.colors,
    shadows: [shadow(0x994d4d4d, -1, 0, 0), shadow(0xcc4e4e4e, 0, 0, 1)],
  },
};

/** A text and its top left corner. */
export interface BadgeText extends Point {
  text: string;
}

export interface BadgeModel {
  look: BadgeLook;
  title?: BadgeText;
  subtitle?: BadgeText;
}

/** The blanks keep the shadows inside the text's box. */
const whole = (id: number, level: string, look: BadgeLook): [number, BadgeModel] => [
  id,
  { look, title: { text: ` ${level} `, x: 27, y: 38 } },
];

const staged = (levelId: number, level: string, look: BadgeLook, titleX = 27, stageX = 49) =>
  ['初级', '中级', '高级'].map((stage, index): [number, BadgeModel] => [
    levelId + 10 * (index + 1),
    { look, title: { text: ` ${level} `, x: titleX, y: 27 }, subtitle: { text: stage, x: stageX, y: 75 } },
  ]);

const models = new Map([
  whole(20000, 'A0', silver),
  ...staged(21000, 'A1', silver),
  ...staged(22000, 'A2', gold),
  ...staged(23000, 'B1', roseGold, 32, 52),
  whole(24000, 'B2', roseGold),
  whole(25000, 'C1', roseGold),
  whole(26000, 'C2', roseGold),
]);

/** An unknown milestone gets a medal without text. */
export function badgeModelOf(milestoneId: number, isEarned: boolean): BadgeModel {
  const model = models.get(milestoneId) ?? { look: silver };
  return isEarned ? model : { ...model, look: unearned };
}
