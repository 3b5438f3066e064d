import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { BasePageState } from '@/infra/base';
import { FlareView } from '@/infra/widget/animation/flare_view';
import { regular, semibold, styleIn } from '@/infra/widget/text/text_styles';
import { VTButton } from '@/infra/widget/vt_button';
import type { AdvancePopUp } from '@/protocol/common';
import {
  Box,
  type Color,
  Column,
  clamp,
  MediaInfo,
  Moving,
  Opacity,
  Padding,
  Positioned,
  PositionedFill,
  SafeArea,
  ScrollController,
  ScrollView,
  SizedBox,
  Stack,
  Text,
  view,
} from '@/toolkit';
import { BottomButton, BottomCover, bottomAreaHeight } from '../bottom_blocks';
import { Gains } from './gains';
import { StagePreviewCard } from './preview_cards';

interface LevelLook {
  level?: string;
  /** From top to bottom. */
  background: Color[];
  color: Color;
}

/** By level id. */
const LOOKS: Record<number, LevelLook | undefined> = {
  1: { level: 'A1', background: [0xff8075ff, 0xff6b22ff], color: 0xff6b22ff },
  2: { level: 'A2', background: [0xffff8300, 0xffff6600], color: 0xffff6600 },
  3: { level: 'B1', background: [Palette.emerald, Palette.emeraldLight], color: Palette.emerald },
};
const NO_LEVEL: LevelLook = { background: [Palette.white, Palette.white], color: Palette.white };
/** The height of the header's texts above the aim description. */
const TEXTS_HEIGHT = 150;

/** Congratulates on a finished level. The preview of the next stage scrolls up over the badge, which fades. */
class UpgradeLevelState extends BasePageState<{ popUp: AdvancePopUp }> {
  private readonly _scroll = this.own(new ScrollController());

  override initState() {
    super.initState();
    this.statusBarDarkMode = this.widget.popUp.finishInfo.levelId in LOOKS;
  }

  override buildAppBar() {
    return null;
  }

  buildContentWidget() {
    const { popUp } = this.widget;
    const { level, background, color } = LOOKS[popUp.finishInfo.levelId] ?? NO_LEVEL;
    const textColor = level ? Palette.white : Palette.text;
    const { width, height } = MediaInfo.of(this.context).size;
    const badgeSize = width * clamp(height / 812, 0.75, 1);
    const listTop = (width * 380) / 378 + 8;
    const bottom = bottomAreaHeight(this.context);
    const shrunk = (rate: number) => clamp(1 - ((this._scroll.safeOffset ?? 0) * rate) / listTop, 0, 1);
    return (
      <Box gradient={{ colors: background, begin: 'topCenter', end: 'bottomCenter' }}>
        <Stack fit="expand">
          <Moving by={this._scroll} className="tk-one" style={() => ({ opacity: shrunk(0.5) })}>
            <Stack fit="expand">
              <Positioned top={0} left={(width - badgeSize) / 2}>
                <Moving by={this._scroll} className="tk-one" style={() => ({ transform: `scale(${shrunk(0.3)})` })}>
                  {level && <FlareView.levelBadge level={level} width={badgeSize} height={badgeSize} />}
                </Moving>
              </Positioned>
              <SafeArea>
                <Padding padding={{ top: listTop - TEXTS_HEIGHT }}>{this._texts(textColor)}</Padding>
              </SafeArea>
            </Stack>
          </Moving>
          <SafeArea>
            <ScrollView controller={this._scroll} alwaysScrollable>
              <Column mainSize="min" cross="stretch">
                {/* Takes the height of the visible copy, so that the card starts below it. */}
                <Opacity opacity={0}>{this._aimDesc(textColor)}</Opacity>
                <Padding padding={{ horizontal: 16, top: listTop, bottom }}>
                  <StagePreviewCard preview={popUp.preview} />
                </Padding>
              </Column>
            </ScrollView>
          </SafeArea>
          <BottomCover colors={[color, color]} height={bottom} />
          <BottomButton>
            <VTButton.custom
              text={popUp.has('preview') ? '继续前进' : '已完成所有等级学习'}
              backgroundColor={Palette.white}
              textColor={level ? color : Palette.text}
              onTap={() => this.context.route?.close()}
            />
          </BottomButton>
          <PositionedFill>
            <FlareView.confetti />
          </PositionedFill>
        </Stack>
      </Box>
    );
  }

  private _texts(color: Color) {
    return (
      <Column cross="stretch">
        <SizedBox height={TEXTS_HEIGHT}>
          <Column main="center">
            <Text style={semibold(26, color)}>恭喜你进阶成功</Text>
            <Text style={styleIn(TextFont.AvenirNextMedium, 14, color)}>Congratulations on your success!</Text>
            <SizedBox height={16} />
            <Gains info={this.widget.popUp.finishInfo} isCentered color={color} />
          </Column>
        </SizedBox>
        {this._aimDesc(color)}
      </Column>
    );
  }

  private _aimDesc(color: Color) {
    return (
      <Padding padding={{ horizontal: 32, bottom: 20 }}>
        <Text style={regular(14, color)} textAlign="center">
          {this.widget.popUp.finishInfo.aimDesc}
        </Text>
      </Padding>
    );
  }
}

export const UpgradeLevel = view(UpgradeLevelState);
