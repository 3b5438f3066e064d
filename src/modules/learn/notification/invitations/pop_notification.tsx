/** The server's general pop-up: a picture alone, or a card with picture, texts and a button. */
import { Palette } from '@/constants/palette';
import { DialogBody } from '@/infra/widget/dialog/dialog_body';
import { VTImage } from '@/infra/widget/image/vt_image';
import { regular, semibold } from '@/infra/widget/text/text_styles';
import { VTButton } from '@/infra/widget/vt_button';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { debugPrint } from '@/platform';
import { type CommonPopUp, CommonPopUpType } from '@/protocol/common';
import {
  Box,
  type BuildContext,
  Column,
  Flexible,
  MediaInfo,
  Padding,
  Picture,
  Positioned,
  SizedBox,
  Stack,
  Text,
  useBuildContext,
} from '@/toolkit';
import { NoticeType, saveShowNotice } from '../notice_data';
import { showPopUpDialog } from '../pop_up_dialog';
import { WhiteClose } from '../white_close';
import { PopUpAboutNotification, PopUpNotification } from './pop_up_actions';

/** Shows the home notice's pop-up, unless it has no id. Resolves when the dialog closes. */
export async function showPopDialogNotification(
  context: BuildContext,
  popUp: CommonPopUp,
  popKey: string,
  needLogin: boolean,
): Promise<void> {
  if (popUp.id <= 0n) return;
  saveShowNotice(popUp.id, NoticeType.pop).catch(debugPrint);
  const View = popUp.popupType === CommonPopUpType.CommonPopUpType_Image ? PopNotification : PopTextImageNotification;
  await showPopUpDialog(context, <View actions={new PopUpNotification(popUp, popKey, needLogin)} />);
}

/** Shows a pushed pop-up, unless it has no id. Resolves when the dialog closes. */
export async function showPopAboutDialogNotification(
  context: BuildContext,
  popUp: CommonPopUp,
  needLogin: boolean,
): Promise<void> {
  if (popUp.id <= 0n) return;
  await showPopUpDialog(context, <PopTextImageNotification actions={new PopUpAboutNotification(popUp, needLogin)} />);
}

const titleStyle = semibold(16);
const descStyle = regular(14, Palette.textSecondary);

function PopNotification({ actions }: { actions: PopUpAboutNotification }) {
  const context = useBuildContext();
  const { title, image, schema } = actions.data;
  return (
    <Column mainSize="min" gap={32}>
      {/* A tall picture must not push the close mark off the screen. */}
      <Flexible>
        <VTGestureDetector semanticsLabel={title || '查看'} onTap={() => actions.tapConfirm(context, schema)}>
          <VTImage url={`${image.url}~0x0.webp`} transform={false} width={MediaInfo.of(context).size.width - 80} />
        </VTGestureDetector>
      </Flexible>
      <WhiteClose onTap={() => actions.tapClose(context)} />
    </Column>
  );
}

const closeMark = (
  <Box color={Palette.dividerLight} alignment="topRight" padding={8}>
    <Picture src="assets/images/ic_white_close_48.png" width={24} height={24} color={Palette.textSecondary} />
  </Box>
);

function PopTextImageNotification({ actions }: { actions: PopUpAboutNotification }) {
  const context = useBuildContext();
  const {
    title,
    desc,
    image,
    button: [button],
    bottomText,
  } = actions.data;
  const width = MediaInfo.of(context).size.width - 80;
  return (
    <Box width={width} color={Palette.white} radius={16} clip>
      <Column mainSize="min" cross="stretch">
        <Stack>
          {/* The server's pictures have the close mark drawn in. */}
          <VTImage url={image.url} width={width} height={width / 2} fit="fitWidth" placeHolder={closeMark} />
          <Positioned top={0} right={0}>
            <VTGestureDetector behavior="opaque" semanticsLabel="关闭弹窗" onTap={() => actions.tapClose(context)}>
              <SizedBox width={40} height={40} />
            </VTGestureDetector>
          </Positioned>
        </Stack>
        <DialogBody>
          <Padding padding={{ horizontal: 20, top: 20, bottom: 24 }}>
            <Column mainSize="min" cross="stretch" gap={8}>
              <Text style={titleStyle} textAlign="center">
                {title}
              </Text>
              <Text style={descStyle} textAlign="center">
                {desc}
              </Text>
            </Column>
          </Padding>
        </DialogBody>
        <Padding padding={{ horizontal: 20, bottom: bottomText ? 24 : 20 }}>
          <Column mainSize="min" cross="stretch">
            <VTButton.green
              text={button?.text || '开始'}
              onTap={() => {
                const schema = button?.schema ?? '';
                debugPrint(`touch pop up schema: ${schema}`);
                void actions.tapConfirm(context, schema);
              }}
            />
            {bottomText && (
              <Text style={descStyle} textAlign="center" maxLines={3} overflow="ellipsis">
                {bottomText}
              </Text>
            )}
          </Column>
        </Padding>
      </Column>
    </Box>
  );
}
