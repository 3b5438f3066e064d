import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { FlareView } from '@/infra/widget/animation/flare_view';
import { Box, type GlobalKey } from '@/toolkit';
import { type AudioLook, AudioPlay, type AudioPlayProps, type AudioPlayState } from './audio_play';

export type HornPlayProps = Partial<AudioPlayProps> & { globalKey?: GlobalKey<AudioPlayState> };

/** The usual audio button: a 24 × 24 speaker whose waves move while it plays. */
export function HornPlay({ builder = hornBuilder, ...props }: HornPlayProps) {
  return <AudioPlay {...props} builder={builder} />;
}

function hornBuilder(isPlaying: boolean, { blackStyle }: AudioLook): ReactNode {
  const Horn = blackStyle ? FlareView.hornBlack : FlareView.horn;
  return (
    <Box color={Palette.transparent}>
      <Horn isPlaying={isPlaying} />
    </Box>
  );
}
