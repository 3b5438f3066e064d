import { askServer } from '@/infra/util/ask_server';
import { ReqOfGetABSettings } from '@/protocol/common';

const AB_ITEM = 'use_new_login_page';

/** The experiment that puts the login pages into a bottom sheet. The server is asked once per process. */
export class UseNewLoginPageABTest {
  static useNewLoginPage = false;
  /** True until the server has been asked. */
  static isFirstLogin = true;

  /** Never rejects. A failed request turns the sheet off; one that threw or timed out is repeated next time. */
  static async getABSettings({ force = false } = {}): Promise<boolean> {
    if (force || UseNewLoginPageABTest.isFirstLogin) {
      const request = ReqOfGetABSettings.from({ abItem: AB_ITEM });
      const exchange = await askServer(async (api) => ({ response: await api.GetABSettings(request) }), {
        acrossUsers: true,
      });
      if (exchange) {
        UseNewLoginPageABTest.useNewLoginPage = exchange.response?.abConfig.get(AB_ITEM) === 'true';
        UseNewLoginPageABTest.isFirstLogin = false;
      }
    }
    return UseNewLoginPageABTest.useNewLoginPage;
  }
}
