// The map's landscapes ("lands"). Each milestone has its own colour and scenery.
import { colour } from '../palette';
import * as s from './scenery';

/**
 * A function and not finished markup, so the lists below can be built at load time and a drawing
 * is made only when it is called. Drawings with optional parameters fit this type bare: s.rock
 * runs with its default stone, while an arrow such as () => s.rock('#E3AE3C') fixes the colour.
 * Call an entry with empty brackets. If a bare one is handed to an array method as the callback,
 * the element lands in that optional parameter, and the types do not catch it.
 */
export type Thing = () => string;

/**
 * Nothing here fixes the length of the lists: A11 has twelve landmarks and B21 only three, so an
 * index that runs along the map must be wrapped or checked for the land at hand. The shade is an
 * eight-digit hex colour whose last pair is its opacity. In '#06324A14' that pair is 20 of 255,
 * about 8%, so where both layers overlap the ground is darkened by about 15%. A solid colour would
 * hide the ground instead of tinting it.
 */
export interface Land {
  /** The colour that the map paints behind this land's tiles. */
  ground: string;
  /** Laid over the ground for the banks; each bank has two layers of it. */
  shade: string;
  /** Landmarks, up to 96 wide and 118 high; each pair of tiles gets the next one. */
  landmarks: Thing[];
  /** Up to 72 wide and 80 high. */
  sights: Thing[];
  /** Up to 40 wide and 40 high. */
  details: Thing[];
}

/**
 * These accents follow the palette wherever they are used for roofs, hats, balloons and fruit. The
 * hex literals in the table do not, so after a change to the palette compare them by eye with the
 * ground they sit on.
 */
const { red, amber, blue, violet, orange } = colour;

/**
 * Order matters in these lists because landmarks are handed out in turn: inserting one moves the
 * later ones to other tiles. Repeats are kept apart, as with the windmill in second and ninth
 * place in A11. The size limits are not enforced, so work them out when passing a height: the
 * skyscraper's mast adds 10, so 100 makes 110 as a landmark and 62 makes 72 as a sight, within 118
 * and 80.
 */
