import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { Box, State } from '@/toolkit';
import { ActivityInheritedMixin } from '../../activity_inherited';
import { headerBottom } from '../../header/header_height';
import { HornPlayManager, PlayMode } from '../../video/horn_play_manager';

/** Base of the pages that are a timed chat: owns their speaker queue and ends their activity. */
export abstract class TimedChatState<P extends object> extends ActivityInheritedMixin(State)<P> {
  protected readonly playManager = new HornPlayManager(PlayMode.playReplace);

  override dispose() {
    this.playManager.stopAndClear();
  }

  /** A white page that leaves room for the player's header. */
  protected page(list: ReactNode): ReactNode {
    return (
      <Box color={Palette.white} padding={{ top: headerBottom(this.context) }}>
        {list}
      </Box>
    );
  }

  protected onCompletedTap(): void {
    this.playManager.stopAndClear();
    this.activityInherited?.closeLogActivity();
    void this.activityInherited?.next();
  }
}
