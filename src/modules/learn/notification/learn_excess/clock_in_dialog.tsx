/*
 * Reports that a check-in pop-up is being shown, then opens ClockInPopupView through
 * showPopUpDialog and hands its promise to the caller.
 */
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { type ClockInPopUp, ClockInPopUpType } from '@/protocol/common';
import type { BuildContext } from '@/toolkit';
import { showPopUpDialog } from '../pop_up_dialog';
import { ClockInPopupView } from './excess_pop_ups';

/**
 * The Record type makes a missing ClockInPopUpType member a compile error.
 */
const LOG_CONTENTS: Record<ClockInPopUpType, string | undefined> = {
  [ClockInPopUpType.ClockInPopUpType_Common]: 'clock',
  [ClockInPopUpType.ClockInPopUpType_NewRecord]: 'new_record',
  [ClockInPopUpType.ClockInPopUpType_Scholarship]: 'scholarship',
};

/** Celebrates the day's check-in. Resolves when the dialog closes. */
export function showClockInDialog(context: BuildContext, popUp: ClockInPopUp): Promise<void> {
  // Not awaited, so the dialog opens without waiting for the event to be sent.
  void TallyoUtil.onEventV3('show', { target_type: 'popup', content: LOG_CONTENTS[popUp.popType] ?? '' });
  return showPopUpDialog(context, <ClockInPopupView popUp={popUp} />);
}
