import { MethodChannel, replyOf, unwatched } from '@/platform';
import { type EngineType, type VoiceTestRequest, voiceTestRequestToJson } from './params/voice_test_request';
import { type VoiceTestResponse, voiceTestResponseFromJson } from './params/voice_test_response';
import { VoiceTestManagerService } from './voice_test_manager_service';

export interface VoiceTestConfig {
  appId?: string;
  userId?: string;
  cluster?: string;
  /** The engine's cloud endpoint. */
  serverUrl?: string;
  engineType?: EngineType;
  oralRegion?: number;
  appVersion?: string;
  appUpdateVersion?: string;
  deviceId?: string;
  /** Stored, never sent. */
  oralWordKeyPointRatio?: number;
  /** Stored, never sent. */
  oralSentKeyPointRatio?: number;
}

const REQUIRED_KEYS = ['appId', 'userId', 'cluster', 'serverUrl'] as const;
const SENT_KEYS = [...REQUIRED_KEYS, 'engineType', 'oralRegion', 'appVersion', 'appUpdateVersion', 'deviceId'] as const;

class EngineHasNotInitException extends Error {
  constructor(readonly missing: string) {
    super(`该变量没有初始化----${missing}`);
  }

  override toString(): string {
    return this.message;
  }
}

/**
 * The client of the host's speech-evaluation plugin. It holds the engine configuration and no per-call state: keeping
 * to one recording at a time is up to the caller.
 */
export class VoiceTestManager {
  static readonly instance = new VoiceTestManager();

  private readonly _channel = new MethodChannel('voice_test_plugin');
  private _config: VoiceTestConfig = {};

  /** Replaces the whole configuration. */
  init(config: VoiceTestConfig): void {
    this._config = { ...config };
  }

  /** Throws `EngineHasNotInitException` if a required value is missing. */
  isReady(): true {
    const missing = REQUIRED_KEYS.find((key) => !this._config[key]);
    if (missing) throw new EngineHasNotInitException(missing);
    return true;
  }

  /** Sends the configuration without waiting for the host. A failure is only logged. */
  prepare(): void {
    this.isReady();
    const config = Object.fromEntries(SENT_KEYS.map((key) => [key, this._config[key] ?? null]));
    void unwatched(this._channel.invoke('prepare', { config: JSON.stringify(config) }));
  }

  /** Starts recording. Resolves once the recording has ended and been evaluated; `undefined` for a malformed reply. */
  start(request: VoiceTestRequest): Promise<VoiceTestResponse | undefined> {
    this.isReady();
    return replyOf('text', this._channel.invoke('start', { request: voiceTestRequestToJson(request) })).then(
      parseReply,
    );
  }

  /** Ends the recording. The result arrives as the reply to `start`. */
  async stop(): Promise<void> {
    await this._channel.invoke('stop');
  }

  async destroy(): Promise<void> {
    await this._channel.invoke('destroy');
  }

  /** Prompts for the microphone if necessary. */
  async reqRecordPermission(): Promise<boolean> {
    return (await replyOf('bool', this._channel.invoke('reqRecordPermission'))) ?? false;
  }

  /** 1 is granted, -1 is undecided, anything else is refused. */
  async hasAudioPermission(): Promise<number> {
    return (await replyOf('int', this._channel.invoke('hasAudioPermission'))) ?? 0;
  }

  /** Opens the app's page in the system settings. */
  async openPermissionSetting(): Promise<void> {
    await this._channel.invoke('openPermissionSetting');
  }
}

function parseReply(reply = ''): VoiceTestResponse | undefined {
  const { trackError } = VoiceTestManagerService.shared;
  if (!reply) trackError?.('resultJson', 'empty');
  try {
    return voiceTestResponseFromJson(reply);
  } catch (error) {
    console.log(String(error));
    trackError?.(String(error), reply);
    return undefined;
  }
}
