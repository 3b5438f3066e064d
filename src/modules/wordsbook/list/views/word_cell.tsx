import { Palette } from '@/constants/palette';
import { HornPlay } from '@/infra/audio/horn_play_widget';
import { LanguageText } from '@/infra/widget/text/language_text';
import { regular } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Box, Column, Flexible, Hairline, IgnorePointer, Positioned, Row, SizedBox, Stack, Text } from '@/toolkit';
import { explainLines, explainStyle, textBlockWidth } from '../row_metrics';
import type { WordsBookListModel } from '../words_book_list_model';
import { BookIcon, MARK_COLUMN_WIDTH, SelectionMark, spellStyle } from './look';

const playingSpellStyle = spellStyle.copyWith({ color: Palette.green });
const playingExplainStyle = explainStyle.copyWith({ color: Palette.green });
const deleteStyle = regular(16, Palette.white);

export interface WordCellProps {
  row: WordsBookListModel;
  isEditMode: boolean;
  isIndexSorted: boolean;
  /** Whether the series is at this word. */
  isCurrent: boolean;
  onSelect(): void;
  onPlay(): void;
}

/** A word with its speaker and explanation. It fills the height that the list gives it. */
export function WordCell({ row, isEditMode, isIndexSorted, isCurrent, onSelect, onPlay }: WordCellProps) {
  const { spell, explain, audio } = row.data;
  const left = isEditMode ? MARK_COLUMN_WIDTH : 16;
  const width = textBlockWidth(isIndexSorted) + 16 - left;
  // The row keeps its height, so an explanation that wraps into more lines beside the mark is cut.
  const cut = isEditMode && ({ maxLines: explainLines(row.height), overflow: 'ellipsis' } as const);
  return (
    <VTGestureDetector behavior="opaque" onTap={onSelect}>
      <Stack fit="expand">
        <Positioned left={left} top={0} bottom={0} width={width}>
          <Column main="center" cross="stretch" gap={4}>
            <Row main={isIndexSorted ? 'start' : 'spaceBetween'} gap={8}>
              <Flexible>
                <Text style={isCurrent ? playingSpellStyle : spellStyle} maxLines={1} overflow="ellipsis">
                  {spell}
                </Text>
              </Flexible>
              <VTGestureDetector behavior="opaque" semanticsLabel={`播放 ${spell}`} onTap={onPlay}>
                <SizedBox width={24} height={24}>
                  <IgnorePointer>
                    <HornPlay
                      globalKey={row.voiceKey}
                      vid={audio.vid}
                      blackStyle={!isCurrent}
                      supportTab={false}
                      supportTabPause={false}
                      playsInBackground
                    />
                  </IgnorePointer>
                </SizedBox>
              </VTGestureDetector>
            </Row>
            <LanguageText text={explain} style={isCurrent ? playingExplainStyle : explainStyle} {...cut} />
          </Column>
        </Positioned>
        {isEditMode && (
          <Positioned left={0} top={0} bottom={0}>
            <SelectionMark selected={row.selected} />
          </Positioned>
        )}
        {isCurrent && (
          <Positioned left={0} top={0} bottom={0} width={4}>
            <Box color={Palette.green} />
          </Positioned>
        )}
        {!row.isSectionLast && (
          <Positioned left={left} right={16} bottom={0}>
            <Hairline color={Palette.background} />
          </Positioned>
        )}
      </Stack>
    </VTGestureDetector>
  );
}

export function DeleteAction({ onTap }: { onTap(): void }) {
  return (
    <VTGestureDetector onTap={onTap}>
      <Box color={Palette.redStrong} alignment="center">
        <Column mainSize="min" gap={4}>
          <BookIcon name="delete" />
          <Text style={deleteStyle}>删除</Text>
        </Column>
      </Box>
    </VTGestureDetector>
  );
}
