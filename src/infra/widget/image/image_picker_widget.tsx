/** The content of the bottom sheet that lets the learner take a photo or choose one from the album. */
import { Palette } from '@/constants/palette';
import { debugPrint, device, imagePicker, type PickOptions, PlatformError } from '@/platform';
import { Box, Column, Hairline, Text, useBuildContext } from '@/toolkit';
import { UIUtil } from '../../util/ui_util';
import { showPermissionRefuseDialog } from '../dialog/permission_refuse_dialog';
import { ToastUtil } from '../toast/toast_util';
import { VTGestureDetector } from '../vt_gesture_detector';
import { VTTextStyle } from '../vt_text_style';

export interface ImagePickerProps {
  /** Called with null when the camera was cancelled; a cancelled album calls nothing. */
  onImage(image: { path: string } | null): void;
  /** Default 750. */
  maxWidth?: number;
  /** Default 1334. */
  maxHeight?: number;
  /** File extensions that the album choice refuses, case-sensitive. Default "gif". */
  excludedFormats?: readonly string[];
}

/**
 * Keyed by the pick source. Each code is the one that `pick` compares with the platform's error to
 * recognise a denied permission.
 */
const REFUSALS = {
  camera: { code: 'camera_access_denied', message: '请在设备的"设置-隐私-相机"选项中，允许访问您的相机' },
  gallery: { code: 'photo_access_denied', message: '请在设备的"设置-隐私-照片"选项中，允许访问您的照片' },
};

const rowStyle = new VTTextStyle({ fontSize: 16, color: Palette.text });

export function ImagePickerWidget(props: ImagePickerProps) {
  const context = useBuildContext();
  const dismiss = () => context.route?.close();
  // Closes the sheet first and picks afterwards, so `pick` must not depend on the sheet's context;
  // it gets only the props.
  const pickFrom = (source: PickOptions['source']) => () => {
    dismiss();
    void pick(source, props);
  };
  const bottom = UIUtil.getNotchBottomPadding(context, { defaultValue: 16 });
  // The rows take 60 + 59 + 59 = 178 of the 180, which leaves 2 for the two hairlines.
  return (
    <Box height={180} margin={{ horizontal: 16, bottom }} radius={12} color={Palette.white}>
      <Column cross="stretch">
        <SheetRow text="拍摄" height={60} onTap={pickFrom('camera')} />
        <Hairline color={Palette.divider} />
        <SheetRow text="从相册选择" height={59} onTap={pickFrom('gallery')} />
        <Hairline color={Palette.divider} />
        <SheetRow text="取消" height={59} onTap={dismiss} />
      </Column>
    </Box>
  );
}

function SheetRow({ text, height, onTap }: { text: string; height: number; onTap(): void }) {
  return (
    <VTGestureDetector behavior="opaque" onTap={onTap}>
      <Box height={height} alignment="center">
        <Text style={rowStyle}>{text}</Text>
      </Box>
    </VTGestureDetector>
  );
}

/**
 * Ends in one of three ways: the image goes to `onImage`, a message is shown, or nothing happens.
 * The caller doesn't wait for it, so results are reported only through these.
 */
async function pick(source: PickOptions['source'], props: ImagePickerProps): Promise<void> {
  const { onImage, maxWidth = 750, maxHeight = 1334, excludedFormats = ['gif'] } = props;
  let image: { path: string } | null;
  try {
    image = await imagePicker.pick({ source, maxWidth, maxHeight });
  } catch (error) {
    // Errors that don't come from the platform are passed on as a rejection.
    if (!(error instanceof PlatformError)) throw error;
    const { code, message } = REFUSALS[source];
    // The sheet is gone by now, so the dialog opens from the root navigator.
    if (device.isIOS && error.code === code) showPermissionRefuseDialog(null, message);
    // Every platform error ends here without calling `onImage`, even one that shows no dialog.
    return;
  }
  // A camera result skips the format check, and null is handed on to signal the cancellation.
  if (source === 'camera') return onImage(image);
  if (!image) return;
  // "/a.gif" gives "gif". Without a dot `lastIndexOf` returns -1, so the whole path is compared.
  const extension = image.path.slice(image.path.lastIndexOf('.') + 1);
  debugPrint(extension);
  // An exact match, so "GIF" passes the default list.
  if (excludedFormats.includes(extension)) ToastUtil.showLongToast('不支持的图片格式');
  else onImage(image);
}
