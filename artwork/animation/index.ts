// The app's animations by their path under public/assets/.
import { milestoneBadge, rankMedal } from '../badges';
import { colour } from '../palette';
import { robot, robotHead } from '../robot';
import { at, circle, gradient, line, path, picture, random, rect, resized, soft, star } from '../svg';
import { type Animation, box, fill, group, outline, oval, Scene, starShape, steady, stroke, trim } from './lottie';

const { green, ink, white, amber, red, blue, violet, orange } = colour;
const party = [green, amber, red, blue, violet, '#FF9FD6'];

/** Scale keyframes that pop in, overshoot and settle. */
const pop = (from: number, size = 100): [number, number][] => [
  [from, 0],
  [from + 7, size * 1.14],
  [from + 12, size * 0.96],
  [from + 16, size],
];

// Speakers

function speaker(tint: string, size = 24) {
  const scene = new Scene(size, size, 36);
  // Coordinates are written for a 24-unit square and multiplied by k, stroke widths included. The
  // 48-unit player gets k = 2, so point(12, 6) becomes [24, 12] and the 1.8 outline becomes 3.6.
  const k = size / 24;
  const point = (x: number, y: number) => [x * k, y * k];
  const cone = outline([
    point(4.5, 9.8),
    point(7.5, 9.8),
    point(12, 6),
    point(12, 18),
    point(7.5, 14.2),
    point(4.5, 14.2),
  ]);
  scene.shapes({}, group(cone, fill(tint), stroke(tint, 1.8 * k)));
  // Each wave is the right-hand quarter of a ring.
  const wave = (diameter: number, begins: number) => {
    // The frames must stay in ascending order, so `begins` has to lie between 0 and 23. With
    // begins = 11 the wave appears from frame 11 to 16, holds until 28 and is gone at 34, so the
    // loop restarts from the cone alone.
    const opacity: [number, number][] = [
      [0, 0],
      [begins, 0],
      [begins + 5, 100],
      [28, 100],
      [34, 0],
    ];
    // An ellipse's path starts at its top and runs clockwise, so 14 to 36 per cent covers about 50
    // to 130 degrees, centred on the point furthest right.
    scene.shapes({ opacity }, group(oval(10.4 * k, 12 * k, diameter * k), stroke(tint, 2 * k), trim(14, 36)));
  };
  wave(11, 2);
  wave(19, 11);
  return scene;
}

/** Vertical bars that rise and fall in turn. */
function bars(width: number, height: number, count: number, thickness: number, tint: string, seed: string) {
  const scene = new Scene(width, height, 48);
  const next = random(seed);
  const gap = width / count;
  const shapes = Array.from({ length: count }, (_, i) => {
    // Bars get lower towards the sides. Of four bars the outer two get 1 - 0.375 * 1.5 = 0.4375
    // and the inner two 0.8125; the factor stays above 0.25 for any count, because no bar's middle
    // reaches the edge.
    const middle = 1 - Math.abs((i + 0.5) / count - 0.5) * 1.5;
    const tall = () => Math.max(thickness, height * middle * (0.35 + next() * 0.65));
    const [first, second, third] = [tall(), tall(), tall()];
    // The height at frame 48 repeats the one at frame 0, so the loop closes without a jump.
    // `steady` returns finished keyframes, which `box` takes as they are. Inside the map callback
    // `tall` is a number that hides the function of the same name.
    const size = steady(
      [
        [0, first],
        [12, second],
        [24, third],
        [36, tall()],
        [48, first],
      ].map(([frame, tall]) => [frame, [thickness, tall]]),
    );
    return box(gap * (i + 0.5), height / 2, size, thickness / 2);
  });
  return scene.shapes({}, group(...shapes, fill(tint)));
}

// Marks and cheers

