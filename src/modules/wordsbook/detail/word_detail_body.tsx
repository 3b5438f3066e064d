// biome-ignore-all lint/suspicious/noArrayIndexKey: the entries have no ids and never change their order

import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { HornPlay } from '@/infra/audio/horn_play_widget';
import { RecognizerWordText } from '@/infra/rich_text/recognizer_word_text';
import { CollectButton } from '@/infra/rich_text/word_board_content';
import type { FoundWord } from '@/infra/rich_text/word_lookup';
import { RouterUtil } from '@/infra/router/router_util';
import { UIUtil } from '@/infra/util/ui_util';
import { LanguageText } from '@/infra/widget/text/language_text';
import { medium, regular, styleIn } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { navigatorToLessonDetail } from '@/modules/lesson/lesson_entry';
import { unwatched } from '@/platform';
import {
  type Pronounce,
  PronounceType,
  type SourceInfo,
  type Synonym,
  type VocabularyExplainData,
} from '@/protocol/common';
import {
  Box,
  Column,
  Expanded,
  Flexible,
  Padding,
  Picture,
  Row,
  ScrollView,
  SizedBox,
  Text,
  useBuildContext,
  ViewSpan,
  Wrap,
} from '@/toolkit';
import { englishStyle, lookupProps, numberStyle, TappableEnglish, translationStyle } from '../example_text';
import { EXAMPLE_TITLES, ExampleType } from '../example_type';

const SHOWN_EXAMPLES = 3;
const ACCENTS: Partial<Record<PronounceType, string>> = {
  [PronounceType.PRONOUNCE_TYPE_US]: '美',
  [PronounceType.PRONOUNCE_TYPE_UK]: '英',
};

const spellStyle = styleIn(TextFont.AvenirNextBold, 28);
const bodyStyle = regular(14);
const phoneticStyle = regular(14, Palette.textHint);
const labelStyle = medium(14, Palette.textHint);
const meaningStyle = regular(12);
const synonymStyle = englishStyle.copyWith({ color: 0xff07b6f0 });

export function WordDetailBody({ word, onFavorite }: { word: FoundWord; onFavorite(): void }) {
  const { spell, explains, sourceInfo, sentences, phrases, synonym } = word.info;
  const pronounces = word.info.pronounces.filter(({ type, pronounce }) => pronounce && type in ACCENTS);
  const bottom = 24 + UIUtil.getNotchBottomPadding(useBuildContext());
  return (
    <ScrollView padding={{ horizontal: 16, top: 24, bottom }}>
      <Column mainSize="min" cross="stretch">
        <Row>
          <Expanded>
            <Text style={spellStyle}>{spell}</Text>
          </Expanded>
          <CollectButton isCollected={word.isCollected} onTap={onFavorite} />
        </Row>
        <SizedBox height={1} />
        <Column mainSize="min" cross="stretch" gap={25}>
          {pronounces.length > 0 && <Pronunciations pronounces={pronounces} />}
          {explains.length > 0 && (
            <Column mainSize="min" cross="stretch" gap={8}>
              {explains.map((text, i) => (
                <LanguageText key={i} text={text} style={bodyStyle} />
              ))}
            </Column>
          )}
        </Column>
        <Source source={sourceInfo} />
        <Examples type={ExampleType.sentences} examples={sentences} />
        <Examples type={ExampleType.phrases} examples={phrases} />
        <Synonyms synonyms={synonym} />
      </Column>
    </ScrollView>
  );
}

function Pronunciations({ pronounces }: { pronounces: Pronounce[] }) {
  return (
    <Wrap spacing={24} runSpacing={5}>
      {pronounces.map(({ type, pronounce, video }, i) => (
        <Row key={i} mainSize="min" gap={8}>
          <Flexible>
            <LanguageText text={`${ACCENTS[type]} /${pronounce}/`} style={phoneticStyle} />
          </Flexible>
          <HornPlay vid={video.vid} />
        </Row>
      ))}
    </Wrap>
  );
}

function Source({ source: { lessonTitle, lessonId, sourceSentence } }: { source: SourceInfo }) {
  const context = useBuildContext();
  if (!lessonTitle && !sourceSentence.words) return null;
  const icon = new ViewSpan(
    <Padding padding={{ left: 4 }}>
      <Picture src="assets/images/words_book/words_book_to_lesson.png" width={20} height={20} />
    </Padding>,
    'middle',
  );
  const openLesson = () => void unwatched(navigatorToLessonDetail(context, lessonId, 'words_book_detail'));
  return (
    <>
      <Separator />
      {lessonTitle && (
        <Section label="来自课程">
          <VTGestureDetector onTap={openLesson}>
            <LanguageText text={lessonTitle} style={bodyStyle} textSpanClosure={(spans) => [...spans, icon]} />
          </VTGestureDetector>
        </Section>
      )}
      {sourceSentence.words && (
        <Section label="原句">
          <TappableEnglish text={sourceSentence} />
        </Section>
      )}
    </>
  );
}

function Examples({ type, examples }: { type: ExampleType; examples: readonly VocabularyExplainData[] }) {
  const context = useBuildContext();
  if (examples.length === 0) return null;
  const params = { example_type: type, example_data: examples };
  const openAll = () => void unwatched(RouterUtil().navigator(context, '//words_book_example_more', { params }));
  return (
    <>
      <Separator />
      <Section label={EXAMPLE_TITLES[type]}>
        {examples.slice(0, SHOWN_EXAMPLES).map(({ enWords, cnWords }, i) => (
          <NumberedRow key={i} index={i}>
            <TappableEnglish text={enWords} />
            <LanguageText text={cnWords.words} style={translationStyle} />
          </NumberedRow>
        ))}
      </Section>
      {examples.length > SHOWN_EXAMPLES && (
        <VTGestureDetector onTap={openAll}>
          <Box height={32} margin={{ top: 16 }} radius={24} color={Palette.backgroundLight} alignment="center">
            <Text style={translationStyle}>查看更多</Text>
          </Box>
        </VTGestureDetector>
      )}
    </>
  );
}

function Synonyms({ synonyms }: { synonyms: readonly Synonym[] }) {
  if (synonyms.length === 0) return null;
  return (
    <>
      <Separator />
      <Section label="同近义词">
        {synonyms.map(({ cnText, words }, i) => (
          <NumberedRow key={i} index={i}>
            <LanguageText text={cnText} style={meaningStyle} />
            <RecognizerWordText {...lookupProps} data={words.join(' , ')} style={synonymStyle} textAlign="start" />
          </NumberedRow>
        ))}
      </Section>
    </>
  );
}

function Separator() {
  return <Box height={24} color={Palette.white} shadow={{ color: Palette.background, y: 0.5 }} />;
}

function Section({ label, children }: { label: string; children: ReactNode }) {
  return (
    <Padding padding={{ top: 24 }}>
      <Column mainSize="min" cross="start" gap={12}>
        <Text style={labelStyle}>{label}</Text>
        {children}
      </Column>
    </Padding>
  );
}

function NumberedRow({ index, children }: { index: number; children: ReactNode }) {
  return (
    <Row cross="start" gap={4}>
      <Box minWidth={16} padding={{ vertical: 1 }}>
        <Text style={numberStyle}>{index + 1}</Text>
      </Box>
      <Expanded>
        <Column mainSize="min" cross="start">
          {children}
        </Column>
      </Expanded>
    </Row>
  );
}
