/** The engine's result for one recording. Parsing is strict: any field may be missing, none may have the wrong type. */

export interface VoiceTestResponse {
  accuracy?: number;
  audioUrl?: string;
  code?: number;
  coreType?: number;
  /** See `isSorvexResult`. */
  engineName?: string;
  /** The recording on the device. */
  filePath?: string;
  fluency?: number;
  integrity?: number;
  overall?: number;
  /** The engine's own result, which the server receives unchanged. */
  rawJsonText?: string;
  refText?: string;
  requestId?: string;
  surveyScore?: number;
  totalTime?: number;
  words: VoiceTestResponseWord[];
}

export interface VoiceTestResponseWord {
  /** Position of the last character in the reference text (inclusive). */
  endIndex?: number;
  endTime?: number;
  phones: VoiceTestResponsePhone[];
  refWord?: string;
  score?: number;
  startIndex?: number;
  startTime?: number;
}

interface VoiceTestResponsePhone {
  isError?: boolean;
  /** The phoneme that was heard. */
  recPhone?: string;
  /** The phoneme that was expected. */
  refPhone?: string;
  score?: number;
}

/** Whether the in-house engine produced the result. Any other name means the vendor's engine. */
export function isSorvexResult(response: VoiceTestResponse): boolean {
  return response.engineName === 'sorvex';
}

/** Throws if the text is not a well-formed result. */
export function voiceTestResponseFromJson(json: string): VoiceTestResponse {
  return parseResponse(JSON.parse(json), 'result');
}

/** Writes missing fields as `null`. */
export function voiceTestResponseToJson(response: VoiceTestResponse): string {
  return JSON.stringify(response, (_, value) => value ?? null);
}

type Parser<T> = (value: unknown, path: string) => T;

function optional<T>(expected: string, accepts: (value: unknown) => boolean): Parser<T | undefined> {
  return (value, path) => {
    if (value === undefined || value === null) return undefined;
    if (!accepts(value)) throw new TypeError(`${path} is not ${expected}`);
    return value as T;
  };
}

function listOf<T>(parseItem: Parser<T>): Parser<T[]> {
  return (value, path) => {
    if (!Array.isArray(value)) throw new TypeError(`${path} is not a list`);
    return value.map((item, index) => parseItem(item, `${path}[${index}]`));
  };
}

function record<T>(fields: { [Key in keyof T]-?: Parser<T[Key]> }): Parser<T> {
  return (value, path) => {
    if (!value || typeof value !== 'object' || Array.isArray(value)) throw new TypeError(`${path} is not an object`);
    const parsers = Object.entries<Parser<unknown>>(fields);
    return Object.fromEntries(
      parsers.map(([key, parse]) => [key, parse(Reflect.get(value, key), `${path}.${key}`)]),
    ) as T;
  };
}

const integer = optional<number>('an integer', Number.isInteger);
const text = optional<string>('a string', (value) => typeof value === 'string');
const flag = optional<boolean>('a boolean', (value) => typeof value === 'boolean');

const parsePhone = record<VoiceTestResponsePhone>({ isError: flag, recPhone: text, refPhone: text, score: integer });

const parseWord = record<VoiceTestResponseWord>({
  endIndex: integer,
  endTime: integer,
  phones: listOf(parsePhone),
  refWord: text,
  score: integer,
  startIndex: integer,
  startTime: integer,
});

const parseResponse = record<VoiceTestResponse>({
  accuracy: integer,
  audioUrl: text,
  code: integer,
  coreType: integer,
  engineName: text,
  filePath: text,
  fluency: integer,
  integrity: integer,
  overall: integer,
  rawJsonText: text,
  refText: text,
  requestId: text,
  surveyScore: integer,
  totalTime: integer,
  words: listOf(parseWord),
});
