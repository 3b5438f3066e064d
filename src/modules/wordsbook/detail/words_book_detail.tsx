import { VTAppBar, VTAppBarBackButton, VTLifecycleState, VTNetPageMixin } from '@/infra/base';
import { FoundWord } from '@/infra/rich_text/word_lookup';
import { askServer } from '@/infra/util/ask_server';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { waitingTap } from '@/infra/util/timing/waiting_tap';
import { ReqOfGetVocabularyInfo } from '@/protocol/common';
import { Box, type ModalRoute, Row, view } from '@/toolkit';
import { WordDetailBody } from './word_detail_body';

/** With this many detail pages below it, a page offers to close them. */
const PAGES_BELOW_FOR_CLOSE = 3;

const isDetail = (route: ModalRoute) => route.settings.name?.includes('//words_book_detail');
const isList = (route: ModalRoute) => route.settings.name?.includes('//words_book_list');

/**
 * Everything the dictionary knows about one word. Its English texts can be looked up in turn, so these pages stack.
 * It reloads whenever it resumes, because a card or a page above may have collected the word.
 */
class WordsBookDetailState extends VTNetPageMixin(VTLifecycleState<{ word: string }>) {
  private _word?: FoundWord;
  private _pagesBelow = 0;

  override initState() {
    super.initState();
    const { navigator, route } = this.context;
    this._pagesBelow = navigator?.routes.filter((other) => other !== route && isDetail(other)).length ?? 0;
    void this.loadData();
    void TallyoUtil.onEventV3('enter_page', { content: 'vocabulary_page' });
  }

  override onResume(): void {
    void this.loadData({ netCheck: false, showLoading: false });
  }

  override async request() {
    const request = ReqOfGetVocabularyInfo.from({ vocabularySpell: this.widget.word, fullInfo: true });
    const response = await askServer((api) => api.GetVocabularyInfo(request));
    return () => {
      if (response?.errNo === 0 && response.has('vocabularyInfo')) {
        this._word = new FoundWord(response.vocabularyInfo.spell, response.vocabularyInfo);
      }
      if (this._word) this.setNormalState();
      else this.setNetErrorState();
    };
  }

  override buildAppBar() {
    const backAndClose = (
      <Row mainSize="min">
        <VTAppBarBackButton />
        <Box width={44} alignment="center">
          <VTAppBarBackButton.closeIcon semanticsLabel="关闭" onLeadingTab={() => this._didNavClose()} />
        </Box>
      </Row>
    );
    const leftAction = this._pagesBelow >= PAGES_BELOW_FOR_CLOSE ? backAndClose : undefined;
    return <VTAppBar titleText="单词释义" shadowed leftAction={leftAction} />;
  }

  buildDataWidget() {
    const word = this._word!;
    return <WordDetailBody word={word} onFavorite={() => void this._handleFavorite(word)} />;
  }

  private readonly _handleFavorite = waitingTap(async (word: FoundWord) => {
    if (!(await word.toggleCollected(this.context))) return;
    // A reload that overlapped with the toggle may carry the old flag.
    this.dropLoad();
    this.setState(() => (this._word = word));
  });

  /** Returns to the lowest detail page, or to a words book above it. */
  private _didNavClose(): void {
    const { navigator } = this.context;
    const lowest = navigator?.routes.find(isDetail);
    if (lowest) navigator?.popUntil((route) => route === lowest || !!isList(route));
  }
}

export const WordsBookDetail = view(WordsBookDetailState);
