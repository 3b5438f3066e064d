import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { Util } from '@/infra/util/util';
import { latinBold } from '@/infra/widget/text/text_styles';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { unwatched } from '@/platform';
import {
  Box,
  Column,
  clamp,
  Flexible,
  GestureDetector,
  GlobalKey,
  IgnorePointer,
  Padding,
  Positioned,
  Stack,
  State,
  Text,
  type TouchDetails,
  view,
} from '@/toolkit';
import { BookIcon } from './look';

const CELL = 20;
const HINT = 64;
/** How far beyond the bar's ends a drag still picks the first or last letter. */
const REACH = 10;

const letterStyle = new VTTextStyle({
  font: TextFont.AvenirNextMedium,
  fontSize: 12,
  lineHeight: 14,
  color: Palette.textHint,
});
const currentStyle = letterStyle.copyWith({ color: Palette.white });
const hintStyle = latinBold(18, Palette.white);

export interface WordsBookListIndexProps {
  indexList: readonly string[];
  /** Called with a position in `indexList`. A tap on a new letter reports it on touch and again on release. */
  onLetter(index: number): void;
}

/** The alphabet strip at the list's edge. While a finger moves over it, a bubble shows the letter under it. */
export class WordsBookListIndexState extends State<WordsBookListIndexProps> {
  private _index = 0;
  /** A drag doesn't report this letter again. */
  private _lastIndex = 0;
  private _hintVisible = false;
  private readonly _bar = new GlobalKey();

  /** Moves the highlight without reporting it. */
  scrollToIndex(index: number): void {
    this._lastIndex = this._index;
    this._highlight(index, false);
  }

  reset(): void {
    this._lastIndex = 0;
    this._highlight(0, false);
  }

  build() {
    const { indexList } = this.widget;
    return (
      <Stack>
        <GestureDetector
          behavior="opaque"
          semanticsLabel="字母索引"
          onVerticalDragDown={(touch) => this._onDrag(touch)}
          onVerticalDragUpdate={(touch) => this._onDrag(touch)}
          onVerticalDragEnd={() => this._highlight(this._index, false)}
          onVerticalDragCancel={() => this._highlight(this._index, false)}
          onTapUp={(touch) => this._onTapUp(touch)}
        >
          <Padding globalKey={this._bar} padding={{ left: 12, right: 4 }}>
            <Column mainSize="min">
              {indexList.map((letter, index) => (
                <Flexible key={letter}>
                  <Letter letter={letter} isCurrent={index === this._index} />
                </Flexible>
              ))}
            </Column>
          </Padding>
        </GestureDetector>
        {this._hintVisible && (
          <Positioned left={-HINT} top={this._cellHeight * (this._index + 0.5) - HINT / 2} width={HINT} height={HINT}>
            <IgnorePointer>
              <Stack alignment="center">
                <BookIcon name="hint_selected" size={HINT} />
                <Text style={hintStyle}>{indexList[this._index]}</Text>
              </Stack>
            </IgnorePointer>
          </Positioned>
        )}
      </Stack>
    );
  }

  /** Less than `CELL` on a screen that is too short for all the letters. */
  private get _cellHeight(): number {
    return this._bar.box!.height / this.widget.indexList.length;
  }

  private _onDrag(touch: TouchDetails): void {
    const index = this._letterAt(touch);
    if (index === undefined || index === this._lastIndex) return;
    this._lastIndex = index;
    this._highlight(index, true);
    this._report(index);
  }

  private _onTapUp(touch: TouchDetails): void {
    const index = this._letterAt(touch);
    this._highlight(index ?? this._index, false);
    if (index !== undefined) this._report(index);
  }

  private _letterAt({ position }: TouchDetails): number | undefined {
    const count = this.widget.indexList.length;
    // Not cached: the bar moves when the mini player appears or a letter goes.
    const y = Math.trunc(position.y) - Math.trunc(this._bar.box!.top);
    if (y < -REACH || y > this._cellHeight * count + REACH) return undefined;
    return clamp(Math.floor(y / this._cellHeight), 0, count - 1);
  }

  private _highlight(index: number, hintVisible: boolean): void {
    this.setState(() => {
      this._index = index;
      this._hintVisible = hintVisible;
    });
  }

  private _report(index: number): void {
    this.widget.onLetter(index);
    void unwatched(Util.impactFeedback({ time: 50 }));
  }
}

export const WordsBookListIndex = view(WordsBookListIndexState);

function Letter({ letter, isCurrent }: { letter: string; isCurrent: boolean }) {
  return (
    <Box width={CELL} height={CELL} radius={CELL / 2} color={isCurrent ? Palette.green : undefined} alignment="center">
      <Text style={isCurrent ? currentStyle : letterStyle}>{letter}</Text>
    </Box>
  );
}
