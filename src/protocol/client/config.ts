/** Creates the app's server client from the values that start-up puts in `KXNetWorkConfig`. */
import { type MivoClient, VLMivoClient, type VLMivoClientOptions } from '@/packages/qv_network';
import { debugPrint } from '@/platform';
import { createRynClientApi, type RynClientApi } from './ryn_client_api';

type ResponseCallback = NonNullable<VLMivoClientOptions['responseCallback']>;

/** The `errNo` of a response whose session has expired. */
export const SESSION_EXPIRED = 10016;

export class KXNetWorkConfig {
  static readonly shared = new KXNetWorkConfig();

  debugModeGetter?: () => Promise<boolean>;
  debugModeServerHostGetter?: () => Promise<string>;
  debugModeResponseCallBack?: ResponseCallback;
  debugModeConfigHeader?: VLMivoClientOptions['configHeader'];
  onLineHost?: string;
  onLineResponseCallBack?: ResponseCallback;
  sessionGetter?: () => unknown;
  userAgentGetter?: () => Promise<string>;
  logger?: (text: string) => void;
  commonParams: Record<string, string> = {};

  get isSetup(): boolean {
    return Boolean(
      this.debugModeGetter &&
        this.userAgentGetter &&
        this.debugModeServerHostGetter &&
        this.debugModeResponseCallBack &&
        this.onLineResponseCallBack &&
        this.onLineHost,
    );
  }
}

let sharedApi: RynClientApi | undefined;
let sharedClient: MivoClient | undefined;

/** Resolves with the server's operations, or `undefined` before the network is set up. */
export async function apiClient(): Promise<RynClientApi | undefined> {
  if (sharedApi) return sharedApi;
  const config = KXNetWorkConfig.shared;
  if (!config.isSetup) {
    debugPrint('KX Client 缺少初始化参数');
    return undefined;
  }
  const userAgent = await config.userAgentGetter!();
  const options = { commonParams: config.commonParams, userAgent, session: config.sessionGetter, log: config.logger };
  sharedClient =
    (await projectModeClient(config, options)) ??
    new VLMivoClient(config.onLineHost!, {
      ...options,
      isHttps: true,
      responseCallback: config.onLineResponseCallBack,
    });
  sharedApi = createRynClientApi(sharedClient);
  return sharedApi;
}

/** For the few requests that are not operations, such as uploads. */
export async function mivoClient(): Promise<MivoClient | undefined> {
  if (!sharedClient) await apiClient();
  return sharedClient;
}

/** The project-mode client, which uses plain HTTP to the server that the developer picked. */
async function projectModeClient(
  config: KXNetWorkConfig,
  options: VLMivoClientOptions,
): Promise<MivoClient | undefined> {
  try {
    if ((await config.debugModeGetter!()) !== true) return undefined;
    const host = await config.debugModeServerHostGetter!();
    if (!host) return undefined;
    return new VLMivoClient(host, {
      ...options,
      isHttps: false,
      responseCallback: config.debugModeResponseCallBack,
      configHeader: config.debugModeConfigHeader,
    });
  } catch (error) {
    debugPrint(error);
    return undefined;
  }
}
