/** Plays a bundled animation. Those shared by several screens have named constructors below. */
import { IgnorePointer, NamedAnimation, type NamedAnimationProps, preloadAnimation, SizedBox } from '@/toolkit';

interface Options {
  width?: number;
  height?: number;
  fit?: NamedAnimationProps['fit'];
  /** Lets touches pass through. Defaults to true. */
  ignore?: boolean;
  /** Called with the animation's name when it completes. */
  callback?(name: string): void;
}

export interface FlareViewProps extends Options {
  path: string;
  name: string;
  still?: boolean;
}

export function FlareView({
  path,
  name,
  still,
  width,
  height,
  fit = 'fitHeight',
  ignore = true,
  callback,
}: FlareViewProps) {
  return (
    <IgnorePointer ignoring={ignore}>
      <SizedBox width={width} height={height}>
        <NamedAnimation path={path} name={name} still={still} fit={fit} onCompleted={callback} />
      </SizedBox>
    </IgnorePointer>
  );
}

/** The medal for rank 1, 2 or 3. */
FlareView.homeRank = ({ level, ...options }: Options & { level: string }) => (
  <FlareView path={rankPath(level)} name={`no.${level}`} fit="contain" {...options} />
);
const rankPath = (level: string) => `assets/flare/rank${level}.flr`;

export function preloadHomeRanks(): void {
  for (const level of ['1', '2', '3']) void preloadAnimation(rankPath(level));
}

/** The badge for a newly reached level. */
FlareView.levelBadge = ({ level, ...options }: Options & { level: string }) => (
  <FlareView path={`assets/flare/${level}-badge.flr`} name={`new-${level}-badge`} fit="contain" {...options} />
);

/** A speaker icon, animated while `isPlaying`. */
FlareView.horn = ({ isPlaying, ...options }: Options & { isPlaying?: boolean }) => {
  const still = { path: 'assets/flare/speaker_still.flr', name: 'speaker-still', still: true };
  const playing = { path: 'assets/flare/speaker_dynamic.flr', name: 'speaker' };
  return <FlareView {...(isPlaying ? playing : still)} width={24} height={24} fit="cover" {...options} />;
};

FlareView.hornBlack = ({ isPlaying, ...options }: Options & { isPlaying?: boolean }) => {
  const still = { path: 'assets/flare/speaker_black_still.flr', name: 'speaker-still-black', still: true };
  const playing = { path: 'assets/flare/speaker_black_dynamic.flr', name: 'speaker-black' };
  return <FlareView {...(isPlaying ? playing : still)} width={24} height={24} fit="cover" {...options} />;
};

/** The waveform shown while recording. */
FlareView.recordWave = (options: Options) => (
  <FlareView path="assets/flare/record-wave.flr" name="record-wave" fit="fitWidth" {...options} />
);

FlareView.confetti = (options: Options) => (
  <FlareView path="assets/flare/confetti.flr" name="confetti shu" {...options} />
);
