/**
 * Remote feature flags, read from the host on every call. A flag is on only if its value is the number 1; a missing
 * flag takes its default.
 */
import { CommonPlugin } from '@/infra/plugin/common_plugin';
import { parseJsonObject } from '@/packages/vt_value';
import { debugPrint, device } from '@/platform';
import { optionalText } from './string_util';

export class JoinWechatSetting {
  enable = false;
  webLink = '/m/add-wechat';
  webviewParams =
    'qvschema3024://webview?status_bar_color=white&bounce_disable=1&status_bar_fade_animation=1&immersive_status_bar=1';
}

export class Setting {
  static readonly joinWechatSetting = new JoinWechatSetting();

  /** Whether a recording timeout also resets the record control. */
  static async chivoxDestroy(): Promise<boolean> {
    return !device.isIOS && isOn('feature_gating', 'chivox_destroy', true);
  }

  /** Whether the login pages start with the consent box ticked. */
  static async autoAgreeUserProtocol(): Promise<boolean> {
    return isOn('feature_gating', 'auto_agree_user_protocol', true);
  }

  static async videoPlayNoCache(): Promise<boolean> {
    return isOn('feature_gating', 'video_no_cache_enable', true);
  }

  /** Whether the in-house speech engine is used. */
  static async oralSorvex(): Promise<boolean> {
    return isOn('feature_gating', 'oral_sorvex', true);
  }

  /** Whether failed recordings switch this app version to the third-party speech engine. */
  static async switchChivox(): Promise<boolean> {
    return isOn('feature_gating', 'switch_oral_enable', device.isIOS);
  }

  static async quickLoginEnable(): Promise<boolean> {
    return isOn('quick_login', 'quick_login', true);
  }

  /** Updates and returns `joinWechatSetting`. Fields missing from the remote setting keep their value. */
  static async wechatLinkEnable(): Promise<JoinWechatSetting> {
    const setting = await readSetting('join_wechat_page');
    debugPrint(`拉取加微信页面配置: ${JSON.stringify(setting ?? null)}`);
    const { enable, web_link, web_view_params } = setting ?? {};
    const record = Setting.joinWechatSetting;
    if (isSet(enable)) record.enable = enable === 1;
    record.webLink = optionalText(web_link) ?? record.webLink;
    record.webviewParams = optionalText(web_view_params) ?? record.webviewParams;
    return record;
  }

  static preLoadWechatSettings(): void {
    void Setting.wechatLinkEnable();
  }
}

async function isOn(key: string, field: string, otherwise: boolean): Promise<boolean> {
  const value = (await readSetting(key))?.[field];
  return isSet(value) ? value === 1 : otherwise;
}

async function readSetting(key: string): Promise<Record<string, any> | undefined> {
  return parseJsonObject(await CommonPlugin.getAppSettingItemByKey(key).catch(() => undefined));
}

function isSet(value: unknown): boolean {
  return value !== undefined && value !== null;
}