/** Small stars and dots that fly out from the middle. */
function burst(scene: Scene, x: number, y: number, radius: number, from: number, count = 10) {
  // The seed leaves out the starting frame, so awardCup's two bursts, which share x and radius,
  // use the same seed.
  const next = random(`burst ${x} ${radius}`);
  for (let i = 0; i < count; i++) {
    const turn = (i / count) * 2 * Math.PI + next() * 0.4;
    const reach = radius * (0.8 + next() * 0.3);
    const start = [x + Math.cos(turn) * radius * 0.4, y + Math.sin(turn) * radius * 0.4];
    const end = [x + Math.cos(turn) * reach, y + Math.sin(turn) * reach];
    const tint = fill(party[i % party.length]);
    const size = radius * (0.06 + next() * 0.05);
    // Each particle is a layer of its own, drawn around its local origin so that it spins about
    // its own middle. It arrives at from + 14, already fading, and is transparent at from + 20;
    // the layer ends one frame later. A burst from 8 therefore needs a scene of at least 29
    // frames.
    scene.shapes(
      {
        position: [
          [from, start],
          [from + 14, end],
        ],
        opacity: [
          [from, 0],
          [from + 2, 100],
          [from + 12, 100],
          [from + 20, 0],
        ],
        angle: [
          [from, 0],
          [from + 20, 120],
        ],
        from,
        to: from + 21,
      },
      group(i % 2 ? starShape(0, 0, size * 1.5) : oval(0, 0, size * 2), tint),
    );
  }
}

function mark(isRight: boolean) {
  const scene = new Scene(96, 96, 48);
  const tint = isRight ? green : '#FF7272';
  const shake: [number, number][] = [
    [14, 0],
    [17, -9],
    [21, 8],
    [25, -5],
    [29, 3],
    [32, 0],
  ];
  if (isRight) burst(scene, 48, 48, 45, 8);
  // The first group in a layer is drawn on top, so the solid disc covers the middle of the wider,
  // 20 per cent halo. The layer is added after the burst, which hides the particles' start behind
  // the disc.
  scene.shapes(
    { position: [48, 48], scale: pop(0), angle: isRight ? 0 : shake },
    group(oval(0, 0, 58), fill(tint)),
    group(oval(0, 0, 68), fill(tint, 20)),
  );
  const strokes = isRight
    ? [
        [
          [-13, 1],
          [-4, 10],
          [14, -9],
        ],
      ]
    : [
        [
          [-9, -9],
          [9, 9],
        ],
        [
          [9, -9],
          [-9, 9],
        ],
      ];
  // Each stroke needs its own layer because it appears at its own frame. The trim's end runs from
  // 0 to 100 per cent within eight frames, so the line seems to be written: the tick during frames
  // 8 to 16, the cross's second stroke during 12 to 20.
  strokes.forEach((points, i) => {
    const begins = 8 + i * 4;
    scene.shapes(
      { position: [48, 48], angle: isRight ? 0 : shake, from: begins },
      group(
        outline(points, false),
        stroke(white, 6.5),
        trim(0, [
          [begins, 0],
          [begins + 8, 100],
        ]),
      ),
    );
  });
  return scene;
}

function confetti() {
  const scene = new Scene(375, 812, 96);
  const next = random('confetti');
  for (let i = 0; i < 70; i++) {
    // Pieces alternate between the two sides. They start at x = 387 or -13, just outside the
    // 375-unit width, fly inwards and come down past the lower edge at 812, so that none pops into
    // view.
    const side = i % 2 ? 1 : -1;
    const start = [187 + side * 200, 470 + next() * 60];
    const top = [187 + side * (150 - next() * 290), 60 + next() * 300];
    const end = [top[0] - side * (next() * 60 - 10), 860 + next() * 60];
    const begins = Math.floor(next() * 10);
    const peak = begins + 16 + next() * 10;
    const size = 6 + next() * 6;
    const shape = i % 3 ? box(0, 0, [size, size * (0.5 + next() * 0.7)], 1.5) : oval(0, 0, size * 0.8);
    const spin = (next() - 0.5) * 1400;
    scene.shapes(
      {
        position: [
          [begins, start],
          [peak, top],
          [90 + next() * 6, end],
        ],
        angle: [
          [begins, 0],
          [96, spin],
        ],
        opacity: [
          [84, 100],
          [96, 0],
        ],
        from: begins,
      },
      group(shape, fill(party[i % party.length])),
    );
  }
  return scene;
}

/**
 * One wedge points upwards, from 16 per cent of the size out to 50, and is repeated at equal
 * angles. For size 188 it spans radii of about 30 to 94, leaving the centre free for the emblem.
 */
const rays = (size: number, tint: string, count = 10) =>
  picture(
    size,
    size,
    ...Array.from({ length: count }, (_, i) =>
      at(
        size / 2,
        size / 2,
        path(
          `M${-size * 0.035} ${-size * 0.16}L${-size * 0.09} ${-size * 0.5}H${size * 0.09}L${size * 0.035} ${-size * 0.16}Z`,
          tint,
        ),
        1,
        (i * 360) / count,
      ),
    ),
  );

