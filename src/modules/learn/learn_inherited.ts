/** What the learn tab offers to the cards and pop-ups below it. They look it up when they need it. */
import { type GlobalKey, inherited } from '@/toolkit';

export interface LearnInherited {
  /** Of the info card under the map. */
  readonly cardKey: GlobalKey;
  /** Whether the next return from another page loads the home data anew; it does unless told otherwise. */
  setNeedResumeRefresh(value: boolean): void;
  /** @param force also right after another load */
  setFetchHomeData(force: boolean): void;
}

const Type = inherited<LearnInherited>();

export const LearnInherited = { Provider: Type.Provider, of: Type.read };
