/** The feedback's pictures as square tiles, followed by a tile that adds one until the limit is reached. */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { showKXModalBottomSheet } from '@/infra/widget/dialog/modal_bottom_sheet';
import { ImagePickerWidget } from '@/infra/widget/image/image_picker_widget';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Box, Center, Picture, Positioned, Stack, unfocus, useBuildContext, Wrap } from '@/toolkit';
import type { PickedImage } from './send_feedback';

export const MAX_PICTURES = 4;

export const tileSide = () => (UIUtil.getScreenSizeWidth() - 80) / 4;

export interface PictureTilesProps {
  pictures: readonly PickedImage[];
  onAdd(picture: PickedImage): void;
  onRemove(picture: PickedImage): void;
}

export function PictureTiles({ pictures, onAdd, onRemove }: PictureTilesProps) {
  const context = useBuildContext();
  const pick = () => {
    unfocus();
    void showKXModalBottomSheet(context, () => <ImagePickerWidget onImage={(file) => file && onAdd(file)} />);
  };
  const remove = (picture: PickedImage) => {
    unfocus();
    onRemove(picture);
  };
  return (
    <Wrap>
      {pictures.map((picture, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the same file can be picked twice
        <Tile key={index}>
          <Stack fit="expand">
            <Box radius={8} clip>
              <Picture src={picture.path} fit="cover" />
            </Box>
            <Positioned top={0} right={0}>
              <VTGestureDetector behavior="opaque" semanticsLabel="删除图片" onTap={() => remove(picture)}>
                <Box padding={4}>
                  <Picture src="assets/images/close_pic.png" width={16} height={16} />
                </Box>
              </VTGestureDetector>
            </Positioned>
          </Stack>
        </Tile>
      ))}
      {pictures.length < MAX_PICTURES && (
        <Tile>
          <VTGestureDetector behavior="opaque" semanticsLabel="添加图片" onTap={pick}>
            <Center>
              <Picture src="assets/images/icon_add.webp" width={24} height={24} />
            </Center>
          </VTGestureDetector>
        </Tile>
      )}
    </Wrap>
  );
}

function Tile({ children }: { children: ReactNode }) {
  const side = tileSide();
  return (
    <Box width={side} height={side} margin={{ left: 8, bottom: 12 }} radius={10} border={{ color: Palette.divider }}>
      {children}
    </Box>
  );
}
