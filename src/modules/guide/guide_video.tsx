/** The video that welcomes new users. */
import type { RespOfGetNewUserLabel } from '@/protocol/common';
import { OnboardingStep } from './onboarding_step';

export function GuideVideo({ respOfGetNewUserLabel }: { respOfGetNewUserLabel: RespOfGetNewUserLabel }) {
  return <OnboardingStep name="GuideVideo" params={{ progress: respOfGetNewUserLabel.progress }} />;
}
