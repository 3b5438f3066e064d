/*
 * Opens the app's dialogs and bottom sheets from buttons, since they need a build context and
 * cover the page. `Opener` takes the context from its own place in the tree and passes it to a
 * callback on a tap. The callback then calls `showDialog` or one of its relatives with a function
 * that builds the content. The promises are discarded, so the value a sheet closes with goes
 * nowhere.
 */
import { Palette } from '@/constants/palette';
import { Dialog, showDialog } from '@/infra/widget/dialog/dialog';
import { Direction, showKXModalBottomSheet } from '@/infra/widget/dialog/modal_bottom_sheet';
import { showPermissionRefuseDialog } from '@/infra/widget/dialog/permission_refuse_dialog';
import { VTDialog, type VTDialogProps } from '@/infra/widget/dialog/vt_dialog';
import { VTButton } from '@/infra/widget/vt_button';
import { Box, type BuildContext, Column, Padding, ScrollView, Text, useBuildContext } from '@/toolkit';
import type { Pieces } from '../main';

/**
 * Eight repeats of 18 characters make 144, enough to wrap over several lines in a title.
 */
const long = '学习进度会保留，下次可以从这里继续。'.repeat(8);

/**
 * The props of each dialog under the name that appears in its label and on its button. An entry
 * added here becomes a view without further code.
 */
const dialogs: Record<string, VTDialogProps> = {
  'two answers': { title: '确定要退出学习吗？', negative: '退出', positive: '继续学习' },
  'one answer': { title: '切换课程', content: '切换后，当前课程的学习进度会保留。', positive: '知道了' },
  'long texts, blurred': { title: long, content: long, negative: '取消', positive: '确定', blur: true },
};

/**
 * The context is read while building, because a hook may not be called inside the tap handler.
 */
function Opener({ text, open }: { text: string; open: (context: BuildContext) => void }) {
  const context = useBuildContext();
  return <VTButton.greenBorder width={200} height={36} text={text} onTap={() => open(context)} />;
}

function Sheet() {
  // Called within the sheet, so this is the route of the sheet and not that of the gallery. Its
  // navigator closes the sheet by popping.
  const { route } = useBuildContext();
  return (
    <Box color={Palette.white} radius={{ topLeft: 16, topRight: 16 }} padding={20}>
      <Column mainSize="min" gap={12}>
        <Text>A tap here closes the sheet</Text>
        <VTButton.green text="Close with a value" width={200} onTap={() => route?.navigator?.pop('value')} />
      </Column>
    </Box>
  );
}

/**
 * Has the shape of a builder and is passed on as it is. The text comes to 12 * 144 = 1728
 * characters, and the `ScrollView` makes the part beyond the screen reachable.
 */
const longSheet = () => (
  <Box color={Palette.white} radius={{ topLeft: 16, topRight: 16 }}>
    <ScrollView padding={20}>
      <Text>{long.repeat(12)}</Text>
    </ScrollView>
  </Box>
);

/**
 * Turns each entry of `dialogs` into a view. The dialog itself is built only after a tap.
 */
export const pieces: Pieces = {
  ...Object.fromEntries(
    Object.entries(dialogs).map(([name, props]) => [
      `VTDialog: ${name}`,
      () => <Opener text={name} open={(context) => void showDialog(context, () => <VTDialog {...props} />)} />,
    ]),
  ),
  // The bare frame with a short text, to see how it treats content narrower than usual.
  Dialog: () => (
    <Opener
      text="frame"
      open={(context) =>
        void showDialog(context, () => (
          <Dialog>
            <Padding padding={20}>
              <Text>Narrow</Text>
            </Padding>
          </Dialog>
        ))
      }
    />
  ),
  showPermissionRefuseDialog: () => (
    <Opener
      text="permission"
      open={(context) => showPermissionRefuseDialog(context, '请在“设置-隐私-麦克风”中允许访问')}
    />
  ),
  // Uses the same `Sheet` as the entry with `Direction.right`, so that only the direction differs.
  showKXModalBottomSheet: () => (
    <Opener text="from below" open={(context) => void showKXModalBottomSheet(context, () => <Sheet />)} />
  ),
  'longer than the screen': () => (
    <Opener text="long" open={(context) => void showKXModalBottomSheet(context, longSheet)} />
  ),
  'Direction.right': () => (
    <Opener
      text="from the right"
      open={(context) => void showKXModalBottomSheet(context, () => <Sheet />, { direction: Direction.right })}
    />
  ),
};