const cup = picture(
  110,
  116,
  line('M26 24H12Q10 52 32 54M84 24H98Q100 52 78 54', '#EE9A12', 8),
  path('M22 12H88V40Q88 78 55 78T22 40Z', gradient('FFE08A', 'FFAE25', 60)),
  path('M32 18H42Q40 52 50 70Q32 62 32 40Z', '#FFFFFF59'),
  rect(18, 8, 74, 9, '#FFD04F', 4.5),
  rect(49, 76, 12, 18, '#EE9A12'),
  rect(30, 92, 50, 15, gradient('C98A4B', '9C6230'), 5),
  star(55, 42, 15, white),
);

/**
 * The order of calls sets the depth: rays, first burst, cup, second burst. The first burst flies
 * out behind the cup as it lands; the second starts at frame 58, near the end of the wobble, and
 * passes in front.
 */
function awardCup() {
  const scene = new Scene(188, 188, 120);
  scene.picture(rays(188, '#FFE9A899'), {
    position: [94, 94],
    scale: pop(4),
    angle: [
      [4, 0],
      [120, 50],
    ],
  });
  burst(scene, 94, 90, 88, 12, 12);
  scene.picture(cup, {
    position: [
      [0, [94, 118]],
      [10, [94, 92]],
      [16, [94, 97]],
    ],
    scale: pop(0),
    angle: [
      [40, 0],
      [46, -6],
      [54, 6],
      [60, 0],
    ],
  });
  burst(scene, 94, 90, 88, 58, 12);
  return scene;
}

/**
 * The medal starts at 60 per cent rather than 0, so it shows from the first frame. At its peak of
 * 128 per cent, when the burst begins, it is about 31 units wide and still fits the 40-unit scene.
 */
function rank(place: 1 | 2 | 3) {
  const scene = new Scene(40, 40, 60);
  burst(scene, 20, 20, 19, 8, 8);
  return scene.picture(resized(picture(24, 24, rankMedal(place)), 24, 24), {
    position: [20, 20],
    scale: [
      [0, 60],
      [8, 128],
      [15, 94],
      [20, 100],
    ],
    angle: [
      [20, 0],
      [26, -12],
      [34, 10],
      [40, 0],
    ],
  });
}

/**
 * `level` is a code without its stage, such as 'A1': milestoneBadge takes the colour from the land
 * 'A11' and draws three stars, so that key has to exist in `lands`.
 */
function levelBadge(level: string) {
  const scene = new Scene(375, 375, 120);
  const emblem = resized(milestoneBadge(level), 190, 190);
  scene.picture(rays(330, '#FFFFFF33', 12), {
    position: [187, 166],
    scale: pop(4),
    angle: [
      [0, 0],
      [120, 40],
    ],
  });
  burst(scene, 187, 166, 150, 12, 16);
  return scene.picture(emblem, {
    position: [187, 168],
    scale: pop(0),
    angle: [
      [0, -20],
      [16, 0],
      [60, 0],
      [66, -4],
      [74, 4],
      [80, 0],
    ],
  });
}

/** A pop-up's emblem on its ribbon: it lands on the card's upper edge in a burst. */
function emblems() {
  const length = 60;
  const scene = new Scene(314, 316, 3 * length);
  const disc = (sign: string) =>
    picture(
      150,
      120,
      soft('M20 62L4 74L14 84L6 100L44 96V62ZM130 62L146 74L136 84L144 100L106 96V62Z', '#E5533D', 4),
      circle(75, 58, 50, white),
      circle(75, 58, 44, gradient('FFE08A', 'FFAE25', 60)),
      at(75, 58, sign),
    );
  const signs = [
    disc(line('M-19 1L-6 14L20 -13', white, 11)),
    disc(soft('M0 -24L21 -2H9V22H-9V-2H-21Z', white, 5)),
    disc(star(0, 1, 26, white)),
  ];
  // The three emblems share one timeline of 180 frames, and each owns 60 of them: the second runs
  // from 60 to 120. Times are counted from the emblem's own start, and `from` and `to` cut its
  // layers off at the end; otherwise it would remain under the next one.
  signs.forEach((sign, i) => {
    const from = i * length;
    const to = from + length;
    scene.picture(rays(176, gradient('#FFE27A00', '#FFE27A'), 12), {
      position: [157, 158],
      scale: pop(from + 2),
      angle: [
        [from, 0],
        [to, 24],
      ],
      from,
      to,
    });
    burst(scene, 157, 158, 140, from + 6, 16);
    scene.picture(sign, { position: [157, 152], scale: pop(from), from, to });
  });
  // The names must stand in the order of `signs`, as the index alone ties a segment to its emblem.
  return scene.build(
    ...['tanchuang-done', 'tanchuang-beyond', 'tanchuang-star'].map((name, i) => ({
      name,
      from: i * length,
      frames: length,
    })),
  );
}

