/** The configuration of the host's push connection. */
export class WsChannelConfig {
  appId: number | null = null;
  fpid: number | null = null;
  deviceId: number | bigint | null = null;
  installId: number | bigint | null = null;
  appVersion: number | null = null;
  platform: unknown = null;
  network: unknown = null;
  /** Sent only to the host. */
  accessKey: string | null = null;
  sessionId: string | null = null;
  customParams: unknown = null;
  urls: string[] | null = null;
  channelId: unknown = null;

  toJson(): Record<string, unknown> {
    return {
      app_id: this.appId,
      fpid: this.fpid,
      device_id: this.deviceId,
      install_id: this.installId,
      access_key: this.accessKey,
      session_id: this.sessionId,
      urls: this.urls,
      custom_params: this.customParams,
      app_version: this.appVersion,
      platform: this.platform,
      network: this.network,
      channel_id: this.channelId,
    };
  }
}
