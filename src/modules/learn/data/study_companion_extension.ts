/** How to show a companion's avatar: `<VTImage url={getAvatarUrl(c)} transform={needCompressAvatar(c)} … />`. */
import type { StudyCompanion } from '@/protocol/common';

export class StudyCompanionExtension {
  /** Whether the image service can resize the avatar. */
  static needCompressAvatar(companion: StudyCompanion): boolean {
    return companion.has('avatarUri');
  }

  static getAvatarUrl(companion: StudyCompanion): string {
    return StudyCompanionExtension.needCompressAvatar(companion) ? companion.avatarUri : companion.avatarUrl;
  }
}
