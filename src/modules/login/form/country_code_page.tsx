/** The list of calling codes, in sections by letter, with a pinned header and a letter index. */
import { Palette } from '@/constants/palette';
import { BasePageState } from '@/infra/base';
import { UIUtil } from '@/infra/util/ui_util';
import { medium, regular } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { debugPrint } from '@/platform';
import {
  Align,
  Box,
  type BuildContext,
  Column,
  Expanded,
  GlobalKey,
  ListView,
  type ListViewState,
  PageRoute,
  Positioned,
  pushOver,
  Row,
  Stack,
  Text,
  view,
} from '@/toolkit';

/**
 * This and `CELL_HEIGHT` serve both the layout and the arithmetic in `_followScroll`. A row built
 * with another height would make the pinned header change at the wrong place.
 */
const HEADER_HEIGHT = 30;
const CELL_HEIGHT = 60;
/**
 * Shared by the list and the pinned header, so that the pinned one lies exactly over the list's
 * own headers.
 */
const MARGIN = 22;

interface SectionHeader {
  /** The section's letter. */
  index: string;
  /** Shown instead of the letter. */
  title?: string;
}

interface Country extends SectionHeader {
  name: string;
  /** With the plus sign. */
  code: string;
}

type Item = SectionHeader | Country;

/**
 * Only the presence of `code` tells the two apart, so a header must be built without that key, as
 * `_load` does.
 */
const isCountry = (item: Item): item is Country => 'code' in item;
const heightOf = (item: Item) => (isCountry(item) ? CELL_HEIGHT : HEADER_HEIGHT);

/**
 * Resolves with the chosen calling code without its plus sign, or with `undefined` if the user went back or a slow login
 * has closed the form.
 */
export async function chooseCountryCode(context: BuildContext): Promise<string | undefined> {
  const code = await pushOver(context, new PageRoute<string>(() => <CountryCodePage />));
  debugPrint(`country code: ${code ?? null}`);
  // Cuts the plus sign: "+86" becomes "86".
  return code ? code.slice(1) : undefined;
}

/**
 * `_load` turns the countries into one flat list of headers and cells. Scrolling updates
 * `_currentIndex`, from which the pinned header and the highlighted letter follow; a tap on a
 * letter goes the other way and moves the list through `_listKey`.
 */
class CountryCodePageState extends BasePageState {
  override title = '选择国家地区';
  private readonly _listKey = new GlobalKey<ListViewState>();
  private _items: Item[] = [];
  /** The item under the list's top edge. */
  private _currentIndex = 0;

  override initState() {
    super.initState();
    this._load().catch(debugPrint);
  }

  buildContentWidget() {
    const items = this._items;
    // May be a header or a country. Both carry `index` and `title`, so the pinned header can be
    // drawn from either. It is undefined until the list has loaded, and then nothing is built.
    const current = items[this._currentIndex];
    if (!current) return null;
    return (
      <Stack fit="expand">
        <ListView
          globalKey={this._listKey}
          padding={{ left: MARGIN, right: MARGIN, bottom: UIUtil.getNotchBottomPadding(this.context) }}
          itemCount={items.length}
          itemExtent={(at) => heightOf(items[at])}
          itemBuilder={(at) => this._buildItem(items[at])}
          onScroll={({ pixels }) => this._followScroll(pixels)}
        />
        <Positioned left={MARGIN} right={MARGIN} top={0}>
          {this._buildCellHeader(current)}
        </Positioned>
        <Align alignment="centerRight">
          <Column mainSize="min">
            {items.map(
              (item, at) => !isCountry(item) && this._buildLetter(item.index, at, item.index === current.index),
            )}
          </Column>
        </Align>
      </Stack>
    );
  }

  private async _load(): Promise<void> {
    const countries: Country[] = await (await fetch('assets/datas/country.json')).json();
    // A country whose letter differs from its predecessor's gets a header in front; the first has
    // no predecessor and so gets one too. Letters A, A, B give header, cell, cell, header, cell.
    // The data must be grouped by letter, or a letter would appear twice in the index, with the
    // same key.
    const items = countries.flatMap<Item>((country, at) =>
      country.index === countries[at - 1]?.index
        ? [country]
        : [{ title: country.title, index: country.index }, country],
    );
    this.setState(() => (this._items = items));
  }

  private _followScroll(offset: number): void {
    let bottom = 0;
    // Adds up the heights and stops at the first item whose bottom lies below the offset. With a
    // header and two cells the bottoms are 30, 90 and 150, so offset 100 gives item 2.
    const under = this._items.findIndex((item) => (bottom += heightOf(item)) > offset);
    // Offsets up to the first header's height, negative ones included, stay at item 0. An offset
    // past all items finds nothing (-1) and gives the last one.
    const index = offset <= HEADER_HEIGHT ? 0 : under < 0 ? this._items.length - 1 : under;
    // Scrolling reports far more offsets than there are items, so it rebuilds only when the item
    // changes.
    if (index !== this._currentIndex) this.setState(() => (this._currentIndex = index));
  }

  private _buildItem(item: Item) {
    return isCountry(item) ? this._buildCell(item) : this._buildCellHeader(item);
  }

  /**
   * Used in the list and for the pinned header, where the white background hides the cells that
   * pass beneath.
   */
  private _buildCellHeader({ title, index }: SectionHeader) {
    return (
      <Box height={HEADER_HEIGHT} padding={{ top: 6 }} color={Palette.white} alignment="topLeft">
        <Text style={medium(16, Palette.green)}>{title ?? index}</Text>
      </Box>
    );
  }

  private _buildCell({ name, code }: Country) {
    return (
      <VTGestureDetector behavior="opaque" onTap={() => this.context.route?.close(code)}>
        <Box
          height={CELL_HEIGHT}
          padding={{ right: 10 }}
          border={{ bottom: { color: Palette.dividerCool, width: UIUtil.pixel } }}
        >
          <Row>
            <Expanded>
              <Text>{name}</Text>
            </Expanded>
            <Text style={regular(14, 0xff959ba0)}>{code}</Text>
          </Row>
        </Box>
      </VTGestureDetector>
    );
  }

  /**
   * `headerIndex` counts cells as well, since `jumpToItem` needs the position in the whole list.
   * That is why the index column maps over all items instead of filtering the headers first.
   */
  private _buildLetter(letter: string, headerIndex: number, isCurrent: boolean) {
    const textStyle = medium(12, isCurrent ? Palette.white : Palette.black).copyWith({ height: 1 });
    return (
      <VTGestureDetector
        key={letter}
        behavior="opaque"
        onTap={() => this._listKey.currentState?.jumpToItem(headerIndex)}
      >
        <Box width={37} height={18} padding={{ left: 15, right: 8 }} alignment="center">
          <Box width={14} height={14} shape="circle" color={isCurrent ? Palette.green : undefined} alignment="center">
            <Text style={textStyle}>{letter}</Text>
          </Box>
        </Box>
      </VTGestureDetector>
    );
  }
}

/**
 * `chooseCountryCode` stands above this constant but reads it only when called, after the module
 * has loaded.
 */
const CountryCodePage = view(CountryCodePageState);
