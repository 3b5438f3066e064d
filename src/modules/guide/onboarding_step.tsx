/** Shared placeholder for onboarding steps that aren't built yet. Closing one ends the whole flow. */
import { RouterUtil } from '@/infra/router/router_util';
import { useBuildContext } from '@/toolkit';
import { ComingPage, type ComingPageProps } from '../coming_page';
import { finishLanding } from '../launch/new_user';

export function OnboardingStep(props: Omit<ComingPageProps, 'onClose'>) {
  const context = useBuildContext();
  const finish = async () => {
    await finishLanding();
    void RouterUtil().navigator(context, '//main');
  };
  return <ComingPage {...props} onClose={() => void finish()} />;
}
