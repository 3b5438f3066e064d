/** Decisions about the device and its speech engine, and a few services that many screens share. */
import { buildSettings } from '@/constants/build_settings';
import { SpKeys } from '@/constants/sp_keys';
import { CommonPlugin } from '@/infra/plugin/common_plugin';
import { ProjectModePlugin } from '@/infra/plugin/project_mode_plugin';
import { device, saveTemporaryFile, vibration } from '@/platform';
import { uploadImage } from '@/protocol/client';
import { captureView, type GlobalKey } from '@/toolkit';
import { hasNetwork } from './net_util';
import { Setting } from './setting';
import { SpUtil } from './sp_util';

export class Util {
  static readonly isDebug = buildSettings.isDebug;
  /** Developers can have every recording fail. */
  static isOralError = false;
  static commonUserAgent = '';

  // Decided once, so that nothing changes its ways while the app runs.
  private static _isChivox?: boolean;
  private static _isVideoFailedNoCachePlay?: boolean;
  private static _isPPE?: boolean;

  /** Whether the outside vendor's speech engine is used in place of the in-house one. */
  static async isChivox(): Promise<boolean> {
    if (Util._isChivox === undefined) {
      const choice = await offUnlessOverridden(Setting.oralSorvex, SpKeys.isChivoxEnabled);
      // A host that does not name the version leaves it unmarked.
      Util._isChivox = (await Util.isUseChivox().catch(() => false)) || choice;
    }
    return Util._isChivox;
  }

  /** Whether this version of the app was marked for the outside engine. The mark is stored under the version itself. */
  static async isUseChivox(): Promise<boolean> {
    const version = await ProjectModePlugin.getAppUpdateVersion();
    return version !== undefined && (await SpUtil.getInstance()).getBool(version, false);
  }

  /** After recordings that failed: takes effect at the next start, and only if the remote switch allows it. */
  static async setupCurrentVersionUseChivox(): Promise<void> {
    if (await Setting.switchChivox()) await Util.setupCurrentVersionUseChivoxForTimeout();
  }

  /** After a recording that never ended. */
  static async setupCurrentVersionUseChivoxForTimeout(): Promise<void> {
    const version = await ProjectModePlugin.getAppUpdateVersion();
    if (version !== undefined) await (await SpUtil.getInstance()).putBool(version, true);
  }

  /** Whether a video that failed is played again without the cache. */
  static async isVideoFailedNoCachePlay(): Promise<boolean> {
    Util._isVideoFailedNoCachePlay ??= await offUnlessOverridden(Setting.videoPlayNoCache, SpKeys.isNoCacheEnabled);
    return Util._isVideoFailedNoCachePlay;
  }

  static async isOralErrorMode(): Promise<boolean> {
    return (await ProjectModePlugin.isProjectMode()) && Util.isOralError;
  }

  /** Whether developers' requests go to the server's trial version. */
  static async isPPE(): Promise<boolean> {
    Util._isPPE ??= (await SpUtil.getInstance()).getBool(SpKeys.debugPpeEnabled, true);
    return Util._isPPE;
  }

  /** One touch of the vibrator; length (in ms) and strength count on Android only. */
  static async impactFeedback({ amplitude = -1, time = 300 } = {}): Promise<void> {
    if (device.isIOS) return vibration.impact('medium');
    if (!(await vibration.hasVibrator())) return;
    const withStrength = amplitude >= 0 && (await vibration.hasAmplitudeControl());
    await vibration.vibrate(withStrength ? { duration: time, amplitude } : { duration: time });
  }

  /** Uploads a picture of the `RepaintBoundary` under the key; its address, or "" when anything fails. */
  static async cutScreen(key: GlobalKey): Promise<string> {
    try {
      const picture = await captureView(key, 3);
      const path = await saveTemporaryFile(`short${Date.now()}.png`, picture);
      return Util.formatAvatarUrl(await Util._updateAvatar({ path }));
    } catch {
      return '';
    }
  }

  /** Asks for the original size of a picture on the brand's own servers. */
  static formatAvatarUrl<T extends string | undefined | null>(url: T): T | string {
    const isOwn = url?.includes(buildSettings.brandDomain) || url?.includes('ry-data');
    return isOwn && !url?.includes('~') ? `${url}~0x0.jpg` : url;
  }

  /** What requests to servers and web pages say of the app; "" when the host does not answer. */
  static async getUserAgent(): Promise<string> {
    try {
      Util.commonUserAgent ||= (await CommonPlugin.getUserAgent()) ?? '';
      const version = (await CommonPlugin.getVersion()) ?? '';
      return `${Util.commonUserAgent} quorvelKx/${version} (${device.platform})`;
    } catch {
      return '';
    }
  }

  private static async _updateAvatar(file: { path: string }): Promise<string> {
    if (!(await hasNetwork())) return '';
    const reply = await uploadImage(file);
    return reply?.errNo === 0 ? reply.url : '';
  }
}

/** The opposite of a remote switch, unless a developer has chosen otherwise in project mode. */
async function offUnlessOverridden(remoteSwitch: () => Promise<boolean>, overrideKey: string): Promise<boolean> {
  const isProjectMode = await ProjectModePlugin.isProjectMode();
  const choice = !(await remoteSwitch());
  return isProjectMode ? (await SpUtil.getInstance()).getBool(overrideKey, choice) : choice;
}
