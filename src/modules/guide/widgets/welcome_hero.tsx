/** The transition from the welcome video to the chat: the video's cover shrinks into the teacher's avatar. */
import type { ReactNode } from 'react';
import { livelySpring } from '@/constants/movements';
import { Palette } from '@/constants/palette';
import {
  AnimatedBuilder,
  type Animation,
  AnimationController,
  Box,
  Center,
  Curves,
  Hero,
  mixValues,
  Opacity,
  ScaleTransition,
  SizedBox,
  SpringSimulation,
  Stack,
  State,
  screen,
  view,
} from '@/toolkit';
import { VIDEO_COVER } from '../guide_look';
import { AVATAR_SIZE, TeacherAvatar } from './head_title';

const TAG = 'check_guide_image';
const SPRING_DELAY_MS = 80;

/** Where the flight starts. */
export function HeroTransVideo({ children }: { children?: ReactNode }) {
  const colors = [Palette.greenStart, Palette.greenEnd];
  return (
    <Hero tag={TAG} placeholder={<Box gradient={{ colors, begin: 'topCenter', end: 'bottomCenter' }} />}>
      <SizedBox width={Infinity} height={Infinity}>
        {children}
      </SizedBox>
    </Hero>
  );
}

/** Where the flight ends: the teacher's avatar, which springs into view. */
class HeroHeadTitleState extends State {
  private readonly _scale = this.own(new AnimationController({ upperBound: 1.5 }));

  override initState() {
    this.after(SPRING_DELAY_MS, () => void this._scale.animateWith(new SpringSimulation(livelySpring, 0, 1, 0)));
  }

  build() {
    return (
      <Box alignment="topLeft" padding={{ bottom: 12 }}>
        <SizedBox width={AVATAR_SIZE} height={AVATAR_SIZE}>
          <Stack fit="expand">
            <ScaleTransition by={this._scale}>
              <TeacherAvatar />
            </ScaleTransition>
            <Hero tag={TAG} flight={(animation) => <AnimImage flight={animation} />} />
          </Stack>
        </SizedBox>
      </Box>
    );
  }
}

export const HeroHeadTitle = view(HeroHeadTitleState);

function AnimImage({ flight }: { flight: Animation<number> }) {
  const build = () => {
    const way = Curves.easeOutSine(flight.value);
    const size = mixValues(screen.metrics.size, { width: AVATAR_SIZE, height: AVATAR_SIZE }, way);
    return (
      <Opacity opacity={1 - way}>
        <Box {...size} radius={AVATAR_SIZE / 2} picture={{ src: VIDEO_COVER, fit: 'cover' }} />
      </Opacity>
    );
  };
  return (
    <Center>
      <AnimatedBuilder by={flight}>{build}</AnimatedBuilder>
    </Center>
  );
}
