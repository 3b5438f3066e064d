/** Notices what must never happen, and can cause each of those things on purpose. */
import { createElement } from 'react';
import { askServer } from '@/infra/util/ask_server';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { MethodChannel, unwatched } from '@/platform';
import { ReqOfHome } from '@/protocol/common';
import { BackScope, errorHooks, reportError } from '@/toolkit';
import { steerServer } from '../../stand_in/server/control';
import { FAILURE_KINDS, type Failure, type FailureKind } from '../episode';
import type { Clock } from './clock';
import { ORDERED_SERVER_ERROR } from './faults';
import { isBlockedByToast, pushPage } from './screen';

/** Several times the longest time limit of a request. */
const LONGEST_BLOCK_MS = 180_000;
const STACK_LINES = 7;
/** Two entries of the developer tools' launch pad exist to throw these. */
const INTENDED_ERRORS = /\brejectSoon\b|add the text "Aaa" to the number 0/;

export class Detectors {
  private readonly _found: Failure[] = [];
  private _blockedSince?: number;

  constructor(private readonly _clock: Clock) {
    addEventListener('error', ({ error, message }) => this.report('page error', error ?? message));
    addEventListener('unhandledrejection', ({ reason }) => this.report('page error', reason));
    this._watchErrorViews();
    this._watchServer();
  }

  /** One error often trips several detectors; this is the most specific. */
  get failure(): Failure | undefined {
    return FAILURE_KINDS.flatMap((kind) => this._found.filter((failure) => failure.kind === kind))[0];
  }

  report(kind: FailureKind, cause: unknown): void {
    const text = cause instanceof Error ? `${cause}\n${cause.stack?.replace(/^.*\n/, '')}` : String(cause);
    if (INTENDED_ERRORS.test(text)) return;
    const lines = text.replace(/ \(http:.*\)/g, '').split('\n');
    this._found.push({ kind, detail: lines.slice(0, STACK_LINES).join('\n') });
  }

  /** Call after every step. Returns whether a toast blocks the screen. */
  checkToast(): boolean {
    const { now } = this._clock;
    this._blockedSince = isBlockedByToast() ? (this._blockedSince ?? now) : undefined;
    if (this._blockedSince === undefined) return false;
    if (now - this._blockedSince > LONGEST_BLOCK_MS) this.report('blocking toast', 'It has been up for three minutes');
    return true;
  }

  /** Call after every step. */
  checkHostMessages(): void {
    // The speech engine's faults include malformed results.
    const isFault = (mismatch: string) => mismatch.startsWith('The reply to voice_test_plugin start');
    const mismatch = window.standIn.mismatches.find((one) => !isFault(one));
    if (mismatch) this.report('undocumented message', mismatch);
  }

  /** The app replaces its error view during start-up, so the property is watched, not its value. */
  private _watchErrorViews(): void {
    let build = errorHooks.errorView;
    const watched: typeof build = (details) => {
      this.report('error view', details.exception);
      return build(details);
    };
    Object.defineProperty(errorHooks, 'errorView', { get: () => watched, set: (view) => (build = view) });
  }

  private _watchServer(): void {
    const send = fetch;
    globalThis.fetch = async (url, init) => {
      const response = await send(url, init);
      const isBug = response.status >= 500 && response.status !== ORDERED_SERVER_ERROR;
      if (isBug) this.report('server bug', `${url}: ${await response.text()}`);
      return response;
    };
  }
}

export const SABOTAGE: Record<FailureKind, () => void> = {
  'error view': () =>
    pushPage(() => {
      throw new Error('Sabotage');
    }),
  'page error': () => void Promise.reject(new Error('Sabotage')),
  'crash report': () => void reportError(new Error('Sabotage')),
  'server bug': () =>
    void steerServer({ answering: { operation: 'all', status: 501, times: 1 } }).then(() =>
      askServer((api) => api.HomeV2(new ReqOfHome())),
    ),
  'undocumented message': () => void unwatched(new MethodChannel('common').invoke('sabotage')),
  'blocking toast': () => void ToastUtil.showLoadingToast(),
  'dead end': () => pushPage(() => createElement(BackScope, { onBack: () => false })),
  hang: () => {
    for (;;);
  },
};
