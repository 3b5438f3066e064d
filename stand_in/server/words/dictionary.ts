/** Looks words up, whatever their case. */
import { glossary } from './glossary';
import { taughtWords, type Word } from './taught';

export interface Entry extends Omit<Word, 'phonetic'> {
  /** The app's `vocabularyId`; never 0. */
  id: bigint;
  /** American, without slashes. Unset for an entry without any pronunciation. */
  phonetic?: string;
}

const short = (spell: string, meanings: string[], phonetic?: string) => {
  return { spell, phonetic, meanings, examples: [], phrases: [], synonyms: {} };
};

const glossed = glossary
  .trim()
  .split('\n')
  .map((line) => {
    const [, spell, phonetic, meanings] = /^(\S+) (?:\/(.*?)\/ )?(.+)$/.exec(line)!;
    return short(spell, meanings.split('|'), phonetic);
  });

const pairs = (list: string) => list.split(',').map((pair) => pair.split(':'));
const owners = pairs(
  ":,my:我的,your:你的,her:她的,our:我们的,his:他的,their:他们的,Emma's:埃玛的,Lucy's:露西的,dad's:爸爸的",
);
const qualities = pairs(
  'beautiful:漂亮,big:大,black:黑色,blue:蓝色,cheap:便宜,clean:干净,dirty:脏,expensive:昂贵,green:绿色,grey:灰色,lovely:可爱,new:新,old:旧,orange:橙色,pink:粉色,purple:紫色,red:红色,small:小,white:白色,yellow:黄色',
);
const objects = pairs(
  'bag:包,bed:床,bike:自行车,book:书,boots:靴子,bowl:碗,box:盒子,car:汽车,chair:椅子,coat:外套,cup:杯子,desk:书桌,dress:连衣裙,gloves:手套,hat:帽子,jacket:夹克,lamp:台灯,pen:钢笔,phone:手机,scarf:围巾,shirt:衬衫,shoes:鞋,socks:袜子,umbrella:雨伞,watch:手表',
);

/** Phrases such as "my red hat": there are far too few words to fill a large words book. */
const phrases = owners.flatMap(([owner, whose]) =>
  qualities.flatMap(([quality, how]) =>
    objects.map(([object, what]) =>
      short(
        `${owner} ${quality} ${object}`.trim(),
        [`${whose}${how}${how.length > 1 && !whose ? '的' : ''}${what}`],
        '',
      ),
    ),
  ),
);

/** The words first, then the phrases. */
export const entries: Entry[] = [...taughtWords, ...glossed, ...phrases].map((word, at) => ({
  ...word,
  id: BigInt(at + 1),
}));

const bySpell = new Map(entries.map((entry) => [entry.spell.toLowerCase(), entry]));

/** The app sends a word with any quotes around it. */
export function lookUp(spell: string): Entry | undefined {
  return bySpell.get(
    spell
      .trim()
      .toLowerCase()
      .replace(/^'+|'+$/g, ''),
  );
}
