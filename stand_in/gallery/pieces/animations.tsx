/*
 * Shows the app's small indicators and its animations side by side, each in the states that are
 * worth comparing. Most views are fixed rows that vary one property, such as the number of a dot
 * or the share of a ring. The two that appear and disappear are wrapped in `Toggled`, which holds
 * an on/off state and hands it to a render function. A tap on its button therefore reaches the
 * animation as a change of `isAppear`.
 */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { AvatarAnimation, BubbleAnimation, NotificationAnimation } from '@/infra/widget/animation/appear_animations';
import { FlareView } from '@/infra/widget/animation/flare_view';
import { BlurView } from '@/infra/widget/blur_view';
import { RingProgressChart } from '@/infra/widget/ring_progress_chart';
import { VTButton } from '@/infra/widget/vt_button';
import { PLAIN_DOT, VTRedDot } from '@/infra/widget/vt_red_dot';
import { Box, Column, Row, SizedBox, Stack, State, Text, view } from '@/toolkit';
import type { Pieces } from '../main';

/**
 * Takes a function as its children, so the caller decides what the state means. The bubble and the
 * avatar share one `Toggled` and so come and go together.
 */
class ToggledState extends State<{ children: (on: boolean) => ReactNode }> {
  /**
   * Starts on, so the content is there when the gallery opens and the first tap makes it
   * disappear.
   */
  private _on = true;

  /**
   * The content keeps its place in the tree without a changing key. A tap thus updates the mounted
   * animation, which can run from its present state, where a new key would create it anew and lose
   * the way out.
   */
  build() {
    return (
      <Column mainSize="min" cross="start" gap={8}>
        <VTButton.greenBorder
          width={120}
          height={32}
          text="Toggle"
          onTap={() => this.setState(() => (this._on = !this._on))}
        />
        {this.widget.children(this._on)}
      </Column>
    );
  }
}

const Toggled = view(ToggledState);

/**
 * The labels name the states from left to right, so they must change along with the rows. Sizes
 * that depend on each other are written as a product: the wave is 335 wide and 335 * 0.072 = 24.12
 * high. In the ring view, `percent` is a share from 0 to 1 and also serves as the key, so the
 * listed values must differ.
 */
export const pieces: Pieces = {
  'VTRedDot: a dot, 1, 2, 9, 10, a text': () => (
    <Row mainSize="min" gap={12}>
      <VTRedDot number={PLAIN_DOT} />
      <VTRedDot number={1} />
      <VTRedDot number={2} />
      <VTRedDot number={9} />
      <VTRedDot number={10} />
      <VTRedDot number={0} string="新" />
    </Row>
  ),
  // The order of the children matters: the text comes first and is painted below, so the blur has
  // something to act on. Nine repeats of 17 characters make 153, far more than one line of 200
  // holds, so that the text spreads behind the blur, and `clip` cuts off what leaves the box.
  BlurView: () => (
    <SizedBox width={200} height={60}>
      <Stack fit="expand" clip>
        <Text>{'What lies behind '.repeat(9)}</Text>
        <BlurView sigmaX={3} sigmaY={3}>
          <Box alignment="center">
            <Text>in front</Text>
          </Box>
        </BlurView>
      </Stack>
    </SizedBox>
  ),
  'RingProgressChart: 0, 0.25, 0.8, 1, two colours, growing': () => (
    <Row mainSize="min" gap={16}>
      {[0, 0.25, 0.8, 1].map((percent) => (
        <RingProgressChart key={percent} radius={8} ringWidth={2} percent={percent} />
      ))}
      <RingProgressChart radius={28} ringWidth={4} percent={0.7} ringColors={[0xffffb74d, 0xffff6262]} />
      <RingProgressChart radius={28} ringWidth={4} percent={0.6} bgColor={0x2400d399} animated />
    </Row>
  ),
  'FlareView: speakers, ranks': () => (
    <Row mainSize="min" gap={12}>
      <FlareView.horn />
      <FlareView.horn isPlaying />
      <FlareView.hornBlack />
      <FlareView.hornBlack isPlaying />
      {['1', '2', '3'].map((level) => (
        <FlareView.homeRank key={level} level={level} width={40} height={40} />
      ))}
    </Row>
  ),
  'FlareView.levelBadge': () => <FlareView.levelBadge level="A2" width={160} height={160} />,
  'FlareView.recordWave': () => <FlareView.recordWave width={335} height={335 * 0.072} />,
  'FlareView.confetti': () => <FlareView.confetti width={150} height={325} />,
  'BubbleAnimation with AvatarAnimation': () => (
    <Toggled>
      {(on) => (
        <Row mainSize="min" gap={8}>
          <BubbleAnimation isAppear={on}>
            <Box color={Palette.white} radius={12} padding={12}>
              <Text>今天也要加油哦</Text>
            </Box>
          </BubbleAnimation>
          <AvatarAnimation isAppear={on}>
            <Box width={48} height={44} radius={22} color={0xffffd480} />
          </AvatarAnimation>
        </Row>
      )}
    </Toggled>
  ),
  'NotificationAnimation: drag it up': () => (
    <Toggled>
      {(on) => (
        <Box width={335} height={180} color={Palette.divider}>
          <NotificationAnimation isAppear={on} top={56}>
            <Box
              width={303}
              height={68}
              margin={{ horizontal: 16 }}
              radius={16}
              color={Palette.white}
              alignment="center"
            >
              <Text>你有一节新课</Text>
            </Box>
          </NotificationAnimation>
        </Box>
      )}
    </Toggled>
  ),
};
