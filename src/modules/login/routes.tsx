import type { RouteTable } from '@/infra/router/route_table';
import { lazyPage } from '@/toolkit';
import { QuickLoginBTestPage, QuickLoginPage, SMSPassLoginBTestPage, SMSPassLoginPage } from './login_pages';

const FindPassPage = lazyPage(async () => (await import('./password/find_pass')).FindPassPage);
const SetPassPage = lazyPage(async () => (await import('./password/set_pass')).SetPassPage);

export const routes: RouteTable = {
  '//sms_pass_login': (bundle) => <SMSPassLoginPage bundle={bundle} />,
  '//sms_pass_login_b_test': (bundle) => <SMSPassLoginBTestPage bundle={bundle} />,
  '//quick_login': (bundle) => <QuickLoginPage bundle={bundle} />,
  '//quick_login_b_test': (bundle) => <QuickLoginBTestPage bundle={bundle} />,
  '//find_password': () => <FindPassPage />,
  '//reset_password': (bundle) => <SetPassPage bundle={bundle} />,
};
