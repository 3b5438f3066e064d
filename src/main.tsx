/** The app's entry point. */
import { Palette } from '@/constants/palette';
import './react';
import { registerDebugTools } from '@/debug_tool/register';
import { ProjectModePlugin } from '@/infra/plugin/project_mode_plugin';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { registerModules } from '@/modules/register';
import { setupKXNetwork } from '@/network_config';
import { runTraceApp } from '@/packages/vt_error_trace';
import { connectHost } from '@/platform';
import { Box, errorHooks, Text } from '@/toolkit';
import { KXTraceCallBack } from './error_trace';
import { KXApp } from './kx_app';

const LAUNCH_EVENT = 'app_launch';

async function main(): Promise<void> {
  await connectHost();
  setupKXNetwork();
  registerModules();
  registerDebugTools();
  runTraceApp(new KXTraceCallBack(<KXApp />));
  void TallyoUtil.onEventV3(LAUNCH_EVENT, { content: LAUNCH_EVENT });
  void _initErrorWidget();
}

/** Outside project mode, replaces the error trace's error view with a plain one. */
async function _initErrorWidget(): Promise<void> {
  if (await ProjectModePlugin.isProjectMode()) return;
  errorHooks.errorView = () => (
    <Box color={Palette.white} alignment="center">
      <Text>未知错误，请重启app</Text>
    </Box>
  );
}

void main();
