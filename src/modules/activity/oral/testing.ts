/** The lesson player with a speech engine and a scoring server, for the oral pages' tests. */
import { SpKeys } from '@/constants/sp_keys';
import { fakeSpeechEngine } from '@/packages/oral_engine/testing';
import { fakePlayers } from '@/packages/vt_video_player/testing';
import { type FakeHostOptions, fakeHost } from '@/platform/testing';
import {
  type ReqOfReportChivoxResult,
  RespOfReportChivoxResult,
  type SingleWordTip,
  type WordTip,
} from '@/protocol/common';
import { tap, wait } from '@/toolkit/testing';
import { LessonIntroType } from '../intro/lesson_intro_flags';
import type { LessonAppOptions, showLessonApp } from '../testing';

type LessonApp = Awaited<ReturnType<typeof showLessonApp>>;

const INTROS_SEEN = { [LessonIntroType.oralButtonIntro]: true, [SpKeys.introPresentVideo]: true };

/** The server passes a recording from 60 points on. `scoring` holds further fields of its responses. */
export async function withSpeech(
  show: (options: LessonAppOptions) => Promise<LessonApp>,
  hostOptions?: FakeHostOptions,
) {
  const host = fakeHost({}, { preferences: INTROS_SEEN, ...hostOptions });
  const engine = fakeSpeechEngine(host);
  const players = fakePlayers(host);
  const scoring: { errNo?: number; wordTips?: WordTip[]; singleWordTip?: SingleWordTip } = {};
  const ReportChivoxResult = ({ audioAnswer }: ReqOfReportChivoxResult) => {
    const score = Number(audioAnswer.sorvexResultJson || audioAnswer.chivoxResultJson);
    return RespOfReportChivoxResult.from({ score, isCorrect: score >= 60, ...scoring });
  };
  const app = await show({ host, answers: { ReportChivoxResult } });
  const tapLabel = (label: string) => tap([...app.element.querySelectorAll(`[aria-label="${label}"]`)].at(-1)!);
  const startRecording = async () => {
    await tapLabel('录音');
    await wait(300);
  };
  return {
    ...app,
    engine,
    players,
    scoring,
    tapLabel,
    startRecording,
    recordings: () => host.argsOf('voice_test_plugin', 'start').map(({ request }) => JSON.parse(request).refText),
    submitted: () => app.server.requestsOf('SubmitUserAnswerV2'),
    /** Records and submits one attempt. */
    async speak(score: number) {
      engine.score = score;
      await startRecording();
      await app.tapText('点击波纹，提交录音');
      await wait(150);
    },
  };
}
