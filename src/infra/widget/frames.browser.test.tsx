/*
 * Lays out widgets in a real browser and checks exact boxes, so the expected numbers hold only for
 * a page 375 wide and 812 high. Both tests read the box through one shared global key.
 */
import { expect, it } from 'vitest';
import { navigatorKey } from '@/global';
import { VTScaffold } from '@/infra/base/vt_scaffold';
import { fakeHost } from '@/platform/testing';
import { Align, Box, Column, Expanded, GlobalKey, Navigator, PageRoute, SizedBox, Stack } from '@/toolkit';
import { holdTime, show, wait } from '@/toolkit/testing';
import { showKXModalBottomSheet } from './dialog/modal_bottom_sheet';

holdTime();

const key = new GlobalKey();

it('a stack in a scaffold body aligns its child at the bottom of the page', async () => {
  const body = (
    <Stack>
      <Align alignment="bottomCenter">
        <SizedBox globalKey={key} width={75} height={20} />
      </Align>
    </Stack>
  );
  await show(<VTScaffold appBar={<SizedBox height={44} />} body={body} />);
  // Centred and flush with the page's bottom: (375 - 75) / 2 = 150 and 812 - 20 = 792.
  expect(key.box).toEqual({ left: 150, top: 792, width: 75, height: 20 });
});

it('sheet content can fill the whole height', async () => {
  fakeHost();
  await show(<Navigator globalKey={navigatorKey} initialRoutes={() => [new PageRoute(() => <Box />)]} />);
  void showKXModalBottomSheet(navigatorKey.currentContext!, () => (
    <Column>
      <SizedBox height={100} />
      <Expanded>
        <Box globalKey={key} color={0xffffffff} />
      </Expanded>
    </Column>
  ));
  await wait(300);
  // The sheet gets the full 812, so the expanded box takes what the 100 high spacer leaves, 712.
  expect(key.box).toEqual({ left: 0, top: 100, width: 375, height: 712 });
});
