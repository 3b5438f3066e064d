/** The animations that come with the app. Those that several screens share have a name of their own here. */
import { IgnorePointer, NamedAnimation, type NamedAnimationProps, SizedBox } from '@/toolkit';

interface Options {
  width?: number;
  height?: number;
  fit?: NamedAnimationProps['fit'];
  /** By default touches go to what lies beneath. */
  ignore?: boolean;
  /** The animation with this name has been played to its end. */
  callback?(name: string): void;
}

export interface FlareViewProps extends Options {
  path: string;
  name: string;
}

export function FlareView({ path, name, width, height, fit = 'fitHeight', ignore = true, callback }: FlareViewProps) {
  return (
    <IgnorePointer ignoring={ignore}>
      <SizedBox width={width} height={height}>
        <NamedAnimation path={path} name={name} fit={fit} onCompleted={callback} />
      </SizedBox>
    </IgnorePointer>
  );
}

/** The learner's place among the first three. */
FlareView.homeRank = ({ level, ...options }: Options & { level: string }) => (
  <FlareView path={`assets/flare/rank${level}.flr`} name={`no.${level}`} fit="contain" {...options} />
);

/** The badge of a level that has just been reached. */
FlareView.levelBadge = ({ level, ...options }: Options & { level: string }) => (
  <FlareView path={`assets/flare/${level}-badge.flr`} name={`new-${level}-badge`} fit="contain" {...options} />
);

/** A speaker, with its waves while it plays. */
FlareView.horn = ({ isPlaying, ...options }: Options & { isPlaying?: boolean }) => {
  const still = { path: 'assets/flare/speaker_still.flr', name: 'speaker-still' };
  const playing = { path: 'assets/flare/speaker_dynamic.flr', name: 'speaker' };
  return <FlareView {...(isPlaying ? playing : still)} width={24} height={24} fit="cover" {...options} />;
};

FlareView.hornBlack = ({ isPlaying, ...options }: Options & { isPlaying?: boolean }) => {
  const still = { path: 'assets/flare/speaker_black_still.flr', name: 'speaker-still-black' };
  const playing = { path: 'assets/flare/speaker_black_dynamic.flr', name: 'speaker-black' };
  return <FlareView {...(isPlaying ? playing : still)} width={24} height={24} fit="cover" {...options} />;
};

/** Moves while the learner records. */
FlareView.recordWave = (options: Options) => (
  <FlareView path="assets/flare/record-wave.flr" name="record-wave" fit="fitWidth" {...options} />
);

FlareView.confetti = (options: Options) => (
  <FlareView path="assets/flare/confetti.flr" name="confetti shu" {...options} />
);
