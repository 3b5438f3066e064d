import { Palette } from '@/constants/palette';
import { FlareView } from '@/infra/widget/animation/flare_view';
import { LanguageText } from '@/infra/widget/text/language_text';
import { latin, semibold } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Box, Row, State, Text, view } from '@/toolkit';
import { SECTION_HEADER_HEIGHT } from '../row_metrics';
import type { WordsPlayback } from '../words_playback';
import { BookIcon } from './look';

const countStyle = semibold(14);
const controlStyle = semibold(12);
const sectionStyle = latin(14, Palette.textHint);

/** Shows the play control only if it is given `playback`. */
export function ListHeader({ count, playback }: { count: number; playback?: WordsPlayback }) {
  return (
    <Box height={52} padding={{ horizontal: 16 }} color={Palette.white}>
      <Row main="spaceBetween">
        <LanguageText text={`共${count}个词汇`} style={countStyle} />
        {playback && <PlayControl playback={playback} />}
      </Row>
    </Box>
  );
}

function controlOf(playback: WordsPlayback) {
  if (playback.inSeriesPlaying) return { label: '暂停播放', onTap: () => playback.pause() };
  if (playback.showMiniBar) return { label: '继续播放', onTap: () => playback.resume() };
  return { label: '播放全部', onTap: () => playback.playAll() };
}

function PlayControl({ playback }: { playback: WordsPlayback }) {
  const { label, onTap } = controlOf(playback);
  return (
    <VTGestureDetector onTap={onTap}>
      <Box height={28} padding={{ horizontal: 12 }} radius={14} color={Palette.background}>
        <Row mainSize="min" gap={4}>
          {playback.inSeriesPlaying ? (
            <FlareView path="assets/flare/words_book_playing.flr" name="player-4lines" width={16} height={16} />
          ) : (
            <BookIcon name="unplayed" size={16} />
          )}
          <Text style={controlStyle}>{label}</Text>
        </Row>
      </Box>
    </VTGestureDetector>
  );
}

export function SectionHeader({ title }: { title: string }) {
  return (
    <Box height={SECTION_HEADER_HEIGHT} padding={{ left: 16 }} color={Palette.backgroundLight} alignment="centerLeft">
      <Text style={sectionStyle}>{title}</Text>
    </Box>
  );
}

/** The sticky section header. It is updated through its key, so that scrolling doesn't rebuild the list. */
export class WordsBookListGroupHeaderState extends State {
  private _title?: string;

  /** Without a title the header is hidden. */
  update(title: string | undefined): void {
    if (title !== this._title) this.setState(() => (this._title = title));
  }

  build() {
    return this._title !== undefined && <SectionHeader title={this._title} />;
  }
}

export const WordsBookListGroupHeader = view(WordsBookListGroupHeaderState);
