/** Speech engine selection and miscellaneous device services shared by many screens. */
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
  /** Debug switch that makes every recording fail. */
  static isOralError = false;
  static commonUserAgent = '';

  // Cached, so that these decisions don't change while the app is running.
  private static _isChivox?: boolean;
  private static _isVideoFailedNoCachePlay?: boolean;
  private static _isPPE?: boolean;

  /** Whether the third-party speech engine is used instead of the in-house one. */
  static async isChivox(): Promise<boolean> {
    if (Util._isChivox === undefined) {
      const choice = await offUnlessOverridden(Setting.oralSorvex, SpKeys.isChivoxEnabled);
      // If the host reports no version, treat the version as not flagged.
      Util._isChivox = (await Util.isUseChivox().catch(() => false)) || choice;
    }
    return Util._isChivox;
  }

  /** Whether this app version is flagged to use the third-party engine. The version string is the preference key. */
  static async isUseChivox(): Promise<boolean> {
    const version = await ProjectModePlugin.getAppUpdateVersion();
    return version !== undefined && (await SpUtil.getInstance()).getBool(version, false);
  }

  /** Flags this version after failed recordings, if the remote flag allows it. Takes effect after a restart. */
  static async setupCurrentVersionUseChivox(): Promise<void> {
    if (await Setting.switchChivox()) await Util.setupCurrentVersionUseChivoxForTimeout();
  }

  /** Flags this version unconditionally, after a recording timed out. */
  static async setupCurrentVersionUseChivoxForTimeout(): Promise<void> {
    const version = await ProjectModePlugin.getAppUpdateVersion();
    if (version !== undefined) await (await SpUtil.getInstance()).putBool(version, true);
  }

  /** Whether a failed video is retried without the cache. */
  static async isVideoFailedNoCachePlay(): Promise<boolean> {
    Util._isVideoFailedNoCachePlay ??= await offUnlessOverridden(Setting.videoPlayNoCache, SpKeys.isNoCacheEnabled);
    return Util._isVideoFailedNoCachePlay;
  }

  static async isOralErrorMode(): Promise<boolean> {
    return (await ProjectModePlugin.isProjectMode()) && Util.isOralError;
  }

  /** Whether developer requests go to the server's pre-production environment. */
  static async isPPE(): Promise<boolean> {
    Util._isPPE ??= (await SpUtil.getInstance()).getBool(SpKeys.debugPpeEnabled, true);
    return Util._isPPE;
  }

  /** Vibrates once. `time` (ms) and `amplitude` apply on Android only. */
  static async impactFeedback({ amplitude = -1, time = 300 } = {}): Promise<void> {
    if (device.isIOS) return vibration.impact('medium');
    if (!(await vibration.hasVibrator())) return;
    const withStrength = amplitude >= 0 && (await vibration.hasAmplitudeControl());
    await vibration.vibrate(withStrength ? { duration: time, amplitude } : { duration: time });
  }

  /** Captures and uploads the `RepaintBoundary` with this key. Resolves with the image URL, or "" on any failure. */
  static async cutScreen(key: GlobalKey): Promise<string> {
    try {
      const picture = await captureView(key, 3);
      const path = await saveTemporaryFile(`short${Date.now()}.png`, picture);
      return Util.formatAvatarUrl(await Util._updateAvatar({ path }));
    } catch {
      return '';
    }
  }

  /** Appends the original-size suffix to the URL of an image on the brand's servers. */
  static formatAvatarUrl<T extends string | undefined | null>(url: T): T | string {
    const isOwn = url?.includes(buildSettings.brandDomain) || url?.includes('ry-data');
    return isOwn && !url?.includes('~') ? `${url}~0x0.jpg` : url;
  }

  /** Resolves with the user agent for API requests and web views, or "" if the host call fails. */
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

/** Resolves with the negated remote flag, unless a developer has overridden it in project mode. */
async function offUnlessOverridden(remoteSwitch: () => Promise<boolean>, overrideKey: string): Promise<boolean> {
  const isProjectMode = await ProjectModePlugin.isProjectMode();
  const choice = !(await remoteSwitch());
  return isProjectMode ? (await SpUtil.getInstance()).getBool(overrideKey, choice) : choice;
}
