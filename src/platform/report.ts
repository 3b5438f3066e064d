/** Hands an error that has no caller to the page's own error event, so that neighbours go on and nothing is swallowed. */
export function reportUncaught(error: unknown): void {
  if (typeof globalThis.reportError === 'function') globalThis.reportError(error);
  else console.error(error);
}
