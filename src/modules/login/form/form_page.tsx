import type { ReactNode } from 'react';
import { leavePage } from '@/infra/router/leave_page';
import { UIUtil } from '@/infra/util/ui_util';
import { Column, Expanded, Padding, Positioned, ScrollView, Stack, useBuildContext } from '@/toolkit';
import { BACK_ICON, IconButton } from './buttons';

interface FormPageProps {
  /** Replaces the back arrow with a close icon. */
  presented?: boolean;
  /** Where the icon's top left corner is. Defaults to just below the status bar. */
  iconAt?: { left: number; top: number };
  /** Placed above the bottom safe area. */
  footer?: ReactNode;
  /** Lets the form scroll below the icon when it doesn't fit. */
  scrollable?: boolean;
  children: ReactNode;
}

/** The distance from an `IconButton`'s edge to its icon. */
const ICON_INSET = 10;

/** The body of a login or password page without an app bar: an icon that closes it, and the form as a column. */
export function FormPage({ presented, iconAt, footer, scrollable, children }: FormPageProps) {
  const context = useBuildContext();
  const notch = UIUtil.getNotchTopPadding(context);
  const { left, top } = iconAt ?? { left: 16, top: notch + 10 };
  const form = (
    <Padding padding={{ horizontal: 20 }}>
      <Column cross="stretch">{children}</Column>
    </Padding>
  );
  return (
    <Stack fit="expand">
      <Column cross="stretch">
        <Expanded>
          <Padding padding={{ top: notch + 61 }}>
            {scrollable ? (
              <ScrollView clamping padding={{ bottom: 16 }}>
                {form}
              </ScrollView>
            ) : (
              form
            )}
          </Padding>
        </Expanded>
        {footer && (
          <Padding padding={{ left: 16, right: 16, bottom: UIUtil.getNotchBottomPadding(context) + 32 }}>
            {footer}
          </Padding>
        )}
      </Column>
      <Positioned left={left - ICON_INSET} top={top - ICON_INSET}>
        <IconButton
          icon={presented ? 'assets/images/appbar/back_close_black.png' : BACK_ICON}
          label={presented ? '关闭' : '返回'}
          onTap={() => leavePage(context)}
        />
      </Positioned>
    </Stack>
  );
}
