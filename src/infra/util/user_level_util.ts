/** The level badge shown next to a learner's name. */
import { Account } from '@/packages/account';
import { findIndex } from '@/packages/vt_dollar';

export interface UserLevelImageData {
  readonly url: string;
  readonly width: number;
  readonly height: number;
}

const LEVELS = ['', 'A1', 'A2', 'B1', 'B2', 'C1', 'C2'];
const MILESTONES = ['', '初', '中', '高'];
/** Levels up to and including this one have a badge per milestone. */
const LAST_WITH_MILESTONES = 3;
const BADGE_WIDTHS = [0, 50, 53, 51, 38, 38, 38];

/** Returns the index of `text` in `list`, or 0 if it is missing. */
function numberOf(text: string, list: string[]): number {
  return findIndex(list, (entry) => entry === text) ?? 0;
}

function badgeNumber(level: number, milestone: number): number {
  if (level > LAST_WITH_MILESTONES) return level + 6;
  return level > 0 && milestone > 0 ? (level - 1) * 3 + milestone : 0;
}

export class UserLevelUtil {
  /** Returns undefined for an unknown level, or for a level that needs a milestone and has none. */
  static userImageData(level: string, milestone: string): UserLevelImageData | undefined {
    const levelNumber = numberOf(level, LEVELS);
    const badge = badgeNumber(levelNumber, numberOf(milestone, MILESTONES));
    if (badge === 0) return undefined;
    return { url: `assets/images/user/user_level_${badge}.png`, width: BADGE_WIDTHS[levelNumber], height: 20 };
  }

  /** The current user's badge. */
  static get imageData(): UserLevelImageData | undefined {
    const user = Account.instance.userInfo;
    return UserLevelUtil.userImageData(user?.userLevel ?? '', user?.userMilestone ?? '');
  }

  /** The current user's level from 1 to 6, or 0 if unknown. */
  static get levelID(): number {
    return numberOf(Account.instance.userInfo?.userLevel ?? '', LEVELS);
  }
}
