/**
 * The clips that the sample data names by id. Each function here registers a clip and returns the message that refers
 * to it, so what the host plays and what the app shows come from the same lines.
 */
import { AudioStruct, ImageStruct, VideoStruct } from '@/protocol/common';
import type { Clip, ClipLine } from '../contract';
import { pictureUrl } from './addresses';
import { type Person, type Scene, sceneUrl, speakerOf, TEACHER } from './cast';
import { hashOf } from './hash';

const WIDE = { width: 1280, height: 720 };
/** A lesson video fills the phone's screen. */
const UPRIGHT = { width: 720, height: 1280 };
const WORD_MS = 400;
const BREATH_MS = 600;
/** The oral dialogue polls the position every 500 ms and would miss a shorter line. */
const SHORTEST_LINE_MS = 1400;
const GAP_MS = 600;
/** A question is posed when playback leaves its line, so the last line must end well before the video does. */
const TAIL_MS = 1200;

const clips = new Map<string, Clip>();

/** An id that ends like "greeting-3s" needs no registration: it is a tone of that length. */
export function findClip(id: string): Clip | undefined {
  const seconds = /-(\d+)s$/.exec(id)?.[1];
  return clips.get(id) ?? (seconds ? { duration: Number(seconds) * 1000 } : undefined);
}

/** Equal clips get equal ids, also after a restart of the server. */
function register(clip: Clip): { vid: string; duration: bigint } {
  const words = (clip.lines?.[0]?.text ?? '').toLowerCase().match(/[a-z]+/g) ?? [];
  const vid = [...words.slice(0, 4), hashOf(JSON.stringify(clip)).toString(16)].join('-');
  clips.set(vid, clip);
  return { vid, duration: BigInt(Math.round(clip.duration / 1000)) };
}

const speakingTime = (text: string) => text.split(' ').length * WORD_MS + BREATH_MS;

function registerSpeech(text: string, person: Person) {
  const duration = speakingTime(text);
  return register({ duration, speakers: [speakerOf(person)], lines: [{ start: 0, end: duration, text, speaker: 0 }] });
}

/** A text read aloud, for the fields that hold their audio as a `VideoStruct`. */
export const spokenVideo = (text: string, person: Person = TEACHER) => VideoStruct.from(registerSpeech(text, person));

/** A text read aloud, for the words book and the word tips. */
export const spokenAudio = (text: string, person: Person = TEACHER) => AudioStruct.from(registerSpeech(text, person));

export interface SpokenLine {
  by: Person;
  text: string;
  board?: string;
}

/** A video of people talking. `lines` are the given ones with their times. */
export function filmScene(
  scene: Scene,
  spoken: SpokenLine[],
  size = UPRIGHT,
): { video: VideoStruct; lines: ClipLine[] } {
  let end = 0;
  const lines = spoken.map(({ by, text, board }) => {
    const start = end + GAP_MS;
    end = start + Math.max(SHORTEST_LINE_MS, speakingTime(text));
    return { start, end, text, board, speaker: scene.people.includes(by) ? scene.people.indexOf(by) : undefined };
  });
  const clip = register({
    ...size,
    duration: end + TAIL_MS,
    backdrop: pictureUrl(scene.place),
    speakers: scene.people.map(speakerOf),
    lines,
  });
  const firstSpeaker = lines.find(({ speaker }) => speaker !== undefined)?.speaker ?? 0;
  const url = sceneUrl(scene, size === UPRIGHT ? firstSpeaker : undefined, lines[0]?.board);
  const coverImage = ImageStruct.from({ url, ...size });
  return { video: VideoStruct.from({ ...clip, coverImage }), lines };
}

export const CLASSROOM: Scene = { place: 'classroom', people: [TEACHER] };

/** The teacher at her board: a wide video, with a cover picture. */
export function teacherVideo(lines: { text: string; board?: string }[]): VideoStruct {
  const spoken = lines.map((line): SpokenLine => ({ ...line, by: TEACHER }));
  return filmScene(CLASSROOM, spoken, WIDE).video;
}
