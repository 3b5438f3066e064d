import { TallyoUtil } from '@/infra/util/tallyo_util';
import { ClockInPopupView } from '@/modules/learn/notification/learn_excess/excess_pop_ups';
import { showPopUpDialog } from '@/modules/learn/notification/pop_up_dialog';
import { type ClockInPopUp, ClockInPopUpType } from '@/protocol/common';
import type { BuildContext } from '@/toolkit';

const LOG_CONTENTS: Record<ClockInPopUpType, string | undefined> = {
  [ClockInPopUpType.ClockInPopUpType_Common]: 'clock',
  [ClockInPopUpType.ClockInPopUpType_NewRecord]: 'new_record',
  [ClockInPopUpType.ClockInPopUpType_Scholarship]: 'scholarship',
};

/** Celebrates the day's check-in. Resolves when the dialog closes. */
export function showClockInDialog(context: BuildContext, popUp: ClockInPopUp): Promise<void> {
  void TallyoUtil.onEventV3('show', { target_type: 'popup', content: LOG_CONTENTS[popUp.popType] ?? '' });
  return showPopUpDialog(context, <ClockInPopupView popUp={popUp} />);
}
