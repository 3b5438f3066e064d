import { Palette } from '@/constants/palette';
import { medium, regular } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Box, Column, Padding, Picture, Positioned, Stack, Text } from '@/toolkit';

export interface SelectButtonProps {
  title: string;
  subTitle?: string;
  isSelected: boolean;
  /** Called on touch-down. */
  callback(): void;
}

/** One option of a chooser card. */
export function SelectButton({ title, subTitle, isSelected, callback }: SelectButtonProps) {
  const titleStyle = medium(subTitle ? 14 : 16, isSelected ? Palette.white : Palette.text);
  const subTitleStyle = regular(12, isSelected ? Palette.white : Palette.textHint);
  const fill = isSelected
    ? { gradient: { colors: [Palette.emerald, Palette.emeraldLight] } }
    : { color: Palette.background };
  return (
    <VTGestureDetector onTapDown={callback}>
      <Box width={Infinity} height={56} radius={12} {...fill}>
        <Stack alignment="center">
          <Padding padding={{ horizontal: 8 }}>
            <Column mainSize="min">
              <Text style={titleStyle} overflow="ellipsis">
                {title}
              </Text>
              {subTitle && (
                <Text style={subTitleStyle} overflow="ellipsis">
                  {subTitle}
                </Text>
              )}
            </Column>
          </Padding>
          {isSelected && (
            <Positioned top={16} right={16}>
              <Picture src="assets/images/guide/guide_vacation_select.png" width={20} height={20} />
            </Positioned>
          )}
        </Stack>
      </Box>
    </VTGestureDetector>
  );
}
