/** Made-up subtitles for tests and measurements. */
import { type Activity, KeyPointSubtitle, SubtitleExtend, VideoSubtitle } from '@/protocol/common';

export function lineOf(
  start: number,
  end: number,
  english: string,
  { questions = [], keyPoint }: { questions?: Activity[]; keyPoint?: string } = {},
): VideoSubtitle {
  const richText = (insert: string) => JSON.stringify([{ insert }]);
  const extend = SubtitleExtend.from({
    exerciseActivities: questions,
    keyPoint: keyPoint
      ? KeyPointSubtitle.from({ englishText: richText(keyPoint), chineseText: richText('要点') })
      : undefined,
  });
  return VideoSubtitle.from({ start, end, english, chinese: '译文', extend });
}
