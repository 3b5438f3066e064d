/** Word lookup, and each learner's words book. */
import {
  IMLessonType,
  LessonID,
  Pronounce,
  PronounceType,
  RespOfDelFavorVocabulary,
  RespOfFavorVocabulary,
  RespOfGetMyVocabularyList,
  RespOfGetVocabularyInfo,
  SourceInfo,
  Synonym,
  VocabularyDetailInfo,
  VocabularyExplainData,
  VocabularyProfile,
  WordsData,
} from '@/protocol/common';
import { spokenAudio } from '../clips';
import type { OrderHandlers } from '../control';
import type { Answers } from '../operations';
import type { User } from '../world';
import { type Entry, entries, lookUp } from './dictionary';

/**
 * Where the learner met a collected word. The word's details show it as `sourceInfo`.
 */
interface Source {
  lessonId: bigint;
  lessonTitle: string;
  sentence: string;
}

interface Collected {
  entry: Entry;
  /** Unix time in milliseconds. */
  favorTime: number;
  /**
   * Unset for words that an order filled in and for some of the first words, such as "dress";
   * their details then have no `sourceInfo`.
   */
  source?: Source;
}

const DAY_MS = 24 * 60 * 60 * 1000;
const FILLED_WORDS_A_DAY = 40;

const tryItOn = (sentence: string) => ({ lessonId: 210200202n, lessonTitle: 'Can I Try It On?', sentence });

/** What an account that has used the app before starts with. */
const firstWords: [spell: string, daysAgo: number, source?: Source][] = [
  ['jacket', 0, tryItOn('Yes, I like this blue jacket.')],
  ['try', 0, tryItOn('Can I try it on?')],
  ['dress', 0],
  ['beautiful', 1],
  ['size', 1],
  ['Lucy', 1],
  ['English', 3],
  ['evening', 3],
  ['3D', 3],
  ['birthday', 6],
  ['comfortable', 6],
  ['gift', 12],
  ['week', 12],
  ['meet', 40, { lessonId: 210100101n, lessonTitle: 'Nice to Meet You', sentence: 'Nice to meet you, Tom.' }],
];

/** By vocabulary id. */
function newBook(user: User): Map<bigint, Collected> {
  const words = (user.account.isNew ? [] : firstWords).map(([spell, daysAgo, source], at) => {
    // Subtracting the position keeps the list in the order above: "jacket", "try" and "dress" are
    // all from today, but each is about a millisecond older than the one before. Every spelling
    // above must be in the dictionary, or building the book throws on the missing entry.
    return { entry: lookUp(spell)!, favorTime: Date.now() - daysAgo * DAY_MS - at, source };
  });
  return new Map(words.map((word) => [word.entry.id, word]));
}

/**
 * `part` uses the function itself as the key, so each caller must pass this same `newBook`; an
 * inline function would get a fresh book on every call.
 */
const bookOf = (user: User) => user.part(newBook);

export interface WordsOrder {
  /** Replaces the words book with one of this many words; 0 empties it. */
  fill: number;
}

export function steerWords(user: User, { fill }: WordsOrder): void {
  const book = bookOf(user);
  // Emptied in place, because the user's state holds on to this same map.
  book.clear();
  // The app lists only words that begin with a letter.
  const listed = entries.filter(({ spell }) => /^[a-z]/i.test(spell));
  for (const [at, entry] of listed.slice(0, fill).entries()) {
    // Words 0 to 39 count as collected today, and word 40 as collected one day and 40 ms ago. The
    // falling times keep the dictionary's order when the list is sorted newest first.
    book.set(entry.id, { entry, favorTime: Date.now() - Math.floor(at / FILLED_WORDS_A_DAY) * DAY_MS - at });
  }
}

/**
 * Adds the type of this area's order to the shared interface. The key has to match the one in
 * `orders`.
 */
declare module '../control' {
  interface AreaOrders {
    words: WordsOrder;
  }
}

export const orders: OrderHandlers = { words: steerWords };

