import { routerHooks } from '@/infra/router/router_hooks';
import { askServer } from '@/infra/util/ask_server';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { Account } from '@/packages/account';
import { debugPrint, unwatched } from '@/platform';
import {
  type Pronounce,
  PronounceType,
  ReqOfDelFavorVocabulary,
  ReqOfFavorVocabulary,
  ReqOfGetVocabularyInfo,
  type UserLessonDetail,
  type VocabularyDetailInfo,
} from '@/protocol/common';
import type { BuildContext } from '@/toolkit';

export const wordLookupHooks = {
  /** Set by the lesson player. Returns the lesson that encloses `context`. */
  lessonOf: (_context: BuildContext): UserLessonDetail | undefined => undefined,
};

/** Where a word was met; the words book keeps it with the word. */
export interface WordOrigin {
  sentence?: string;
  lesson?: UserLessonDetail;
}

/** A word that the dictionary knows, and its place in the learner's words book. */
export class FoundWord {
  isCollected: boolean;
  private _vocabularyId: bigint;

  /** @param _spell the word as it was looked up, which may differ from the dictionary's spelling */
  constructor(
    private readonly _spell: string,
    readonly info: VocabularyDetailInfo,
  ) {
    this.isCollected = info.isFavor;
    this._vocabularyId = info.vocabularyId;
  }

  /** The last American pronunciation, otherwise the first one. */
  get pronounce(): Pronounce | undefined {
    const { pronounces } = this.info;
    return pronounces.findLast(({ type }) => type === PronounceType.PRONOUNCE_TYPE_US) ?? pronounces[0];
  }

  /**
   * Adds the word to the book or removes it, and shows a toast. Resolves with whether the server did so. Asks for the
   * login instead if nobody is logged in: a guest's words would be lost.
   */
  async toggleCollected(context: BuildContext, origin: WordOrigin = {}): Promise<boolean> {
    if (Account.instance.isLogin === false) {
      void unwatched(routerHooks.requestLogin(context, 'collect_word'));
      return false;
    }
    const collects = !this.isCollected;
    const succeeded = await (collects ? this._collect(origin) : removeFromWordsBook([this._vocabularyId]));
    if (!succeeded) return false;
    // Not a flip: two quick taps send the same request twice.
    this.isCollected = collects;
    ToastUtil.showShortToast(collects ? '已加入单词本' : '已从单词本移除');
    return true;
  }

  private async _collect({ sentence, lesson }: WordOrigin): Promise<boolean> {
    const request = ReqOfFavorVocabulary.from({ spell: this._spell, sentence });
    if (lesson) {
      if (/^[+-]?\d+$/.test(lesson.id.id)) request.lessonId = BigInt(lesson.id.id);
      request.lessonTitle = lesson.title;
    }
    const response = await askServer((api) => api.FavorVocabulary(request));
    debugPrint(response);
    if (response?.errNo !== 0) return false;
    // A word may get its id only by being collected.
    if (this.info.vocabularyId === 0n) this._vocabularyId = response.vocabularyId;
    return true;
  }
}

/** Resolves with whether the server removed the words. */
export async function removeFromWordsBook(vocabularyIds: bigint[]): Promise<boolean> {
  const request = ReqOfDelFavorVocabulary.from({ vocabularyIds });
  return (await askServer((api) => api.DelFavorVocabulary(request)))?.errNo === 0;
}

export async function lookUpWord(spell: string): Promise<FoundWord | 'unknown' | 'failed'> {
  const request = ReqOfGetVocabularyInfo.from({ vocabularySpell: spell, fullInfo: false });
  const response = await askServer((api) => api.GetVocabularyInfo(request));
  debugPrint(response);
  if (!response) return 'failed';
  return response.has('vocabularyInfo') ? new FoundWord(spell, response.vocabularyInfo) : 'unknown';
}
