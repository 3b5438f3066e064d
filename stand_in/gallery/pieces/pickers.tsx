/*
 * Opens the date and gender pickers in a bottom sheet and reports the choice in a toast. `Opener`
 * builds the content on a tap and hands it to the sheet, and `dates` joins an adapter to a picker
 * for the views that choose a date.
 */
import type { ReactNode } from 'react';
import { showKXModalBottomSheet } from '@/infra/widget/dialog/modal_bottom_sheet';
import { DateTimePickerAdapter, type DateTimePickerOptions } from '@/infra/widget/picker/date_time_picker_adapter';
import { GenderPickerWidget } from '@/infra/widget/picker/gender_picker_widget';
import { Picker } from '@/infra/widget/picker/picker';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { VTButton } from '@/infra/widget/vt_button';
import { GenderType } from '@/packages/account';
import { useBuildContext } from '@/toolkit';
import type { Pieces } from '../main';

function Opener({ content }: { content(): ReactNode }) {
  const context = useBuildContext();
  const open = () => {
    // Built once for each opening and outside the builder. If the sheet builds again, it gets the
    // same element instead of a second picker with a new adapter.
    const shown = content();
    void showKXModalBottomSheet(context, () => shown, { enableDrag: false });
  };
  return <VTButton.greenBorder width={200} height={36} text="Open" onTap={open} />;
}

/**
 * Spread before the options, so a view can override any of these.
 */
const suffixes = { yearSuffix: '年', monthSuffix: '月', daySuffix: '日', isNumberMonth: true };

function dates(options: DateTimePickerOptions) {
  // Kept in a variable because the confirm handler reads the chosen text from this same adapter,
  // at the time of the tap.
  const adapter = new DateTimePickerAdapter({ ...suffixes, ...options });
  return new Picker({ adapter, onConfirm: () => void ToastUtil.showShortToast(adapter.text) }).makePicker(true);
}

export const pieces: Pieces = {
  'Picker, year to day': () => <Opener content={() => dates({ type: 7 })} />,
  'Picker, date and time of twelve hours': () => <Opener content={() => dates({ type: 10 })} />,
  GenderPickerWidget: () => (
    <Opener
      content={() => <GenderPickerWidget onGender={(gender) => void ToastUtil.showShortToast(GenderType[gender])} />}
    />
  ),
};
