/** A page's top bar: a back button, a centred title and at most one action. */

import type { CSSProperties, ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { leavePage } from '@/infra/router/leave_page';
import { UIUtil } from '@/infra/util/ui_util';
import { semibold } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Box, type Color, Picture, Text, useBuildContext } from '@/toolkit';

const HEIGHT = 44;

export interface VTAppBarProps {
  /** Overrides `titleText`. */
  title?: ReactNode;
  titleText?: string;
  /** Defaults to a dark back arrow that calls `backClosure`. */
  leftAction?: ReactNode;
  rightAction?: ReactNode;
  backgroundColor?: Color;
  /** Draws a hairline under the bar. */
  shadowed?: boolean;
  backClosure?: () => void;
}

/** Keeps the title centred on the bar as long as it fits between the actions. */
const toolbar: CSSProperties = {
  display: 'grid',
  gridTemplateColumns: 'minmax(max-content, 1fr) minmax(0, auto) minmax(max-content, 1fr)',
  columnGap: 16,
};

const titleStyle = semibold(16);

export function VTAppBar(props: VTAppBarProps) {
  const { titleText, backgroundColor = Palette.white, shadowed, backClosure } = props;
  const context = useBuildContext();
  const top = UIUtil.getNotchTopPadding(context);
  const {
    title = <Text style={titleStyle}>{titleText}</Text>,
    leftAction = <VTAppBarBackButton onLeadingTab={backClosure} />,
    rightAction,
  } = props;
  return (
    <Box
      height={HEIGHT + top}
      width={Infinity}
      padding={{ top }}
      color={backgroundColor}
      shadow={shadowed ? { color: Palette.background, y: 0.5 } : undefined}
    >
      <div style={toolbar}>
        <div className="tk-one" style={{ justifySelf: 'start', paddingLeft: 16 }}>
          {leftAction}
        </div>
        <div className="tk-align">{title}</div>
        <div className="tk-align" style={{ alignItems: 'flex-end' }}>
          {rightAction}
        </div>
      </div>
    </Box>
  );
}

interface VTAppBarBackButtonProps {
  /** Defaults to leaving the page. */
  onLeadingTab?: () => void;
  /** Tints the icon. */
  color?: Color;
  semanticsLabel?: string;
}

function BackButton({
  icon,
  onLeadingTab,
  color,
  semanticsLabel = '返回',
}: VTAppBarBackButtonProps & { icon: string }) {
  const context = useBuildContext();
  return (
    <VTGestureDetector semanticsLabel={semanticsLabel} onTap={onLeadingTab ?? (() => leavePage(context))}>
      <Picture src={icon} width={24} height={24} color={color} />
    </VTGestureDetector>
  );
}

function withIcon(icon: string) {
  return (props: VTAppBarBackButtonProps) => <BackButton {...props} icon={icon} />;
}

/** The dark back arrow, with variants for other icons. */
export const VTAppBarBackButton = Object.assign(withIcon('assets/images/appbar/back_arr_black.png'), {
  white: withIcon('assets/images/appbar/back_arr.png'),
  closeIcon: withIcon('assets/images/appbar/back_close_black.png'),
  whiteCloseIcon: withIcon('assets/images/appbar/back_close.png'),
  dismissIcon: withIcon('assets/images/ic_oral_next.png'),
});
