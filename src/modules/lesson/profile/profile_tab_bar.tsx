import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { regular, styleIn } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Box, Center, Expanded, Row, Stack, Text } from '@/toolkit';

export interface ProfileTabBarProps {
  titles: readonly string[];
  selectedIndex: number;
  onSelect(index: number): void;
}

const stripStyle = styleIn(TextFont.AvenirNextRegular, 14, Palette.textHint);

/** The handout's tabs. A single one is drawn as a plain heading. */
export function ProfileTabBar({ titles, selectedIndex, onSelect }: ProfileTabBarProps) {
  if (titles.length === 1) {
    return (
      <Box height={32} color={Palette.backgroundLight} padding={{ horizontal: 16, vertical: 5 }}>
        <Text style={stripStyle}>{titles[0]}</Text>
      </Box>
    );
  }
  const tab = (title: string, index: number) => {
    const isSelected = index === selectedIndex;
    const color = isSelected ? Palette.green : Palette.textSecondary;
    return (
      <Expanded key={index}>
        <VTGestureDetector behavior="opaque" onTap={() => !isSelected && onSelect(index)}>
          <Stack alignment="bottomCenter">
            <Center>
              <Text style={regular(14, color)}>{title}</Text>
            </Center>
            {isSelected && <Box width={24} height={2} radius={2} color={Palette.green} />}
          </Stack>
        </VTGestureDetector>
      </Expanded>
    );
  };
  return (
    <Box height={44} color={Palette.white} border={{ bottom: { color: Palette.background, width: 0.5 } }}>
      <Row>{titles.map(tab)}</Row>
    </Box>
  );
}
