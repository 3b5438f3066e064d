/**
 * Sends progress reports and keeps those that did not reach the server, so that a lesson played through a network
 * outage still resumes at the right activity. Only the latest report of each module is kept. Nothing here rejects.
 */
import { SpKeys } from '@/constants/sp_keys';
import { ReqOfReportStudyProgress } from '@/protocol/common';
import { reportStudyProgress } from './activity_requests';
import { StoredRequests, serialize } from './stored_requests';

type Report = ReqOfReportStudyProgress;

const openOutbox = () => new StoredRequests(SpKeys.unsentProgress, (bytes) => ReqOfReportStudyProgress.decode(bytes));

/** Sends the report, after the earlier ones that are still unsent. */
export async function sendProgress(report: Report): Promise<void> {
  const outbox = openOutbox();
  const others = (reports: Report[]) => reports.filter((other) => !isSameModule(other, report));
  await deliver(outbox, (await outbox.update((reports) => [...others(reports), report])) ?? [report]);
}

/** Retries the current user's unsent reports. */
export async function resendProgress(): Promise<void> {
  const outbox = openOutbox();
  await deliver(outbox, await outbox.read());
}

/** Drops the unsent reports of a completed run. */
export async function discardProgress(studyProgressId: bigint): Promise<void> {
  await openOutbox().update((reports) => reports.filter((report) => report.studyProgressId !== studyProgressId));
}

/** The reports that await their response, serialised. */
const inFlight = new Set<string>();

async function deliver(outbox: StoredRequests<Report>, reports: Report[]): Promise<void> {
  const deliveries = reports.map(async (report) => {
    const text = serialize(report);
    if (inFlight.has(text)) return;
    inFlight.add(text);
    // A report that the server refuses counts as delivered: it would be refused again.
    if (await reportStudyProgress(report)) await outbox.update((all) => all.filter((one) => serialize(one) !== text));
    inFlight.delete(text);
  });
  await Promise.all(deliveries);
}

const isSameModule = (a: Report, b: Report) =>
  a.studyProgressId === b.studyProgressId && a.moduleId === b.moduleId && a.moduleType === b.moduleType;
