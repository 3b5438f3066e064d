import { buildSettings } from '@/constants/build_settings';
import { NO_NETWORK_TIP } from '@/constants/tips';
import { MediaStatus, mediaNotifier } from '@/infra/audio/media_notifier';
import { CommonPlugin } from '@/infra/plugin/common_plugin';
import { KXLogger } from '@/infra/util/log/mirel_util';
import { hasNetwork } from '@/infra/util/net_util';
import { Setting } from '@/infra/util/setting';
import { Util } from '@/infra/util/util';
import { Account } from '@/packages/account';
import {
  CoreType,
  EngineType,
  VoiceTestManager,
  type VoiceTestResponse,
  voiceTestResponseToJson,
} from '@/packages/oral_engine';
import { Mirel } from '@/packages/vt_mirel';
import { debugPrint, unwatched, withTimeLimit } from '@/platform';

/** For the host's checks before a recording. Doesn't count the time under the system's prompt for the microphone. */
const CHECK_LIMIT_MS = 10_000;
/** The flow stops a recording after this long. */
const RECORD_TIMEOUT_MS = 30_000;
/** An engine that has not replied this long after its start is reported as hung. */
const TRACK_TIMEOUT_MS = 35_000;
/** How much longer to wait for a hung engine where the settings don't allow resetting the control at once. */
const HUNG_ENGINE_GRACE_MS = 15_000;
/** The engine's own limit, in case our stop never reaches it. */
const ENGINE_RECORD_LIMIT_MS = 40_000;
const FAILURES_BEFORE_FALLBACK = 3;

export const SCORING_FAILED_MESSAGE = '录音打分失败，请重试';

export enum RecordError {
  timeout = '1002',
  emptyReference = '1003',
  scoringFailed = '1004',
  engineFailed = '1005',
  emptyResult = '1006',
}

/** `checking` covers the network and permission checks; `evaluating` lasts until the result has been handled. */
export type RecordingPhase = 'idle' | 'checking' | 'recording' | 'evaluating';

/** What the flow needs from the control that owns it. */
export interface RecordingDelegate {
  /** The text to score; read when a recording starts. */
  referenceText(): string;
  /** Resolves with whether a recording may start now. */
  reqRecordPermission(): Promise<boolean>;
  onPhaseChanged(phase: RecordingPhase, previous: RecordingPhase): void;
  /** Receives a usable engine result, unless the flow was disposed. The flow stays in `evaluating` until it settles. */
  onEngineResult(response: VoiceTestResponse): Promise<void>;
  trackTap(): void;
  reportAlarm(event: string, params: Record<string, unknown>): void;
  showToast(message: string): void;
}

const log = (message: string) => KXLogger.audio.info(message);

/**
 * Runs one recording at a time for one control: idle → checking → recording → evaluating → idle. It stops the
 * recording when another medium plays, reports every step and failure, and marks this app version for the vendor's
 * engine when the in-house one keeps failing.
 */
export class RecordingFlow {
  isChivoxEngine = false;
  /** The latest recording was cut short by `interrupt`. */
  wasInterrupted = false;

  private _phase: RecordingPhase = 'idle';
  private _run = 0;
  private _recordTimer?: ReturnType<typeof setTimeout>;
  private _cancelTrackTimer?: () => void;
  private _failCount = 0;
  private _hasSetupChivox = false;
  private _disposed = false;
  private readonly _stopListeningToMedia = mediaNotifier.listen(() => this._onMediaStatusChange());

  constructor(private readonly _delegate: RecordingDelegate) {
    void unwatched(this._setUpEngine());
  }

  get phase(): RecordingPhase {
    return this._phase;
  }

  /** Identifies the latest recording, so that a late reply to an older one can be dropped. */
  get run(): number {
    return this._run;
  }

