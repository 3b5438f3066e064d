/** The row of one entry of the mine tab. */
import { TextFont } from '@/constants/fonts';
import { VTPressWidget } from '@/infra/base';
import { UIUtil } from '@/infra/util/ui_util';
import { VTRedDot } from '@/infra/widget/vt_red_dot';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { Box, type BuildContext, Column, Expanded, Flexible, Picture, Row, Spacer, State, Text, view } from '@/toolkit';

const font = TextFont.PingFangSCRegular;
const titleStyle = new VTTextStyle({ font, fontSize: 16, color: 0xff1f2229, nullHeight: true });
const contentStyle = new VTTextStyle({ font, fontSize: 14, color: 0xffbdc2c7, nullHeight: true });

/** Everything in a row but its two texts: padding, icon, room for the dot, gaps and arrow. */
const FIXED_WIDTH = 32 + 20 + 12 + 30 + 5 + 17;

export interface MineSettingItemProps {
  imgPath: string;
  title: string;
  content?: string;
  redDotNumber?: number;
  onTap(context: BuildContext): void;
}

class MineSettingItemState extends VTPressWidget(State<MineSettingItemProps>) {
  private _titleWidth?: number;

  build() {
    const { imgPath, title, content, redDotNumber = 0 } = this.widget;
    const row = (
      <Box height={48} padding={{ horizontal: 16 }} color={this.pressed ? 0x3f9e9e9e : 0xffffffff}>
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
                <VTRedDot number={redDotNumber} padding={{ left: 5 }} />
                <Spacer flex={7} />
              </Column>
            </Row>
          </Expanded>
          {content && (
            <Box margin={{ left: 5 }} maxWidth={this._contentMaxWidth}>
              <Text style={contentStyle} maxLines={1} overflow="ellipsis">
                {content}
              </Text>
            </Box>
          )}
          <Box padding={{ left: 5 }}>
            <Picture src="assets/images/mine/mine_arrow.png" width={16} height={16} />
          </Box>
        </Row>
      </Box>
    );
    return this.pressWidget({ child: row, onTap: () => this.widget.onTap(this.context) });
  }

  /** A long content is cut before it can cut the title. */
  private get _contentMaxWidth(): number {
    // Measured once: the tab re-renders on every frame of a scroll.
    this._titleWidth ??= UIUtil.getTextWidth({ text: this.widget.title, textStyle: titleStyle }).width;
    return Math.max(0, UIUtil.getScreenSizeWidth() - FIXED_WIDTH - this._titleWidth);
  }
}

export const MineSettingItem = view(MineSettingItemState);
