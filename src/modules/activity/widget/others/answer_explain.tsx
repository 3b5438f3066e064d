import type { ReactElement, ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { LanguageText } from '@/infra/widget/text/language_text';
import { medium, regular } from '@/infra/widget/text/text_styles';
import { ImageStruct } from '@/protocol/common';
import { Box, Column, Text } from '@/toolkit';
import { MessageImage } from '../message/message_pictures';

export type RightAnswer = string | ImageStruct | ReactElement;

export interface AnswerExplainProps {
  /** Whether the learner was right; if so, `answer` is left out. */
  result?: boolean;
  knowledgePoints: readonly string[];
  answer: RightAnswer;
  explain: string;
}

const titleStyle = medium(16);
const bodyStyle = regular(16, Palette.textSecondary);

/** The explanation that is posted into the chat once an answer is final. */
export function AnswerExplainWidget({ result, knowledgePoints, answer, explain }: AnswerExplainProps) {
  return (
    <Column mainSize="min" cross="stretch" gap={24}>
      {knowledgePoints.length > 0 && section('本题考点', knowledgePoints.join(', '))}
      {!result && section('正确答案', answer)}
      {section('详细解析', explain || '暂无解析')}
    </Column>
  );
}

function section(title: string, content: RightAnswer): ReactNode {
  return (
    <Column mainSize="min" cross="start" gap={4}>
      <Text style={titleStyle}>{title}</Text>
      {body(content)}
    </Column>
  );
}

function body(content: RightAnswer): ReactNode {
  if (typeof content === 'string') return <LanguageText text={content} style={bodyStyle} />;
  if (!(content instanceof ImageStruct)) return content;
  return (
    <Box radius={16} clip>
      <MessageImage url={content.url} width={164} height={164} />
    </Box>
  );
}
