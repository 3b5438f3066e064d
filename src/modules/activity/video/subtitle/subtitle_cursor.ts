import { debugPrint } from '@/platform';
import type { Activity, VideoSubtitle } from '@/protocol/common';
import { identifyVideoActivity, keySubtitleIsEmpty } from '../common_video_util';

/** Follows the position through a video's subtitles. */
export class SubtitleCursor {
  current?: VideoSubtitle;
  private _countedLines = 0;
  private _countedEnglish?: string;

  /**
   * Makes the line at `position` current; of overlapping lines the last wins, but a current line stays until it ends.
   * Returns the question of the line that was left, if it has one that can be posed.
   */
  moveTo(position: number, subtitles: readonly VideoSubtitle[]): Activity | undefined {
    const holds = ({ start, end }: VideoSubtitle) => start <= position && position <= end && end > 0;
    if (this.current && holds(this.current)) return undefined;
    const question = this.leave();
    this.current = subtitles.findLast(holds);
    if (this.current) debugPrint(`find subtitle start: ${this.current.start} end: ${this.current.end}`);
    return question;
  }

  /** Leaves the current line. Returns its question, if it has one that can be posed. */
  leave(): Activity | undefined {
    const question = this.current?.extend.exerciseActivities[0];
    this.current = undefined;
    return question && identifyVideoActivity(question) ? question : undefined;
  }

  /**
   * Counts the current line if it is a new spoken one. Returns its first word when it is the video's second and has
   * several words: that is where the lookup hint points.
   */
  countLine(): string | undefined {
    const line = this.current;
    if (this._countedLines >= 2 || !line?.english || !keySubtitleIsEmpty(line)) return undefined;
    if (line.english === this._countedEnglish) return undefined;
    this._countedEnglish = line.english;
    const space = line.english.indexOf(' ');
    return ++this._countedLines === 2 && space > 0 ? line.english.slice(0, space) : undefined;
  }
}
