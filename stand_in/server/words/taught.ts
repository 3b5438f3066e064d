/** The words that the sample lessons teach, with everything that their cards and detail pages show. */
type Example = readonly [english: string, chinese: string];

/**
 * One entry of the dictionary, which finds it by its spelling and gives it an id by its position.
 * Spelling, meanings and pronunciations are part of every answer about the word; examples, phrases
 * and synonyms are sent only when full details are requested.
 */
export interface Word {
  /**
   * Must be unique in the whole dictionary, ignoring case: of two equal spellings, lookup finds
   * only the later entry, and the glossary comes after these words. It may contain a space, as
   * "fitting room" does, but no single quote at either end, because lookup strips those from the
   * word it is given.
   */
  spell: string;
  /** American, without slashes. */
  phonetic: string;
  /** British, where the dictionary has it. */
  british?: string;
  /**
   * Each text starts with its own part of speech, which is stored nowhere else. The words list
   * joins them with a space, so "size" reads "n. 尺码，号 n. 大小" there, while the word's own page gets
   * them as separate items.
   */
  meanings: string[];
  /**
   * `spell` is sent as the only highlight of each sentence, so the sentences use the word in
   * exactly that form and not in another, such as a plural.
   */
  examples: Example[];
  /**
   * Highlighted like the examples. May be empty, as for "fitting room".
   */
  phrases: Example[];
  /** By their shared meaning. */
  synonyms: Record<string, string[]>;
}

/**
 * These words open the dictionary, so their order sets their ids: "jacket" is 1, "meet" is 10 and
 * the first line of the glossary is 11. Adding, removing or moving a word shifts the ids of the
 * entries after it. The first words of a returning learner's book are looked up here by spelling,
 * among them "jacket", "try" and "gift", so removing one of those breaks that book.
 */
