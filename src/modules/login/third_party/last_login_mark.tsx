import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { regular } from '@/infra/widget/text/text_styles';
import { Box, Positioned, Stack, Text } from '@/toolkit';

const PICTURE = { src: 'assets/images/login/login_history.png' };

/** If `shown`, puts a "last login" bubble above its child, `bottom` from the child's lower edge. */
export function LastLoginMark({ shown, bottom, children }: { shown: boolean; bottom: number; children: ReactNode }) {
  return (
    <Stack>
      {children}
      {shown && (
        <Positioned left={-8} right={-8} bottom={bottom} height={33}>
          <Box alignment="center">
            <Box width={64} height={33} padding={{ top: 3 }} alignment="topCenter" picture={PICTURE}>
              <Text style={regular(12, Palette.white)}>上次登录</Text>
            </Box>
          </Box>
        </Positioned>
      )}
    </Stack>
  );
}
