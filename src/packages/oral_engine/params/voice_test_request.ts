export enum EngineType {
  sorvex = 1,
  chivox = 2,
}

export enum CoreType {
  sentence = 0,
  word = 3,
}

/** Starts one evaluation. */
export interface VoiceTestRequest {
  /** The text that the recording is scored against. */
  refText: string;
  engineType: EngineType;
  coreType: CoreType;
  /** The engine ends the recording by itself after this many milliseconds. */
  recordDuration: number;
  keyPoint: string;
  phoneme: readonly string[];
}

export function voiceTestRequestToJson(request: VoiceTestRequest): string {
  const { refText, engineType, coreType, recordDuration, keyPoint, phoneme } = request;
  return JSON.stringify({ refText, engineType, coreType, recordDuration, keyPoint, phoneme });
}
