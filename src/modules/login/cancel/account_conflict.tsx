import { RETRY_LATER_TIP } from '@/constants/tips';
import { navigatorKey } from '@/global';
import { VTDialog } from '@/infra/widget/dialog/vt_dialog';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { Account } from '@/packages/account';
import { Value } from '@/packages/vt_value';
import { type BuildContext, PageRoute, showStandardDialog } from '@/toolkit';
import { fullNumber } from '../account_steps';
import { logEvent } from '../login_events';
import { BindingPhoneConflictPage } from './binding_phone_conflict';
import type { ConflictData } from './conflict_model';

interface Conflict {
  context: BuildContext;
  /** Without the plus sign. */
  countryCode: string;
  phone: string;
  smsCode: string;
  /** Called after the conflict page has closed. */
  didPush?(): void;
}

/** Offers to resolve a number that another account holds. Resolves when the dialog closes, before any page opens. */
export async function handleAccountConflict(conflict: Conflict): Promise<void> {
  const logClick = (content: string) =>
    logEvent('click', { target_type: 'login', position: 'bind_phone_fail', content });
  const dialog = (
    <VTDialog
      title="绑定失败"
      content="该手机号已被注册，您可以进行帐号冲突处理"
      negative="取消"
      positive="处理冲突"
      negativeCallBack={() => logClick('bind_fail_cancel')}
      positiveCallBack={() => {
        void openConflictPage(conflict);
        logClick('resolve_conflict');
      }}
    />
  );
  await showStandardDialog(conflict.context, () => dialog, { barrierDismissible: false });
}

async function openConflictPage({ context, countryCode, phone, smsCode, didPush }: Conflict): Promise<void> {
  const userId = Account.instance.userID;
  const reply = await ToastUtil.duringLoading(() =>
    Account.instance.getUserWorth({ phone: fullNumber(countryCode, phone), smsCode }),
  );
  const data = new Value(reply).at('data');
  const owner = data.at('conflict_user');
  const conflictData: ConflictData = {
    ticket: data.at('ticket').string ?? '',
    conflictUserId: owner.at('app_user_id').string ?? '',
    conflictPhone: owner.at('mobile').string ?? '',
    userId,
  };
  if (!conflictData.conflictUserId || !conflictData.conflictPhone) {
    logEvent('account', { action: 'getUserWorthFailed' });
    ToastUtil.showShortToast(RETRY_LATER_TIP);
    return;
  }
  // It would cover a page that opened meanwhile, for instance from a notification.
  if (!context.route?.isCurrent) return;
  const page = (
    <BindingPhoneConflictPage
      countryCode={`+${countryCode}`}
      phone={phone}
      conflictData={conflictData}
      userWorthData={data.mapValue}
    />
  );
  // The root navigator, so that the page fills the screen even when the binding page is in the login sheet.
  await navigatorKey.currentState?.push(new PageRoute(() => page));
  didPush?.();
}