export const lands: Record<string, Land> = {
  // A village among meadows: the first words.
  A11: {
    ground: '#00DD94',
    shade: '#06324A14',
    landmarks: [
      () => s.cottage(),
      s.windmill,
      () => s.friend('Hello!'),
      () => s.balloon(),
      () => s.cottage(blue),
      s.kite,
      s.blocks,
      () => s.friend('Hi!', { hat: 'cap', accent: amber }),
      s.windmill,
      () => s.cottage(violet, '#FFFDF6'),
      () => s.balloon(blue, '#FFFFFF'),
      s.globe,
    ],
    sights: [
      () => s.roundTree(),
      s.sheep,
      s.postbox,
      () => s.roundTree('#0FA57A', '#3FD0A0'),
      s.bench,
      () => s.signpost('ABC'),
    ],
    details: [s.flower, s.tuft, () => s.bush(), () => s.flower('#FFFFFF'), s.rock, () => s.flower(amber), s.tuft],
  },
  // Orchards and a farm.
  A12: {
    ground: '#8ADD5E',
    shade: '#06324A14',
    landmarks: [
      s.barn,
      () => s.fruitTree(),
      s.tractor,
      () => s.friend('Yummy!', { hat: 'cap', accent: red }),
      s.windmill,
      () => s.cottage(red),
      () => s.fruitTree(amber),
      s.tractor,
      s.barn,
      () => s.balloon(amber, '#FFFFFF'),
      () => s.friend('Thanks!', { accent: violet }),
      () => s.fruitTree(orange),
    ],
    sights: [s.cow, s.sunflower, s.haystack, () => s.fruitTree(), s.sheep, () => s.roundTree('#3DAE4B', '#7BD67F')],
    details: [
      s.bee,
      () => s.tuft('#4FAE3A'),
      () => s.bush('#55B94A', '#8FE07A'),
      () => s.flower(red),
      () => s.flower('#FFFFFF'),
      () => s.tuft('#4FAE3A'),
    ],
  },
  // A forest with a camp.
  A13: {
    ground: '#07C86A',
    shade: '#06324A14',
    landmarks: [
      () => s.tent(),
      s.cabin,
      () => s.pine(),
      () => s.friend('Look!', { hat: 'cap', accent: orange }),
      s.books,
      () => s.tent(blue),
      s.cabin,
      () => s.pine(),
      () => s.friend('Shh…', { hat: 'beret', accent: violet }),
      () => s.tent(red),
      s.globe,
      s.cabin,
    ],
    sights: [
      () => s.pine('#07884E', '#1BAA6C'),
      s.fox,
      s.campfire,
      () => s.pine(),
      s.owl,
      () => s.roundTree('#0A9A5C', '#2FC787'),
    ],
    details: [
      () => s.mushroom(),
      () => s.tuft('#04914B'),
      () => s.bush('#069455', '#2FBF80'),
      s.rock,
      () => s.mushroom(amber),
      () => s.tuft('#04914B'),
    ],
  },
  // A wide lake under clouds.
  A21: {
    ground: '#2CBCFF',
    shade: '#06324A14',
    landmarks: [
      s.sailboat,
      s.lighthouse,
      s.fisher,
      s.island,
      () => s.balloon(orange, '#FFFFFF'),
      s.sailboat,
      s.fisher,
      s.lighthouse,
      () => s.balloon(violet, '#FFFFFF'),
      s.island,
      () => s.friend('Nice!', { accent: amber }),
      s.sailboat,
    ],
    sights: [() => s.cloudPuff(), s.reeds, s.duck, () => s.cloudPuff(), s.reeds, s.duck],
    details: [s.lily, s.dots, s.rock, s.lily, s.dots, s.sparkle],
  },
  // Under and over the sea.
  A22: {
    ground: '#2D9BFF',
    shade: '#06324A14',
    landmarks: [
      s.whale,
      s.submarine,
      () => s.coral(),
      s.treasure,
      s.island,
      s.submarine,
      s.whale,
      () => s.friend('Wow!', { hat: 'headphones', accent: amber }),
      s.lighthouse,
      s.submarine,
      s.treasure,
      s.whale,
    ],
    sights: [() => s.fish(), () => s.coral('#FFB35C'), s.jellyfish, s.turtle, () => s.coral(), () => s.fish(red)],
    details: [s.seaweed, s.dots, s.rock, s.seaweed, s.dots, s.dots],
  },
  // Snow and stars.
  A23: {
    ground: '#6474FF',
    shade: '#06324A14',
    landmarks: [
      () => s.hill(),
      s.observatory,
      s.igloo,
      s.moon,
      () => s.friend('Brr!', { hat: 'beret', accent: red }),
      () => s.hill(),
      s.snowyPine,
      s.observatory,
      s.igloo,
      s.satellite,
      () => s.hill(),
      s.moon,
    ],
    sights: [
      s.snowyPine,
      s.snowman,
      s.penguin,
      s.snowyPine,
      () => s.cloudPuff('#FFFFFF8C'),
      () => s.signpost('Ski', red),
    ],
    details: [s.sparkle, s.rock, () => s.sparkle('#FFE9A8'), s.dots, s.sparkle, s.rock],
  },
  // A beach and the desert behind it.
  B11: {
    ground: '#FFDD66',
    shade: '#C2760026',
    landmarks: [
      s.pyramid,
      () => s.parasol(),
      s.palm,
      s.camel,
      s.sandcastle,
      s.cactus,
      () => s.friend('Sunny!', { hat: 'cap', accent: blue }),
      () => s.parasol(blue),
      s.pyramid,
      s.palm,
      s.camel,
      () => s.balloon(),
    ],
    sights: [s.cactus, s.palm, s.sandcastle, s.cactus, () => s.signpost('Sea', blue), s.stall],
    details: [
      s.ball,
      () => s.rock('#E3AE3C'),
      () => s.tuft('#B9A12E'),
      () => s.flower(),
      () => s.rock('#E3AE3C'),
      () => s.tuft('#B9A12E'),
    ],
  },
  // A town with a clock tower.
  B12: {
    ground: '#FFC44F',
    shade: '#C2500021',
    landmarks: [
      s.clockTower,
      s.doubleDecker,
      () => s.townhouse(),
      s.bridgeTower,
      () => s.friend('Taxi!', { hat: 'beret', accent: violet }),
      () => s.townhouse('#7FB7E8'),
      s.clockTower,
      s.doubleDecker,
      () => s.townhouse('#8FCFA8'),
      s.bridgeTower,
      () => s.cottage(red),
      () => s.friend('Tea?', { accent: red }),
    ],
    sights: [
      s.phoneBox,
      () => s.roundTree('#E57F2B', '#FFAE62'),
      s.taxi,
      s.lamp,
      s.postbox,
      () => s.roundTree('#D96A2A', '#F59A55'),
    ],
    details: [
      () => s.bush('#E08A2E', '#FFB868'),
      () => s.flower(red),
      () => s.rock('#E39A2A'),
      () => s.bush('#E08A2E', '#FFB868'),
      () => s.tuft('#C97C1E'),
      () => s.flower('#FFFFFF'),
    ],
  },
  // The big city and its fair.
  B13: {
    ground: '#FF9C4B',
    shade: '#C92E0021',
    landmarks: [
      s.ferrisWheel,
      () => s.skyscraper(),
      s.circusTent,
      s.bridgeTower,
      () => s.skyscraper('#8B6CF0', 84),
      () => s.friend('Great!', { hat: 'graduate', accent: violet }),
      s.rocket,
      s.ferrisWheel,
      () => s.skyscraper('#3E9FE8', 100),
      s.circusTent,
      () => s.friend('Bravo!', { hat: 'cap', accent: blue }),
      () => s.balloon(violet, '#FFFFFF'),
    ],
    sights: [s.stall, s.taxi, () => s.skyscraper('#F2688A', 62), s.lamp, s.cactus, s.stall],
    details: [
      () => s.bush('#E8743B', '#FFA06A'),
      s.sparkle,
      () => s.rock('#E0702E'),
      () => s.flower('#FFFFFF'),
      () => s.sparkle('#FFE9A8'),
      s.dots,
    ],
  },
  // The sky above the last lesson.
  B21: {
    ground: '#AE8AF9',
    shade: '#06324A14',
    landmarks: [s.rocket, () => s.planet(), s.astronaut],
    sights: [s.satellite, () => s.planet('#56C8F5', '#D9F3FF')],
    details: [s.sparkle, s.dots, () => s.sparkle('#FFE9A8')],
  },
};
