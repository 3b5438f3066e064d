import { askServer } from '@/infra/util/ask_server';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { Account } from '@/packages/account';
import type { HostMap } from '@/platform';
import { ReqOfStartAccountCancelTran } from '@/protocol/common';
import type { BuildContext } from '@/toolkit';
import { logEvent } from '../login_events';
import { type AcccountConflictModel, type ConflictData, isOtherUser } from './conflict_model';

const RUNNING = '注销申请处理中';

interface Cancellation {
  context: BuildContext;
  model: AcccountConflictModel;
  conflictData: ConflictData;
  /** Called once the account has been cancelled, which may be long after the page has closed. */
  callback(): void;
}

type Outcome = 'cancelled' | 'running' | { action: string; tip?: string };

/**
 * Permanently deletes the account: opens a transaction on the server, then has the account SDK cancel it. A deletion
 * that takes too long goes on without its toast, and until its end no other one starts.
 */
export async function commitCancel({ context, model, conflictData, callback }: Cancellation): Promise<void> {
  const finish = (outcome: Outcome) => {
    if (outcome === 'cancelled') return callback();
    if (outcome === 'running') return void ToastUtil.showShortToast(RUNNING);
    logEvent('account', { action: outcome.action });
    ToastUtil.showShortToast(outcome.tip || '无法注销此帐号');
  };
  if (Account.instance.isCancelling) return finish('running');
  // The toast blocks touches but not the back key, and the page must still be there to log a cancelled user out.
  const allowBack = context.route?.addBackGuard(() => false);
  const work = () => cancel(model.current, conflictData, finish);
  finish(await ToastUtil.duringLoading(work, RUNNING).finally(allowBack));
}

async function cancel(
  isCurrent: boolean,
  conflictData: ConflictData,
  onLate: (outcome: Outcome) => void,
): Promise<Outcome> {
  const { ticket, conflictUserId, conflictPhone, userId } = conflictData;
  if (isOtherUser(conflictData)) return { action: 'startAccountCancelTranFailed' };
  const request = ReqOfStartAccountCancelTran.from({ mergeDirection: isCurrent ? 1 : 0, conflictUid: conflictUserId });
  const response = await askServer((api) => api.StartAccountCancelTran(request));
  if (response?.errNo !== 0) return { action: 'startAccountCancelTranFailed', tip: response?.errTips };

  const outcomeOf = (reply: HostMap | undefined): Outcome =>
    reply?.message === 'success' ? 'cancelled' : { action: 'quickCancelFailed' };
  const account = { mobile: conflictPhone, ticket, uid: isCurrent ? String(userId ?? 0) : conflictUserId };
  const reply = await Account.instance.quickCancel(account, (late) => onLate(outcomeOf(late)));
  return Account.instance.isCancelling ? 'running' : outcomeOf(reply);
}
