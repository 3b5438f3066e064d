// Our messages against those of @bufbuild/protobuf, on the same schema and the same bytes.
import { type DescMessage, fromBinary, toBinary } from '@bufbuild/protobuf';
import * as m from '@/protocol/common';
import { readSchema } from '../tools/generate_messages';
import { descriptorsOf } from '../tools/proto_descriptors';

const count = <T>(length: number, make: (index: number) => T): T[] => Array.from({ length }, (_, i) => make(i));

/**
 * Builds a home answer with map nodes grouped into milestones of 100. Pass a multiple of 100: each
 * milestone gets 100 status entries, so 950 nodes would still yield entries for 1,000.
 */
function homeAnswer(nodes: number): m.RespOfHome {
  // Derives all ids from the node's index, so the same index gives equal ids in the map, the
  // status entries and the user position. Node 412 gets unit 3000 + 51 = 3051 and milestone 20 + 4
  // = 24. The lesson ids exceed what a number holds exactly, hence the bigint arithmetic.
  const nodeId = (i: number) =>
    m.LessonMapNodeId.from({
      nodeType: m.HomeMapNodeType.HOME_MAP_NODE_TYPE_LESSON,
      lessonId: 7_100_200_300_400_500_600n + BigInt(i),
      unitId: BigInt(3000 + (i >> 3)),
      milestoneId: BigInt(20 + Math.floor(i / 100)),
    });
  const milestoneMap = m.HomeMilestoneMap.from({
    mapNodes: count(nodes, (i) => m.HomeMapNode.from({ nodeId: nodeId(i), title: `第${i + 1}课 Ordering coffee` })),
    userPosition: nodeId(412),
    homeMapHash: '5f2b1c9a',
  });
  for (let milestone = 0; milestone < nodes / 100; milestone++) {
    const nodeInfos = count(100, (i) =>
      m.HomeMapNodeInfo.from({
        nodeId: nodeId(milestone * 100 + i),
        nodeStatus: m.HomeMapNodeStatus.HOME_MAP_NODE_STATUS_LOCKED,
        lesson: m.LessonMapNode.from({ lessonId: `${7_100_200_300_400_500_600n + BigInt(i)}`, reviewLessonCount: 2 }),
      }),
    );
    const milestoneId = BigInt(20 + milestone);
    // The key repeats the id in the value and matches the one from `nodeId`: milestone 4 is stored
    // under 24 and holds nodes 400 to 499.
    milestoneMap.milestoneNodeInfos.set(milestoneId, m.HomeMilestoneNodeInfo.from({ milestoneId, nodeInfos }));
  }
  return m.RespOfHome.from({ errNo: 0, milestoneMap, userStudyLessonCount: 412 });
}

/**
 * Spreads the activities over six modules, so pass a multiple of 6; a remainder is dropped. With
 * 60, each module gets ten, numbered 0 to 59 without gaps. More than ten per module would repeat
 * numbers, and so ids, in the next module.
 */
function lessonAnswer(activities: number): m.RespOfGetLessonDetail {
  const modules = count(6, (i) =>
    m.UserLessonModule.from({
      title: '词汇',
      moduleId: BigInt(i),
      activities: count(activities / 6, (j) => activity(i * 10 + j)),
    }),
  );
  const lesson = m.UserLessonDetail.from({
    title: 'At the airport',
    modules,
    studyProgressId: 7_200_300_400_500_600_700n,
  });
  return m.RespOfGetLessonDetail.from({ errNo: 0, lesson });
}

/**
 * The remainder of `i` by 4 picks one of four kinds, so 60 consecutive numbers give 15 of each;
 * activity 13 becomes notes. The video goes into all four kinds, the subtitles only into scene
 * videos and dialogues.
 */
