/** Plays a made-up exercise inside the real lesson player. */
import { onTestFinished } from 'vitest';
import { VIDEO_PLAYER_CHANNEL } from '@/packages/vt_video_player/channel';
import { fakePlayers } from '@/packages/vt_video_player/testing';
import { fakeHost } from '@/platform/testing';
import { Activity, ActivityType, ExerciseActivity, ExerciseOptionV2, ExerciseV2 } from '@/protocol/common';
import { settle } from '@/toolkit/testing';
import { type ShowActivityOptions, showActivity } from '../../testing';

export const PICTURE = new TextEncoder().encode('<svg xmlns="http://www.w3.org/2000/svg" width="400" height="800"/>');

export function textOptions(...texts: string[]): ExerciseOptionV2[] {
  return texts.map((text) => ExerciseOptionV2.from({ text }));
}

export interface ShowExerciseOptions extends ShowActivityOptions {
  intros?: string[];
  maxAnswerTimes?: number;
  /** By default the learner has seen the opening line. */
  preferences?: Record<string, unknown>;
}

/** Pictures whose URL contains "broken" never load. */
export async function showExercise(
  fields: Parameters<typeof ExerciseV2.from<ExerciseV2>>[0],
  { intros, maxAnswerTimes, preferences = { introExercise: true }, ...options }: ShowExerciseOptions = {},
) {
  const fetchImage = ({ url }: { url: string }) => (url.includes('broken') ? null : { data: PICTURE });
  const host = fakeHost({ vl_image: { fetchImage } }, { preferences });
  const players = fakePlayers(host);
  // An answer sound that never ends would go on polling the next test's host.
  onTestFinished(async () => {
    for (const player of players) player.complete();
    await settle(1);
  });
  const exercise = ExerciseV2.from({ exerciseId: 9n, ...fields });
  const exerciseActivity = ExerciseActivity.from({ exercise, intros, maxAnswerTimes });
  const activity = Activity.from({ id: 'A1', type: ActivityType.ACTIVITY_TYPE_EXERCISE, exerciseActivity });
  const app = await showActivity(activity, { host, ...options });
  return {
    ...app,
    players,
    /** The clips and sounds that were started, in order. */
    played: () =>
      host
        .argsOf(VIDEO_PLAYER_CHANNEL, 'play')
        .map(({ textureId }) => players[textureId - 1]!.source.replace(/.*\//, '')),
    answers: () => app.server.requestsOf('SubmitUserAnswerV2').map((request) => request.answer),
    colorOf: (text: string) => {
      const element = app.find(text)!;
      return getComputedStyle(element.querySelector('span') ?? element).color;
    },
  };
}
