/** The row of one entry of the mine tab. */
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { VTPressWidget } from '@/infra/base';
import { UIUtil } from '@/infra/util/ui_util';
import { VTRedDot } from '@/infra/widget/vt_red_dot';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import {
  Box,
  type BuildContext,
  type Color,
  Column,
  Expanded,
  Flexible,
  Picture,
  Row,
  Spacer,
  State,
  Text,
  view,
} from '@/toolkit';

const font = TextFont.PingFangSCRegular;
/**
 * Used both to draw the title and to measure it, so that the measured width matches the text on
 * screen.
 */
const titleStyle = new VTTextStyle({ font, fontSize: 16, color: Palette.text, nullHeight: true });
const contentStyle = new VTTextStyle({ font, fontSize: 14, color: 0xffbdc2c7, nullHeight: true });

/** A row's padding, icon, room for the dot and gaps. */
const FIXED_WIDTH = 32 + 20 + 12 + 30 + 5;
const ARROW_WIDTH = 17;

export interface MineSettingItemProps {
  imgPath: string;
  title: string;
  content?: string;
  /** The arrow's asset path. */
  arrowName?: string;
  /** Defaults to true. */
  showArrow?: boolean;
  /**
   * The mine tab passes 0 for no dot and PLAIN_DOT for a dot.
   */
  redDotNumber?: number;
  /** Shown in the dot instead of the number. */
  redDotValue?: string;
  bgColor?: Color;
  bgHighlightedColor?: Color;
  width?: number;
  /** Defaults to 48. */
  height?: number;
  onTap(context: BuildContext): void;
}

/**
 * Lays out the icon and an expanding title area, followed by the optional content and arrow. The
 * dot sits beside the title, above the middle, because the spacers around it share the free height
 * 3 to 7.
 */
class MineSettingItemState extends VTPressWidget(State<MineSettingItemProps>) {
  /**
   * Kept for the life of the state, so the title must not change within it. The tab uses the title
   * as the row's key, which gives another title a new state.
   */
  private _titleWidth?: number;

  build() {
    const { imgPath, title, content, redDotNumber = 0, redDotValue, width, height = 48 } = this.widget;
    const { arrowName = 'assets/images/mine/mine_arrow.png', showArrow = true } = this.widget;
    const { bgColor = Palette.white, bgHighlightedColor = 0x3f9e9e9e } = this.widget;
    const row = (
      <Box
        width={width}
        height={height}
        padding={{ horizontal: 16 }}
        color={this.pressed ? bgHighlightedColor : bgColor}
      >
        <Row>
          <Picture src={imgPath} width={20} height={20} />
          <Expanded>
            <Row>
              <Flexible>
                <Box padding={{ left: 12 }}>
                  <Text style={titleStyle} maxLines={1} overflow="ellipsis">
                    {title}
                  </Text>
                </Box>
              </Flexible>
              <Column>
                <Spacer flex={3} />
                <VTRedDot number={redDotNumber} string={redDotValue} padding={{ left: 5 }} />
                <Spacer flex={7} />
              </Column>
            </Row>
          </Expanded>
          {content && (
            <Box margin={{ left: 5 }} maxWidth={this._contentMaxWidth(showArrow)}>
              <Text style={contentStyle} maxLines={1} overflow="ellipsis">
                {content}
              </Text>
            </Box>
          )}
          {showArrow && (
            <Box padding={{ left: 5 }}>
              <Picture src={arrowName} width={16} height={16} />
            </Box>
          )}
        </Row>
      </Box>
    );
    // The callback and the context are looked up at the tap, so a row that was rendered again
    // calls its current onTap.
    return this.pressWidget({ child: row, onTap: () => this.widget.onTap(this.context) });
  }

  /** A long content is cut before it can cut the title. */
  private _contentMaxWidth(showArrow: boolean): number {
    // Measured once: the tab re-renders on every frame of a scroll.
    this._titleWidth ??= UIUtil.getTextWidth({ text: this.widget.title, textStyle: titleStyle }).width;
    // With a 375 wide screen, an arrow and a title measured at 64, the content may take 375 - 99 -
    // 17 - 64 = 195. The lower bound of 0 avoids a negative width when the title alone fills the
    // row. The sum starts from the screen's width, not the width prop, so it assumes a row that
    // spans the screen.
    return Math.max(0, UIUtil.getScreenSizeWidth() - FIXED_WIDTH - (showArrow ? ARROW_WIDTH : 0) - this._titleWidth);
  }
}

export const MineSettingItem = view(MineSettingItemState);
