/** Wraps the app and, in project mode, shows a floating button that opens the debug tools. */

import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { navigatorKey } from '@/global';
import { ProjectModePlugin } from '@/infra/plugin/project_mode_plugin';
import { styleIn } from '@/infra/widget/text/text_styles';
import { openProjectMode } from '@/modules/project_mode';
import { logHostFailure } from '@/platform';
import { Box, GestureDetector, Positioned, Stack, State, Text, view } from '@/toolkit';

const SIZE = 40;
const LEAST_TOP = 20;
const label = styleIn(TextFont.AvenirNextBold, 10);

class DebugFloatingButtonState extends State<{ children: ReactNode }> {
  private _visible = false;
  private _top = 200;

  override initState() {
    this._loadDebug().catch(logHostFailure);
  }

  build() {
    return (
      <>
        {this.widget.children}
        {this._visible && (
          <div className="tk-layer">
            <Stack clip>{this._button()}</Stack>
          </div>
        )}
      </>
    );
  }

  private async _loadDebug(): Promise<void> {
    if (!(await ProjectModePlugin.isProjectMode())) return;
    this.after(200, () => this.setState(() => (this._visible = true)));
  }

  private _button(): ReactNode {
    return (
      <Positioned left={20} top={this._top}>
        <GestureDetector
          onTap={() => openProjectMode(navigatorKey.currentState)}
          onPanUpdate={({ position }) => this._moveTo(position.y - SIZE / 2)}
          onPanEnd={() => this._moveTo(Math.max(this._top, LEAST_TOP))}
        >
          <Box
            width={SIZE}
            height={SIZE}
            alignment="center"
            color={0xddffffff}
            radius={SIZE / 2}
            shadow={{ color: 0x80000000, blur: 8 }}
          >
            <Text style={label}>Debug</Text>
          </Box>
        </GestureDetector>
      </Positioned>
    );
  }

  private _moveTo(top: number): void {
    this.setState(() => (this._top = top));
  }
}

export const DebugFloatingButton = view(DebugFloatingButtonState);