// The robot

const portrait = (look: Parameters<typeof robotHead>[0]) => picture(110, 100, at(55, 58, robotHead(look)));
const figure = (look: Parameters<typeof robot>[0]) => picture(128, 160, at(64, 62, robot(look)));

function cheeringHead(width: number, look: Parameters<typeof robotHead>[0], dance: [number, number][]) {
  const scene = new Scene(width, 58, 60);
  return scene.picture(resized(portrait(look), 58, 53), { position: [width / 2, 30], scale: pop(0), angle: dance });
}

/**
 * The position in this list is the streak: entry 0 belongs to one correct answer. The length also
 * decides how many activity files are made, so adding a look adds a file.
 */
const praise: Parameters<typeof robot>[0][] = [
  { arms: 'wave', eyes: 'happy' },
  { arms: 'up', eyes: 'happy', accent: amber },
  { arms: 'up', eyes: 'wink', accent: blue, hat: 'cap' },
  { arms: 'up', eyes: 'happy', accent: violet, hat: 'headphones' },
  { arms: 'up', eyes: 'happy', accent: red, hat: 'beret' },
  { arms: 'up', eyes: 'happy', accent: orange, hat: 'graduate' },
];

/** The robot's celebration grows with the number of consecutive correct answers. */
function streak(count: number) {
  const scene = new Scene(130, 130, 66);
  burst(scene, 65, 65, 60, 8, 6 + count * 2);
  if (count > 3) burst(scene, 65, 60, 62, 26, 6 + count * 2);
  // The jump grows from 6 for one answer to 16 for six, and the last hop uses half of it. `count`
  // starts at 1 and must not exceed the length of `praise`.
  const jump = 4 + count * 2;
  return scene.picture(resized(figure(praise[count - 1]), 92, 115), {
    position: [
      [0, [65, 96]],
      [10, [65, 66 - jump]],
      [18, [65, 68]],
      [28, [65, 68 - jump]],
      [36, [65, 68]],
      [46, [65, 68 - jump / 2]],
      [54, [65, 68]],
    ],
    scale: pop(0),
    angle: [
      [18, 0],
      [24, -5],
      [34, 5],
      [42, 0],
    ],
  });
}

/** The robot floats, looks around and blinks; its frame also fits a square. */
function floatingRobot() {
  const scene = new Scene(146, 131, 120);
  // The first and last keyframes are equal here and in `angle`, so the 120 frames can repeat
  // without a jump.
  const position = (y: number): [number, number[]][] => [
    [0, [73, y]],
    [30, [73, y - 5]],
    [60, [73, y]],
    [90, [73, y - 5]],
    [120, [73, y]],
  ];
  const angle: [number, number][] = [
    [0, -2],
    [60, 2],
    [120, -2],
  ];
  const open = resized(figure({ arms: 'wave' }), 100, 125);
  const happy = resized(figure({ arms: 'wave', eyes: 'happy' }), 100, 125);
  // These are the stretches with open eyes; the gaps, 46 to 50 and 80 to 84, are the blinks. A
  // layer shows up to but excluding its last frame, so the two lists together must cover 0 to 120
  // without gap or overlap. Both drawings share the same tracks, so only the eyes seem to change.
  const blinks: [number, number][] = [
    [0, 46],
    [50, 80],
    [84, 120],
  ];
  for (const [from, to] of blinks) scene.picture(open, { position: position(68), angle, from, to });
  for (const [from, to] of [
    [46, 50],
    [80, 84],
  ])
    scene.picture(happy, { position: position(68), angle, from, to });
  return scene.build();
}

