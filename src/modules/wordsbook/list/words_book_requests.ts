import { askServer } from '@/infra/util/ask_server';
import { parallel, type Task } from '@/packages/vt_dollar/parallel';
import { ReqOfGetMyVocabularyList, type VocabularyProfile } from '@/protocol/common';

const PAGE_SIZE = 1000;

/**
 * Resolves with all collected words, or `undefined` if the first page fails. The later pages are requested at once;
 * when one of them fails, the result holds the pages that arrived before the failure and the other `known` words.
 */
export async function loadWordsBook(known: readonly VocabularyProfile[]): Promise<VocabularyProfile[] | undefined> {
  const first = await loadPage();
  if (!first) return undefined;
  const profiles = [...first.data];
  if (profiles.length === 0 || !first.hasMore) return profiles;
  const tasks: Task<readonly VocabularyProfile[]>[] = [];
  for (let offset = PAGE_SIZE; offset < first.total; offset += PAGE_SIZE) {
    tasks.push((report) => void loadPage(offset).then((page) => report(page ? null : 'failed', page?.data)));
  }
  await parallel(tasks, (error, pages) => {
    for (const page of pages) profiles.push(...(page ?? []));
    if (!error) return;
    const loaded = new Set(profiles.map(({ vocabularyId }) => vocabularyId));
    profiles.push(...known.filter(({ vocabularyId }) => !loaded.has(vocabularyId)));
  });
  return profiles;
}

async function loadPage(offset?: number) {
  const request = ReqOfGetMyVocabularyList.from({ count: PAGE_SIZE, offset });
  const response = await askServer((api) => api.GetMyVocabularyList(request));
  return response?.errNo === 0 ? response : undefined;
}
