/**
 * A multi-column wheel picker with a "取消" / "完成" header. The adapter supplies the items and holds the selected value;
 * read it in `onConfirm`, which is called before the picker closes its sheet.
 */

import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { regular } from '@/infra/widget/text/text_styles';
import { VTPressedWidget } from '@/infra/widget/vt_pressed_widget';
import {
  Box,
  type BuildContext,
  Center,
  type Color,
  Column,
  DefaultTextStyle,
  type Edges,
  Expanded,
  FixedExtentScrollController,
  IgnorePointer,
  type LinearGradient,
  Opacity,
  OpacityMask,
  Padding,
  Row,
  Stack,
  State,
  Text,
  type TextAlign,
  type TextStyle,
  view,
  WheelView,
} from '@/toolkit';
import { TapShield } from '../tap_shield';

export abstract class PickerAdapter {
  /** The number of columns. */
  abstract readonly maxLevel: number;
  /** The selected value as a string. */
  abstract readonly text: string;

  abstract getLength(column: number): number;
  /** Returns the column's flex factor. */
  abstract getColumnFlex(column: number): number;
  abstract getItemText(context: BuildContext, column: number, index: number): string;
  /** Returns the selected index of each column for the current value. */
  abstract doShow(): number[];
  /** Updates the value when a wheel selects a new item. */
  abstract doSelect(column: number, index: number): void;
}

export interface PickerOptions {
  adapter: PickerAdapter;
  /** Centred in the header. */
  title?: ReactNode;
  hideHeader?: boolean;
  /** Height of the wheels. */
  height?: number;
  itemExtent?: number;
  textAlign?: TextAlign;
  selectedTextStyle?: TextStyle;
  columnPadding?: Edges;
  backgroundColor?: Color;
  looping?: boolean;
  /** Selecting in one column resets all later columns to their first item. */
  changeToFirst?: boolean;
  onSelect?(picker: Picker, column: number, selecteds: readonly number[]): void;
  onConfirm?(picker: Picker, selecteds: readonly number[]): void;
}

export class Picker {
  readonly adapter: PickerAdapter;
  /** The selected index of each column. */
  selecteds: number[] = [];

  constructor(readonly options: PickerOptions) {
    this.adapter = options.adapter;
  }

  /** @param isModal absorbs taps outside the buttons and wheels, so that they don't close an enclosing sheet */
  makePicker(isModal = false): ReactNode {
    return <PickerWidget picker={this} isModal={isModal} />;
  }
}

const LINE = 0x1f000000;
const itemStyle = regular(20, 0xdd000000);
const buttonStyle = regular(20, Palette.green);
/** Fades the wheels out towards the top and bottom. */
const fading: LinearGradient = {
  begin: 'topCenter',
  end: 'bottomCenter',
  colors: [0x33000000, 0xff000000, 0xff000000, 0x33000000],
  stops: [0, 0.4, 0.6, 1],
};
/** Delay before clamping a wheel that a selection in another column left past its last item. */
const REPAIR_DELAY_MS = 100;

class PickerWidgetState extends State<{ picker: Picker; isModal: boolean }> {
  private _controllers: FixedExtentScrollController[] = [];

  override initState() {
    const { picker } = this.widget;
    picker.selecteds = picker.adapter.doShow();
    this._controllers = picker.selecteds.map((item) => this.own(new FixedExtentScrollController(item)));
  }

  override afterBuild() {
    const { selecteds, adapter, options } = this.widget.picker;
    if (options.changeToFirst) return;
    selecteds.forEach((item, column) => {
      // Read now, not in the timer: the adapter has already clamped its value, and the column may grow again by then.
      const last = adapter.getLength(column) - 1;
      if (item > last) this.after(REPAIR_DELAY_MS, () => this._controllers[column]!.jumpToItem(last));
    });
  }

