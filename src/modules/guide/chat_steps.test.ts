import { expect, test } from 'vitest';
import { NewUserProgress, RespOfGetNewUserLabel, UserInitLevelInfo, UserRole } from '@/protocol/common';
import { stepAfterLogin } from './chat_steps';
import { queryOf } from './url_query';

const { ProgressLevelTest, ProgressJoinCamp, ProgressJoinGroup, ProgressFinish } = NewUserProgress;

test.each([
  [0, '初级', ProgressFinish, 'B1', 'vocation'],
  [1, '', ProgressFinish, '', 'home'],
  [1, '', ProgressJoinCamp, 'B1', 'level'],
  [1, '零基础', ProgressJoinCamp, 'B1', 'level'],
  [1, '初级', ProgressJoinCamp, '', 'test'],
  [1, '初级', ProgressJoinCamp, 'B1', 'camp'],
  [1, '初级', ProgressJoinGroup, 'B1', 'stay'],
  [1, '初级', ProgressLevelTest, 'B1', 'vocation'],
])('after a login with role %i, level %j, progress %i and aim %j comes %s', (role, title, progress, aim, step) => {
  const answers = RespOfGetNewUserLabel.from({
    userRole: UserRole.from({ role }),
    initLevel: UserInitLevelInfo.from({ title }),
    levels: [UserInitLevelInfo.from({ title: '零基础' })],
  });
  expect(stepAfterLogin(answers, progress, aim)).toBe(step);
});

test.each([
  ['', {}],
  ['/m/camp?a=1', {}],
  ['https://a.example/?a=100%&b=1', { a: '100%', b: '1' }],
  ['qvschema3024://webview?url=https%3A%2F%2Fa.example&title=a+b', { url: 'https://a.example', title: 'a b' }],
])('the query of %j', (url, query) => {
  expect(queryOf(url)).toEqual(query);
});
