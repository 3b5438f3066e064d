/** The check boxes of the project-mode page. */
import { SpKeys } from '@/constants/sp_keys';
import { SpUtil } from '@/infra/util/sp_util';
import { Util } from '@/infra/util/util';
import { WebViewWidgetState } from '@/infra/web/webview/webview_widget';

export interface DebugSwitch {
  label: string;
  /** Reads a stored switch. */
  load?(): Promise<boolean>;
  /** Reads a switch that lasts only until the app ends. */
  read?(): boolean;
  /** Rejects if the value was not kept. */
  write(value: boolean): void | Promise<void>;
  /** The value is read once per run, so a change ends the app. */
  needsRestart?: boolean;
}

function preference(key: string): Pick<DebugSwitch, 'load' | 'write'> {
  return {
    load: async () => (await SpUtil.getInstance()).getBool(key, false),
    async write(value) {
      if (!(await (await SpUtil.getInstance()).putBool(key, value))) throw new Error(`${key} was not stored`);
    },
  };
}

export const DEBUG_SWITCHES: readonly DebugSwitch[] = [
  { label: '单课Debug', ...preference(SpKeys.debugLessonEnabled) },
  { label: '打开布局查看器', ...preference(SpKeys.debugPaintSizeEnabled), needsRestart: true },
  { label: 'PPE环境', ...preference(SpKeys.debugPpeEnabled), load: Util.isPPE, needsRestart: true },
  {
    label: 'WebView Debug',
    read: () => WebViewWidgetState.webViewDebug,
    write(value) {
      WebViewWidgetState.webViewDebug = value;
    },
  },
  { label: '是否使用驰声', ...preference(SpKeys.isChivoxEnabled), load: Util.isChivox, needsRestart: true },
  {
    label: '口语强行报错',
    read: () => Util.isOralError,
    write(value) {
      Util.isOralError = value;
    },
  },
  {
    label: '播放失败不使用缓存',
    ...preference(SpKeys.isNoCacheEnabled),
    load: Util.isVideoFailedNoCachePlay,
    needsRestart: true,
  },
];
