/*
 * Shows `VTOverlay` with and without `translucent`, above things that react to touch.
 */
import { VTButton } from '@/infra/widget/vt_button';
import { VTOverlay } from '@/infra/widget/vt_overlay';
import { Align, Box, Text, useBuildContext } from '@/toolkit';
import type { Pieces } from '../main';

/**
 * One element serves both overlays. Its button has no handler, so a tap on it has no effect of its
 * own.
 */
const hint = (
  <Box color={0x99000000}>
    <Align alignment="center">
      <VTButton.green text="Feels no touch" width={200} />
    </Align>
  </Box>
);

function Opener({ translucent }: { translucent: boolean }) {
  const context = useBuildContext();
  // Each tap makes a new overlay, so none is shown twice.
  const show = () => new VTOverlay({ child: hint, translucent }).show(context);
  return <VTButton.greenBorder width={200} height={36} text="Show" onTap={show} />;
}

export const pieces: Pieces = {
  'VTOverlay over a text field and a link': () => <Opener translucent={false} />,
  'VTOverlay, translucent': () => <Opener translucent />,
  // Makes a touch that gets through noticeable: the field takes the focus, and the link changes
  // the hash, upon which the gallery reloads with the buttons alone.
  below: () => (
    <div>
      <input className="tk-hit" style={{ width: 200, height: 36 }} />
      <a href="#buttons" className="tk-hit">
        <Text>Link</Text>
      </a>
    </div>
  ),
};
