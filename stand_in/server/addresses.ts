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
