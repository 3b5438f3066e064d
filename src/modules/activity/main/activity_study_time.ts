import { isAppInFront, VTLifecycleState } from '@/infra/base';
import { debugPrint } from '@/platform';
import { StudyStopwatch } from './study_stopwatch';

/** Base of the pages that report study time. Its stopwatch pauses with the app, but not for routes above the page. */
export abstract class ActivityStudyTime<P extends object = object> extends VTLifecycleState<P> {
  /** Otherwise a night in the background with a word card open would count as study time. */
  override followsAppWhileCovered = true;
  readonly stopwatch = new StudyStopwatch((start, end) => this.onSubmitTime(start, end));

  /** Reports one span, in whole seconds since the epoch. */
  abstract onSubmitTime(start: number, end: number): void;

  /** The server's reply can open the page when the app is already in the background. */
  override initState(): void {
    super.initState();
    if (!isAppInFront()) this.onPause(true);
  }

  override onPause(fromApp: boolean): void {
    debugPrint('logStayTime:onPause:_logStayTimeEvent');
    if (fromApp) this.stopwatch.interrupt('background');
  }

  override onResume(fromApp: boolean): void {
    debugPrint('logStayTime:onResume:_logStartTime');
    if (fromApp) this.stopwatch.resume('background');
  }
}
