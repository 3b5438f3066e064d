/** For browser tests: the words book's routes over a fake host and server. */

import type { ReactNode } from 'react';
import { routerHooks } from '@/infra/router/router_hooks';
import { RouterUtil } from '@/infra/router/router_util';
import { showInApp } from '@/infra/testing_app';
import { routes } from '@/modules/route_table';
import { fakePlayers } from '@/packages/vt_video_player/testing';
import { fakeHost } from '@/platform/testing';
import { fakeServer } from '@/protocol/client/testing';
import { RespOfDelFavorVocabulary } from '@/protocol/common';
import { PageRoute } from '@/toolkit';
import { findText, settle, tap, wait } from '@/toolkit/testing';
import './detail/words_book_detail';
import './explain_example/wordbook_example_more';

const nothing = () => null;

/** Resolves a handler's response only when the test says so. */
export function held<T>() {
  // A promise runs its executor at once, so `release` is assigned before `held` returns.
  let release!: (response: T) => void;
  const response = new Promise<T>((resolve) => (release = resolve));
  // Each call of `answer` returns the same promise, so one release answers all requests, and a
  // second release has no effect.
  return { answer: () => response, release };
}

export async function showWordsApp(answers: Parameters<typeof fakeServer>[1]) {
  const host = fakeHost({ tallyo: { onEventV3: nothing }, voice: { play: nothing, pause: nothing, clear: nothing } });
  const players = fakePlayers(host);
  const server = fakeServer(host, {
    // Deletions succeed by default. A test's own `answers` are spread later and override this.
    DelFavorVocabulary: () => RespOfDelFavorVocabulary.from({ errNo: 0 }),
    ...answers,
  });
  routerHooks.routes = routes;
  const app = await showInApp();
  const arrive = async () => {
    await settle(6);
    await wait(600);
  };
  // Pages can be stacked and repeat a label, so the last match in document order is taken. Without
  // a match this is `undefined`, and `tapLabel` passes that on unchecked.
  const labelled = (label: string) => [...app.element.querySelectorAll(`[aria-label="${label}"]`)].at(-1);
  return {
    ...app,
    host,
    server,
    players,
    arrive,
    labelled,
    find: (text: string) => findText(text, app.element),
    tapLabel: (label: string) => tap(labelled(label)!),
    /** Taps a word in a text, which opens its card. */
    async lookUp(word: string) {
      // The span's whole text must equal `word`, and the first such span is tapped.
      await tap([...app.element.querySelectorAll('.tk-text span')].find((one) => one.textContent === word)!);
      await arrive();
    },
    async push(page: ReactNode) {
      void app.navigator.push(new PageRoute(() => page));
      await arrive();
    },
    async open(url: string) {
      void RouterUtil().navigator(app.navigator.overlayContext, url);
      await arrive();
    },
  };
}
