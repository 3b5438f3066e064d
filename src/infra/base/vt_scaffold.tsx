/** The frame of a page: an app bar above the body, with keyboard avoidance. */

import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { Box, Column, Expanded, MediaInfo, State, view } from '@/toolkit';

export interface VTScaffoldProps {
  appBar?: ReactNode;
  body?: ReactNode;
  backgroundColor?: number;
  /** Shrinks the body to end above the keyboard. Defaults to true. */
  resizeToAvoidBottomInset?: boolean;
}

class VTScaffoldState extends State<VTScaffoldProps> {
  build() {
    const { appBar, body, backgroundColor = Palette.white, resizeToAvoidBottomInset = true } = this.widget;
    const media = MediaInfo.of(this.context);
    const keyboard = resizeToAvoidBottomInset ? media.viewInsets.bottom : 0;
    // Remove the insets that the app bar and the padding already account for.
    const rest = {
      ...media,
      padding: { ...media.padding, top: appBar ? 0 : media.padding.top },
      viewInsets: { ...media.viewInsets, bottom: media.viewInsets.bottom - keyboard },
    };
    return (
      <Box color={backgroundColor} padding={{ bottom: keyboard }}>
        <Column cross="stretch">
          {appBar}
          <Expanded>
            <MediaInfo.Provider value={rest}>{body}</MediaInfo.Provider>
          </Expanded>
        </Column>
      </Box>
    );
  }
}

export const VTScaffold = view(VTScaffoldState);
