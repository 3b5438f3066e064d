/**
 * Shows activities inside the real lesson player, for browser tests:
 *
 *     holdTime();
 *     const { server, tapText, finished } = await showActivity(activity);
 *     await tapText('Hello');
 *     expect(server.requestsOf('SubmitUserAnswerV2')).toHaveLength(1);
 *     await tapText('下一题');
 *     expect(finished()).toEqual([activity.id]);
 */

import { slideTransition } from '@/infra/router/router_style';
import { showInApp } from '@/infra/testing_app';
import { eventsOf } from '@/infra/util/log/testing';
import { type FakeHost, fakeHost } from '@/platform/testing';
import type { FakeServer } from '@/protocol/client/testing';
import type { Activity, IMLessonType } from '@/protocol/common';
import { Text } from '@/toolkit';
import { findText, wait } from '@/toolkit/testing';
import { ActivityMain, type ActivityMainProps } from './activity_main';
import { type ActivityPage, activityPageOf } from './activity_pages';
import { lessonOf, lessonServer, moduleOf } from './testing_lessons';

/** The text of the page that follows the activity of `showActivity`. */
export const FOLLOWING_PAGE = 'the following activity';

export interface LessonAppOptions {
  /** A host that the test has prepared, with its preferences and channels. */
  host?: FakeHost;
  /** Replaces answers of `lessonServer`. */
  answers?: Parameters<FakeServer['answer']>[0];
}

/** An app whose first page reads "home", with toasts, the root navigator and a server for lessons. */
export async function showLessonApp({ host = fakeHost(), answers = {} }: LessonAppOptions = {}) {
  host.answer({ tallyo: { onEventV3: () => null }, mirel: { mirel_info: () => null } });
  const server = lessonServer(host);
  server.answer(answers);
  const app = await showInApp(<Text>home</Text>);
  return {
    ...app,
    host,
    server,
    find: (text: string) => findText(text, app.element),
    routeNames: () => app.navigator.routes.map((route) => route.settings.name),
    /** The ids of the activities that were reported as finished. */
    finished: () => server.requestsOf('ReportStudyProgress').map(({ activityId }) => activityId),
    events: (name: string) => eventsOf(host, name),
  };
}

/** Opens the player above the first page and waits until it has slid in. */
export async function showLesson(
  run: Partial<ActivityMainProps> & Pick<ActivityMainProps, 'data'>,
  options?: LessonAppOptions,
) {
  const app = await showLessonApp(options);
  const page = <ActivityMain studyProgressId={run.data.studyProgressId} isNew enterFrom="test" {...run} />;
  const route = slideTransition(page);
  void app.navigator.push(route);
  route.animation.value = 1;
  await wait(0);
  return app;
}

export interface ShowActivityOptions extends LessonAppOptions {
  /** Replaces the page that the table has for the activity. */
  page?: ActivityPage;
  lessonType?: IMLessonType;
  /** Makes it the lesson's last activity. Otherwise a page reading `FOLLOWING_PAGE` comes after it. */
  isLast?: boolean;
}

export function showActivity(activity: Activity, { page, lessonType, isLast, ...options }: ShowActivityOptions = {}) {
  const data = lessonOf([moduleOf(isLast ? [activity] : [activity, 'following'])], lessonType);
  const pageOf = (shown: Activity) => {
    if (shown.id === 'following') return () => <Text>{FOLLOWING_PAGE}</Text>;
    return page ?? activityPageOf(shown);
  };
  return showLesson({ data, pageOf }, options);
}
