/** Maps a `.example` address to the page's own server. */
export function served(address: string): string {
  const url = new URL(address, location.href);
  if (!url.hostname.endsWith('.example')) return url.href;
  return new URL(url.pathname + url.search + url.hash, location.origin).href;
}
