/** The context through which cards and pop-ups reach the learn tab. */
import { type BuildContext, type GlobalKey, inherited } from '@/toolkit';

export interface LearnInherited {
  /** Key of the info card under the map. */
  readonly cardKey: GlobalKey;
  /** The tab's own context, which outlives the map and its cards. */
  tabContext(): BuildContext;
  /** Sets whether the next return from another page refetches the home data (true by default). */
  setNeedResumeRefresh(value: boolean): void;
  /** Fetches the home data after a change, also if an older request is still running. */
  setFetchHomeData(): void;
}

const Type = inherited<LearnInherited>();

export const LearnInherited = { Provider: Type.Provider, of: Type.read };

export const LearnDataHelper = {
  /** Makes the learn tab fetch the home data again, which brings the next card. */
  fetchData(context: BuildContext): void {
    LearnInherited.of(context)?.setFetchHomeData();
  },

  /** Keeps the learn tab from refetching the next time that it is uncovered. */
  skipResumeRefresh(context: BuildContext): void {
    LearnInherited.of(context)?.setNeedResumeRefresh(false);
  },
};
