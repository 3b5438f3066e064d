import {
  Align,
  AnimationController,
  Column,
  Expanded,
  GlobalKey,
  ListView,
  type ListViewState,
  Positioned,
  Stack,
  State,
  ValueNotifier,
  type VisibleItem,
  view,
} from '@/toolkit';
import { SECTION_HEADER_HEIGHT } from '../row_metrics';
import type { WordSections } from '../word_sections';
import type { WordsBookListModel } from '../words_book_list_model';
import { SectionHeader, WordsBookListGroupHeader, type WordsBookListGroupHeaderState } from './headers';
import { Slidable } from './slidable';
import { DeleteAction, WordCell } from './word_cell';
import { WordsBookListIndex, type WordsBookListIndexState } from './words_book_list_index';

const COLLAPSE_MS = 300;
// How long after a jump the list leaves the index's highlight alone.
const INDEX_HOLD_AFTER_TOP_MS = 200;
const INDEX_HOLD_AFTER_LETTER_MS = 500;

export interface WordListProps {
  sections: WordSections;
  isEditMode: boolean;
  /** The row that a running or paused series is at. */
  playingRow?: WordsBookListModel;
  onSelect(row: WordsBookListModel): void;
  onPlay(row: WordsBookListModel): void;
  /** Called when a row has been swiped out and starts to collapse. Resolves with whether its word was deleted. */
  onDelete(row: WordsBookListModel, collapsed: Promise<void>): Promise<boolean>;
}

/** The scrolling rows. It keeps the sticky header and the alphabet index in step with them. */
export class WordListState extends State<WordListProps> {
  private _currentSection = 0;
  /** Set while the index keeps the letter that was jumped to. */
  private _endIndexHold?: () => void;
  private _openRow?: WordsBookListModel;
  /** The remaining fraction of the height of each row that was swiped out. */
  private readonly _collapsing = new Map<WordsBookListModel, AnimationController>();
  private readonly _visibleItems = new ValueNotifier<readonly VisibleItem[]>([]);
  private readonly _list = new GlobalKey<ListViewState>();
  private readonly _index = new GlobalKey<WordsBookListIndexState>();
  private readonly _groupHeader = new GlobalKey<WordsBookListGroupHeaderState>();

  override initState() {
    this.own(
      this._visibleItems.listen(() => {
        this._closeOpenRow();
        this._followTopRow();
      }),
    );
  }

  override didUpdateWidget(old: WordListProps) {
    if (old.sections !== this.widget.sections || old.isEditMode !== this.widget.isEditMode) this._closeOpenRow();
  }

  override afterBuild() {
    this._followTopRow();
  }

  scrollToTop(): void {
    this._holdIndex(INDEX_HOLD_AFTER_TOP_MS);
    this.scrollToRow(0);
    this._index.currentState?.reset();
  }

  /** Puts the row at the top, or as close to it as the end of the list allows. */
  scrollToRow(index: number): void {
    this._list.currentState?.jumpToItem(index);
  }

  build() {
    const { rows, titles, isIndexSorted } = this.widget.sections;
    return (
      <Stack fit="expand">
        <ListView
          globalKey={this._list}
          alwaysScrollable
          itemCount={rows.length}
          itemExtent={(index) => this._extentOf(rows[index]!)}
          itemBuilder={(index) => this._buildItem(rows[index]!)}
          visibleItems={this._visibleItems}
        />
        <Positioned left={0} top={0} right={0}>
          <WordsBookListGroupHeader globalKey={this._groupHeader} />
        </Positioned>
        {isIndexSorted && (
          <Align alignment="centerRight">
            <WordsBookListIndex
              globalKey={this._index}
              indexList={titles}
              onLetter={(section) => this._scrollToSection(section)}
            />
          </Align>
        )}
      </Stack>
    );
  }

  private _extentOf(row: WordsBookListModel): number {
    const header = row.sectionTitle === undefined ? 0 : SECTION_HEADER_HEIGHT;
    return header + row.height * (this._collapsing.get(row)?.value ?? 1);
  }

  private _buildItem(row: WordsBookListModel) {
    const { sections, isEditMode, playingRow, onSelect, onPlay } = this.widget;
    return (
      <Column key={row.key} cross="stretch">
        {row.sectionTitle !== undefined && <SectionHeader title={row.sectionTitle} />}
        <Expanded>
          <Slidable
            globalKey={row.slidableKey}
            action={isEditMode ? undefined : (dismiss) => <DeleteAction onTap={dismiss} />}
            onOpen={() => this._onRowOpen(row)}
            onDismissed={() => this._delete(row)}
          >
            <WordCell
              row={row}
              isEditMode={isEditMode}
              isIndexSorted={sections.isIndexSorted}
              isCurrent={row === playingRow}
              onSelect={() => onSelect(row)}
              onPlay={() => onPlay(row)}
            />
          </Slidable>
        </Expanded>
      </Column>
    );
  }

  private _scrollToSection(section: number): void {
    this._holdIndex(INDEX_HOLD_AFTER_LETTER_MS);
    this.scrollToRow(this.widget.sections.starts[section]!);
  }

  private _holdIndex(ms: number): void {
    this._endIndexHold?.();
    this._endIndexHold = this.after(ms, () => (this._endIndexHold = undefined));
  }

  private _followTopRow(): void {
    const { sections, playingRow } = this.widget;
    const { index = 0, leadingEdge = 0 } = this._visibleItems.value[0] ?? {};
    const section = sections.rows[index]?.sectionIndex ?? 0;
    const isSticky = !playingRow && (index > 0 || leadingEdge < 0);
    this._groupHeader.currentState?.update(isSticky ? sections.titles[section] : undefined);
    if (section === this._currentSection) return;
    this._currentSection = section;
    if (!this._endIndexHold) this._index.currentState?.scrollToIndex(section);
  }

  private _onRowOpen(row: WordsBookListModel): void {
    if (row !== this._openRow) this._closeOpenRow();
    this._openRow = row;
  }

  private _closeOpenRow(): void {
    this._openRow?.slidableKey.currentState?.close();
    this._openRow = undefined;
  }

  private async _delete(row: WordsBookListModel): Promise<boolean> {
    const height = this.own(new AnimationController({ duration: COLLAPSE_MS, value: 1 }));
    height.addListener(() => this.setState());
    this._collapsing.set(row, height);
    const isDeleted = await this.widget.onDelete(row, height.reverse());
    if (!isDeleted && this.mounted) await height.forward();
    this._collapsing.delete(row);
    return isDeleted;
  }
}

export const WordList = view(WordListState);
