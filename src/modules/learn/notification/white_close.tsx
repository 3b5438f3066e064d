import { Palette } from '@/constants/palette';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Picture } from '@/toolkit';

/** The close mark under a pop-up, on the dark barrier. */
export function WhiteClose({ onTap }: { onTap(): void }) {
  return (
    <VTGestureDetector behavior="translucent" semanticsLabel="关闭弹窗" onTap={onTap}>
      <Picture src="assets/images/ic_white_close_48.png" width={24} height={24} color={Palette.white} />
    </VTGestureDetector>
  );
}
