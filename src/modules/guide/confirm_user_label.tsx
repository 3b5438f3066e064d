/** The chat in which a teacher asks new users for their vocation and level. */
import type { RespOfGetNewUserLabel } from '@/protocol/common';
import { BackScope } from '@/toolkit';
import { OnboardingStep } from './onboarding_step';

/** The steps of the chat, in their order. */
export enum TaskType {
  chatFirst,
  chatVocation,
  editVocation,
  chatLevel,
  editLevel,
  chatTest,
  toTest,
}

export interface ConfirmLabelProps {
  result: RespOfGetNewUserLabel;
  /** The step to start at. */
  type?: TaskType;
}

export function ConfirmLabel({ result, type = TaskType.chatFirst }: ConfirmLabelProps) {
  return (
    // Blocks going back: the welcome page below has nothing more to show.
    <BackScope onBack={() => false}>
      <OnboardingStep name="ConfirmLabel" params={{ progress: result.progress, type: TaskType[type] }} />
    </BackScope>
  );
}
