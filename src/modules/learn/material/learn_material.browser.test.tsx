import { beforeEach, expect, it, vi } from 'vitest';
import { RouterUtil } from '@/infra/router/router_util';
import { showLessonApp } from '@/modules/activity/testing';
import { LoginService } from '@/modules/login/login_service';
import { Account } from '@/packages/account';
import { switchUser } from '@/packages/account/testing';
import { debugPrinter } from '@/platform';
import {
  CourseMilestoneSummary,
  LessonID,
  type ReqOfGetUserMilestone,
  RespOfGetUserMilestone,
  UserCourseLessonSummary,
  UserCourseUnit,
} from '@/protocol/common';
import { PageRouteBuilder } from '@/toolkit';
import { holdTime, wait } from '@/toolkit/testing';
import { LearnMaterialPage } from './learn_material_page';

holdTime();

const milestones = [1n, 2n, 3n].map((id) => CourseMilestoneSummary.from({ id, level: `A${id}` }));

/** The learner is in the second milestone. Each has an empty unit, one with a plain lesson and one with a handout. */
function milestone({ milestoneId: asked }: ReqOfGetUserMilestone): RespOfGetUserMilestone {
  const milestoneId = asked || 2n;
  const lesson = (id: string, showLessonProfile: boolean) =>
    UserCourseLessonSummary.from({ lessonId: LessonID.from({ id }), title: `${id} ${milestoneId}`, showLessonProfile });
  const unit = UserCourseUnit.from({ title: '购物', lessons: [lesson('plain', false), lesson('folding', true)] });
  return RespOfGetUserMilestone.from({ milestoneId, milestones, userUnits: [new UserCourseUnit(), unit] });
}

async function open(GetUserMilestone = milestone) {
  const app = await showLessonApp({ answers: { GetUserMilestone } });
  void app.navigator.push(new PageRouteBuilder(() => <LearnMaterialPage enterFrom="study_tab" />));
  await wait(400);
  return app;
}

beforeEach(() => void vi.spyOn(debugPrinter, 'print').mockImplementation(() => {}));

it("opens at the learner's milestone, and shows a visited one from its cache when the request fails", async () => {
  const app = await open();
  expect(app.text()).toContain('Unit 02. 购物plain 2');
  await app.tapText('A3');
  await wait(500);
  expect(app.text()).toContain('plain 3');
  expect(app.text()).not.toContain('plain 2');

  app.server.answer({ GetUserMilestone: () => undefined });
  await app.tapText('A2');
  await wait(500);
  expect(app.text()).toContain('plain 2');
  expect(app.events('change')).toHaveLength(2);
});

it('shows that a milestone loads, and offers to load it again after a failure', async () => {
  const app = await open();
  let respond!: (response: undefined) => void;
  app.server.answer({ GetUserMilestone: () => new Promise<undefined>((resolve) => (respond = resolve)) });
  await app.tapText('A3');
  await wait(500);
  expect(app.element.innerHTML).toContain('images/loading_');
  respond(undefined);
  await wait(50);
  app.server.answer({ GetUserMilestone: milestone });
  await app.tapText('点击重试');
  await wait(50);
  expect(app.text()).toContain('plain 3');
});

it("hides the previous user's lessons when the next user's fail to load", async () => {
  Account.forget();
  LoginService.forget();
  const app = await open();
  await switchUser(app.host, 7);
  await wait(400);
  app.server.answer({ GetUserMilestone: () => undefined });
  await switchUser(app.host, 7);
  await wait(400);
  expect(app.text()).toContain('plain 2');
  await switchUser(app.host, 8);
  await wait(400);
  expect(app.text()).not.toContain('plain 2');
});

it('shows the network error when the current milestone is not in the list', async () => {
  const app = await open(() => RespOfGetUserMilestone.from({ milestoneId: 9n, milestones }));
  expect(app.text()).toContain('你当前的网络不好');
});

it('opens a plain lesson at once, and unfolds one with a handout', async () => {
  const navigate = vi.spyOn(RouterUtil(), 'navigator').mockResolvedValue(null);
  const app = await open();
  await app.tapText('plain 2');
  expect(app.find('查看讲义')).toBeUndefined();
  await app.tapText('folding 2');
  await wait(250);
  await app.tapText('查看讲义');
  expect(navigate.mock.calls.map(([, url, options]) => [url, options?.params])).toMatchObject([
    ['//lesson_detail', { lesson_id: 'plain', log_enter_from: 'textbook' }],
    ['//lesson_profile', { lesson_id: { id: 'folding' }, log_enter_from: 'lesson_list' }],
  ]);

  await app.tapText('folding 2');
  await wait(250);
  expect(app.find('查看讲义')).toBeUndefined();
});
