import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { regular, styleIn } from '@/infra/widget/text/text_styles';
import type { AdvanceFinishInfo } from '@/protocol/common';
import { type Color, Column, Row, Text } from '@/toolkit';

interface GainsProps {
  info: AdvanceFinishInfo;
  isCentered?: boolean;
  /** Default white. */
  color?: Color;
}

/** What the learner gained in words, grammar and speaking. */
export function Gains({ info, isCentered, color = Palette.white }: GainsProps) {
  const counts = { 词汇量: info.vocCount, 语法句型: info.grammarCount, 实用口语: info.pronCount };
  return (
    <Row main={isCentered ? 'spaceEvenly' : 'spaceBetween'}>
      {Object.entries(counts).map(([label, count]) => (
        <Column key={label} mainSize="min" cross={isCentered ? 'center' : 'start'}>
          <Text style={regular(12, color)}>{label}</Text>
          <Text style={styleIn(TextFont.AvenirNextBold, 24, color)}>{`+${count}`}</Text>
        </Column>
      ))}
    </Row>
  );
}
