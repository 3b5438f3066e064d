/** Placeholder for a page that isn't built yet: shows its route parameters and can be closed. */

import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { VTAppBar, VTScaffold } from '@/infra/base';
import { RouterUtil } from '@/infra/router/router_util';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { type BuildContext, Padding, ScrollView, Text, useBuildContext } from '@/toolkit';

const body = new VTTextStyle({ fontSize: 14, color: Palette.textSecondary, font: TextFont.PingFangSCRegular });

export interface ComingPageProps {
  name: string;
  params?: Record<string, unknown>;
  /** Defaults to popping the page, or opening the home page if there is nothing below. */
  onClose?: () => void;
}

export function ComingPage({ name, params = {}, onClose }: ComingPageProps) {
  const context = useBuildContext();
  const lines = Object.entries(params).map(([key, value]) => `${key}: ${String(value)}`);
  return (
    <VTScaffold
      appBar={<VTAppBar titleText={name} backClosure={onClose ?? (() => close(context))} />}
      body={
        <ScrollView>
          <Padding padding={20}>
            <Text style={body}>{['这个页面还在建设中。', ...lines].join('\n')}</Text>
          </Padding>
        </ScrollView>
      }
    />
  );
}

function close(context: BuildContext): void {
  if (context.navigator?.canPop()) context.navigator.pop();
  else void RouterUtil().navigator(context, '//main');
}
