import { TextFont } from '@/constants/fonts';
import type { AdvanceFinishInfo } from '@/protocol/common';
import { Column, Row, Text } from '@/toolkit';
import { whiteStyle } from './preview_cards';

/** What the learner gained in words, grammar and speaking. */
export function Gains({ info, isCentered }: { info: AdvanceFinishInfo; isCentered?: boolean }) {
  const counts = { 词汇量: info.vocCount, 语法句型: info.grammarCount, 实用口语: info.pronCount };
  return (
    <Row main={isCentered ? 'spaceEvenly' : 'spaceBetween'}>
      {Object.entries(counts).map(([label, count]) => (
        <Column key={label} mainSize="min" cross={isCentered ? 'center' : 'start'}>
          <Text style={whiteStyle(12)}>{label}</Text>
          <Text style={whiteStyle(24, TextFont.AvenirNextBold)}>{`+${count}`}</Text>
        </Column>
      ))}
    </Row>
  );
}