export const taughtWords: Word[] = [
  {
    spell: 'jacket',
    phonetic: 'ˈdʒækɪt',
    british: 'ˈdʒækɪt',
    meanings: ['n. 夹克；短上衣', 'n. （书的）护封'],
    examples: [
      ['I like this blue jacket.', '我喜欢这件蓝色夹克。'],
      ['Put on your jacket. It is cold.', '穿上夹克吧，天冷。'],
      ['This jacket is too big for me.', '这件夹克我穿太大了。'],
      ['How much is that jacket?', '那件夹克多少钱？'],
      ['My dad has a black jacket.', '我爸爸有一件黑色夹克。'],
    ],
    phrases: [
      ['leather jacket', '皮夹克'],
      ['down jacket', '羽绒服'],
      ['life jacket', '救生衣'],
      ['sports jacket', '休闲西装外套'],
      ['book jacket', '书的护封'],
    ],
    synonyms: { 'n. 外套': ['coat', 'top'], 'n. 封皮': ['cover'] },
  },
  {
    spell: 'dress',
    phonetic: 'dres',
    british: 'dres',
    meanings: ['n. 连衣裙', 'v. 穿衣服；给……穿衣服'],
    examples: [
      ['She has a red dress.', '她有一条红色连衣裙。'],
      ['Can I see that dress?', '我可以看看那条连衣裙吗？'],
      ['I dress for work at seven.', '我七点穿好衣服准备上班。'],
    ],
    phrases: [
      ['evening dress', '晚礼服'],
      ['dress up', '盛装打扮'],
    ],
    synonyms: { 'v. 穿': ['wear'] },
  },
  {
    spell: 'fitting room',
    phonetic: 'ˈfɪtɪŋ ruːm',
    british: 'ˈfɪtɪŋ ruːm',
    meanings: ['n. 试衣间'],
    examples: [
      ['Where is the fitting room?', '试衣间在哪里？'],
      ['The fitting room is over there.', '试衣间在那边。'],
    ],
    phrases: [],
    synonyms: {},
  },
  {
    spell: 'try',
    phonetic: 'traɪ',
    british: 'traɪ',
    meanings: ['v. 试；试用', 'v. 努力，设法', 'n. 尝试'],
    examples: [
      ['Can I try it on?', '我可以试穿一下吗？'],
      ['Please try this cake.', '请尝尝这个蛋糕。'],
      ['I try to speak English every day.', '我每天都努力说英语。'],
      ["Let's try again.", '我们再试一次吧。'],
    ],
    phrases: [
      ['try on', '试穿'],
      ['try out', '试用'],
      ['have a try', '试一试'],
      ['try again', '再试一次'],
      ['try your best', '尽你所能'],
    ],
    synonyms: { 'v. 试用': ['test'], 'v. 尝试': ['attempt'] },
  },
  {
    spell: 'size',
    phonetic: 'saɪz',
    british: 'saɪz',
    meanings: ['n. 尺码，号', 'n. 大小'],
    examples: [
      ['What size do you wear?', '你穿多大号的？'],
      ['Do you have a smaller size?', '有小一号的吗？'],
      ['The two rooms are the same size.', '这两个房间一样大。'],
    ],
    phrases: [
      ['shoe size', '鞋码'],
      ['the right size', '合适的尺码'],
    ],
    synonyms: {},
  },
  {
    spell: 'comfortable',
    phonetic: 'ˈkʌmfərtəbl',
    british: 'ˈkʌmftəbl',
    meanings: ['adj. 舒服的，舒适的', 'adj. 自在的'],
    examples: [
      ['These shoes are very comfortable.', '这双鞋很舒服。'],
      ['This is a comfortable room.', '这是一个舒适的房间。'],
      ['I feel comfortable with my friends.', '和朋友在一起我很自在。'],
    ],
    phrases: [['feel comfortable', '感到自在']],
    synonyms: { 'adj. 舒适的': ['cosy'] },
  },
  {
    spell: 'gift',
    phonetic: 'ɡɪft',
    british: 'ɡɪft',
    meanings: ['n. 礼物', 'n. 天赋'],
    examples: [
      ['This gift is for you.', '这份礼物是给你的。'],
      ["I'm looking for a gift.", '我想买一份礼物。'],
      ['She has a gift for music.', '她有音乐天赋。'],
    ],
    phrases: [
      ['birthday gift', '生日礼物'],
      ['gift shop', '礼品店'],
      ['gift card', '礼品卡'],
    ],
    synonyms: { 'n. 礼物': ['present'], 'n. 天赋': ['talent'] },
  },
  {
    spell: 'wrap',
    phonetic: 'ræp',
    british: 'ræp',
    meanings: ['v. 包，包装', 'v. 围，裹'],
    examples: [
      ['Can you wrap it, please?', '可以请你把它包起来吗？'],
      ["I'll wrap them for you.", '我帮你把它们包起来。'],
    ],
    phrases: [['wrap up', '包好；结束']],
    synonyms: { 'v. 包': ['pack', 'cover'] },
  },
  {
    spell: 'scarf',
    phonetic: 'skɑːrf',
    british: 'skɑːf',
    meanings: ['n. 围巾；头巾'],
    examples: [
      ['This scarf is very warm.', '这条围巾很暖和。'],
      ['How about a red scarf?', '红色的围巾怎么样？'],
    ],
    phrases: [['silk scarf', '丝巾']],
    synonyms: {},
  },
  {
    spell: 'meet',
    phonetic: 'miːt',
    british: 'miːt',
    meanings: ['v. 认识，结识', 'v. 见面；遇见'],
    examples: [
      ['Come and meet my friend.', '来认识一下我的朋友。'],
      ['Nice to meet you.', '很高兴认识你。'],
      ["Let's meet at seven.", '我们七点见吧。'],
    ],
    phrases: [['meet up', '碰面']],
    synonyms: { 'v. 见面': ['see'] },
  },
];