  /** Starts a recording, or ends the running one. Ignored while checking or evaluating. */
  toggle(): void {
    log(`onRecordTab isRecording ${this._phase === 'recording'}`);
    switch (this._phase) {
      case 'idle':
        mediaNotifier.announce(MediaStatus.Play, this);
        void this._record(++this._run);
        break;
      case 'recording':
        this.track('record_done', { is_time_out: false });
        this.stop();
        break;
      case 'checking':
      case 'evaluating':
        break;
    }
  }

  /** Ends the running recording, if any, so that it is evaluated. */
  stop(): void {
    log(`onStopRecord isRecording ${this._phase === 'recording'}`);
    if (this._phase !== 'recording') return;
    void unwatched(VoiceTestManager.instance.stop());
    this._enter('evaluating');
  }

  /** Ends the running recording, if any, without holding a poor result against the learner. */
  interrupt(): void {
    if (this._phase === 'recording') this.wasInterrupted = true;
    this.stop();
    log('_stopAllAction');
  }

  track(action: string, params: Record<string, unknown> = {}): void {
    this._delegate.reportAlarm('audio_track', { ...params, action, isChivoxEngine: String(this.isChivoxEngine) });
  }

  trackRecordError(code: RecordError, content = ''): void {
    const isChivoxEngine = String(this.isChivoxEngine);
    this._delegate.reportAlarm('oral_record', { error_code: code, content, isChivoxEngine });
  }

  dispose(): void {
    log('dispose');
    this._disposed = true;
    this.interrupt();
    this._stopListeningToMedia();
    this._cancelTimers();
  }

  private get _engineType(): EngineType {
    return this.isChivoxEngine ? EngineType.chivox : EngineType.sorvex;
  }

  private _enter(phase: RecordingPhase): void {
    const previous = this._phase;
    if (phase === previous) return;
    this._phase = phase;
    if (!this._disposed) this._delegate.onPhaseChanged(phase, previous);
  }

  private async _setUpEngine(): Promise<void> {
    this.isChivoxEngine = await Util.isChivox();
    const info = await CommonPlugin.getAppInfo();
    VoiceTestManager.instance.init({
      appId: '9399',
      userId: String(Account.instance.userID ?? 0),
      cluster: 'kx',
      serverUrl: buildSettings.speechServerUrl,
      oralRegion: 0,
      engineType: this._engineType,
      appUpdateVersion: String(info?.version_code ?? ''),
      appVersion: String(info?.version_name ?? ''),
      deviceId: String(info?.device_id ?? ''),
    });
    VoiceTestManager.instance.prepare();
  }

  private async _record(run: number): Promise<void> {
    this._enter('checking');
    try {
      if (await withTimeLimit(this._mayRecord(), CHECK_LIMIT_MS)) await this._recordAndEvaluate(run);
    } catch (error) {
      void Mirel.error('oral', String(error));
      if (!this._disposed) this._delegate.showToast(SCORING_FAILED_MESSAGE);
    } finally {
      if (run === this._run) {
        log('_onStartRecord: record finally return');
        this._cancelTimers();
        this._enter('idle');
      }
    }
  }

  private async _mayRecord(): Promise<boolean> {
    const hasNet = await hasNetwork();
    log(`_onStartRecord: has net: ${hasNet}`);
    this._delegate.trackTap();
    if (!hasNet) {
      this._delegate.showToast(NO_NETWORK_TIP);
      return false;
    }
    this.track('record', { english_stem: this._delegate.referenceText() });
    const granted = !this._disposed && (await this._delegate.reqRecordPermission());
    debugPrint(`hasRecordPermission:${granted}`);
    if (granted && !this._disposed) return true;
    log('_onStartRecord: no permissio');
    return false;
  }

