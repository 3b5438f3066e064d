/** The card that asks for the learner's vocation. It also offers returning users a login. */
import { swiftCurve } from '@/constants/movements';
import { Palette } from '@/constants/palette';
import { storeUserPhoto } from '@/infra/widget/study/user_photo';
import { medium } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Account } from '@/packages/account';
import { ReqOfSetUserInfo } from '@/protocol/common';
import { Padding, Picture, Row, Text, view } from '@/toolkit';
import { ItemStatus } from '../chat_steps';
import { logClick } from '../guide_events';
import { ChooserState } from './chooser';

const loginStyle = medium(16, Palette.green);

/** The login row makes it taller. */
export function getVocationHeight(): number {
  return Account.instance.isLogin ? 437 : 482;
}

export class VocationChooseState extends ChooserState {
  protected readonly question = {
    icon: 'assets/images/guide/guide_vacation_head.png',
    heading: '我现在是：',
    eventContent: 'occupation',
    eventLabels: ['work', 'freelance', 'college', 'school'],
    closeCurve: swiftCurve,
  };

  protected get height() {
    return getVocationHeight();
  }

  protected get options() {
    return this.widget.respOfGetNewUserLabel.roles;
  }

  protected requestFor(index: number) {
    return ReqOfSetUserInfo.from({ userRole: this.options[index]!.role });
  }

  protected override didStore(index: number) {
    storeUserPhoto(this.options[index]!.role);
  }

  protected override buildFooter() {
    if (Account.instance.isLogin) return null;
    const logIn = () => {
      logClick('option', 'old', 'occupation');
      this.widget.itemCallback(ItemStatus.onLogin);
    };
    return (
      <Padding padding={{ top: 10 }}>
        <VTGestureDetector behavior="opaque" onTap={logIn}>
          <Padding padding={{ vertical: 10 }}>
            <Row main="center">
              <Text style={loginStyle}>老朋友，立即登录</Text>
              <Picture src="assets/images/guide/guide_vacation_login.png" width={16} height={16} />
            </Row>
          </Padding>
        </VTGestureDetector>
      </Padding>
    );
  }
}

export const VocationChoose = view(VocationChooseState);
