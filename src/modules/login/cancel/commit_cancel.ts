import { askServer } from '@/infra/util/ask_server';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { Account } from '@/packages/account';
import { ReqOfStartAccountCancelTran } from '@/protocol/common';
import type { BuildContext } from '@/toolkit';
import { logEvent } from '../login_events';
import type { AcccountConflictModel, ConflictData } from './conflict_model';

interface Cancellation {
  context: BuildContext;
  model: AcccountConflictModel;
  conflictData: ConflictData;
  /** Called once the account has been cancelled. */
  callback(): void;
}

/** Permanently deletes the account: opens a transaction on the server, then has the account SDK cancel it. */
export async function commitCancel({ context, model, conflictData, callback }: Cancellation): Promise<void> {
  // The toast blocks touches but not the back key, and the page must still be there to log a cancelled user out.
  const allowBack = context.route?.addBackGuard(() => false);
  const failure = await ToastUtil.duringLoading(() => cancel(model.current, conflictData), '注销申请处理中').finally(
    allowBack,
  );
  if (!failure) return callback();
  logEvent('account', { action: failure.action });
  ToastUtil.showShortToast(failure.tip || '无法注销此帐号');
}

/** Resolves with the failure, or with `undefined` once the account is gone. */
async function cancel(
  isCurrent: boolean,
  { ticket, conflictUserId, conflictPhone }: ConflictData,
): Promise<{ action: string; tip?: string } | undefined> {
  const request = ReqOfStartAccountCancelTran.from({ mergeDirection: isCurrent ? 1 : 0, conflictUid: conflictUserId });
  const response = await askServer((api) => api.StartAccountCancelTran(request));
  if (response?.errNo !== 0) return { action: 'startAccountCancelTranFailed', tip: response?.errTips };
  const uid = isCurrent ? String(Account.instance.userID ?? 0) : conflictUserId;
  const reply = await Account.instance.quickCancel({ mobile: conflictPhone, ticket, uid });
  return reply?.message === 'success' ? undefined : { action: 'quickCancelFailed' };
}
