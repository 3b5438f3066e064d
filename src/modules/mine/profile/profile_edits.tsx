import { Palette } from '@/constants/palette';
import { RETRY_LATER_TIP } from '@/constants/tips';
import { RouterUtil } from '@/infra/router/router_util';
import { DateUtils } from '@/infra/util/date_utils';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { hasNetwork } from '@/infra/util/net_util';
import { UIUtil } from '@/infra/util/ui_util';
import { Util } from '@/infra/util/util';
import { showKXModalBottomSheet } from '@/infra/widget/dialog/modal_bottom_sheet';
import { ImagePickerWidget } from '@/infra/widget/image/image_picker_widget';
import { DateTimePickerAdapter } from '@/infra/widget/picker/date_time_picker_adapter';
import { GenderPickerWidget } from '@/infra/widget/picker/gender_picker_widget';
import { Picker } from '@/infra/widget/picker/picker';
import { TapShield } from '@/infra/widget/tap_shield';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { Account, GenderType, Learner, type ProfileChange } from '@/packages/account';
import { debugPrint } from '@/platform';
import { uploadImage } from '@/protocol/client';
import { Box, type BuildContext } from '@/toolkit';
import { InputDialog } from './input_dialog';

/** The year, month and day wheels. */
const DATE_WHEELS = 7;
/** Opens the password page in its change-password mode. */
const CHANGE_PASSWORD = { phoneNumber: '', hasSend: false, codeType: 1 };

/** What the edits need of the profile page. */
export interface ProfileScreen {
  readonly context: BuildContext;
  /** Shows the uploaded file, so that the new avatar needn't be downloaded. */
  showAvatar(path: string): void;
  /** Fetches the account's record and shows it. */
  reload(): void;
}

/**
 * Changes the nickname, gender, birthday, avatar and password. Every edit ends in a toast. The rows only ever read the
 * account, so a failed edit leaves the old value.
 */
export class ProfileEdits {
  constructor(private readonly _page: ProfileScreen) {}

  async changeName(): Promise<void> {
    const learner = new Learner();
    const name = await InputDialog.show(this._page.context, Account.instance.name);
    if (name && name !== Account.instance.name) await this._update({ name }, learner);
  }

  changeGender(): void {
    const learner = new Learner();
    const updateGender = (gender: GenderType) => {
      if (gender === Account.instance.gender) return;
      void this._update({ gender: gender === GenderType.male ? '1' : '2' }, learner);
    };
    void showKXModalBottomSheet(this._page.context, () => <GenderPickerWidget onGender={updateGender} />);
  }

  changeBirthday(): void {
    const suffixes = { yearSuffix: '年', monthSuffix: '月', daySuffix: '日' };
    const adapter = new DateTimePickerAdapter({ type: DATE_WHEELS, isNumberMonth: true, ...suffixes });
    const learner = new Learner();
    const onConfirm = () => {
      const date = DateUtils.apiTimeSelectFormatParse(adapter.text);
      if (date.getTime() <= Date.now()) void this._update({ birthday: DateUtils.apiDayFormat(date) }, learner);
      else ToastUtil.showShortToast('请选择今日以前的时间');
    };
    const picker = new Picker({ adapter, onConfirm });
    const sheet = (context: BuildContext) => (
      <TapShield>
        <Box color={Palette.white} padding={{ bottom: UIUtil.getNotchBottomPadding(context) }}>
          {picker.makePicker()}
        </Box>
      </TapShield>
    );
    void showKXModalBottomSheet(this._page.context, sheet, { enableDrag: false });
  }

  changeAvatar(): void {
    void TallyoUtil.onEventV3('click', { target_type: 'button', content: 'change_photo', position: 'change_material' });
    const learner = new Learner();
    const updateAvatar = (file: { path: string } | null) => {
      if (file) void this._send('正在上传', () => this._uploadAvatar(file, learner));
    };
    void showKXModalBottomSheet(this._page.context, () => <ImagePickerWidget onImage={updateAvatar} />);
  }

  changePassword(): void {
    void RouterUtil().navigator(this._page.context, '//reset_password', { params: { ...CHANGE_PASSWORD } });
  }

  /** @param learner the user who opened the editor; the change is never stored for anybody else */
  private _update(change: ProfileChange, learner: Learner): Promise<void> {
    return this._send('正在更新', async () =>
      learner.isCurrent ? (await this._store(change)) || '更新成功' : RETRY_LATER_TIP,
    );
  }

  /** Resolves with the host's refusal, if any. */
  private _store(change: ProfileChange): Promise<string | undefined> {
    return Account.instance.updateUserProfile(change, (refusal) => {
      if (refusal) return;
      ToastUtil.showShortToast('更新成功');
      this._page.reload();
    });
  }

  private async _uploadAvatar(file: { path: string }, learner: Learner): Promise<string> {
    // After a change of user the picture would become somebody else's avatar.
    const response = learner.isCurrent ? await uploadImage(file) : undefined;
    if (!response || !learner.isCurrent) return RETRY_LATER_TIP;
    if (response.errNo !== 0) return response.errTips || RETRY_LATER_TIP;
    debugPrint(`avatar img uploaded uri: ${response.url}`);
    const refusal = await this._store({ avatar: Util.formatAvatarUrl(response.url) });
    if (refusal) return refusal;
    this._page.showAvatar(file.path);
    return '修改成功';
  }

  /** @param edit resolves with the message for the learner */
  private async _send(loadingText: string, edit: () => Promise<string>): Promise<void> {
    try {
      if (!(await hasNetwork())) return void ToastUtil.showLongToast('网络未连接');
      ToastUtil.showShortToast(await ToastUtil.duringLoading(edit, loadingText));
      this._page.reload();
    } catch (error) {
      debugPrint(error);
      ToastUtil.showShortToast(RETRY_LATER_TIP);
    }
  }
}
