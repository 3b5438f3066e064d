import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { medium } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Box, Expanded, Picture, Row, SizedBox, Text } from '@/toolkit';
import { LastLoginMark } from './last_login_mark';
import type { ThirdLoginProps } from './third_login_options';
import { appleLogin, wechatLogin } from './wechat_apple_login';

/** The outlined WeChat and Apple buttons of the full page. Two share the width; a single one is centred. */
export function ThirdLoginButtons({ options, onTap }: ThirdLoginProps) {
  const { wxAppInstalled, appleLoginSupported, wechatLastLogin } = options;
  const Slot = wxAppInstalled && appleLoginSupported ? Expanded : SingleSlot;
  return (
    <Row main="center" gap={15}>
      {wxAppInstalled && (
        <Slot>
          <LastLoginMark shown={wechatLastLogin} bottom={44}>
            {button('assets/images/login/login_wechat.png', '微信一键登录', () => onTap(wechatLogin))}
          </LastLoginMark>
        </Slot>
      )}
      {appleLoginSupported && (
        <Slot>{button('assets/images/login/login_apple.png', '通过Apple登录', () => onTap(appleLogin))}</Slot>
      )}
    </Row>
  );
}

function SingleSlot({ children }: { children: ReactNode }) {
  return <SizedBox width={164}>{children}</SizedBox>;
}

function button(icon: string, label: string, onTap: () => void) {
  return (
    <VTGestureDetector behavior="opaque" onTap={onTap}>
      <Box height={40} radius={20} border={{ color: Palette.text }}>
        <Row main="center" gap={4}>
          <Picture src={icon} width={24} height={24} />
          <Text style={medium(14)}>{label}</Text>
        </Row>
      </Box>
    </VTGestureDetector>
  );
}
