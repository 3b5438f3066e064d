import { isInView, VTLifecycleState, VTStateMixin, whenAppInFront } from '@/infra/base';
import { LessonMonitor } from '@/infra/util/log/lesson_monitor';
import { KXLogger } from '@/infra/util/log/mirel_util';
import { showPermissionRefuseDialog } from '@/infra/widget/dialog/permission_refuse_dialog';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { VoiceTestManager, type VoiceTestResponse } from '@/packages/oral_engine';
import { device, lifecycle } from '@/platform';
import type { ChivoxSpecialWord, OralKeyWord } from '@/protocol/common';
import { isDoubleTap } from '@/toolkit';
import { RecordingFlow, type RecordingPhase } from './recording_flow';
import { referenceText } from './reference_text';

const SLOW_START_MS = 500;

/**
 * Connects a view to a `RecordingFlow`: the view rebuilds on every phase change and the flow ends with its page. It
 * records only while the page is on top and the app is in front. Record controls extend `OralEngineState`, which adds
 * server scoring.
 */
export abstract class OralEngineBaseState<P extends object> extends VTStateMixin(VTLifecycleState)<P> {
  /** Called whenever `isRecording` changes. */
  onRecordingCallBack?: (isRecording: boolean) => void;
  /** The sentence as displayed. */
  originEn = '';
  specialWords: readonly ChivoxSpecialWord[] = [];
  keyWords: readonly OralKeyWord[] = [];
  /** The sentence as the engine scores it. */
  englishStem = '';

  protected flow!: RecordingFlow;
  /** The wave then appears under the learner's finger, and a double tap would submit an empty recording. */
  private _recordStartMs = 0;
  private _isStartSlow = false;
  private _cancelSlowStart?: () => void;

  override initState(): void {
    super.initState();
    KXLogger.audio.info('initState');
    this.flow = this.own(
      new RecordingFlow({
        referenceText: () => this.englishStem,
        reqRecordPermission: () => this._mayRecord(),
        onPhaseChanged: (phase, previous) => this.onPhaseChanged(phase, previous),
        onEngineResult: (response) => this.onEngineResultReturn(response),
        trackTap: () => this.onTapRecordTrack(),
        reportAlarm: (event, params) => LessonMonitor.reportAlarmInfo(event, params, this.context),
        showToast: (message) => this.showToast(message),
      }),
    );
  }

  override onPause(fromApp: boolean): void {
    if (fromApp) KXLogger.audio.info(`didChangeAppLifecycleState state ${lifecycle.state}`);
    this.flow.interrupt();
  }

  /** The page stays mounted until its transition has finished. */
  override didPop(): void {
    super.didPop();
    this.flow.dispose();
  }

  get isRecording(): boolean {
    return this.flow.phase === 'recording';
  }

  /** The recording has stopped and its result is pending, or the host takes long to allow one. */
  get isRecordLoading(): boolean {
    return this.flow.phase === 'evaluating' || this._isStartSlow;
  }

  /** Sets what the next recording is scored against. Call it from `initState` and when the sentence changes. */
  handleSource(
    originEn = '',
    specialWords: readonly ChivoxSpecialWord[] = [],
    keyWords: readonly OralKeyWord[] = [],
  ): void {
    this.originEn = originEn;
    this.specialWords = [...specialWords].sort((a, b) => a.originalStartIndex - b.originalStartIndex);
    this.keyWords = keyWords;
    this.englishStem = referenceText(originEn, this.specialWords);
    KXLogger.audio.info(`handleSource: specialWords ${specialWords.length > 0}`);
    KXLogger.audio.info(`_handleReplaceWords sourceStr ${originEn} specialWords ${this.specialWords}`);
  }

  /** The record button's tap: starts a recording, or ends the running one. */
  onRecordTab(): void {
    if (!isDoubleTap(this._recordStartMs)) this.flow.toggle();
  }

  /** The wave's tap: ends the recording, which is then scored. */
  onStopRecord(): void {
    if (!isDoubleTap(this._recordStartMs)) this.flow.stop();
  }

  async reqRecordPermission(): Promise<boolean> {
    KXLogger.audio.info(`reqRecordPermission: ${device.isAndroid}`);
    const engine = VoiceTestManager.instance;
    if (device.isAndroid) return engine.reqRecordPermission();
    const permission = await engine.hasAudioPermission();
    if (permission === 1) return true;
    if (permission === -1) return engine.reqRecordPermission();
    if (this.context.route?.isCurrent)
      showPermissionRefuseDialog(this.context, '请在设备的"设置-隐私-麦克风"选项中，允许访问您的麦克风');
    return false;
  }

  /** Shows nothing over another page. */
  protected showToast(message: string): void {
    if (isInView(this.context)) ToastUtil.showShortToast(message);
  }

  private async _mayRecord(): Promise<boolean> {
    const isAllowed = await this.reqRecordPermission();
    // The system's prompt covers the app, and its answer can come before the host reports that the app is back.
    await whenAppInFront();
    return isAllowed && isInView(this.context);
  }

  protected onPhaseChanged(phase: RecordingPhase, previous: RecordingPhase): void {
    this._cancelSlowStart?.();
    this._isStartSlow = false;
    if (phase === 'checking') {
      this._cancelSlowStart = this.after(SLOW_START_MS, () => this.setState(() => (this._isStartSlow = true)));
    }
    if (phase === 'recording') this._recordStartMs = Date.now();
    this.setState();
    if (phase === 'recording' || previous === 'recording') this.onRecordingCallBack?.(phase === 'recording');
  }

  /** Sends the record button's click event. */
  protected abstract onTapRecordTrack(): void;

  /** Receives every engine result that has a `rawJsonText`. */
  protected abstract onEngineResultReturn(response: VoiceTestResponse): Promise<void>;
}
