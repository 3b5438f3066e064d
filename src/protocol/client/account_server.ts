/** Implements the server operations that the account client needs. */
import type { AccountServer } from '@/packages/account';
import {
  ReqOfGetUserInfo,
  ReqOfGetUserSpecialStatus,
  ReqOfReportUserSpecialEvent,
  SetUserStatusEvent,
  SpecialEventType,
} from '@/protocol/common';
import { apiClient } from './config';

/**
 * While `apiClient()` gives no client, `?.` skips the request and `response` is undefined, so the
 * operations answer with undefined or false instead of throwing.
 */
export const accountServer: AccountServer = {
  async getSpecialStatus(keys) {
    const request = ReqOfGetUserSpecialStatus.from({ keys });
    const response = await (await apiClient())?.GetUserSpecialStatus(request);
    // Undefined means the statuses are unknown, whereas an empty set means that none of the keys
    // is set.
    if (response?.errNo !== 0) return undefined;
    // A key that is absent or has a value other than '1' counts as not set.
    return new Set(keys.filter((key) => response.status.get(key) === '1'));
  },

  async setSpecialStatus(key) {
    const request = ReqOfReportUserSpecialEvent.from({
      eventType: SpecialEventType.EVENT_TYPE_SET_STATUS,
      setUserStatusEvent: SetUserStatusEvent.from({ status: new Map([[key, '1']]) }),
    });
    const response = await (await apiClient())?.ReportUserSpecialEvent(request);
    return response?.errNo === 0;
  },

  async getUserInfo() {
    const response = await (await apiClient())?.GetUserInfo(new ReqOfGetUserInfo());
    return response?.has('userInfo') ? response.userInfo : undefined;
  },
};
