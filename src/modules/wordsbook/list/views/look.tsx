/** Icons and styles that the words book's views share. */
import { Palette } from '@/constants/palette';
import { latinBold } from '@/infra/widget/text/text_styles';
import { Box, Picture, type Shadow, withOpacity } from '@/toolkit';

export const spellStyle = latinBold(18);

export const barShadow: Shadow = { color: withOpacity(Palette.text, 0.1), y: 4, blur: 16 };

export const MARK_COLUMN_WIDTH = 56;

export function BookIcon({ name, size = 24 }: { name: string; size?: number }) {
  return <Picture src={`assets/images/words_book/words_book_${name}.png`} width={size} height={size} />;
}

export function SelectionMark({ selected }: { selected: boolean }) {
  return (
    <Box width={MARK_COLUMN_WIDTH} alignment="center">
      <BookIcon name={selected ? 'selected' : 'unselected'} />
    </Box>
  );
}
