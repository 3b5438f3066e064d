import type { ReactNode } from 'react';
import type { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { regular, styleIn } from '@/infra/widget/text/text_styles';
import { Box, Column, Padding, Picture, Positioned, Stack, Text } from '@/toolkit';
import { VTButton } from '../vt_button';
import { VTGestureDetector } from '../vt_gesture_detector';
import { DialogBody } from './dialog_body';

export interface PictureDialogCardProps {
  picture: string;
  title: string;
  titleFont: TextFont;
  text: string;
  button: string;
  onTapButton(): void;
  /** The line under the button. */
  footer: ReactNode;
  closeIcon: string;
  onTapClose(): void;
}

export const cardTextStyle = regular(14, Palette.textSecondary);

/** A dialog's card that invites to one action: a picture with a close mark, two texts and a green button. */
export function PictureDialogCard(props: PictureDialogCardProps) {
  const titleStyle = styleIn(props.titleFont, 16);
  return (
    <Stack>
      <Box width={295} color={Palette.white} radius={16} padding={{ bottom: 19 }} clip>
        <Column mainSize="min">
          <Picture src={props.picture} width={295} height={148} fit="cover" />
          <DialogBody>
            <Padding padding={{ horizontal: 20, top: 20, bottom: 24 }}>
              <Column mainSize="min" gap={8}>
                <Text style={titleStyle} textAlign="center">
                  {props.title}
                </Text>
                <Text style={cardTextStyle} textAlign="center">
                  {props.text}
                </Text>
              </Column>
            </Padding>
          </DialogBody>
          <Padding padding={{ bottom: 3 }}>
            <VTButton.green text={props.button} width={255} onTap={props.onTapButton} />
          </Padding>
          {props.footer}
        </Column>
      </Box>
      <Positioned top={0} right={0}>
        <VTGestureDetector behavior="opaque" semanticsLabel="关闭弹窗" onTap={props.onTapClose}>
          <Padding padding={16}>
            <Picture src={props.closeIcon} width={24} height={24} />
          </Padding>
        </VTGestureDetector>
      </Positioned>
    </Stack>
  );
}
