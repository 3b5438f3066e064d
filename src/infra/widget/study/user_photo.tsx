/** The picture of the learner's vocation, which stands in for their own avatar. */
import { SpKeys } from '@/constants/sp_keys';
import { debugPrint } from '@/platform';
import { UserRoleType } from '@/protocol/common';
import { Picture, State, view } from '@/toolkit';
import { SpUtil } from '../../util/sp_util';

const DEFAULT_PHOTO = 'assets/images/role/user_role_schoolchildren.png';
const photos: Partial<Record<UserRoleType, string>> = {
  [UserRoleType.UserRoleTypeWorker]: 'assets/images/role/user_role_worker.png',
  [UserRoleType.UserRoleTypeFreelancers]: 'assets/images/role/user_role_freelancers.png',
  [UserRoleType.UserRoleTypeUniversityStudent]: 'assets/images/role/user_role_university_student.png',
};

export async function storeUserPhoto(role: UserRoleType): Promise<void> {
  (await SpUtil.getInstance()).putString(SpKeys.landingPhoto, photos[role] ?? DEFAULT_PHOTO).catch(debugPrint);
}

class UserPhotoState extends State {
  private _path?: string;

  override initState() {
    this._fetchPhoto().catch(debugPrint);
  }

  private async _fetchPhoto(): Promise<void> {
    const stored = (await SpUtil.getInstance()).getString(SpKeys.landingPhoto);
    this.setState(() => (this._path = stored || DEFAULT_PHOTO));
  }

  build() {
    return this._path && <Picture src={this._path} width={34} height={34} fit="cover" />;
  }
}

export const UserPhoto = view(UserPhotoState);
