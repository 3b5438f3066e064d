/** The check-in share card. */
import { ImageStruct, RespOfGenerateSharePic } from '@/protocol/common';
import { pictureUrl } from '../addresses';
import { checkInDays, dayOf, studiedInAll, studiedToday } from '../course/study_time';
import type { Answers } from '../operations';

/**
 * Each pair is the English motto, then the Chinese one; `as const` keeps them as tuples, so both
 * halves are typed as present when taken apart.
 */
const MOTTOS = [
  ['A journey of a thousand miles begins with a single step.', '千里之行，始于足下。'],
  ['Little by little, one travels far.', '积跬步，至千里。'],
  ['Practice makes perfect.', '熟能生巧。'],
  ['It is never too late to learn.', '活到老，学到老。'],
] as const;

export const answers: Answers = {
  GenerateSharePic: (_, user) => {
    // Read once, so that the motto and `shareTime` belong to the same day even around midnight.
    const now = new Date();
    // The day of the month picks the motto: the 4th gives index 0, the 31st index 3.
    const [engIncentive, chiIncentive] = MOTTOS[now.getDate() % MOTTOS.length]!;
    // `BigInt` throws on a fraction, so the total is rounded first.
    return RespOfGenerateSharePic.from({
      errNo: 0,
      sharePic: ImageStruct.from({ url: pictureUrl('share-dawn') }),
      engIncentive,
      chiIncentive,
      totalClockCnt: checkInDays(user).length,
      todayStudyDuration: Math.round(studiedToday(user)),
      totalStudyDuration: BigInt(Math.round(studiedInAll(user))),
      sloganUrl: pictureUrl('share-code'),
      sloganUrl2: pictureUrl('share-slogan'),
      shareTime: dayOf(now),
    });
  },
};
