export { Account, type ProfileChange } from './account';
export { AccountSMSCodeType, GenderType, LogoutScene } from './account_enums';
export { AccountError } from './account_error';
export { AccountEvent, AccountEventType, AccountStatusChangedReasonType } from './account_event';
export { AccountRequestResult } from './account_request_result';
export { type OnLate, REPLY_LIMIT_MS } from './account_sdk';
export type { AccountServer } from './account_server';
export { Learner } from './learner';
