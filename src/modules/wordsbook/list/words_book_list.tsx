/*
 * Turns the fetched word profiles into rows and the rows into sections, which both the list and
 * the player read. A load ends in `_refreshRows`, which keeps the shown rows or passes new ones to
 * `_show`. Sorting and deleting go to `_show` directly. It replaces the sections and resets
 * playback together, because the player's position is an index into these rows. Selection marks
 * live on the row objects, so they are copied over when a reload creates new ones.
 */
import { SpKeys } from '@/constants/sp_keys';
import { PageStatus, VTAppBar, VTLifecycleState, VTNetPageMixin } from '@/infra/base';
import { removeFromWordsBook } from '@/infra/rich_text/word_lookup';
import { RouterUtil } from '@/infra/router/router_util';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { SpUtil } from '@/infra/util/sp_util';
import { waitingTap } from '@/infra/util/timing/waiting_tap';
import { EmptyView } from '@/infra/widget/loading/error';
import { unwatched } from '@/platform';
import { AbsorbPointer, Column, Expanded, fontsReady, GlobalKey, Positioned, SizedBox, Stack, view } from '@/toolkit';
import { rowHeight, textBlockWidth } from './row_metrics';
import { EditMenuChoice, NavRightButton, SelectAllBar, showEditMenu } from './views/edit_controls';
import { ListHeader } from './views/headers';
import { MiniPlayer, miniPlayerHeight } from './views/mini_player';
import { WordList, type WordListState } from './views/word_list';
import { WordSections } from './word_sections';
import { rowsOf, type WordsBookListModel } from './words_book_list_model';
import { loadWordsBook } from './words_book_requests';
import { WordsPlayback } from './words_playback';

/**
 * The words book. This page loads, sorts, selects and deletes the words; `WordList` scrolls them and `WordsPlayback`
 * reads them aloud. It reloads when a page above it closes, since words can be collected and removed there.
 */
class WordsBookListState extends VTNetPageMixin(VTLifecycleState) {
  /**
   * Replaced as a whole by `_show`. It also holds the current order, which `_show` keeps unless
   * told otherwise.
   */
  private _sections = new WordSections([], false, () => 0);
  private _isEditMode = false;
  private _isDeleting = false;
  /** The words are on their way from the server. */
  private _isLoading = false;
  /** The menu is a route too, but it must neither stop playback nor cause a reload. */
  private _isMenuOpen = false;
  /**
   * Limits the `enter_page` event to one per page, although `request` runs again on each reload.
   */
  private _enterPageLogged = false;
  private readonly _list = new GlobalKey<WordListState>();
  private readonly _playback = this.own(
    new WordsPlayback({
      // The player gets a function instead of an array, so it reads the current rows after a
      // reload, a sort or a deletion.
      rows: () => this._rows,
      scrollToTop: () => this._list.currentState?.scrollToTop(),
      scrollToRow: (index) => this._list.currentState?.scrollToRow(index),
      onChange: () => this.setState(),
    }),
  );

  private get _rows(): readonly WordsBookListModel[] {
    return this._sections.rows;
  }

  override initState() {
    super.initState();
    void this.loadData();
    void unwatched(clearRedDot());
  }

  /**
   * Sending the app to the background leaves the series as it is. Another page on top ends it,
   * though the word being read may finish.
   */
  override onPause(fromApp: boolean): void {
    if (!fromApp && !this._isMenuOpen) this._playback.stop();
  }

  override onResume(fromApp: boolean): void {
    if (fromApp) this._playback.onAppResumed();
    else if (this._isMenuOpen) this._isMenuOpen = false;
    else void this.loadData({ netCheck: false, showLoading: false });
  }

  override async request() {
    this._isLoading = true;
    // Fallback for a partly failed load. With 2500 words in total, the later pages start at 1000
    // and 2000; if the last one fails, the known words that didn't arrive are appended instead of
    // vanishing from the list.
    const known = this._rows.map(({ data }) => data);
    // Row heights are computed from the text when the rows are shown, so the fonts have to be
    // ready by then too.
    const [profiles] = await Promise.all([loadWordsBook(known), fontsReady()]);
    return () => {
      this._isLoading = false;
      if (profiles?.length) this._refreshRows(rowsOf(profiles));
      else if (this._rows.length === 0) {
        if (profiles) this.setEmptyState();
        else this.setNetErrorState();
      }
      if (this._enterPageLogged) return;
      this._enterPageLogged = true;
      // Sent after the rows are in place, so the count is what the page shows, or 0 if the first
      // load failed.
      void TallyoUtil.onEventV3('enter_page', { content: 'vocabulary_list', vocabulary_cnt: `${this._rows.length}` });
    };
  }

  override buildAppBar() {
    const action = this.pageStatus === PageStatus.normal && (
      <AbsorbPointer absorbing={this._isDeleting}>
        <NavRightButton
          isEditMode={this._isEditMode}
          onMore={() => void this._didClickNavMore()}
          onCancel={() => this._exitEditing()}
        />
      </AbsorbPointer>
    );
    return <VTAppBar titleText="单词本" rightAction={action} />;
  }

  override buildEmptyWidget() {
    return <EmptyView title="暂无内容，可以在课程中查词收藏哦~" />;
  }

