/** Connects the app to the error trace: mounts the root view and forwards reports to the host's crash reporter. */
import type { ReactNode } from 'react';
import { navigatorKey } from '@/global';
import { ProjectModePlugin } from '@/infra/plugin/project_mode_plugin';
import { DateUtils } from '@/infra/util/date_utils';
import { Util } from '@/infra/util/util';
import { type CustomErrorDetails, type CustomNavigatorObserver, TraceCallback } from '@/packages/vt_error_trace';
import { reportDartError, reportDartErrorDetails } from '@/packages/vt_monitor';
import { device } from '@/platform';
import { runApp } from '@/toolkit';

export class KXTraceCallBack extends TraceCallback {
  /** Must be registered as an observer of the root navigator. */
  static _observer?: CustomNavigatorObserver;

  constructor(private readonly _app: ReactNode) {
    super();
  }

  runRealApp(observer: CustomNavigatorObserver): void {
    KXTraceCallBack._observer = observer;
    runApp(this._app);
  }

  isTestChannel(): boolean {
    return ProjectModePlugin.isProjectModeCached;
  }

  getNavigatorKey() {
    return navigatorKey;
  }

  async reportError(details: CustomErrorDetails): Promise<void> {
    if (Util.isDebug) return;
    if (device.isAndroid) void reportDartErrorDetails(details.errorText, { customData: customDataOf(details) });
    else reportDartError(details.errorText);
  }
}

function customDataOf(details: CustomErrorDetails): Record<string, string> {
  const { pageRoute, widgetLocation, previousStack, previousExceptionInfo } = details;
  return {
    toolkitCommitId: details.commitId,
    timeStamp: DateUtils.localTimeText(details.timeStamp),
    isContinuous: String(details.isContinuous),
    pageRoute,
    widgetLocation,
    logsBeforeError: `{${details.logsBeforeError.join(', ')}}`,
    previousStack,
    previousExceptionInfo,
  };
}
