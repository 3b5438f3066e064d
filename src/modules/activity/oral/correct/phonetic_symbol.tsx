import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { UIUtil } from '@/infra/util/ui_util';
import type { PhonemeTip } from '@/protocol/common';
import {
  Box,
  Column,
  Curves,
  clamp,
  GlobalKey,
  IgnorePointer,
  MediaInfo,
  Moving,
  PointerListener,
  Positioned,
  ScrollController,
  ScrollView,
  SizedBox,
  Stack,
  State,
  view,
} from '@/toolkit';
import { IndexNotifier } from './index_notifier';
import { PhoneticSymbolItemView, type PhoneticSymbolItemViewState } from './phonetic_symbol_item';
import { CorrectionAppBar, Frosted, TutorialOverlay } from './tutorial_overlay';

const EVENT = { content: 'phone_correct', type: 'phone' };
const SCROLL = { duration: 200, curve: Curves.ease };

/** The page of phoneme explanations: a list of videos that snaps item by item and plays one at a time. */
class PhoneticSymbolState extends State<{ phoneticSymbols: readonly PhonemeTip[] }> {
  private readonly _scroll = this.own(new ScrollController());
  private _indexes!: IndexNotifier;
  private _itemKeys: GlobalKey<PhoneticSymbolItemViewState>[] = [];

  /** The space above the first item, and where an item comes to rest. */
  private get _headerHeight(): number {
    return 194 + UIUtil.getNotchTopPadding(this.context);
  }

  override initState() {
    const tips = this.widget.phoneticSymbols;
    this._itemKeys = tips.map(() => new GlobalKey());
    this._indexes = this.own(new IndexNotifier(tips.length));
    this._scroll.addListener(() => this._pauseHiddenVideos());
    void TallyoUtil.onEventV3('enter_page', { ...EVENT, item_cnt: String(tips.length) });
  }

  override dispose() {
    void TallyoUtil.onEventV3('close', { ...EVENT, play_cnt: String(this._indexes.counter) });
    super.dispose();
  }

  build() {
    const tips = this.widget.phoneticSymbols;
    // Lets the last item, too, scroll up to the header.
    const lastHeight = MediaInfo.of(this.context).size.height - this._headerHeight;
    return (
      <Frosted>
        <Stack fit="expand">
          <PointerListener onPointerUp={() => this._snap()}>
            <ScrollView controller={this._scroll}>
              <Column cross="stretch">
                <SizedBox height={this._headerHeight} />
                {tips.map((tip, index) => (
                  // biome-ignore lint/suspicious/noArrayIndexKey: the list never changes
                  <Box key={index} minHeight={index === tips.length - 1 ? lastHeight : 0}>
                    <PhoneticSymbolItemView
                      globalKey={this._itemKeys[index]}
                      training={tip}
                      index={index}
                      indexes={this._indexes}
                      indexCallBack={(started) => this._scrollToIndex(started)}
                    />
                  </Box>
                ))}
              </Column>
            </ScrollView>
          </PointerListener>
          <Positioned left={0} top={0} right={0} height={44 + UIUtil.getNotchTopPadding(this.context)}>
            <PhoneticBarBackground controller={this._scroll} fadeDistance={this._headerHeight} />
          </Positioned>
          <Positioned left={0} top={0} right={0}>
            <CorrectionAppBar title={`${tips.length}个发音讲解`} />
          </Positioned>
        </Stack>
      </Frosted>
    );
  }

  /** For each item, the scroll offsets at which its top and its bottom edge meet the header. */
  private _ranges(): { start: number; end: number }[] {
    let end = 0;
    return this._itemKeys.map((key) => {
      const start = end;
      end += key.box?.height ?? 0;
      return { start, end };
    });
  }

  /** Settles on the first item whose top edge is less than half a header above its resting place. */
  private _snap(): void {
    const limit = this._scroll.offset - this._headerHeight / 2;
    const target = this._ranges().find(({ start }) => start > limit)?.start ?? this._scroll.maxExtent;
    void this._scroll.animateTo(target, SCROLL);
  }

  private _scrollToIndex(index: number): void {
    void this._scroll.animateTo(this._ranges()[index].start, SCROLL);
  }

  private _pauseHiddenVideos(): void {
    const top = this._scroll.offset;
    const bottom = top + (this._scroll.position?.viewport ?? 0);
    this._ranges().forEach(({ start, end }, index) => {
      if (end <= top || start >= bottom) this._itemKeys[index].currentState?.pause();
    });
  }
}

export const PhoneticSymbol = Object.assign(view(PhoneticSymbolState), {
  pageRoute: (tips: readonly PhonemeTip[]): TutorialOverlay =>
    new TutorialOverlay(<PhoneticSymbol phoneticSymbols={tips} />),
});

/** Fades in behind the app bar as the list scrolls under it. */
function PhoneticBarBackground({ controller, fadeDistance }: { controller: ScrollController; fadeDistance: number }) {
  const style = () => ({ opacity: clamp(controller.offset / fadeDistance, 0, 1) });
  return (
    <IgnorePointer>
      <Moving by={controller} className="tk-one" style={style}>
        <Frosted />
      </Moving>
    </IgnorePointer>
  );
}
