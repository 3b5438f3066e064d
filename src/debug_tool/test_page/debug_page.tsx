/*
 * Shows the launch entries as a scrolling list of tappable rows and keeps one piece of state,
 * whether the listening intro is on. That value is read from the preferences at start and after
 * each flip, and it decides the title of its row.
 */
import { SpKeys } from '@/constants/sp_keys';
import { SpUtil } from '@/infra/util/sp_util';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { logHostFailure } from '@/platform';
import { Box, State, Text, view } from '@/toolkit';
import { regular, ScrollingColumn, ToolPage } from '../tool_page';
import { launchEntries } from './launch_entries';

/** A launch pad for single screens and pop-ups of the app. */
class DebugPageState extends State {
  /**
   * Matches the fallback used when reading the preference, so the first build is already right if
   * nothing is stored.
   */
  private _listenTestIntroOn = true;

  override initState() {
    void this._update();
  }

  build() {
    // The rows discard what an action returns, so a failed write is caught here and logged.
    const listenIntro = { isOn: this._listenTestIntroOn, flip: () => this._flipListenIntro().catch(logHostFailure) };
    return (
      <ToolPage title="">
        <ScrollingColumn>
          {launchEntries(this.context, listenIntro).map(([title, action]) => (
            <VTGestureDetector key={title} behavior="opaque" onTap={() => void action()}>
              <Box height={44} padding={{ horizontal: 16 }} alignment="centerLeft">
                <Text style={regular(16)} maxLines={1} overflow="ellipsis">
                  {title}
                </Text>
              </Box>
            </VTGestureDetector>
          ))}
        </ScrollingColumn>
      </ToolPage>
    );
  }

  private async _update(): Promise<void> {
    const isOn = (await SpUtil.getInstance()).getBool(SpKeys.listenTestIntro, true);
    this.setState(() => (this._listenTestIntroOn = isOn));
  }

  /**
   * Stores the opposite of the value shown, then reads it back, so the row follows the storage and
   * not an assumption.
   */
  private async _flipListenIntro(): Promise<void> {
    await (await SpUtil.getInstance()).putBool(SpKeys.listenTestIntro, !this._listenTestIntroOn);
    await this._update();
  }
}

export const DebugPage = view(DebugPageState);