  buildDataWidget() {
    const playback = this._playback;
    // The mini player lies over the bottom of the page, and the column ends in a box of the same
    // height so that nothing is hidden behind it.
    return (
      <AbsorbPointer absorbing={this._isDeleting}>
        <Stack fit="expand" clip>
          <Column cross="stretch">
            <ListHeader count={this._rows.length} playback={this._isEditMode ? undefined : playback} />
            <Expanded>
              <WordList
                globalKey={this._list}
                sections={this._sections}
                isEditMode={this._isEditMode}
                playingRow={playback.showMiniBar ? playback.current : undefined}
                onSelect={(row) => this._didSelectItem(row)}
                onPlay={(row) => playback.playAndPause(row)}
                onDelete={async (row, collapsed) => (await this._removeItems([row], collapsed)) === true}
              />
            </Expanded>
            {this._isEditMode && (
              <SelectAllBar
                isSelectAll={this._rows.every((row) => row.selected)}
                deleteEnable={this._rows.some((row) => row.selected)}
                onSelectAll={(value) => this._editSelectAll(value)}
                onDelete={() => void this._editSelectDelete()}
              />
            )}
            {playback.showMiniBar && <SizedBox height={miniPlayerHeight()} />}
          </Column>
          <Positioned left={0} right={0} bottom={0}>
            <MiniPlayer visible={playback.showMiniBar} playback={playback} />
          </Positioned>
        </Stack>
      </AbsorbPointer>
    );
  }

  /** A reload that brings the same words doesn't interrupt their playback, and none clears the selection. */
  private _refreshRows(rows: readonly WordsBookListModel[]): void {
    const shown = new Map(this._rows.map((row) => [row.data.vocabularyId, row]));
    const counterpart = ({ data }: WordsBookListModel) => shown.get(data.vocabularyId);
    // Rows are matched by id, not by position. If 1, 2, 3 becomes 1, 2, 4, the lengths agree, but
    // 4 has no counterpart and `equals` gives false. The day text counts too: after midnight a row
    // from "今天" becomes "昨天", so the same words are shown anew.
    const isSame = rows.length === this._rows.length && rows.every((row) => row.equals(counterpart(row)));
    for (const row of rows) row.selected = counterpart(row)?.selected ?? false;
    // The old row objects stay in use here, which keeps the player's index valid. Two empty lists
    // also count as the same, but must go on to `_show`, which sets the empty state.
    if (isSame && rows.length > 0) this.setNormalState();
    else this._show(rows);
  }

  private _show(rows: readonly WordsBookListModel[], isIndexSorted = this._sections.isIndexSorted): void {
    const width = textBlockWidth(isIndexSorted);
    // The rows that a deletion leaves keep their heights.
    const isSameWidth = isIndexSorted === this._sections.isIndexSorted;
    // A new row has height 0 and is therefore measured. The text width depends on the order, so a
    // change of order measures all rows again.
    const heightOf = (row: WordsBookListModel) => (isSameWidth && row.height) || rowHeight(row.data.explain, width);
    this._sections = new WordSections(rows, isIndexSorted, heightOf);
    this._playback.reset();
    if (rows.length > 0) this.setNormalState();
    else this.setEmptyState();
  }

  private _didSelectItem(row: WordsBookListModel): void {
    if (this._isEditMode) this.setState(() => (row.selected = !row.selected));
    else
      void unwatched(RouterUtil().navigator(this.context, '//words_book_detail', { params: { word: row.data.spell } }));
  }

  private async _didClickNavMore(): Promise<void> {
    // Must be set before the menu opens, because `onPause` reads it when the menu covers the page.
    this._isMenuOpen = true;
    const choice = await showEditMenu(this.context, this._sections.isIndexSorted);
    if (choice === EditMenuChoice.sort) {
      this._show(this._rows, !this._sections.isIndexSorted);
      this._list.currentState?.scrollToTop();
    } else if (choice === EditMenuChoice.edit) {
      this.setState(() => (this._isEditMode = true));
      // The rows stay the same, so `stop` is enough and `reset` isn't needed.
      this._playback.stop();
    }
  }

  private _editSelectAll(value: boolean): void {
    for (const row of this._rows) row.selected = value;
    this.setState();
  }

  private async _editSelectDelete(): Promise<void> {
    await this._removeItems(this._rows.filter((row) => row.selected));
    // Edit mode also ends, and the marks are cleared, when `_removeItems` resolves with false.
    this._exitEditing();
  }

  private _exitEditing(): void {
    this._isEditMode = false;
    // Its `setState` also renders the change of `_isEditMode` above.
    this._editSelectAll(false);
  }

  /** Resolves with whether the server deleted the words. They stay listed until `animation` has ended too. */
  private readonly _removeItems = waitingTap(
    async (rows: readonly WordsBookListModel[], animation?: Promise<void>): Promise<boolean> => {
      if (this.logoutInterceptor()) return false;
      const ids = new Set(rows.map(({ data }) => data.vocabularyId));
      this.setState(() => (this._isDeleting = true));
      try {
        // Deleting from edit mode passes no animation; `Promise.all` treats the `undefined` as
        // already resolved.
        const [succeeded] = await Promise.all([removeFromWordsBook([...ids]), animation]);
        if (!succeeded || !this.mounted) return false;
        // Not the given rows: a reload may have replaced them meanwhile.
        this._show(this._rows.filter(({ data }) => !ids.has(data.vocabularyId)));
        // What is on its way may still list these words.
        if (this._isLoading) void this.loadData({ netCheck: false, showLoading: false });
        return true;
      } finally {
        // Runs after a refusal or an exception as well, or the page would go on absorbing taps.
        this.setState(() => (this._isDeleting = false));
      }
    },
  );
}

export const WordsBookList = view(WordsBookListState);

/** The mine tab marks the words book with a red dot until its first visit. */
async function clearRedDot(): Promise<void> {
  const sp = await SpUtil.getInstance();
  // A missing value reads as false. Checking first saves a write on every later visit.
  if (!sp.getBool(SpKeys.wordsBook, false)) await sp.putBool(SpKeys.wordsBook, true);
}
