/** The medal wall: a pager over all medals of the plan, above the blurred guidance page. */
import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { VTAppBar, VTAppBarBackButton, VTStatusBarModeState } from '@/infra/base';
import { UIUtil } from '@/infra/util/ui_util';
import { styleIn } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import type { StudyPlanMedal } from '@/protocol/common';
import {
  AnimatedBuilder,
  BackdropBlur,
  Box,
  Column,
  Curves,
  PageController,
  PageView,
  Positioned,
  Row,
  Stack,
  Text,
  view,
  withOpacity,
} from '@/toolkit';
import { Badge } from './badge';
import { DESIGN_SIZE } from './badge_looks';
import { lastMedalIndex } from './mission';

const JUMP_DELAY_MS = 50;

const nameStyle = styleIn(TextFont.PingFangSCLight, 28, Palette.white);
const introStyle = styleIn(TextFont.PingFangSCLight, 16, Palette.white);

class BadgeViewState extends VTStatusBarModeState<{ data: readonly StudyPlanMedal[] }> {
  private readonly _pages = this.own(new PageController({ viewportFraction: 0.76 }));
  /** No medal shines until the page changes. */
  private _shiningIndex?: number;

  override initState() {
    super.initState();
    this.after(JUMP_DELAY_MS, () => this._pages.jumpToPage(lastMedalIndex(this.widget.data)));
  }

  build() {
    const close = <VTAppBarBackButton.whiteCloseIcon onLeadingTab={() => this.context.route?.close()} />;
    return (
      <Stack fit="expand">
        <BackdropBlur sigma={28}>
          <Box color={withOpacity(Palette.black, 0.7)} />
        </BackdropBlur>
        <PageView
          controller={this._pages}
          itemCount={this.widget.data.length}
          itemBuilder={(index) => this._buildPage(index)}
          onPageChanged={(index) => this.setState(() => (this._shiningIndex = index))}
        />
        <Positioned left={0} right={0} top={0}>
          <VTAppBar backgroundColor={Palette.transparent} leftAction={close} />
        </Positioned>
        <Positioned left={20} right={20} bottom={UIUtil.getNotchBottomPadding(this.context) + 10}>
          <AnimatedBuilder by={this._pages}>
            {() => <Row main="center">{this.widget.data.map((_, index) => this._buildDot(index))}</Row>}
          </AnimatedBuilder>
        </Positioned>
      </Stack>
    );
  }

  private _buildPage(index: number): ReactNode {
    const { milestoneId, isFinished, medalName, intro } = this.widget.data[index]!;
    return (
      <Column main="center">
        <Box width={240} height={240} picture={{ src: 'assets/images/guide/badge_background.png' }} alignment="center">
          <Badge id={milestoneId} isEarned={isFinished} size={DESIGN_SIZE} isPlaying={index === this._shiningIndex} />
        </Box>
        <Text style={nameStyle}>{medalName}</Text>
        <Text style={introStyle} textAlign="center">
          {intro}
        </Text>
      </Column>
    );
  }

  private _buildDot(index: number): ReactNode {
    const selectedness = Curves.easeOut(Math.max(0, 1 - Math.abs(this._pages.page - index)));
    const size = 4 * (1 + selectedness);
    return (
      <VTGestureDetector
        key={index}
        behavior="opaque"
        semanticsLabel={`第${index + 1}枚徽章`}
        onTap={() => void this._pages.animateToPage(index, { duration: 300, curve: Curves.ease })}
      >
        <Box width={14} height={28} alignment="center">
          <Box
            width={size}
            height={size}
            shape="circle"
            color={withOpacity(Palette.white, Math.max(0.4, selectedness))}
          />
        </Box>
      </VTGestureDetector>
    );
  }
}

export const BadgeView = view(BadgeViewState);
