/** Whether a learner sees their study partners on the map. */
import { CompanionIntroBlock, RespOfCompanionIntro, RespOfStudyCompanionSwitch } from '@/protocol/common';
import type { Answers } from '../operations';
import type { User } from '../world';

/**
 * Study partners are visible until the learner switches them off.
 */
const newSetting = () => ({ isOpen: true });

/**
 * Returns the learner's stored object itself, so the switch below can write to it and the next
 * read sees the change.
 */
export const companionSetting = (user: User) => user.part(newSetting);

/**
 * Keys are titles and values are texts; the blocks are sent in the order written here.
 */
const intro = {
  '什么是学习同伴？': '学习同伴是和你水平相近、同期开始学习的同学。打开后，你可以在学习地图上看到他们学到了哪一课。',
  '同伴能看到我的哪些信息？': '只有你的头像、昵称和当前的学习位置。答题情况和测试成绩只有你自己能看到。',
  '关闭后会怎样？': '学习地图上不再显示同伴，同伴也看不到你。你的学习进度不受影响，随时可以重新打开。',
};

export const companionAnswers: Answers = {
  CompanionIntro: (_, user) =>
    RespOfCompanionIntro.from({
      errNo: 0,
      isOpen: companionSetting(user).isOpen,
      introBlocks: Object.entries(intro).map(([title, text]) => CompanionIntroBlock.from({ title, text })),
    }),

  StudyCompanionSwitch({ open }, user) {
    companionSetting(user).isOpen = open;
    return RespOfStudyCompanionSwitch.from({ errNo: 0 });
  },
};