export const answers: Answers = {
  GetVocabularyInfo({ vocabularySpell, fullInfo }, user) {
    const entry = lookUp(vocabularySpell);
    // An unknown word is not an error here, unlike in FavorVocabulary: the reply just carries no
    // word, and its id reads as 0, which no entry has.
    if (!entry) return RespOfGetVocabularyInfo.from({ errNo: 0 });
    const collected = bookOf(user).get(entry.id);
    // When `fullInfo` is false, the last spread adds nothing, so examples, phrases, synonyms and
    // source are left out.
    const vocabularyInfo = VocabularyDetailInfo.from({
      vocabularyId: entry.id,
      spell: entry.spell,
      isFavor: collected !== undefined,
      pronounces: pronouncesOf(entry),
      explains: entry.meanings,
      ...(fullInfo && detailsOf(entry, collected?.source)),
    });
    return RespOfGetVocabularyInfo.from({ errNo: 0, vocabularyInfo });
  },

  GetMyVocabularyList({ offset, count }, user) {
    // The map can't give this order itself: collecting a word again renews its time but keeps its
    // old place in the map. The copy leaves the book untouched.
    const words = [...bookOf(user).values()].sort((a, b) => b.favorTime - a.favorTime);
    const data = words.slice(offset, offset + count).map(({ entry, favorTime }) => {
      return VocabularyProfile.from({
        vocabularyId: entry.id,
        spell: entry.spell,
        explain: entry.meanings.join(' '),
        audio: entry.phonetic === undefined ? undefined : spokenAudio(entry.spell),
        favorTime: BigInt(favorTime),
      });
    });
    // Counts the words really sent, not `count`. With 14 words, offset 10 and count 10, four are
    // sent, `nextOffset` is 14 and `hasMore` is false.
    const nextOffset = offset + data.length;
    const total = words.length;
    return RespOfGetMyVocabularyList.from({
      errNo: 0,
      data,
      count: data.length,
      total,
      nextOffset,
      hasMore: nextOffset < total,
    });
  },

  FavorVocabulary({ spell, lessonId, lessonTitle, sentence }, user) {
    const entry = lookUp(spell);
    if (!entry) return RespOfFavorVocabulary.from({ errNo: 1, errTips: '词典里没有这个词' });
    // Collecting a word again replaces its record, so it moves to the top of the list and shows
    // the latest source.
    bookOf(user).set(entry.id, { entry, favorTime: Date.now(), source: { lessonId, lessonTitle, sentence } });
    return RespOfFavorVocabulary.from({ errNo: 0, vocabularyId: entry.id });
  },

  DelFavorVocabulary({ vocabularyIds }, user) {
    // An id that is not in the book is ignored.
    for (const id of vocabularyIds) bookOf(user).delete(id);
    return RespOfDelFavorVocabulary.from({ errNo: 0 });
  },
};

function pronouncesOf({ spell, phonetic, british }: Entry): Pronounce[] {
  const accents = [
    [PronounceType.PRONOUNCE_TYPE_UK, british, 'Tom'],
    [PronounceType.PRONOUNCE_TYPE_US, phonetic, 'Emma'],
  ] as const;
  // Only an unset pronunciation drops an accent. An empty one, as "3D" has, still gets its audio,
  // while "Lucy" gets no accent at all.
  return accents.flatMap(([type, pronounce, speaker]) =>
    pronounce === undefined ? [] : [Pronounce.from({ type, pronounce, video: spokenAudio(spell, speaker) })],
  );
}

/**
 * The part of the answer that is sent only on request. Each pair is split into an English text,
 * with the entry's spelling as its highlight, and a plain Chinese one.
 */
function detailsOf({ spell, examples, phrases, synonyms }: Entry, source?: Source) {
  const highlighted = (words: string) => WordsData.from({ words, highlight: [spell] });
  const translated = ([english, chinese]: readonly [string, string]) =>
    VocabularyExplainData.from({ enWords: highlighted(english), cnWords: WordsData.from({ words: chinese }) });
  return {
    sentences: examples.map(translated),
    phrases: phrases.map(translated),
    synonym: Object.entries(synonyms).map(([cnText, words]) => Synonym.from({ cnText, words })),
    sourceInfo:
      source &&
      SourceInfo.from({
        lessonTitle: source.lessonTitle,
        lessonId: LessonID.from({ id: String(source.lessonId), type: IMLessonType.LESSON_TYPE_MAIN }),
        sourceSentence: highlighted(source.sentence),
      }),
  };
}
