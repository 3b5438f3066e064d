import type { WordTip } from '@/protocol/common';
import { ChangeNotifier } from '@/toolkit';

export interface WordRecordItem {
  readonly tip: WordTip;
  /** The learner has tapped the word's speaker. */
  isPlayed: boolean;
  /** The word has passed at least once. */
  alreadyCorrected: boolean;
  /** The latest verdict. */
  isCorrect?: boolean;
}

/** What the learner has done with each word of the word correction page. */
export class WordRecordNotifier extends ChangeNotifier {
  readonly items: readonly WordRecordItem[];

  constructor(tips: readonly WordTip[]) {
    super();
    this.items = tips.map((tip) => ({ tip, isPlayed: false, alreadyCorrected: false }));
  }

  get playedCount(): number {
    return this.items.filter((item) => item.isPlayed).length;
  }

  get alreadyCount(): number {
    return this.items.filter((item) => item.alreadyCorrected).length;
  }

  update(index: number, isCorrect: boolean): void {
    const item = this.items[index];
    item.isCorrect = isCorrect;
    item.alreadyCorrected ||= isCorrect;
    this.notifyListeners();
  }
}
