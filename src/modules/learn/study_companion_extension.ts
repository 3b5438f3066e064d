/** How to show a companion's avatar: `<VTImage url={getAvatarUrl(c)} transform={needCompressAvatar(c)} … />`. */
import type { StudyCompanion } from '@/protocol/common';

export class StudyCompanionExtension {
  /** The image service can give the avatar in another size. */
  static needCompressAvatar(companion: StudyCompanion): boolean {
    return companion.has('avatarUri');
  }

  static getAvatarUrl(companion: StudyCompanion): string {
    return StudyCompanionExtension.needCompressAvatar(companion) ? companion.avatarUri : companion.avatarUrl;
  }
}
