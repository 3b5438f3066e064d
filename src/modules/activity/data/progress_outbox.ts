/**
 * Sends progress reports and keeps those that did not reach the server, so that a lesson played through a network
 * outage still resumes at the right activity. Only the latest report of each module is kept. Nothing here rejects.
 */
import { SpKeys } from '@/constants/sp_keys';
import { SpUtil } from '@/infra/util/sp_util';
import { Account } from '@/packages/account';
import { debugPrint } from '@/platform';
import { ReqOfReportStudyProgress } from '@/protocol/common';
import { reportStudyProgress } from './activity_requests';

type Report = ReqOfReportStudyProgress;

/** Sends the report, after the earlier ones that are still unsent. */
export async function sendProgress(report: Report): Promise<void> {
  const key = storeKey();
  const others = (reports: Report[]) => reports.filter((other) => !isSameModule(other, report));
  await deliver(key, (await update(key, (reports) => [...others(reports), report])) ?? [report]);
}

/** Retries the current user's unsent reports. */
export async function resendProgress(): Promise<void> {
  const key = storeKey();
  await deliver(key, (await update(key, (reports) => reports)) ?? []);
}

/** Drops the unsent reports of a completed run. */
export async function discardProgress(studyProgressId: bigint): Promise<void> {
  await update(storeKey(), (reports) => reports.filter((report) => report.studyProgressId !== studyProgressId));
}

/** The reports that await their response, serialised. */
const inFlight = new Set<string>();

async function deliver(key: string, reports: Report[]): Promise<void> {
  const deliveries = reports.map(async (report) => {
    const text = serialize(report);
    if (inFlight.has(text)) return;
    inFlight.add(text);
    // A report that the server refuses counts as delivered: it would be refused again.
    if (await reportStudyProgress(report)) await update(key, (all) => all.filter((one) => serialize(one) !== text));
    inFlight.delete(text);
  });
  await Promise.all(deliveries);
}

/** Resolves with the stored reports after the change, or with `undefined` if the store cannot be used. */
async function update(key: string, change: (reports: Report[]) => Report[]): Promise<Report[] | undefined> {
  try {
    const sp = await SpUtil.getInstance();
    const stored = sp.getStringList(key) ?? [];
    const reports = change(stored.map(deserialize));
    const texts = reports.map(serialize);
    if (texts.join() !== stored.join()) sp.putStringList(key, texts).catch(debugPrint);
    return reports;
  } catch (error) {
    debugPrint(error);
    return undefined;
  }
}

const storeKey = () => `${SpKeys.unsentProgress}${Account.instance.userID ?? 0}`;

const isSameModule = (a: Report, b: Report) =>
  a.studyProgressId === b.studyProgressId && a.moduleId === b.moduleId && a.moduleType === b.moduleType;

const serialize = (report: Report) => btoa(String.fromCharCode(...report.encode()));

const deserialize = (text: string) =>
  ReqOfReportStudyProgress.decode(Uint8Array.from(atob(text), (char) => char.charCodeAt(0)));
