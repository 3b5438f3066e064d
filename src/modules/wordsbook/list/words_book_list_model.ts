import type { AudioPlayState } from '@/infra/audio/audio_play';
import type { VoiceInfo } from '@/infra/plugin/voice_plugin';
import type { VocabularyProfile } from '@/protocol/common';
import { GlobalKey } from '@/toolkit';
import type { SlidableState } from './views/slidable';

const DAY_MS = 24 * 60 * 60 * 1000;
const PAUSE_AFTER_AUDIO_MS = 1000;
const UNKNOWN_DURATION_MS = 1200;

/** One row of the words book. */
export class WordsBookListModel {
  private static _created = 0;
  /** The row's React key. A reload creates new rows, which must not inherit the old ones' view state. */
  readonly key = WordsBookListModel._created++;
  readonly voiceKey = new GlobalKey<AudioPlayState>();
  readonly slidableKey = new GlobalKey<SlidableState>();
  readonly indexString: string;
  readonly dateString: string;
  selected = false;

  // Set by `WordSections` for the current order.
  sectionIndex = 0;
  /** Only the first row of a section has one. */
  sectionTitle?: string;
  isSectionLast = false;
  height = 0;

  constructor(
    readonly data: VocabularyProfile,
    now = new Date(),
  ) {
    this.indexString = data.spell.charAt(0).toUpperCase();
    this.dateString = dayText(new Date(Number(data.favorTime)), now);
  }

  /** Whether both rows show the same word of the same day. */
  equals(other: WordsBookListModel | undefined): boolean {
    return this.dateString === other?.dateString && this.data.equals(other.data);
  }

  /** How long one play of the word lasts. */
  get durationMs(): number {
    const seconds = Number(this.data.audio.duration);
    return seconds > 0 ? seconds * 1000 + PAUSE_AFTER_AUDIO_MS : UNKNOWN_DURATION_MS;
  }

  get lockScreenInfo(): VoiceInfo {
    const { spell, explain, audio } = this.data;
    return { title: spell, desc: explain.trim().replaceAll('\n', ''), duration: Number(audio.duration) };
  }
}

/** Leaves out the words that don't begin with a letter from A to Z. */
export function rowsOf(profiles: readonly VocabularyProfile[]): WordsBookListModel[] {
  const now = new Date();
  return profiles.map((data) => new WordsBookListModel(data, now)).filter((row) => /^[A-Z]$/.test(row.indexString));
}

function dayText(time: Date, now: Date): string {
  const [year, month, day] = [time.getFullYear(), time.getMonth(), time.getDate()];
  if (year === now.getFullYear() && month === now.getMonth() && day === now.getDate()) return '今天';
  const beforeMidnightMs = new Date(now).setHours(0, 0, 0, 0) - time.getTime();
  return beforeMidnightMs > 0 && beforeMidnightMs < DAY_MS ? '昨天' : `${year}.${month + 1}.${day}`;
}
