/*
 * Shows the loading bars in place and the error and empty views on a page of their own. `Opener`
 * pushes its children as a new route, so that they get the whole screen as they do in the app.
 */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { EmptyView, NetErrorView, ServerErrorView } from '@/infra/widget/loading/error';
import { LoadingBar } from '@/infra/widget/loading/loading_bar';
import { VTButton } from '@/infra/widget/vt_button';
import { Box, PageRoute, Row, useBuildContext } from '@/toolkit';
import type { Pieces } from '../main';

function Opener({ children }: { children: ReactNode }) {
  // Outside a navigator this is undefined, and the optional call below then makes a tap do
  // nothing.
  const { navigator } = useBuildContext();
  // The children are only described until now. They are mounted when the route is built, so their
  // state and effects begin on opening.
  const open = () => void navigator?.push(new PageRoute(() => <Box color={Palette.white}>{children}</Box>));
  return <VTButton.greenBorder width={200} height={36} text="Open" onTap={open} />;
}

/**
 * The four bars combine the two themes with and without a text. `initialShow` has them visible
 * from the start.
 */
export const pieces: Pieces = {
  'LoadingBar, light and dark, with text and background': () => (
    <Row gap={12}>
      <LoadingBar initialShow />
      <LoadingBar initialShow loadingText="加载中" />
      <LoadingBar initialShow isDarkTheme hasBackground />
      <LoadingBar initialShow isDarkTheme hasBackground loadingText="加载中" />
    </Row>
  ),
  NetErrorView: () => (
    <Opener>
      <NetErrorView />
    </Opener>
  ),
  'NetErrorView with long texts': () => (
    <Opener>
      <NetErrorView
        title={'需要网络权限才能学习。'.repeat(4)}
        desc={'请在设置中打开网络权限。'.repeat(4)}
        retryTitle="去设置"
      />
    </Opener>
  ),
  ServerErrorView: () => (
    <Opener>
      <ServerErrorView />
    </Opener>
  ),
  EmptyView: () => (
    <Opener>
      <EmptyView />
    </Opener>
  ),
};
