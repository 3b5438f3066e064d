/** Hands an error that has no caller to the page's own error event, so that neighbours go on and nothing is swallowed. */
export function reportUncaught(error: unknown): void {
  if (typeof globalThis.reportError === 'function') globalThis.reportError(error);
  else console.error(error);
}

/** Tells each listener, unless an earlier one has taken it away. One that throws stops no other. */
export function tellAll<L>(listeners: ReadonlySet<L>, tell: (listener: L) => void): void {
  for (const listener of [...listeners]) {
    if (!listeners.has(listener)) continue;
    try {
      tell(listener);
    } catch (error) {
      reportUncaught(error);
    }
  }
}
