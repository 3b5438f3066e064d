import { Palette } from '@/constants/palette';
import { latin } from '@/infra/widget/text/text_styles';
import { BackdropBlur, Box, Picture, Row, Text } from '@/toolkit';

const RADIUS = 17;

/** A frosted chat bubble with an avatar, one line of text and a typing mark. */
export function TipAvatarItem({ imageName, title }: { imageName: string; title: string }) {
  const dot = <Box width={3} height={3} shape="circle" color={Palette.white} />;
  return (
    <BackdropBlur sigma={6} radius={RADIUS}>
      <Box radius={RADIUS} color={0x4d000000} padding={{ left: 6, top: 6, right: 12, bottom: 6 }}>
        <Row mainSize="min" gap={8}>
          <Picture src={imageName} width={22} height={22} />
          <Text style={latin(13, Palette.white)}>{title}</Text>
          <Row mainSize="min" gap={2}>
            {dot}
            {dot}
            {dot}
          </Row>
        </Row>
      </Box>
    </BackdropBlur>
  );
}