function activity(i: number): m.Activity {
  const base = { id: `act-${i}`, predictCostMs: 45_000 };
  const video = m.VideoStruct.from({
    vid: `v0200fg10000${i}`,
    duration: 62n,
    coverImage: m.ImageStruct.from({ url: `https://img.example.com/cover/${i}`, width: 750, height: 420 }),
  });
  const subtitles = count(12, (j) =>
    m.VideoSubtitle.from({
      start: j * 3000,
      end: j * 3000 + 2800,
      english: 'Could I have a window seat, please?',
      chinese: '请给我一个靠窗的座位，好吗？',
    }),
  );
  switch (i % 4) {
    case 0: {
      const scene = m.SceneVideoActivity.from({ video, subtitles });
      return m.Activity.from({ ...base, type: m.ActivityType.ACTIVITY_TYPE_SCENE_VIDEO, sceneVideoActivity: scene });
    }
    case 1: {
      const text = '[{"insert":"window seat","attributes":{"bold":true}},{"insert":" 靠窗的座位"}]';
      // Makes a new bubble per call, nine for each notes activity. They share one video object in
      // memory, but the encoding has no references, so its bytes are written nine times and
      // decoded into separate messages.
      const bubble = () =>
        m.BubbleMsg.from({ type: m.BubbleType.BUBBLE_TYPE_NORMAL, text, textAudio: video, showTimeMs: 900 });
      const notes = m.PresentNotesActivity.from({
        noteEntries: count(3, () => m.BubbleGroup.from({ msgs: count(3, bubble) })),
      });
      return m.Activity.from({
        ...base,
        type: m.ActivityType.ACTIVITY_TYPE_PRESENT_NOTES,
        presentNotesActivity: notes,
      });
    }
    case 2: {
      const options = count(4, (j) =>
        m.ExerciseOptionV2.from({ id: BigInt(j), text: `a window ${j}`, selectedPercent: 25 }),
      );
      const exercise = m.ExerciseV2.from({
        exerciseId: 7_300_400_500_600_700_800n + BigInt(i),
        exerciseType: m.ExerciseTypeV2.EXERCISE_TYPE_SINGLE_CHOICE,
        singleTextChoice: m.SingleTextChoiceExercise.from({ options, answerIndex: 2, audioSetm: video }),
        knowledgePoints: ['window seat', 'aisle seat'],
      });
      const exerciseActivity = m.ExerciseActivity.from({ exercise, intros: ['听一听，选一选'], maxAnswerTimes: 2 });
      return m.Activity.from({ ...base, type: m.ActivityType.ACTIVITY_TYPE_EXERCISE, exerciseActivity });
    }
    default: {
      const oralDialogueActivity = m.OralDialogueActivity.from({
        dialogueVideo: video,
        subtitles,
        englishAnswer: 'I would like a window seat.',
        chineseAnswer: '我想要一个靠窗的座位。',
        maxAnswerTimes: 3,
      });
      return m.Activity.from({ ...base, type: m.ActivityType.ACTIVITY_TYPE_ORAL_DIALOGUE, oralDialogueActivity });
    }
  }
}

/**
 * Returns a function that reads every field of a message recursively, generated per type to resemble screen code. An
 * unset message is `undefined` in one library and the empty instance in the other.
 */
function readerOf(desc: DescMessage, unset: (type: string) => string, entries: (map: string) => string) {
  // Maps a type's name to the source of its reader. The name is also part of the generated
  // function's name, so it must be unique among the types reachable from `desc`.
  const functions = new Map<string, string>();
  const add = (type: DescMessage) => {
    if (functions.has(type.name)) return;
    // The placeholder marks the type as visited before its fields are followed. Without it, a type
    // that contains itself would recurse forever.
    functions.set(type.name, '');
    const lines = type.fields.map((field) => {
      const value = `m.${field.localName}`;
      if (field.message) add(field.message);
      // Leaves add 1 for the number 0 and 2 for everything else, so a list of three non-zero
      // numbers adds 6. The comparison is strict, so a bigint 0n also adds 2. The sum makes use of
      // each value read and lets `run` compare the two libraries.
      const read = field.message ? `read${field.message.name}(v)` : 'v === 0 ? 1 : 2';
      if (field.fieldKind === 'list') return `for (const v of ${value}) n += ${read};`;
      if (field.fieldKind === 'map') return `for (const v of ${entries(value)}) n += ${read};`;
      if (field.fieldKind !== 'message') return `{ const v = ${value}; n += ${read}; }`;
      // An unset message must be skipped: reading a field of `undefined` would throw, and an empty
      // instance would add to only one library's sum.
      return `{ const v = ${value}; if (v !== ${unset(field.message.name)}) n += ${read}; }`;
    });
    functions.set(type.name, `function read${type.name}(m) { let n = 0; ${lines.join(' ')} return n; }`);
  };
  add(desc);
  const names = [...functions.keys()];
  // Looked up once, outside the readers, so that checking for an unset message costs only a
  // comparison with a constant.
  const empties = names.map((name) => `const empty${name} = types.${name}.empty;`);
  // The readers are function declarations and therefore hoisted, so they can call each other
  // whatever their order here.
  const source = [...empties, ...functions.values(), `return read${desc.name};`].join('\n');
  // Generated code can't see this module's imports, so the message classes are passed in as
  // `types`. The outer function runs once and returns the reader of `desc`.
  return new Function('types', source)(m) as (message: unknown) => number;
}

