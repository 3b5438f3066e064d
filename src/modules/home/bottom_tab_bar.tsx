/** The home page's bottom bar: one item per tab, each with an optional badge. */

import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { PLAIN_DOT, VTRedDot } from '@/infra/widget/vt_red_dot';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { Account } from '@/packages/account';
import {
  AnimationController,
  Box,
  type BuildContext,
  Center,
  Column,
  Curves,
  Expanded,
  Hairline,
  interval,
  mixColors,
  Picture,
  Positioned,
  Row,
  SizedBox,
  Spacer,
  Stack,
  State,
  Text,
  Transform,
  type ValueNotifier,
  view,
} from '@/toolkit';
import { type RedDotModel, TabBarItemType } from './home_notifiers';
import { TAB_BAR_CONTENT_HEIGHT, tabBarHeight } from './tab_bar_height';

interface TabBarItem {
  readonly type: TabBarItemType;
  readonly title: string;
  readonly normalImageName: string;
  readonly selectedImageName: string;
  messageCenterRedDotNumber: number;
  mineTabRedDotShow: boolean;
}

function newItem(type: TabBarItemType, title: string, picture: string): TabBarItem {
  const path = `assets/images/tabbar/${picture}`;
  const pictures = { normalImageName: `${path}.png`, selectedImageName: `${path}_selected.png` };
  return { type, title, ...pictures, messageCenterRedDotNumber: 0, mineTabRedDotShow: false };
}

export interface BottomTabBarProps {
  /** Publishes badge updates. */
  notifier?: ValueNotifier<RedDotModel | null>;
  /** Also called for the tab that is already selected. */
  onTap(index: number): void;
  /** Index of the selected tab. */
  initTabIndex: number;
}

class BottomTabBarState extends State<BottomTabBarProps> {
  private readonly _items = [
    newItem(TabBarItemType.learn, '学习', 'tab_1'),
    newItem(TabBarItemType.mine, '我的', 'tab_2'),
  ];

  override initState() {
    const { notifier } = this.widget;
    if (notifier) this.own(notifier.listen(() => this._handleBottomTabBarNotifier()));
  }

  build(context: BuildContext) {
    const height = tabBarHeight(context);
    return (
      <Box width={Infinity} height={height} color={Palette.white} padding={{ bottom: height - TAB_BAR_CONTENT_HEIGHT }}>
        <Column cross="stretch">
          <Hairline color={Palette.background} />
          <Expanded>
            <Row cross="stretch">{this._items.map((item, index) => this._buildItem(item, index))}</Row>
          </Expanded>
        </Column>
      </Box>
    );
  }

  private _buildItem(item: TabBarItem, index: number): ReactNode {
    // Badges are per user; the next user must not see the previous user's.
    if (item.type === TabBarItemType.mine && !Account.instance.isLogin) item.messageCenterRedDotNumber = 0;
    return (
      <Expanded key={item.type}>
        <BottomTabBarItemView
          item={item}
          selected={index === this.widget.initTabIndex}
          onTap={() => this.widget.onTap(index)}
        />
      </Expanded>
    );
  }

  private _handleBottomTabBarNotifier(): void {
    const news = this.widget.notifier?.value;
    const item = this._items.find(({ type }) => type === news?.type);
    if (!news || !item) return;
    const { messageCenterRedDotNumber, mineTabRedDotShow } = news;
    this.setState(() => Object.assign(item, { messageCenterRedDotNumber, mineTabRedDotShow }));
  }
}

export const BottomTabBar = view(BottomTabBarState);

interface BottomTabBarItemProps {
  item: TabBarItem;
  selected: boolean;
  onTap(): void;
}

/** Cross-fades colour and icon; a newly selected icon briefly shrinks. */
class BottomTabBarItemViewState extends State<BottomTabBarItemProps> {
  private readonly _change = this.own(new AnimationController({ duration: 200, value: 1 }));
  private readonly _fade = interval(0, 0.15);

  override initState() {
    this._change.addListener(() => this.setState());
  }

  override didUpdateWidget(old: BottomTabBarItemProps) {
    if (old.selected !== this.widget.selected) void this._change.forward(0);
  }

  build() {
    return (
      <VTGestureDetector behavior="translucent" onTap={this.widget.onTap}>
        <Column>
          <Spacer flex={2} />
          {this._buildBadgedIcon()}
          {this._buildTitle()}
          <Spacer flex={1} />
        </Column>
      </VTGestureDetector>
    );
  }

  private _titleColor(current: boolean): number {
    return this.widget.selected === current ? Palette.green : Palette.textHint;
  }

  private _buildTitle(): ReactNode {
    const color = mixColors(this._titleColor(false), this._titleColor(true), this._fade(this._change.value));
    const style = new VTTextStyle({ font: TextFont.PingFangSCRegular, fontSize: 10, lineHeight: 18, color });
    return (
      <Text style={style} textAlign="center" maxLines={1}>
        {this.widget.item.title}
      </Text>
    );
  }

  private _buildIcon(): ReactNode {
    const { item, selected } = this.widget;
    const shown = this._fade(this._change.value);
    const opacity = (ofSelected: boolean) => (ofSelected === selected ? shown : 1 - shown);
    return (
      <Transform scale={selected ? dip(Curves.easeInOutQuad(this._change.value)) : 1}>
        <Stack>
          <Picture src={item.normalImageName} width={24} height={24} opacity={opacity(false)} />
          <Picture src={item.selectedImageName} width={24} height={24} opacity={opacity(true)} />
        </Stack>
      </Transform>
    );
  }

  private _buildBadgedIcon(): ReactNode {
    const { messageCenterRedDotNumber: count, mineTabRedDotShow } = this.widget.item;
    return (
      <SizedBox width={40} height={24}>
        <Stack>
          <Center>{this._buildIcon()}</Center>
          {(count !== 0 || mineTabRedDotShow) && (
            <Positioned top={count > 1 ? -7 : 1} right={1}>
              <VTRedDot number={count || PLAIN_DOT} />
            </Positioned>
          )}
        </Stack>
      </SizedBox>
    );
  }
}

const BottomTabBarItemView = view(BottomTabBarItemViewState);

/** Returns a scale of 1 at both ends and 0.9 in the middle. */
function dip(t: number): number {
  return 1 - 0.1 * (t <= 0.5 ? 2 * t : 2 * (1 - t));
}
