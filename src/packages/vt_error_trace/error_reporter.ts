/** Builds a report for each error, passes it to the app, and closes a page that keeps failing. */
import { debugPrint } from '@/platform';
import type { ViewErrorDetails } from '@/toolkit';
import { currentStackTrace, lastStackTrace } from './callback_origins';
import { ContinuousErrorChecker } from './continuous_error_checker';
import type { CustomNavigatorObserver } from './custom_navigator_observer';
import { getPageRoute } from './error_location';
import { ErrorTracePlugin } from './error_trace_plugin';
import type { CustomErrorDetails, TraceCallback } from './error_trace_struct';
import { copyRecordedLogs, printToConsole } from './recorded_console';

/** The minimum time between two error dialogs. */
const ALERT_INTERVAL_MS = 3000;

/** A caught error; toolkit errors include details. */
export interface CaughtError {
  readonly exception: unknown;
  /**
   * Absent for errors that arrive through the window's `error` and `unhandledrejection` events.
   */
  readonly view?: ViewErrorDetails;
  readonly widgetLocation?: string;
}

export class ErrorReporter {
  private readonly _checker = new ContinuousErrorChecker();
  private _previousErrorInfo = 'none';
  private _lastErrorTime?: number;
  /**
   * Holds the promise rather than its result, so errors that arrive together share one fetch. A
   * result of `none` is kept too.
   */
  private _commitId?: Promise<string>;

  /**
   * `_printViewError` must be the handler from before `errorHooks.onError` was replaced. The
   * replacement calls `handle`, so printing through it would loop.
   */
  constructor(
    private readonly _callback: TraceCallback,
    private readonly _observer: CustomNavigatorObserver,
    private readonly _printViewError: (details: ViewErrorDetails) => void,
  ) {}

  /**
   * The report copies the recorded lines before `_printLog` adds this error's own output to them.
   */
  async handle(caught: CaughtError): Promise<void> {
    const details = await this._reportError(caught);
    this._printLog(caught, details);
  }

  /** Closes the top page, never the first one. */
  exitPage(): void {
    const navigator = this._callback.getNavigatorKey().currentState;
    if (navigator?.canPop()) navigator.pop();
  }

  /**
   * The page, logs and time are taken synchronously, before the `await`, so they belong to the
   * moment of the error. `previousExceptionInfo` is read after the `await`, in the same
   * uninterrupted step that replaces it. Two errors reported in one go therefore still chain: the
   * second finds the text of the first.
   */
  private async _reportError(caught: CaughtError): Promise<CustomErrorDetails> {
    const { exception, widgetLocation = '' } = caught;
    const pageRoute = getPageRoute(this._observer);
    const logsBeforeError = copyRecordedLogs();
    const isContinuous = this._checker.checkContinuous(exception);
    const timeStamp = new Date();
    this._commitId ??= readCommitId();
    const details: CustomErrorDetails = {
      logsBeforeError,
      pageRoute,
      error: exception,
      errorText: textOf(caught),
      timeStamp,
      isContinuous,
      widgetLocation,
      commitId: await this._commitId,
      previousExceptionInfo: this._previousErrorInfo,
      previousStack: lastStackTrace() ?? 'none',
    };
    this._previousErrorInfo = `${exception} Time:${timeStamp.toISOString()}`;
    this._sendReport(details);
    return details;
  }

  /**
   * Closing the page and showing the dialog wait until the app's report has settled, whether it
   * succeeded or failed.
   */
  private _sendReport(details: CustomErrorDetails): void {
    const after = () => this._showAlertAfterReport(details);
    try {
      this._callback.reportError(details).then(after, after);
    } catch (error) {
      printToConsole(String(error));
    }
  }

  private _showAlertAfterReport({ error, errorText, isContinuous }: CustomErrorDetails): void {
    if (isContinuous) {
      debugPrint('# handleContinuousError');
      this.exitPage();
    }
    // The interval check comes first because it also stores the time, even when no dialog is
    // allowed.
    if (this._isErrorIntervalValid() && this._callback.isTestChannel()) {
      void ErrorTracePlugin.showExceptionAlertDialog(error, errorText);
    }
  }

  /**
   * Measures from the previous error, not the previous dialog. Errors at 0, 2000 and 4000 ms give
   * one dialog, as the third comes just 2000 ms after the second.
   */
  private _isErrorIntervalValid(): boolean {
    const last = this._lastErrorTime;
    this._lastErrorTime = Date.now();
    return last === undefined || this._lastErrorTime - last > ALERT_INTERVAL_MS;
  }

  /** Prints a page's first error in full and later ones abbreviated. */
  private _printLog(caught: CaughtError, { pageRoute, widgetLocation }: CustomErrorDetails): void {
    const isFirst = this._observer.printedErrors === 0;
    if (isFirst) {
      debugPrint(`-# pageRoute:${pageRoute}`);
      debugPrint(`-# location:${widgetLocation}`);
    }
    // View errors go to the toolkit's printer, also after the first; the abbreviation applies to
    // the others.
    if (caught.view) this._printViewError(caught.view);
    else
      printToConsole(
        isFirst ? textOf(caught) : `Another exception was thrown: ${String(caught.exception).trimStart()}`,
      );
    this._observer.printedErrors++;

    const previousStack = lastStackTrace();
    if (!isFirst || previousStack === undefined) return;
    const rule = '='.repeat(43);
    debugPrint(`-# previousStackStart${rule}\n    ${previousStack} previousStackEnd${rule}`);
  }
}

/**
 * A thrown value that is not an `Error` gets an empty stack, so its text ends with a line break.
 */
function textOf({ exception, view }: CaughtError): string {
  const stack = exception instanceof Error ? currentStackTrace(exception) : '';
  const text = `${exception}\n${stack}`;
  return view?.context ? `${view.context}: ${text}` : text;
}

/** The build writes its commit id to a file next to the page. */
async function readCommitId(): Promise<string> {
  try {
    const id = (await (await fetch('commit_id.txt')).text()).trim();
    // `fetch` doesn't reject on a status such as 404, so the pattern keeps an error page from
    // passing as an id.
    return /^[0-9a-f]{7,64}$/.test(id) ? id : 'none';
  } catch {
    return 'none';
  }
}
