/** The context through which cards and pop-ups reach the learn tab. */
import { type GlobalKey, inherited } from '@/toolkit';

export interface LearnInherited {
  /** Key of the info card under the map. */
  readonly cardKey: GlobalKey;
  /** Sets whether the next return from another page refetches the home data (true by default). */
  setNeedResumeRefresh(value: boolean): void;
  /** @param force bypasses the throttle */
  setFetchHomeData(force: boolean): void;
}

const Type = inherited<LearnInherited>();

export const LearnInherited = { Provider: Type.Provider, of: Type.read };
