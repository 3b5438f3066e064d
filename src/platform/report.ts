/** Reports an error that has no caller through the global error event, without interrupting the current code. */
export function reportUncaught(error: unknown): void {
  if (typeof globalThis.reportError === 'function') globalThis.reportError(error);
  else console.error(error);
}

/** Notifies each listener, skipping those removed during dispatch. One that throws doesn't stop the others. */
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
