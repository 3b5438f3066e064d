/** Runs the app with error tracing: every error is reported, and a page that keeps failing is closed. */
import { debugPrint } from '@/platform';
import { errorHooks } from '@/toolkit';
import { rememberOrigins } from './callback_origins';
import { replaceErrorWidget } from './custom_error_widget';
import { CustomNavigatorObserver } from './custom_navigator_observer';
import { getCreationLocation } from './error_location';
import { type CaughtError, ErrorReporter } from './error_reporter';
import type { TraceCallback } from './error_trace_struct';
import { divertDebugLines, recordConsole } from './recorded_console';

/** Call once, before the first render. */
export function runTraceApp(callback: TraceCallback): void {
  const observer = new CustomNavigatorObserver();
  const reporter = new ErrorReporter(callback, observer, errorHooks.onError);
  const handle = (caught: CaughtError) => {
    reporter.handle(caught).catch((error) => console.log(String(error)));
  };

  errorHooks.onError = (view) => handle({ exception: view.exception, view, widgetLocation: getCreationLocation() });
  // The browser also fires this for harmless notices, which have no `error`.
  addEventListener('error', ({ error }) => error && handle({ exception: error }));
  addEventListener('unhandledrejection', ({ reason }) => handle({ exception: reason }));
  recordConsole();
  rememberOrigins();

  prepareEnvironment(callback, reporter);
  callback.runRealApp(observer);
}

/** Project mode keeps the toolkit's console output and error view. */
function prepareEnvironment(callback: TraceCallback, reporter: ErrorReporter): void {
  if (callback.isTestChannel()) return;
  divertDebugLines();
  errorHooks.errorView = replaceErrorWidget(
    () => callback.getMaxErrorWidgetRatio(),
    () => {
      debugPrint('-# build error and ExceedRatio');
      reporter.exitPage();
    },
  );
}