  private async _recordAndEvaluate(run: number): Promise<void> {
    this.wasInterrupted = false;
    // A clip may have been started during the checks.
    mediaNotifier.announce(MediaStatus.Play, this);
    this._enter('recording');
    log('_startRecordTimer: ');
    this._recordTimer = setTimeout(() => this._onRecordTimer(), RECORD_TIMEOUT_MS);

    let response: VoiceTestResponse | undefined;
    let failure: string | undefined;
    try {
      response = await this._startEngine(run);
    } catch (error) {
      failure = String(error);
    }
    // After a timeout the learner may already be recording again: the timers and the phase are no longer ours.
    if (run !== this._run) return;

    // Also blocks a new recording while a result that arrived after the timeout is being scored.
    this._enter('evaluating');
    if (failure !== undefined) {
      log(`_onStartRecord: record error ${failure}`);
      void Mirel.error('oral', failure);
      this._fail(RecordError.engineFailed, failure);
    }
    this._cancelTimers();
    this.track('timer_cancel');
    if (response?.rawJsonText) {
      this.track('oral_success');
      if (!this._disposed) await this._delegate.onEngineResult(response);
    } else if (failure === undefined) {
      this._fail(RecordError.emptyResult, 'response is empty in start record');
    }
    await this._fallBackAfterRepeatedFailures();
  }

  private async _startEngine(run: number): Promise<VoiceTestResponse | undefined> {
    const refText = this._delegate.referenceText();
    if (!refText) {
      this.trackRecordError(RecordError.emptyReference);
      this._delegate.showToast(SCORING_FAILED_MESSAGE);
      return undefined;
    }
    log('_startTrackTimer: ');
    this._startTrackTimer(TRACK_TIMEOUT_MS, () => this._onTrackTimer(run));
    log('_onStartRecord: start record');
    const response = await VoiceTestManager.instance.start({
      refText,
      engineType: this._engineType,
      coreType: refText.split(' ').filter(Boolean).length > 1 ? CoreType.sentence : CoreType.word,
      recordDuration: ENGINE_RECORD_LIMIT_MS,
      keyPoint: '',
      phoneme: [],
    });
    if (response && (await Util.isOralErrorMode())) response.rawJsonText = undefined;
    log(`_onStartRecord: record done ${response && voiceTestResponseToJson(response)}`);
    return response;
  }

  private _fail(code: RecordError, content: string): void {
    this._failCount++;
    this.trackRecordError(code, content);
    if (!this._disposed) this._delegate.showToast(SCORING_FAILED_MESSAGE);
  }

  private async _fallBackAfterRepeatedFailures(): Promise<void> {
    if (this._failCount < FAILURES_BEFORE_FALLBACK || this._hasSetupChivox) return;
    this._hasSetupChivox = true;
    await Util.setupCurrentVersionUseChivox();
    this._delegate.reportAlarm('audio_track', { action: 'setup_chivox' });
  }

  private _onRecordTimer(): void {
    log('_onRecordTimer');
    this.stop();
    this.track('record_done', { is_time_out: true });
  }

  /** Doesn't run in the background, where the system may suspend the engine or hold back its reply. */
  private _startTrackTimer(limitMs: number, onExpire: () => unknown): void {
    const cancelled = new Promise<void>((resolve) => {
      this._cancelTrackTimer = resolve;
    });
    withTimeLimit(cancelled, limitMs).catch(onExpire);
  }

  private async _onTrackTimer(run: number): Promise<void> {
    this.trackRecordError(RecordError.timeout);
    await Util.setupCurrentVersionUseChivoxForTimeout().catch((error) => log(String(error)));
    const resetsControl = await Setting.chivoxDestroy();
    const stillWaiting = run === this._run && this._cancelTrackTimer !== undefined;
    if (!stillWaiting) return;
    if (resetsControl) this._enter('idle');
    else this._startTrackTimer(HUNG_ENGINE_GRACE_MS, () => this._enter('idle'));
  }

  private _cancelTimers(): void {
    clearTimeout(this._recordTimer);
    this._cancelTrackTimer?.();
    this._recordTimer = this._cancelTrackTimer = undefined;
  }

  private _onMediaStatusChange(): void {
    log('_onMediaStatueChange: on media status change');
    const { status, source } = mediaNotifier.value;
    if (this._phase !== 'recording' || status !== MediaStatus.Play || source === this) return;
    log('_onMediaStatueChange: on media status change stop all action');
    this.interrupt();
  }
}
