/**
 * The toolkit's error handler and the fallback view for a failed build. Both can be replaced at run time and are read
 * when an error occurs.
 */
import { createElement, type ReactNode } from 'react';

export interface ViewErrorDetails {
  exception: unknown;
  stack?: string;
  /** What the toolkit was doing, such as "building LessonDetail". */
  context?: string;
}

type ErrorHook = (details: ViewErrorDetails) => void;
type ErrorViewBuilder = (details: ViewErrorDetails) => ReactNode;

const printError: ErrorHook = (details) => console.error(details.context ?? 'error', details.exception);

const plainErrorView: ErrorViewBuilder = (details) =>
  createElement(
    'pre',
    { style: { color: '#ff0', background: '#a00', margin: 0, overflow: 'auto', font: '12px monospace' } },
    String(details.exception),
  );

export const errorHooks: { onError: ErrorHook; errorView: ErrorViewBuilder } = {
  onError: printError,
  errorView: plainErrorView,
};

export function reportError(exception: unknown, context?: string): ViewErrorDetails {
  const stack = exception instanceof Error ? exception.stack : undefined;
  const details: ViewErrorDetails = { exception, stack, context };
  try {
    errorHooks.onError(details);
  } catch (error) {
    console.error(error);
  }
  return details;
}

/** Calls each listener, skipping those removed during dispatch. A listener that throws does not stop the others. */
export function callAll<A extends unknown[]>(listeners: Iterable<(...args: A) => void>, ...args: A): void {
  for (const listener of [...listeners]) {
    if (listeners instanceof Set && !listeners.has(listener)) continue;
    try {
      listener(...args);
    } catch (error) {
      reportError(error, 'calling a listener');
    }
  }
}
