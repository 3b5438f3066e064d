import type { HostMessage } from '@/platform/link/link';
import type { SpeechResult } from '../../stand_in/host/switches';
import { type Answering, steerServer } from '../../stand_in/server/control';
import { sleep } from './clock';
import type { Random } from './random';

export type HostCall = Extract<HostMessage, { type: 'call' }>;

/** Called all the time, so they are faulted less, or the log would show little else. */
const CHATTY_CHANNELS = ['tallyo', 'mirel'];

/** Not 500, which the sample server sends when its own code throws. */
export const ORDERED_SERVER_ERROR = 503;

const SERVER_FAULTS: Omit<Answering, 'operation'>[] = [
  { status: ORDERED_SERVER_ERROR },
  { status: 404 },
  { errNo: 1 },
  { errNo: 1, errTips: '示例服务器拒绝了请求' },
];
const SESSION_EXPIRED = 10016;
const SPEECH_FAULTS: SpeechResult[] = ['empty', 'malformed', 'late', 'error', 'never', [30], [95, 40, 75]];
const VIDEO_FAULTS = ['buffers', 'never_starts', 'stalls', 'breaks_off', 'fails', 'fails_with_cache'] as const;

/** Spells of trouble with the network, the server and the host. One spell lasts a few steps. */
export class Faults {
  private _stepsLeft = 0;
  private _hostFaultRate = 0;
  private _longestLatencyMs = 0;
  /** While set, each response takes this long. */
  latencyMs?: number;

  constructor(
    private readonly _random: Random,
    private readonly _note: (line: string) => void,
  ) {
    const send = fetch;
    globalThis.fetch = async (url, init) => {
      const response = await send(url, init);
      if (String(url).includes('/ryn/')) {
        await sleep(this.latencyMs ?? _random.between(20, 150 + this._longestLatencyMs));
      }
      return response;
    };
  }

  /** Returns what has begun. */
  begin(): string {
    const random = this._random;
    const { standIn } = window;
    const spells: [weight: number, begin: () => string][] = [
      [6, () => this._beginHostFaults()],
      [3, () => `the network is ${(standIn.network = 'none')}`],
      [3, () => `responses take up to ${(this._longestLatencyMs = random.pick([3000, 8000, 45_000]))} ms`],
      [3, () => this._answer({ ...random.pick(SERVER_FAULTS), times: random.pick([1, 2, 50]) })],
      [3, () => this.beginGaps()],
      [0.3, () => this._answer({ errNo: SESSION_EXPIRED, times: 1 })],
      [1, () => `clips: ${(standIn.video = random.pick(VIDEO_FAULTS))}`],
      [0.5, () => `the microphone is ${(standIn.microphone = random.pick(['denied', 'undecided'] as const))}`],
      [1, () => `next reading: ${standIn.speech[standIn.speech.push(random.pick(SPEECH_FAULTS)) - 1]}`],
    ];
    this._stepsLeft = random.between(2, 10);
    return random.shuffle(spells, ([weight]) => weight)[0][1]();
  }

  /** In each response, the server leaves something out. Even so, an episode gets to where it opens. */
  beginGaps(): string {
    this._stepsLeft ||= this._random.between(2, 10);
    return this._answer({ leavesOut: this._random.between(0, 2 ** 32) });
  }

  /** Start-up makes many host calls that are never made again. */
  beginAtStartUp(): string {
    if (this._random.chance(0.5)) return this._beginHostFaults();
    return this._random.chance(0.5) ? this.begin() : 'no faults';
  }

  private _answer(effects: Omit<Answering, 'operation'>): string {
    void steerServer({ answering: { operation: 'all', ...effects } });
    return `the server answers ${JSON.stringify(effects)}`;
  }

  private _beginHostFaults(): string {
    this._stepsLeft ||= 2;
    this._hostFaultRate = this._random.pick([0.1, 0.3, 0.6]);
    return `${this._hostFaultRate * 100} % of host calls go wrong`;
  }

  /** Call before the host handles the call. */
  onHostCall({ channel, method }: HostCall): void {
    const random = this._random;
    if (!random.chance(this._hostFaultRate * (CHATTY_CHANNELS.includes(channel) ? 0.1 : 1))) return;
    const fault = random.pick(['fails', 'fails', 'is late', 'is never answered']);
    this._note(`${channel} ${method} ${fault}; from ${callers()}`);
    if (fault === 'fails') window.standIn.failNext(channel, method, { message: `${channel} ${method} failed` });
    else if (fault === 'is late') window.standIn.delayNext(channel, method, random.between(200, 8000));
    else window.standIn.ignoreNext(channel, method);
  }

  afterStep(): void {
    if (this._stepsLeft === 0 || --this._stepsLeft > 0) return;
    this._note('the faults end');
    this.end();
  }

  /** Calls that were never answered stay so. */
  end(): void {
    const { standIn } = window;
    this._stepsLeft = 0;
    this._hostFaultRate = 0;
    this._longestLatencyMs = 0;
    if (standIn.network === 'none') standIn.network = this._random.pick(['wifi', 'wifi', 'mobile'] as const);
    standIn.video = 'plays';
    standIn.microphone = 'granted';
    void steerServer({ answering: { operation: 'all' } });
  }
}

/** The app's functions that led to the host call in progress. A rejection's own stack doesn't have them. */
function callers(): string {
  Error.stackTraceLimit = 20;
  const names = [...new Error().stack!.matchAll(/at (?:async )?([\w.$]+) /g)].map(([, name]) => name);
  const first = names.findLastIndex((name) => /\.invoke$|^askHost$/.test(name)) + 1;
  return names.slice(first, first + 4).join(' < ');
}
