/** Replaces the logged-in user's phone number. */
import { VTAppBar } from '@/infra/base';
import { medium } from '@/infra/widget/text/text_styles';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { Account, AccountSMSCodeType } from '@/packages/account';
import { Text, view } from '@/toolkit';
import { logPhoneBound, type PhoneCode, PhoneCodeController } from './phone_code_controller';
import { PhoneCodePageState } from './phone_code_page';

interface RebindingPhoneProps {
  /** Logs a successful change as one made on the profile page. */
  fromProfile: boolean;
}

class RebindingPhoneController extends PhoneCodeController<RebindingPhoneProps> {
  protected get codeType(): AccountSMSCodeType {
    return AccountSMSCodeType.ChangePhone;
  }

  /**
   * Hands `bind` the SDK call, the success step and the error step. The `onLate` that `bind`
   * supplies has to reach `phoneChange`, which takes it as its second argument.
   */
  protected submit(input: PhoneCode): Promise<void> {
    // Runs on success. The page closes before the toast is shown, and without a route the toast
    // still appears. `fromProfile` decides about the log entry alone, not about closing.
    const finish = () => {
      if (this.page.widget.fromProfile) logPhoneBound('person_info');
      this.page.context.route?.close();
      ToastUtil.showShortToast('换绑成功');
    };
    return this.bind(
      'changePhone',
      (onLate) => Account.instance.phoneChange(input, onLate),
      finish,
      (errorCode) => this.handleError(errorCode, { isCommit: true }),
    );
  }
}

class RebindingPhoneState extends PhoneCodePageState<RebindingPhoneProps> {
  /**
   * Assigned after the base constructors have finished, so these must not touch `controller`; the
   * build and route callbacks of the base class read it later.
   */
  protected readonly controller: RebindingPhoneController = new RebindingPhoneController(this);

  override buildAppBar() {
    return <VTAppBar titleText="换绑手机号" shadowed />;
  }

  protected buildHeading() {
    return <Text style={medium(24)}>请输入你要更换的手机号</Text>;
  }
}

export const RebindingPhonePage = view(RebindingPhoneState);