/** Light runs over a medal and stars blink on its rim. */
function shine() {
  const scene = new Scene(140, 140, 54);
  const stars: [number, number, number][] = [
    [28, 30, 4],
    [112, 40, 12],
    [38, 100, 20],
    [104, 98, 27],
    [70, 14, 33],
  ];
  for (const [x, y, from] of stars) {
    scene.shapes(
      {
        position: [x, y],
        scale: [
          [from, 0],
          [from + 8, 100],
          [from + 18, 0],
        ],
        angle: [
          [from, 0],
          [from + 18, 60],
        ],
        from,
        to: from + 19,
      },
      group(starShape(0, 0, 11, 4, 0.3), fill('#FFFFFF')),
    );
  }
  // The ring has the centre and radius of the 46-unit circle in planMedal, which is also drawn on
  // 140 by 140.
  const ring = oval(70, 64, 92);
  // The arc's end runs ahead, from frame 0 to 30, and its start follows, from 4 to 44. The light
  // therefore grows out of the top, goes round once and shrinks to nothing shortly before the
  // opacity reaches 0.
  return scene
    .shapes(
      {
        opacity: [
          [0, 0],
          [6, 80],
          [34, 80],
          [46, 0],
        ],
      },
      group(
        ring,
        stroke('#FFFFFF', 3.5),
        trim(
          [
            [4, 0],
            [44, 100],
          ],
          [
            [0, 0],
            [30, 100],
          ],
        ),
      ),
    )
    .build();
}

/** Lights that drift along the review lesson's banner. */
function capsule() {
  const scene = new Scene(343, 72, 180);
  const next = random('capsule');
  for (let i = 0; i < 12; i++) {
    const [x, y, size] = [30 + next() * 290, 10 + next() * 52, 6 + next() * 26];
    const away = [x + 26 * (next() - 0.3), y - 12 * next()];
    // Each light is back at its starting place and opacity at frame 180, so the drift can repeat
    // unnoticed.
    scene.shapes(
      {
        position: [
          [0, [x, y]],
          [90, away],
          [180, [x, y]],
        ],
        opacity: [
          [0, 6],
          [90, 14],
          [180, 6],
        ],
      },
      group(i % 4 ? oval(0, 0, size) : starShape(0, 0, size * 0.4, 4, 0.35), fill('#FFFFFF')),
    );
  }
  return scene.build();
}

const flare = (animations: Record<string, Animation>) =>
  Object.fromEntries(Object.entries(animations).map(([name, animation]) => [`flare/${name}.json`, animation]));

/**
 * Functions that return a Scene are finished here: `named` adds a segment covering the whole
 * length, while a bare `build()` adds none. If two entries had the same path, the later one would
 * win.
 */
export const animations: Record<string, Animation> = {
  ...flare({
    speaker_dynamic: speaker(green).named('speaker', true),
    speaker_black_dynamic: speaker(ink).named('speaker-black', true),
    player: speaker(green, 48).named('player', true),
    words_book_playing: bars(24, 24, 4, 2.6, green, 'words').named('player-4lines', true),
    'record-wave': bars(375, 27, 62, 3, green, 'wave').named('record-wave', true),
    confetti: confetti().named('confetti shu'),
    correct1: mark(true).named('correct-one'),
    'correct-wrong-video': mark(false).named('correct-wrong'),
    awardcup: awardCup().named('1.2awardcup'),
    rank1: rank(1).named('no.1'),
    rank2: rank(2).named('no.2'),
    rank3: rank(3).named('no.3'),
    'A1-badge': levelBadge('A1').named('new-A1-badge'),
    'A2-badge': levelBadge('A2').named('new-A2-badge'),
    'B1-badge': levelBadge('B1').named('new-B1-badge'),
    tanchuang: emblems(),
    grading_test_great: cheeringHead(66.7, { eyes: 'happy', accent: amber }, [
      [16, 0],
      [22, -12],
      [30, 12],
      [38, -10],
      [46, 0],
    ]).named('great'),
    grading_test_come_on: cheeringHead(58, { eyes: 'wink', accent: blue }, [
      [16, 0],
      [26, -7],
      [40, 7],
      [50, 0],
    ]).named('come on'),
  }),
  ...Object.fromEntries(praise.map((_, i) => [`lottie/activity/correct${i + 1}/data.json`, streak(i + 1).build()])),
  'lottie/badge/data.json': shine(),
  'lottie/capsule/data.json': capsule(),
  'lottie/robot/data.json': floatingRobot(),
};
