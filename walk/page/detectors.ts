/** Notices what must never happen, and can cause each of those things on purpose. */
import { createElement, type ReactNode } from 'react';
import { askServer } from '@/infra/util/ask_server';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { MethodChannel, unwatched } from '@/platform';
import { operationList } from '@/protocol/client/operations';
import { ReqOfHome, ReqOfReportStudyProgress } from '@/protocol/common';
import { BackScope, errorHooks, GestureDetector, reportError, Text } from '@/toolkit';
import { SAMPLE_ACCOUNTS } from '../../stand_in/sample_accounts';
import { steerServer } from '../../stand_in/server/control';
import { FAILURE_KINDS, type Failure, type FailureKind } from '../episode';
import type { Clock } from './clock';
import { type HostCall, ORDERED_SERVER_ERROR } from './faults';
import type { Action } from './learner';
import { Ownership } from './ownership';
import { isBlockedByToast, isLoadingToastShown, pushPage, screenContent } from './screen';

/** Several times the longest time limit of a request. */
const LONGEST_BLOCK_MS = 180_000;
export const LONGEST_SILENCE_MS = 2500;
const QUIET_MS = 300;
/** The app asks for new messages by itself, whatever the learner does. */
const POLL = 'GetWsMsg';
const STACK_LINES = 7;
/** Two entries of the developer tools' launch pad exist to throw these. */
const INTENDED_ERRORS = /\brejectSoon\b|add the text "Aaa" to the number 0/;

export class Detectors {
  private readonly _found: Failure[] = [];
  private _blockedSince?: number;
  /** The names of the requests that the app waits for, by the id of their host call. */
  private readonly _requests = new Map<number, string>();
  private _lastExchange = 0;
  private readonly _ownership: Ownership;

  constructor(private readonly _clock: Clock) {
    addEventListener('error', ({ error, message }) => this.report('page error', error ?? message));
    addEventListener('unhandledrejection', ({ reason }) => this.report('page error', reason));
    this._ownership = new Ownership(_clock, (kind, detail) => this.report(kind, detail));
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
  checkLearner(): void {
    this._ownership.checkScreen();
  }

  /** Call after every step. */
  checkHostMessages(): void {
    // The speech engine's faults include malformed results.
    const isFault = (mismatch: string) => mismatch.startsWith('The reply to voice_test_plugin start');
    const mismatch = window.standIn.mismatches.find((one) => !isFault(one));
    if (mismatch) this.report('undocumented message', mismatch);
  }

  onHostCall({ id, channel, args }: HostCall): void {
    if (channel !== 'vl_network') return;
    const { url, body } = args as { url: string; body?: Uint8Array };
    const { pathname } = new URL(url);
    const operation = operationList.find(({ path }) => path === pathname);
    if (!operation) return;
    this._requests.set(id, operation.name);
    this._lastExchange = this._clock.now;
    if (body) this._ownership.checkRequest(operation, body);
  }

  onHostReply(id: number): void {
    if (this._requests.delete(id)) this._lastExchange = this._clock.now;
  }

  /** Taps, and waits while the screen doesn't show that a request of this tap is under way. */
  async watchTap(tap: Action): Promise<string | undefined> {
    const isQuiet = this._clock.now - this._lastExchange > QUIET_MS;
    const earlier = [...this._requests.keys()];
    const before = screenContent();
    const done = await tap();
    await this._clock.advance(50);
    // A request can also follow from an earlier one, and a second tap can undo the first.
    if (!done || done.startsWith('double-tap') || !isQuiet || earlier.some((id) => !this._requests.has(id)))
      return done;
    const asked = [...this._requests].filter(([id, name]) => name !== POLL && !earlier.includes(id));
    const isShown = () => screenContent() !== before || isLoadingToastShown();
    const isSilent = () => asked.some(([id]) => this._requests.has(id)) && !isShown();
    if (isSilent()) await this._clock.advance(LONGEST_SILENCE_MS);
    if (isSilent()) this.report('silent tap', `${done} sent ${asked.map(([, name]) => name)}, and nothing shows it`);
    return done;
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

/** Can't be left, so that the walk stays on it until a detector notices it. */
function pushDeadEnd(content?: ReactNode): void {
  pushPage(() => createElement(BackScope, { onBack: () => false }, content));
}

export function logInAs({ mobile }: { mobile: string }): void {
  window.standIn.phone = mobile;
  window.standIn.logIn();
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
  "another's work": () => {
    const request = ReqOfReportStudyProgress.from({ studyProgressId: 10n ** 12n });
    const send = () => askServer((api) => api.ReportStudyProgress(request));
    void send().then(() => {
      logInAs(SAMPLE_ACCOUNTS[1]!);
      setTimeout(send, 100);
    });
  },
  "another's name": () => {
    pushDeadEnd(SAMPLE_ACCOUNTS[0]!.name);
    logInAs(SAMPLE_ACCOUNTS[1]!);
  },
  'silent tap': () => {
    const ask = () => {
      window.standIn.ignoreNext('vl_network', 'send');
      void askServer((api) => api.HomeV2(new ReqOfHome()));
    };
    pushDeadEnd(createElement(GestureDetector, { onTap: ask }, createElement(Text, null, 'Sabotage')));
  },
  'dead end': () => pushDeadEnd(),
  hang: () => {
    for (;;);
  },
};