/** Shorter samples measure the clock and the caches rather than the work. */
const MIN_SAMPLE_MS = 1;

/** Returns the median milliseconds of both functions. They alternate in order, so machine load affects both equally. */
function measure(pair: [() => unknown, () => unknown]): [number, number] {
  // Returns the mean milliseconds per call over `count` calls.
  const sample = (work: () => unknown, count: number) => {
    const before = performance.now();
    for (let n = 0; n < count; n++) work();
    return (performance.now() - before) / count;
  };
  // The 200 trial calls also warm the function up. Work that takes 0.004 ms is then repeated 250
  // times per sample, and work that takes 3 ms runs once.
  const counts = pair.map((work) => Math.ceil(MIN_SAMPLE_MS / sample(work, 200)));
  const times: [number[], number[]] = [[], []];
  const start = performance.now();
  // Runs at least 40 rounds and at least 1.2 seconds, so slow work still gets enough samples and
  // fast work gets many more.
  for (let round = 0; round < 40 || performance.now() - start < 1200; round++) {
    for (const i of round % 2 ? [0, 1] : [1, 0]) times[i]!.push(sample(pair[i]!, counts[i]!));
  }
  // Sorts in place with a numeric comparison, as the default one compares strings. Of 40 samples
  // it takes the 21st; the list is never empty, because each round adds one to both.
  const median = (list: number[]) => list.sort((a, b) => a - b)[list.length >> 1]!;
  return [median(times[0]), median(times[1])];
}

export async function run(): Promise<void> {
  const descriptorOf = descriptorsOf(readSchema());
  const samples = { 'home answer, 1,000 map nodes': homeAnswer(1000), 'lesson, 60 activities': lessonAnswer(60) };
  for (const [name, sample] of Object.entries(samples)) {
    // The sample's class provides both `decode` and the schema name, which finds the matching
    // descriptor for the other library.
    const type = sample.constructor as m.MessageType & typeof m.Message;
    const desc = descriptorOf(type.schema.name);
    const bytes = sample.encode();
    // Both libraries decode the same bytes, and each later encodes the message that its own
    // decoder made.
    const ours = type.decode(bytes);
    const theirs = fromBinary(desc, bytes);
    const readOurs = readerOf(
      desc,
      (part) => `empty${part}`,
      (map) => `${map}.values()`,
    );
    // Maps are plain objects here but offer `values()` in ours, so each library gets its own
    // generated reader, which also sees only that library's objects.
    const readTheirs = readerOf(
      desc,
      () => 'undefined',
      (map) => `Object.values(${map})`,
    );
    // Guards against a fast result that comes from skipped fields. Equal sums don't prove equal
    // contents, since only zero and non-zero leaves are told apart.
    if (readOurs(ours) !== readTheirs(theirs)) throw new Error('the two libraries read different contents');
    const works = {
      decoding: { ours: () => type.decode(bytes), theirs: () => fromBinary(desc, bytes), limit: 1 },
      encoding: { ours: () => ours.encode(), theirs: () => toBinary(desc, theirs), limit: 1 },
      // Both load plain properties, so this only shows that ours are as plain.
      'reading all fields': { ours: () => readOurs(ours), theirs: () => readTheirs(theirs), limit: 1.1 },
    };
    // The limit is the highest accepted ratio of our time to theirs. It is only printed; exceeding
    // it doesn't fail the run.
    for (const [work, { limit, ...pair }] of Object.entries(works)) {
      const [mine, other] = measure([pair.ours, pair.theirs]);
      const times = `${mine.toFixed(3)} ms, ${(mine / other).toFixed(2)} times @bufbuild/protobuf's own (at most ${limit})`;
      console.log(`${name} (${Math.round(bytes.length / 1024)} kB), ${work}: ${times}`);
    }
  }
}
