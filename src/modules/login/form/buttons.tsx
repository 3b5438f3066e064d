import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { VTButton } from '@/infra/widget/vt_button';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Box, Picture, withOpacity } from '@/toolkit';

export const BACK_ICON = 'assets/images/appbar/back_arr_black.png';
export const CLOSE_ICON = 'assets/images/login/login_close.png';

/** The primary button of the login pages. It never looks disabled: a tap checks the form. */
export function LoginButton({ text, diagonal, onTap }: { text: string; diagonal?: boolean; onTap(): void }) {
  return (
    <VTButton.custom
      text={text}
      textFont={TextFont.PingFangSCMedium}
      textColor={Palette.white}
      backgroundColors={[0xff00e9b6, 0xff00c381]}
      diagonal={diagonal}
      shadow={{ color: withOpacity(Palette.green, 0.2), y: 3, blur: 12 }}
      onTap={onTap}
    />
  );
}

/** A 24 px icon in the middle of a 44 px tap area. */
export function IconButton({ icon, label, onTap }: { icon: string; label: string; onTap(): void }) {
  return (
    <VTGestureDetector behavior="opaque" semanticsLabel={label} onTap={onTap}>
      <Box width={44} height={44} alignment="center">
        <Picture src={icon} width={24} height={24} />
      </Box>
    </VTGestureDetector>
  );
}
