import { RouterUtil } from '@/infra/router/router_util';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Picture, Row, SizedBox, useBuildContext } from '@/toolkit';
import { logSheetEvent } from '../login_events';
import { LastLoginMark } from './last_login_mark';
import type { ThirdLoginProps } from './third_login_options';
import { appleLogin, wechatLogin } from './wechat_apple_login';

const SIZE = 48;

/** The WeChat and Apple icons of the login sheet. On the one-tap page an icon for the SMS login stands between them. */
export function ThirdLoginIcons({
  options,
  onTap,
  isQuickLogin = false,
}: ThirdLoginProps & { isQuickLogin?: boolean }) {
  const context = useBuildContext();
  const { wxAppInstalled, appleLoginSupported, wechatLastLogin } = options;
  const position = isQuickLogin ? 'oneclick_login_page' : 'standard_login_page';
  const icon = (src: string, label: string, content: string, action: () => void) => (
    <VTGestureDetector
      semanticsLabel={label}
      onTap={() => {
        logSheetEvent('click', { content, position });
        action();
      }}
    >
      <Picture src={src} width={SIZE} height={SIZE} />
    </VTGestureDetector>
  );
  const openPhoneLogin = () =>
    void RouterUtil().navigator(context, '//sms_pass_login_b_test', { params: { from_quick_login_page: true } });
  return (
    <SizedBox height={SIZE}>
      <Row main="center" gap={wxAppInstalled && appleLoginSupported && isQuickLogin ? 50 : 80}>
        {wxAppInstalled && (
          <LastLoginMark shown={wechatLastLogin} bottom={53}>
            {icon('assets/images/login/login_wechat_B_test.png', '微信登录', 'login_wechat', () => onTap(wechatLogin))}
          </LastLoginMark>
        )}
        {isQuickLogin &&
          icon('assets/images/login/login_mobile_B_test.png', '手机号登录', 'other_login', openPhoneLogin)}
        {appleLoginSupported &&
          icon('assets/images/login/login_apple_B_test.png', 'Apple登录', 'login_apple', () => onTap(appleLogin))}
      </Row>
    </SizedBox>
  );
}
