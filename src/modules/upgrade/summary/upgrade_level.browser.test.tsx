import { expect, it } from 'vitest';
import { showInApp } from '@/infra/testing_app';
import { fakeHost } from '@/platform/testing';
import { AdvanceFinishInfo, AdvancePopUp } from '@/protocol/common';
import { holdTime } from '@/toolkit/testing';
import { UpgradeLevel } from './upgrade_level';

holdTime();

it.each([
  [3, 'rgb(255, 255, 255)'],
  [4, 'rgb(31, 34, 41)'],
])('level %i, whose background may be white, has readable texts', async (levelId, color) => {
  fakeHost();
  const finishInfo = AdvanceFinishInfo.from({ levelId, aimDesc: '能聊天' });
  const { element } = await showInApp(<UpgradeLevel popUp={AdvancePopUp.from({ finishInfo })} />);
  const texts = [...element.querySelectorAll('.tk-text')].filter((one) =>
    /进阶成功|词汇量|能聊天/.test(one.textContent),
  );
  expect(new Set(texts.map((one) => getComputedStyle(one).color))).toEqual(new Set([color]));
});
