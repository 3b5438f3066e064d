/**
 * Network configuration: hosts, common parameters and response hooks. `setupKXNetwork` is called once, before the app
 * starts.
 */
import { buildSettings } from '@/constants/build_settings';
import { CommonPlugin } from '@/infra/plugin/common_plugin';
import { ProjectModePlugin } from '@/infra/plugin/project_mode_plugin';
import { Util } from '@/infra/util/util';
import { Account, LogoutScene } from '@/packages/account';
import { Mirel } from '@/packages/vt_mirel';
import type { HeaderMap } from '@/packages/vt_network';
import { debugPrint } from '@/platform';
import { accountServer, KXNetWorkConfig, SESSION_EXPIRED } from '@/protocol/client';
import { Message } from '@/protocol/message/message';

const WS_PATH = '/ws/v2';
const commonParams = { ryn_version: '9' };

/** Project mode hooks, filled in by the debug tools when they start. */
export const developerNetwork = {
  /** Maps each "name:value" header to whether it is enabled. */
  debugHeaderKVMap: new Map<string, boolean>(),
  log(_url: URL, _reply: unknown): void {},
};

export function setupKXNetwork(): void {
  Account.server = accountServer;
  Object.assign(KXNetWorkConfig.shared, {
    debugModeGetter: () => ProjectModePlugin.isProjectMode(),
    sessionGetter: () => Account.instance.session,
    userAgentGetter: () => Util.getUserAgent(),
    debugModeServerHostGetter: () => ProjectModePlugin.getServerHost(),
    debugModeResponseCallBack: (url, reply, session) => {
      processUnauthenticated(reply, session);
      developerNetwork.log(url, reply);
    },
    debugModeConfigHeader: tryConfigDebugHeader,
    onLineResponseCallBack: (_url, reply, session) => processUnauthenticated(reply, session),
    logger: (text) => void Mirel.error('MivoClient', text),
    onLineHost: buildSettings.releaseApiHost,
    commonParams,
  } satisfies Partial<KXNetWorkConfig>);
}

/** Logs the user out if the response reports an expired session, unless the request belonged to an earlier session. */
export function processUnauthenticated(reply: unknown, session: unknown): void {
  if (!(reply instanceof Message) || !('errNo' in reply) || reply.errNo !== SESSION_EXPIRED) return;
  const account = Account.instance;
  if (account.isLogin === true && session === account.session) {
    account.logout(LogoutScene.sessionExpired).catch(debugPrint);
  }
}

/** Adds the debug headers in project mode. Never rejects. */
export async function tryConfigDebugHeader(headers: HeaderMap): Promise<void> {
  try {
    if (!(await ProjectModePlugin.isProjectMode())) return;
    for (const [header, enabled] of developerNetwork.debugHeaderKVMap) {
      const pieces = header.split(':');
      if (enabled) headers[pieces[0]] = pieces.at(-1)!;
    }
    if (await Util.isPPE()) Object.assign(headers, { 'X-VL-ENV': 'ppe_dev', 'X-USE-PPE': '1' });
  } catch (error) {
    debugPrint(error);
  }
}

/** Resolves with the common parameters for web pages and their requests. */
export async function getNetworkCommonParams(): Promise<Record<string, unknown>> {
  const params = await CommonPlugin.getNetworkCommonParams();
  if (!params) throw new TypeError('The host sent no common parameters');
  return { ...params, ...commonParams };
}

/** Resolves with the URL of the push connection. Never rejects. */
export async function getWsUri(): Promise<string> {
  try {
    const isTest =
      (await ProjectModePlugin.isProjectMode()) &&
      (await ProjectModePlugin.getServerHost()) === buildSettings.testApiHost;
    if (isTest) return `ws://${buildSettings.testWsHost}${WS_PATH}`;
  } catch (error) {
    debugPrint(error);
  }
  return `wss://${buildSettings.releaseWsHost}${WS_PATH}`;
}
