/** Registers screens with the lower layers that need them. Called once, before the first page opens. */
import { routerHooks } from '@/infra/router/router_hooks';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { JsLoginManager } from '@/infra/web/jsbridge/js_login_manager';
import { debugPrint } from '@/platform';
import { HomeTabSwitchModel, homeTabSwitchNotifier, tabNameToIndex } from './home/home_notifiers';
import { finishLanding, isFinishedUser } from './launch/new_user';
import { LoginService } from './login/login_service';
import { Binding } from './mine/binding';
import { routes } from './route_table';

export function registerModules(): void {
  routerHooks.routes = routes;
  routerHooks.requestLogin = LoginService.requestLogin;
  routerHooks.bindWechat = () => void Binding.bindWechat().catch(debugPrint);
  routerHooks.showHomeTab = (tab) => {
    homeTabSwitchNotifier.value = new HomeTabSwitchModel(tabNameToIndex(tab));
  };
  JsLoginManager.finishLanding = finishLanding;
  TallyoUtil.hasFinishedNewUser = isFinishedUser;
}
