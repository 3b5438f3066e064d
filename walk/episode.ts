/** What the runner in Node and the walker in the page exchange. */

/** The clock of both the app and the sample server starts here, so that a seed means the same on every day. */
export const START_TIME = new Date(2027, 2, 17, 10).getTime();

export const FAILURE_KINDS = [
  'error view',
  'page error',
  'crash report',
  'server bug',
  'undocumented message',
  "another's work",
  "another's name",
  'silent tap',
  'blocking toast',
  'dead end',
  'hang',
] as const;

export type FailureKind = (typeof FAILURE_KINDS)[number];

export interface Failure {
  kind: FailureKind;
  detail: string;
}

export type Category = 'areas' | 'routes' | 'activities' | 'dialogs';

/** One device from its first start. It is plain data, so that it survives the app's restarts. */
export interface Episode {
  /** Counts from 1, and chooses where the episode opens. */
  readonly number: number;
  /** The walker causes this failure itself, to prove that it would be noticed. */
  readonly sabotage?: FailureKind;
  /** The state of the random generator. */
  random: number;
  step: number;
  /** Milliseconds since `START_TIME`. */
  time: number;
  starts: number;
  /** How often each target has been tapped. */
  taps: Record<string, number>;
  log: string[];
  reached: Record<Category, string[]>;
  /** Set when the episode is over; until then, the runner restarts the app. */
  outcome?: 'passed' | Failure;
  /** What a whole walk has to reach. Only the page can read the app's tables. */
  required?: Record<Category, string[]>;
}

export function newEpisode(seed: number, number: number, sabotage?: FailureKind): Episode {
  const random = Math.imul(seed, 0x9e3779b1) ^ Math.imul(number, 0x85ebca6b);
  const reached = { areas: [], routes: [], activities: [], dialogs: [] };
  return { number, sabotage, random, step: 0, time: 0, starts: 0, taps: {}, log: [], reached };
}
