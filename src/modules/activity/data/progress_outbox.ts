/**
 * Sends progress reports and keeps those that did not reach the server, so that a lesson played through a network
 * outage, or past the end of its learner's session, still resumes at the right activity. Only the latest report of each
 * module is kept. Nothing here rejects.
 */
import { SpKeys } from '@/constants/sp_keys';
import { isOnline } from '@/infra/util/net_util';
import { StoredRequests, serialize } from '@/infra/util/stored_requests';
import { Learner } from '@/packages/account';
import { debugPrint, withTimeLimit } from '@/platform';
import { ReqOfReportStudyProgress } from '@/protocol/common';
import { reportStudyProgress } from './activity_requests';
import { answerReports, studyTimeReports } from './held_reports';

type Report = ReqOfReportStudyProgress;

const RESEND_LIMIT_MS = 3000;

const openOutbox = (learner: Learner) =>
  new StoredRequests(SpKeys.unsentProgress, (bytes) => ReqOfReportStudyProgress.decode(bytes), learner);

/** Sends the report, after the earlier ones that are still unsent. */
export async function sendProgress(learner: Learner, report: Report): Promise<void> {
  const outbox = openOutbox(learner);
  const others = (reports: Report[]) => reports.filter((other) => !isSameModule(other, report));
  await deliver(learner, (await outbox.update((reports) => [...others(reports), report])) ?? [report]);
}

/**
 * Sends everything that waits for the learner, by default the current user. Learners wait for it before a lesson loads
 * or is completed, so it resolves after three seconds at the latest; the sending goes on.
 */
export function resendReports(learner = new Learner()): Promise<void> {
  return withTimeLimit(resendAll(learner), RESEND_LIMIT_MS).catch(debugPrint);
}

async function resendAll(learner: Learner): Promise<void> {
  // Held reports are sent only once, so an attempt without a network would lose them.
  if (!learner.isCurrent || !(await isOnline())) return;
  const progress = openOutbox(learner).read();
  await Promise.all([
    progress.then((reports) => deliver(learner, reports)),
    answerReports.resend(learner),
    studyTimeReports.resend(learner),
  ]);
}

/** Drops the unsent reports of a completed run. */
export async function discardProgress(learner: Learner, studyProgressId: bigint): Promise<void> {
  await openOutbox(learner).update((reports) => reports.filter((report) => report.studyProgressId !== studyProgressId));
}

/** The deliveries that await their response, by the serialised report. */
const inFlight = new Map<string, Promise<void>>();

async function deliver(learner: Learner, reports: Report[]): Promise<void> {
  const outbox = openOutbox(learner);
  const send = async (report: Report, text: string) => {
    // A report that the server refuses counts as delivered: it would be refused again.
    if (await reportStudyProgress(learner, report))
      await outbox.update((all) => all.filter((one) => serialize(one) !== text));
    inFlight.delete(text);
  };
  const deliveries = reports.map((report) => {
    const text = serialize(report);
    const delivery = inFlight.get(text) ?? send(report, text);
    inFlight.set(text, delivery);
    return delivery;
  });
  await Promise.all(deliveries);
}

const isSameModule = (a: Report, b: Report) =>
  a.studyProgressId === b.studyProgressId && a.moduleId === b.moduleId && a.moduleType === b.moduleType;
