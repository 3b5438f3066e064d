/** The interface between the error trace and the app. */
import type { GlobalKey, NavigatorState } from '@/toolkit';
import type { CustomNavigatorObserver } from './custom_navigator_observer';

/** An error with its diagnostic context. */
export interface CustomErrorDetails {
  /** The latest console lines, oldest first. */
  readonly logsBeforeError: readonly string[];
  /** The page's route and the views on it. */
  readonly pageRoute: string;
  readonly error: unknown;
  readonly errorText: string;
  readonly timeStamp: Date;
  /** Whether the same error keeps recurring. */
  readonly isContinuous: boolean;
  readonly previousExceptionInfo: string;
  /** Where the failing view was created; empty if unknown. */
  readonly widgetLocation: string;
  /** Where the most recently run callback was scheduled, such as a `setTimeout` call. */
  readonly previousStack: string;
  readonly commitId: string;
}

export abstract class TraceCallback {
  /** Mounts the app's root view. Its navigator must register `observer`. */
  abstract runRealApp(observer: CustomNavigatorObserver): void;
  /** Whether the app runs in project mode. */
  abstract isTestChannel(): boolean;
  abstract getNavigatorKey(): GlobalKey<NavigatorState>;
  abstract reportError(details: CustomErrorDetails): Promise<void>;

  /** The share of the screen that a failed view may cover before its page is closed. */
  getMaxErrorWidgetRatio(): number {
    return 0.2;
  }
}
