/** URLs for the sample data. Their hosts end in `.example`, which the stand-in host maps to this server. */
import { buildSettings } from '@/constants/build_settings';

/** Every id yields a distinct image; ids that start with "avatar" yield a face. */
export function pictureUrl(id: string): string {
  return `https://static.${buildSettings.brandDomain}/pictures/${encodeURIComponent(id)}.svg`;
}

export function uploadUrl(id: string): string {
  return `https://static.${buildSettings.brandDomain}/uploads/${id}`;
}

/** Returns the URL of a sample web page. */
export function pageUrl(name: string): string {
  return `https://${buildSettings.releaseWebHost}/m/${name}`;
}

/** Returns the route that opens a sample web page in the app. */
export function pageRoute(name: string, parameters: Record<string, string> = {}): string {
  return `qvschema3024://webview?${new URLSearchParams({ ...parameters, url: pageUrl(name) })}`;
}

/** Route options for a page whose header reaches under the status bar. */
export const IMMERSIVE = {
  immersive_status_bar: '1',
  status_bar_fade_animation: '1',
  status_bar_dark_mode: '1',
  back_btn_color: 'white',
  bounce_disable: '1',
  background_color: '0xFFFFFFFF',
};

/** The bridge page under a host name that the app doesn't trust. */
export const UNTRUSTED_BRIDGE_URL = 'https://elsewhere.example/m/bridge';
