/** Shows the pop-ups that the server sends. */
import { RouterUtil } from '@/infra/router/router_util';
import { showDialog } from '@/infra/widget/dialog';
import { VTDialog } from '@/infra/widget/vt_dialog';
import { LoginService } from '@/modules/login/login_service';
import { Account } from '@/packages/account';
import type { CommonPopUp } from '@/protocol/common';
import type { BuildContext } from '@/toolkit';

/** Skips a pop-up without an id. Resolves when the dialog closes. */
export async function showPopAboutDialogNotification(
  context: BuildContext,
  popUp: CommonPopUp,
  needLogin: boolean,
): Promise<void> {
  if (popUp.id <= 0n) return;
  const [button] = popUp.button;
  const open = async () => {
    if (needLogin && !Account.instance.isLogin) await LoginService.requestLogin(context, 'popup');
    if (!needLogin || Account.instance.isLogin) await RouterUtil().navigator(context, button?.schema ?? '');
  };
  const dialog = (
    <VTDialog
      title={popUp.title}
      content={popUp.desc}
      negative="关闭"
      positive={button?.text ?? '开始'}
      positiveCallBack={() => void open()}
    />
  );
  await showDialog(context, () => dialog, { barrierDismissible: false });
}
