/** A web view's settings and their wire format. The host receives the enums as numbers. */

export enum JavascriptMode {
  disabled = 0,
  unrestricted = 1,
}

export enum AutoMediaPlaybackPolicy {
  require_user_action_for_all_media_types = 0,
}

/** In an update, an undefined setting stays as it is. */
export interface WebSettings {
  javascriptMode?: JavascriptMode;
  hasNavigationDelegate?: boolean;
  debuggingEnabled?: boolean;
  /** Passed to the host under their own keys. */
  custom?: Record<string, unknown>;
  gestureNavigationEnabled?: boolean;
  /** Null selects the host's default. */
  userAgent?: string | null;
}

export interface CreationParams {
  initialUrl: string;
  settings: WebSettings;
  javascriptChannelNames: string[];
  autoMediaPlaybackPolicy: AutoMediaPlaybackPolicy;
}

/** Returns the settings that differ. Gesture navigation is fixed at creation, and removed custom keys are ignored. */
export function changedWebSettings(current: WebSettings, next: WebSettings): WebSettings {
  const changed = <K extends keyof WebSettings>(key: K) => (next[key] === current[key] ? undefined : next[key]);
  const custom = Object.entries(next.custom ?? {}).filter(([key, value]) => value !== current.custom?.[key]);
  return {
    javascriptMode: changed('javascriptMode'),
    hasNavigationDelegate: changed('hasNavigationDelegate'),
    debuggingEnabled: changed('debuggingEnabled'),
    custom: Object.fromEntries(custom),
    userAgent: changed('userAgent'),
  };
}

export function webSettingsToMap(settings: WebSettings): Record<string, unknown> {
  const { javascriptMode, hasNavigationDelegate, debuggingEnabled, custom, gestureNavigationEnabled } = settings;
  const all = { jsMode: javascriptMode, hasNavigationDelegate, debuggingEnabled, ...custom, gestureNavigationEnabled };
  const map = Object.fromEntries(Object.entries(all).filter(([, value]) => value != null));
  return settings.userAgent === undefined ? map : { ...map, userAgent: settings.userAgent };
}

export function creationParamsToMap(params: CreationParams): Record<string, unknown> {
  return { ...params, settings: webSettingsToMap(params.settings), userAgent: params.settings.userAgent ?? null };
}
