import { PageStatus, VTNetPageMixin } from '@/infra/base';
import type { RespOfGetLevelTestHome } from '@/protocol/common';
import { State, view } from '@/toolkit';
import { ExamMain } from '../exam_main';
import { fetchTestHome, placementTestOf } from '../test_home';

/** Resumes the unfinished placement test inside its own route, without a start page. */
class ExamContinueState extends VTNetPageMixin(State<{ enterFrom: string }>) {
  private _home!: RespOfGetLevelTestHome;

  override initState() {
    super.initState();
    void this.loadData();
  }

  override async request() {
    const home = await fetchTestHome();
    return () => {
      if (this.serverErrorInterceptor(home)) return;
      this._home = home;
      this.setNormalState();
    };
  }

  /** The test that is shown then deals with another learner itself. */
  override get followsLogins() {
    return this.pageStatus !== PageStatus.normal;
  }

  override build() {
    return this.pageStatus === PageStatus.normal ? this.buildDataWidget() : super.build();
  }

  buildDataWidget() {
    const { enterFrom } = this.widget;
    return <ExamMain {...placementTestOf(this._home, { enterFrom, scene: '', showOralIntroSkip: false })} />;
  }
}

export const ExamContinue = view(ExamContinueState);
