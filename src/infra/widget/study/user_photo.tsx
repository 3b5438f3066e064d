/** The picture of the learner's vocation, which stands in for their own avatar. */
import { SpKeys } from '@/constants/sp_keys';
import { debugPrint } from '@/platform';
import { UserRoleType } from '@/protocol/common';
import { Picture, State, view } from '@/toolkit';
import { OwnedText } from '../../util/owned_text';

const DEFAULT_PHOTO = 'assets/images/role/user_role_schoolchildren.png';
const photos: Partial<Record<UserRoleType, string>> = {
  [UserRoleType.UserRoleTypeWorker]: 'assets/images/role/user_role_worker.png',
  [UserRoleType.UserRoleTypeFreelancers]: 'assets/images/role/user_role_freelancers.png',
  [UserRoleType.UserRoleTypeUniversityStudent]: 'assets/images/role/user_role_university_student.png',
};

const stored = new OwnedText(SpKeys.landingPhoto, SpKeys.landingPhotoUser);

export function storeUserPhoto(role: UserRoleType): void {
  stored.write(photos[role] ?? DEFAULT_PHOTO).catch(debugPrint);
}

class UserPhotoState extends State {
  private _path?: string;

  override initState() {
    this._fetchPhoto().catch(debugPrint);
  }

  private async _fetchPhoto(): Promise<void> {
    const path = await stored.read();
    this.setState(() => (this._path = path || DEFAULT_PHOTO));
  }

  build() {
    return this._path && <Picture src={this._path} width={34} height={34} fit="cover" />;
  }
}

export const UserPhoto = view(UserPhotoState);
