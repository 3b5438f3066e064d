/** Builders for the activities that are no exercises: videos, notes and the oral dialogue. */
import {
  Activity,
  ActivityType,
  KeyPointSubtitle,
  KeyPointType,
  OralDialogueActivity,
  OralTeachSegment,
  PresentNotesActivity,
  PresentVideoActivity,
  RecapActivity,
  SceneVideoActivity,
  SubtitleExtend,
  VideoSubtitle,
} from '@/protocol/common';
import { type Person, type Scene, TEACHER } from '../../cast';
import { CLASSROOM, filmScene, spokenVideo } from '../../clips';
import { hashOf } from '../../hash';
import { groupsOf, type Turn } from './bubbles';
import { ORAL_TRIES } from './exercises';
import { type Bilingual, oralFields, plain, rich, spoken } from './markup';

const keyPointTypes = {
  normal: KeyPointType.KEY_POINT_TYPE_NORMAL,
  word: KeyPointType.KEY_POINT_TYPE_VOCABULARY,
  grammar: KeyPointType.KEY_POINT_TYPE_GRAMMAR,
  sentence: KeyPointType.KEY_POINT_TYPE_SENTENCE,
};

interface LineExtras {
  /** Shows the line on a key-point card of this kind. */
  key?: keyof typeof keyPointTypes;
  /** Posed when the line ends. */
  question?: Activity;
  /** What the teacher writes on the board. */
  board?: string;
}

export type Line = readonly [by: Person, english: string, chinese: string, extras?: LineExtras];
type TeacherLine = readonly [english: string, chinese: string, extras?: LineExtras];

/**
 * Both times are estimates that feed the predicted cost of an activity; nothing here waits for
 * them.
 */
const BUBBLE_MS = 6000;
const ANSWER_MS = 20_000;

/** A video and its subtitles, from the same lines. */
function film(scene: Scene, script: Line[]) {
  const { video, lines } = filmScene(
    scene,
    script.map(([by, english, , extras]) => ({ by, text: spoken(english), board: extras?.board })),
  );
  // Relies on filmScene returning one timing for each script line, in the same order, since the
  // two lists are joined by index.
  const subtitles = script.map((line, at) => {
    const { start, end } = lines[at];
    return VideoSubtitle.from({ start, end, english: plain(line[1]), chinese: plain(line[2]), extend: extendOf(line) });
  });
  // Each question adds answering time to the film's length: a duration of 12 with two questions
  // costs 12,000 + 40,000 = 52,000 ms.
  const questions = script.filter((line) => line[3]?.question).length;
  return { video, subtitles, costMs: Number(video.duration) * 1000 + questions * ANSWER_MS };
}

/**
 * The default covers lines without extras. A line with only a board text gets no extension, as the
 * board has already gone into the film.
 */
function extendOf([, english, chinese, { key, question } = {}]: Line): SubtitleExtend | undefined {
  if (!key && !question) return undefined;
  // The card takes the rich form, which keeps the emphasis that the plain subtitle drops.
  return SubtitleExtend.from({
    exerciseActivities: question ? [question] : [],
    keyPoint:
      key &&
      KeyPointSubtitle.from({ pointType: keyPointTypes[key], englishText: rich(english), chineseText: rich(chinese) }),
  });
}

/** The id follows from the content. */
function activity(type: ActivityType, predictCostMs: number, content: Partial<Activity>): Activity {
  // The content is laid over a message that so far has only its type and cost.
  const made = Object.assign(Activity.from({ type, predictCostMs }), content);
  // Must come last: the hash covers the encoded message while its id is still unset. Equal content
  // thus gives equal ids, and a changed line or cost gives a new one. withFollowUp files its
  // exercises under this id.
  made.id = String(hashOf(String(made.encode())));
  return made;
}

/**
 * Counts bubbles, not turns: turns of 3 and 2 bubbles take 5 × 6000 = 30,000 ms.
 */
const readingTime = (turns: Turn[]) => turns.flat().length * BUBBLE_MS;

export function sceneVideo(scene: Scene, lines: Line[]): Activity {
  const { video, subtitles, costMs } = film(scene, lines);
  const sceneVideoActivity = SceneVideoActivity.from({ video, subtitles });
  return activity(ActivityType.ACTIVITY_TYPE_SCENE_VIDEO, costMs, { sceneVideoActivity });
}

/** The teacher at her board, and her messages afterwards. */
export function teachingVideo(lines: TeacherLine[], ...turns: Turn[]): Activity {
  // Puts the teacher in front as the speaker, so that her lines fit film; any extras move along
  // with the spread.
  const script = lines.map((line): Line => [TEACHER, ...line]);
  const { video, subtitles, costMs } = film(CLASSROOM, script);
  const teachSegment = OralTeachSegment.from({ video, subtitles, bubbleGroups: groupsOf(turns) });
  const presentVideoActivity = PresentVideoActivity.from({ teachSegment });
  // The bubbles are read after the video, so their time is added to that of the film.
  return activity(ActivityType.ACTIVITY_TYPE_PRESENT_VIDEO, costMs + readingTime(turns), { presentVideoActivity });
}

export function notes(...turns: Turn[]): Activity {
  const presentNotesActivity = PresentNotesActivity.from({ noteEntries: groupsOf(turns) });
  return activity(ActivityType.ACTIVITY_TYPE_PRESENT_NOTES, readingTime(turns), { presentNotesActivity });
}

/** The app has no page for a recap and skips it. */
export function recap(...turns: Turn[]): Activity {
  const recapActivity = RecapActivity.from({ recapEntries: groupsOf(turns) });
  // Costs nothing, because a skipped activity must not lengthen the predicted time.
  return activity(ActivityType.ACTIVITY_TYPE_RECAP, 0, { recapActivity });
}

/** The learner hears `lines`, then says the next one with its blanks filled; `conclusion` is how the scene goes on. */
export function oralDialogue(scene: Scene, data: { lines: Line[]; say: Bilingual; conclusion?: Line[] }): Activity {
  const [english, chineseAnswer] = data.say;
  const dialogue = film(scene, data.lines);
  // Filmed separately from the dialogue, so its subtitles have their own timings. Without a
  // conclusion this is undefined, and so are the two fields taken from it below.
  const conclusion = data.conclusion && film(scene, data.conclusion);
  const oralDialogueActivity = OralDialogueActivity.from({
    ...oralFields(english),
    dialogueVideo: dialogue.video,
    subtitles: dialogue.subtitles,
    stem: plain(english.replace(/\[.+?\]/g, '____')),
    englishAnswer: plain(english),
    chineseAnswer,
    answerAudio: spokenVideo(spoken(english)),
    maxAnswerTimes: ORAL_TRIES,
    conclusionVideo: conclusion?.video,
    conclusion: conclusion?.subtitles,
  });
  // Allows for one spoken answer, however many of the permitted tries the learner uses.
  const costMs = dialogue.costMs + ANSWER_MS + (conclusion?.costMs ?? 0);
  return activity(ActivityType.ACTIVITY_TYPE_ORAL_DIALOGUE, costMs, { oralDialogueActivity });
}
