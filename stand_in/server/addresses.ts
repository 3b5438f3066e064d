/** Addresses that the sample data uses. Their hosts end in `.example`, which the stand-in host finds on this server. */
import { buildSettings } from '@/constants/build_settings';

/** Any id gives a picture of its own; one that begins with "avatar" gives a face. */
export function pictureUrl(id: string): string {
  return `https://static.${buildSettings.brandDomain}/pictures/${encodeURIComponent(id)}.svg`;
}

export function uploadUrl(id: string): string {
  return `https://static.${buildSettings.brandDomain}/uploads/${id}`;
}

/** One of the sample web pages. */
export function pageUrl(name: string): string {
  return `https://${buildSettings.releaseWebHost}/m/${name}`;
}

/** The route that opens one of the sample web pages in the app. */
export function pageRoute(name: string, parameters: Record<string, string> = {}): string {
  return `qvschema3024://webview?${new URLSearchParams({ ...parameters, url: pageUrl(name) })}`;
}
