/** The frame of every page: an app bar, the content below it, and what happens when the keyboard comes. */
import type { ReactNode } from 'react';
import { Box, Column, Expanded, MediaInfo, State, view } from '@/toolkit';

export interface VTScaffoldProps {
  appBar?: ReactNode;
  body?: ReactNode;
  backgroundColor?: number;
  /** Ends the body above the keyboard; otherwise the keyboard covers it. */
  resizeToAvoidBottomInset?: boolean;
}

class VTScaffoldState extends State<VTScaffoldProps> {
  build() {
    const { appBar, body, backgroundColor = 0xffffffff, resizeToAvoidBottomInset = true } = this.widget;
    const media = MediaInfo.of(this.context);
    const keyboard = resizeToAvoidBottomInset ? media.viewInsets.bottom : 0;
    // The body need not keep clear of what bar and frame keep clear of.
    const rest = {
      ...media,
      padding: { ...media.padding, top: appBar ? 0 : media.padding.top },
      viewInsets: { ...media.viewInsets, bottom: media.viewInsets.bottom - keyboard },
    };
    return (
      <Box color={backgroundColor} width={Infinity} height={Infinity} padding={{ bottom: keyboard }}>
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
