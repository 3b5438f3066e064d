import { Palette } from '@/constants/palette';
import { latin } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import type { CourseMilestoneSummary } from '@/protocol/common';
import {
  Box,
  Column,
  clamp,
  GlobalKey,
  Hairline,
  Row,
  ScrollController,
  ScrollView,
  SizedBox,
  State,
  Text,
  view,
} from '@/toolkit';

const HEIGHT = 44;
const CENTRING_MS = 100;

export interface LearnMaterialCategoryBarProps {
  categoryList: readonly CourseMilestoneSummary[];
  selectedIndex: number;
  /** Not called for the entry that is already selected. */
  onSelect(index: number): void;
}

/** The strip of milestones above the pager. It keeps the selected entry in its middle, as far as its ends allow. */
class LearnMaterialCategoryBarState extends State<LearnMaterialCategoryBarProps> {
  private readonly _controller = this.own(new ScrollController());
  private readonly _barKey = new GlobalKey();
  private readonly _itemKeys: GlobalKey[] = [];
  private _centredIndex?: number;

  override afterBuild() {
    const { selectedIndex } = this.widget;
    if (selectedIndex === this._centredIndex) return;
    const offset = this._getAimOffset(selectedIndex);
    if (this._centredIndex === undefined) this._controller.jumpTo(offset);
    else void this._controller.animateTo(offset, { duration: CENTRING_MS });
    this._centredIndex = selectedIndex;
  }

  build() {
    const { categoryList, selectedIndex, onSelect } = this.widget;
    const item = (category: CourseMilestoneSummary, index: number) => (
      <VTGestureDetector key={index} behavior="opaque" onTap={() => index !== selectedIndex && onSelect(index)}>
        <Box
          globalKey={(this._itemKeys[index] ??= new GlobalKey())}
          height={HEIGHT}
          padding={{ horizontal: 12, top: 11 }}
        >
          <LearnMaterialCategoryItem category={category} selected={index === selectedIndex} />
        </Box>
      </VTGestureDetector>
    );
    return (
      <Box globalKey={this._barKey} color={Palette.white}>
        <Column mainSize="min" cross="stretch">
          <SizedBox height={HEIGHT}>
            <ScrollView axis="x" controller={this._controller} padding={{ horizontal: 4 }} alwaysScrollable>
              <Row mainSize="min">{categoryList.map(item)}</Row>
            </ScrollView>
          </SizedBox>
          <Hairline color={Palette.background} />
        </Column>
      </Box>
    );
  }

  private _getAimOffset(index: number): number {
    const [item, bar] = [this._itemKeys[index]?.box, this._barKey.box];
    if (!item || !bar) return 0;
    const { offset, minExtent, maxExtent } = this._controller;
    const offCentre = item.left + item.width / 2 - (bar.left + bar.width / 2);
    return clamp(offset + offCentre, minExtent, maxExtent);
  }
}

export const LearnMaterialCategoryBar = view(LearnMaterialCategoryBarState);

function LearnMaterialCategoryItem({ category, selected }: { category: CourseMilestoneSummary; selected: boolean }) {
  const color = selected ? Palette.green : Palette.textHint;
  return (
    <Column gap={9}>
      <Text style={latin(14, color)} maxLines={1}>
        {category.milestone ? `${category.level}·${category.milestone}` : category.level}
      </Text>
      <Box width={24} height={2} radius={1} color={selected ? Palette.green : Palette.transparent} />
    </Column>
  );
}