  build() {
    const { picker, isModal } = this.widget;
    const column = (
      <Column mainSize="min">
        {!picker.options.hideHeader && this._buildHeaderViews()}
        {picker.adapter.getLength(0) > 0 && this._buildViews()}
      </Column>
    );
    if (!isModal) return column;
    return <TapShield behavior="opaque">{column}</TapShield>;
  }

  private _buildHeaderViews(): ReactNode {
    const line = { color: LINE, width: UIUtil.pixel };
    return (
      <Box color={Palette.white} border={{ top: line, bottom: line }}>
        <Row>
          <HeaderButton text="取消" onTap={() => this._doCancel()} />
          <Expanded>
            <Center>
              <DefaultTextStyle style={itemStyle}>{this.widget.picker.options.title}</DefaultTextStyle>
            </Center>
          </Expanded>
          <HeaderButton text="完成" onTap={() => this._doConfirm()} />
        </Row>
      </Box>
    );
  }

  private _buildViews(): ReactNode {
    const { height = 150, itemExtent = 28, backgroundColor = Palette.white } = this.widget.picker.options;
    const line = { color: LINE, width: UIUtil.pixel };
    return (
      <Box height={height} color={backgroundColor}>
        <Stack fit="expand">
          <OpacityMask gradient={fading}>
            <Row cross="stretch">{this._controllers.map((_, column) => this._wheel(column))}</Row>
          </OpacityMask>
          <IgnorePointer>
            <Center>
              <Box width={Number.POSITIVE_INFINITY} height={itemExtent} border={{ top: line, bottom: line }} />
            </Center>
          </IgnorePointer>
        </Stack>
      </Box>
    );
  }

  private _wheel(column: number): ReactNode {
    const { adapter, options } = this.widget.picker;
    const { itemExtent = 28, columnPadding = 0, looping } = options;
    return (
      <Expanded key={column} flex={adapter.getColumnFlex(column)}>
        <Padding padding={columnPadding}>
          <WheelView
            controller={this._controllers[column]}
            itemExtent={itemExtent}
            itemCount={adapter.getLength(column)}
            itemBuilder={(index) => this._item(column, index)}
            onSelectedItemChanged={(index) => this._select(column, index)}
            looping={looping}
            diameterRatio={1.07}
          />
        </Padding>
      </Expanded>
    );
  }

  private _item(column: number, index: number): ReactNode {
    const { selecteds, adapter, options } = this.widget.picker;
    const style = selecteds[column] === index ? itemStyle.merge(options.selectedTextStyle) : itemStyle;
    return (
      <Center>
        <Text style={style} textAlign={options.textAlign} maxLines={1} overflow="ellipsis">
          {adapter.getItemText(this.context, column, index)}
        </Text>
      </Center>
    );
  }

  private _select(column: number, index: number): void {
    const { picker } = this.widget;
    const { selecteds, adapter, options } = picker;
    this.setState(() => {
      selecteds[column] = index;
      adapter.doSelect(column, index);
      if (options.changeToFirst) {
        selecteds.fill(0, column + 1);
        for (const later of this._controllers.slice(column + 1)) later.jumpToItem(0);
      }
      options.onSelect?.(picker, column, selecteds);
    });
  }

  private _doCancel(): void {
    this.context.route?.close();
  }

  private _doConfirm(): void {
    const { picker } = this.widget;
    picker.options.onConfirm?.(picker, picker.selecteds);
    this.context.route?.close();
  }
}

const PickerWidget = view(PickerWidgetState);

function HeaderButton({ text, onTap }: { text: string; onTap(): void }) {
  return (
    <VTPressedWidget
      onTap={onTap}
      builder={(_, pressed) => (
        <Opacity opacity={pressed ? 0.5 : 1}>
          <Padding padding={{ horizontal: 16, vertical: 10 }}>
            <Text style={buttonStyle}>{text}</Text>
          </Padding>
        </Opacity>
      )}
    />
  );
}
