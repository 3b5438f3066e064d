/** The card at the end of the released course, with a table of the lessons to come. */
import { Palette } from '@/constants/palette';
import { latin, medium } from '@/infra/widget/text/text_styles';
import type { VTTextStyle } from '@/infra/widget/vt_text_style';
import type { AllLessonEndCard, NewLessonReleaseEntry } from '@/protocol/common';
import { Box, Column, Flexible, Padding, Row, Text, withOpacity } from '@/toolkit';
import { LearnInfoComponentsCongratulation } from './components/headers';

const headingStyle = medium(14);
const chineseStyle = medium(14, Palette.textSecondary);
const latinStyle = latin(14, Palette.textSecondary);

export function LearnInfoRunOutView({ data: { title, entries } }: { data: AllLessonEndCard }) {
  return (
    <Column mainSize="min" cross="stretch">
      <LearnInfoComponentsCongratulation text={title} />
      <Padding padding={{ horizontal: 16, bottom: 20 }}>
        {entries.length > 0 && <UpcomingLessons entries={entries} />}
      </Padding>
    </Column>
  );
}

function UpcomingLessons({ entries }: { entries: readonly NewLessonReleaseEntry[] }) {
  const names = entries.map(({ level, milestone }) => (milestone ? `${level}·${milestone}` : level));
  const color = withOpacity(Palette.background, 0.5);
  return (
    <Box margin={{ top: 20 }} padding={{ horizontal: 16, vertical: 12 }} radius={8} color={color} clip>
      <Column mainSize="min" cross="stretch" gap={8}>
        <Text style={headingStyle} maxLines={1} overflow="ellipsis">
          后续课程即将上线
        </Text>
        <Row main="spaceBetween" gap={8}>
          <TableColumn style={chineseStyle} texts={names} />
          <TableColumn style={latinStyle} texts={entries.map(({ lessonInfo }) => lessonInfo)} />
          <TableColumn style={chineseStyle} texts={entries.map(({ releaseTime }) => releaseTime)} />
        </Row>
      </Column>
    </Box>
  );
}

/** As wide as its widest text, if there is room. */
function TableColumn({ style, texts }: { style: VTTextStyle; texts: string[] }) {
  return (
    <Flexible>
      <Column mainSize="min" cross="start" gap={8}>
        {texts.map((text, row) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the rows never change.
          <Box key={row} height={22}>
            <Text style={style} overflow="ellipsis">
              {text}
            </Text>
          </Box>
        ))}
      </Column>
    </Flexible>
  );
}
