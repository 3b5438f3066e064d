import { type ReactNode, useState } from 'react';
import { type BuildContext, inherited } from '@/toolkit';

export interface AutoPlayMarker {
  autoPlayed: boolean;
}

const Marker = inherited<AutoPlayMarker>();

interface TextAudioCacheProps {
  /** Pass a marker of your own if this view itself may be unmounted and mounted again. */
  marker?: AutoPlayMarker;
  children?: ReactNode;
}

/** Lets the audio buttons below it auto-play only once, however often they are recreated. */
export function TextAudioCache({ marker, children }: TextAudioCacheProps) {
  const [own] = useState<AutoPlayMarker>({ autoPlayed: false });
  return <Marker.Provider value={marker ?? own}>{children}</Marker.Provider>;
}

TextAudioCache.of = (context: BuildContext | null | undefined): AutoPlayMarker | undefined => Marker.read(context);
