import { PageStatus, VTAppBar, VTNetPageMixin } from '@/infra/base';
import type { VocabularyExplainData } from '@/protocol/common';
import { Box, Column, Expanded, Padding, RichText, Row, ScrollView, State, Text, view } from '@/toolkit';
import { highlighted, numberStyle, TappableEnglish, translationStyle } from '../example_text';
import { EXAMPLE_TITLES, type ExampleType } from '../example_type';

export interface WordbookExampleMoreProps {
  type: ExampleType;
  examples: readonly VocabularyExplainData[];
}

/** Lists all example sentences or all phrases of a word. The detail page passes them in. */
class WordbookExampleMoreState extends VTNetPageMixin(State<WordbookExampleMoreProps>) {
  override pageStatus = PageStatus.normal;

  override buildAppBar() {
    return <VTAppBar titleText={EXAMPLE_TITLES[this.widget.type]} shadowed />;
  }

  buildDataWidget() {
    return (
      <ScrollView padding={{ horizontal: 16, bottom: 24 }}>
        <Column mainSize="min" cross="stretch">
          {this.widget.examples.map((example, i) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the list never changes
            <WordbookExampleItem key={i} serialNumber={`${i + 1}`} explainData={example} />
          ))}
        </Column>
      </ScrollView>
    );
  }
}

export const WordbookExampleMore = view(WordbookExampleMoreState);

function WordbookExampleItem(props: { serialNumber: string; explainData: VocabularyExplainData }) {
  const { enWords, cnWords } = props.explainData;
  return (
    <Padding padding={{ top: 24 }}>
      <Row cross="start">
        <Box width={20} height={24} margin={{ vertical: 1, right: 4 }} alignment="centerLeft">
          <Text style={numberStyle} softWrap={false} overflow="fade">
            {props.serialNumber}
          </Text>
        </Box>
        <Expanded>
          <Column mainSize="min" cross="stretch">
            <TappableEnglish text={enWords} />
            {cnWords.words && <RichText text={highlighted(cnWords, translationStyle)} />}
          </Column>
        </Expanded>
      </Row>
    </Padding>
  );
}
