import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { styleIn } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import type { WordTip } from '@/protocol/common';
import { Box, Column, Expanded, Hairline, ScrollController, ScrollView, State, Text, view } from '@/toolkit';
import { CorrectExpansion } from './correct_expansion';
import { IndexNotifier } from './index_notifier';
import { CorrectionAppBar, Frosted, TutorialOverlay } from './tutorial_overlay';
import { WORD_RECORD_BAR_HEIGHT, WordRecordBar } from './word_record_bar';
import { type WordRecordItem, WordRecordNotifier } from './word_record_notifier';

const ROW_HEIGHT = 124;
const EVENT = { content: 'voice_correct', type: 'word' };

/** The page for practising mispronounced words. One word at a time is open, with the record bar below it. */
class WordCorrectState extends State<{ tips: readonly WordTip[] }> {
  private readonly _scroll = this.own(new ScrollController());
  private _words!: WordRecordNotifier;
  private _indexes!: IndexNotifier;

  override initState() {
    const { tips } = this.widget;
    this._words = this.own(new WordRecordNotifier(tips));
    this._indexes = this.own(new IndexNotifier(tips.length));
    this._words.addListener(() => this.setState());
    this._indexes.addListener(() => this.setState());
    void TallyoUtil.onEventV3('enter_page', { ...EVENT, item_cnt: String(tips.length) });
  }

  override dispose() {
    const { alreadyCount, playedCount } = this._words;
    void TallyoUtil.onEventV3('close', { ...EVENT, pass_cnt: String(alreadyCount), play_cnt: String(playedCount) });
    super.dispose();
  }

  build() {
    const { items } = this._words;
    return (
      <Frosted>
        <Column cross="stretch">
          <CorrectionAppBar title={`${items.length}个单词待纠音`} />
          <Hairline color={Palette.background} />
          <Expanded>
            <ScrollView controller={this._scroll}>
              <Column cross="stretch">{items.map((item, index) => this._row(item, index))}</Column>
            </ScrollView>
          </Expanded>
        </Column>
      </Frosted>
    );
  }

  private _row(item: WordRecordItem, index: number) {
    const indexes = this._indexes;
    const isCurrent = indexes.index === index;
    const isElusive = indexes.elusiveIndex !== undefined && !isCurrent;
    const select = () => {
      if (!isElusive) indexes.index = index;
    };
    return (
      <VTGestureDetector key={index} behavior="opaque" excludeFromSemantics={isCurrent} onTap={select}>
        <Column cross="stretch">
          <WordView item={item} isElusive={isElusive} isFirst={index === 0} />
          <CorrectExpansion
            expanded={isCurrent}
            height={WORD_RECORD_BAR_HEIGHT}
            onExpanding={(revealed) => this._keepInView((index + 1) * ROW_HEIGHT + revealed)}
          >
            <WordRecordBar index={index} words={this._words} indexes={indexes} />
          </CorrectExpansion>
        </Column>
      </VTGestureDetector>
    );
  }

  private _keepInView(bottom: number): void {
    const position = this._scroll.position;
    if (position && bottom > position.pixels + position.viewport) position.jumpTo(bottom - position.viewport);
  }
}

export const WordCorrect = Object.assign(view(WordCorrectState), {
  pageRoute: (tips: readonly WordTip[]): TutorialOverlay => new TutorialOverlay(<WordCorrect tips={tips} />),
});

function WordView({ item, isElusive, isFirst }: { item: WordRecordItem; isElusive: boolean; isFirst: boolean }) {
  const verdictColor = item.isCorrect ? Palette.green : Palette.red;
  const wordColor = item.isCorrect === undefined ? Palette.text : verdictColor;
  const line = (text: string, font: TextFont, fontSize: number, color: number) => (
    <Text maxLines={1} overflow="ellipsis" style={styleIn(font, fontSize, isElusive ? Palette.textDisabled : color)}>
      {text}
    </Text>
  );
  return (
    <Box
      height={ROW_HEIGHT}
      alignment="center"
      border={isFirst ? undefined : { top: { color: Palette.background, width: 0.5 } }}
    >
      <Column mainSize="min" gap={4}>
        {line(item.tip.word, TextFont.AvenirNextBold, 24, wordColor)}
        {line(`/${item.tip.phonetic}/`, TextFont.PingFangSCRegular, 16, Palette.textHint)}
      </Column>
    </Box>
  );
}
