/** What the error trace needs of the app, and what it hands to it. */
import type { GlobalKey, NavigatorState } from '@/toolkit';
import type { CustomNavigatorObserver } from './custom_navigator_observer';

/** One error with all that helps to understand it. */
export interface CustomErrorDetails {
  /** The last console lines, the oldest first. */
  readonly logsBeforeError: readonly string[];
  /** The page's route and the views on it. */
  readonly pageRoute: string;
  readonly error: unknown;
  readonly errorText: string;
  readonly timeStamp: Date;
  /** The same error has come again and again. */
  readonly isContinuous: boolean;
  readonly previousExceptionInfo: string;
  /** Where the failing view was created; empty when the build does not know. */
  readonly widgetLocation: string;
  /** Where the callback that ran last had been handed over, such as to a timer. */
  readonly previousStack: string;
  readonly commitId: string;
}

export abstract class TraceCallback {
  /** Starts the app's root view; its navigator must tell `observer` of its routes. */
  abstract runRealApp(observer: CustomNavigatorObserver): void;
  /** The app runs in project mode. */
  abstract isTestChannel(): boolean;
  abstract getNavigatorKey(): GlobalKey<NavigatorState>;
  abstract reportError(details: CustomErrorDetails): Promise<void>;

  /** The share of the screen that a failed view may cover before its page is closed. */
  getMaxErrorWidgetRatio(): number {
    return 0.2;
  }
}
