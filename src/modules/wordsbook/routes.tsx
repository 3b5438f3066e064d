/*
 * Maps the words book's three URLs to pages behind dynamic imports, and checks the parameters of
 * the page that takes objects.
 */
import type { RouteTable } from '@/infra/router/route_table';
import { lazyPage } from '@/toolkit';
import { ExampleType } from './example_type';

const WordsBookList = lazyPage(async () => (await import('./list/words_book_list')).WordsBookList);
const WordsBookDetail = lazyPage(async () => (await import('./detail/words_book_detail')).WordsBookDetail);
const WordbookExampleMore = lazyPage(
  async () => (await import('./explain_example/wordbook_example_more')).WordbookExampleMore,
);

export const routes: RouteTable = {
  '//words_book_list': () => <WordsBookList />,
  '//words_book_detail': (bundle) => <WordsBookDetail word={bundle.getString('word')} />,
  '//words_book_example_more': (bundle) => {
    // Both parameters are objects, so a URL's query cannot supply them.
    const type = bundle.get('example_type') ?? ExampleType.sentences;
    // A missing parameter falls back to sentences or an empty list. One of the wrong kind throws
    // below, before the page is built with it.
    const examples = bundle.get('example_data') ?? [];
    if (type !== ExampleType.sentences && type !== ExampleType.phrases) throw new TypeError('Invalid example_type');
    if (!Array.isArray(examples)) throw new TypeError('Invalid example_data');
    return <WordbookExampleMore type={type} examples={examples} />;
  },
};
