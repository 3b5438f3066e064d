import { Account } from '@/packages/account';
import type { Operation } from '@/protocol/client/operations';
import { Message } from '@/protocol/message';
import { SAMPLE_ACCOUNTS } from '../../stand_in/sample_accounts';
import type { FailureKind } from '../episode';
import type { Clock } from './clock';
import { isDeveloping, screenText } from './screen';

/** Enough for every open page to become the next learner's. */
export const HANDOVER_MS = 3000;
/** What only one learner can send: the sample server never repeats these ids. */
const PERSONAL = /(?:studyProgressId|testId): \d{13}|我是(\d+)/g;

/** A text for the learner to type that says who has written it. */
export const signedText = (userID = Account.instance.userID) => `我是${userID ?? '新来的'}`;

/** Notices when a learner's work or name reaches the one who logs in next. */
export class Ownership {
  private readonly _authors = new Map<string, bigint>();
  private _userID?: bigint;
  private _name = '';
  private _handover?: { traces: string[]; end: number };

  constructor(
    private readonly _clock: Clock,
    private readonly _report: (kind: FailureKind, detail: string) => void,
  ) {}

  checkRequest({ name, request }: Operation, body: Uint8Array): void {
    const { userID } = Account.instance;
    if (!userID) return;
    for (const [work, signer] of String(Message.decode.call(request, body)).matchAll(PERSONAL)) {
      const author: bigint = this._authors.get(work) ?? (signer ? BigInt(signer) : userID);
      this._authors.set(work, author);
      if (author !== userID) this._report("another's work", `${name} as ${userID} has ${work} of ${author}`);
    }
  }

  /** Call after every step. Looks at all open pages once, some time after another learner has logged in. */
  checkScreen(): void {
    const { userID, name } = Account.instance;
    if (userID && userID !== this._userID) {
      // A name that the learner has changed may be an everyday word.
      const names = SAMPLE_ACCOUNTS.map((account) => account.name).filter((known) => this._name.startsWith(known));
      const traces = this._userID ? [signedText(this._userID), ...names] : [];
      this._handover = { traces, end: this._clock.now + HANDOVER_MS };
    }
    if (userID) [this._userID, this._name] = [userID, name];
    if (!this._handover || this._clock.now < this._handover.end) return;
    // What is typed into the developer tools is no learner's.
    const seen = !isDeveloping() && this._handover.traces.find((trace) => screenText().includes(trace));
    this._handover = undefined;
    if (seen) this._report("another's name", `${name} sees "${seen}"`);
  }
}
