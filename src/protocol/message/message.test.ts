/*
 * Checks the message classes by comparing them with exact wire bytes, written as hex strings. The
 * encoding table runs both ways: a message must encode to the given bytes, and decoding those
 * bytes must give an equal message. The decoding tests feed in input that the encoder itself
 * wouldn't write, such as packed lists, unknown records and cut or oversized lengths, and expect
 * either a tolerant read or a DecodeError. The remaining tests cover messages in memory: defaults,
 * ownership of lists and maps, copying, equality and the two text formats. No state is shared
 * between tests except the frozen default instances.
 */
import { describe, expect, test } from 'vitest';
import {
  Activity,
  ActivityType,
  BankedClozeExercise,
  BubbleMsg,
  DecodeError,
  ExerciseAnswer,
  ExerciseOptionV2,
  ExerciseTypeV2,
  ExerciseV2,
  enumMembers,
  enumValue,
  HomeMilestoneMap,
  HomeMilestoneNodeInfo,
  IMLessonType,
  LessonID,
  LessonMapNodeId,
  type Message,
  OptionAnswer,
  ReqOfGetHomeMilestoneMap,
  ReqOfPopUpAck,
  ReqOfPullNotice,
  RespOfGetABSettings,
  RespOfGetLessonDetail,
  SceneVideoActivity,
  SingleTextChoiceExercise,
  SubtitleExtend,
  schemaOf,
  TextChunk,
  VideoStruct,
  VideoSubtitle,
  WSChannel,
} from '../common';

const hex = (bytes: Uint8Array) => Buffer.from(bytes).toString('hex');
/**
 * Spaces only group the digits for the reader. They must go first, because Buffer's hex parser
 * stops at the first character that isn't a hex digit.
 */
const bytes = (text: string) => new Uint8Array(Buffer.from(text.replaceAll(' ', ''), 'hex'));

describe('on the wire', () => {
  const nodeInfo = HomeMilestoneNodeInfo.from({ milestoneId: 5n });
  // A key is the tag shifted left by three, plus the wire type: 0x18 is tag 3 with a varint, 0x0a
  // tag 1 with a length. An int32 of -1 is written in five bytes, not sign-extended to ten. The
  // duration 9007199254740993 is 2^53 + 1, which a number can't hold exactly, so a detour through
  // number would show up here.
  test.each<[string, Message, string]>([
    ['nothing set', new LessonID(), ''],
    ['set to empty texts', ReqOfPopUpAck.from({ popKey: '', imKey: '', topNoticeKey: 'k9' }), '0a00 1200 1a026b39'],
    ['set to false', TextChunk.from({ text: 'a', isBlank: false }), '0a0161 1000'],
    ['a list of numbers, one negative', OptionAnswer.from({ userOptAnswer: [2, -1, 0] }), '1802 18ffffffff0f 1800'],
    ['an id of 64 bits', VideoStruct.from({ duration: 9007199254740993n }), '1081808080808080 10'],
    ['a negative 64-bit number', VideoStruct.from({ duration: -1n }), '10ffffffffffffffffff01'],
    ['an empty message', Activity.from({ sceneVideoActivity: new SceneVideoActivity() }), 'aa0600'],
    ['a map to texts', RespOfGetABSettings.from({ abConfig: new Map([['k', '']]) }), '1a05 0a016b 1200'],
    [
      'a map to messages',
      HomeMilestoneMap.from({ milestoneNodeInfos: new Map([[5n, nodeInfo]]) }),
      '3206 0805 12020805',
    ],
    [
      'in the order of tags, however assigned',
      LessonID.from({ type: IMLessonType.LESSON_TYPE_REVIEW, id: '7' }),
      '0a0137 1002',
    ],
  ])('%s', (_, message, wire) => {
    expect(hex(message.encode())).toBe(wire.replaceAll(' ', ''));
    // `constructor` is typed as a plain function. The cast only gives access to the static
    // `decode`; at run time it is the class of the row's own message.
    const type = message.constructor as typeof LessonID;
    expect(type.decode(bytes(wire)).equals(message)).toBe(true);
  });

  test('a field set to undefined throws instead of encoding as false', () => {
    const chunk = new TextChunk();
    // JSON.parse returns `any`, which gets undefined past the type checker. The assignment still
    // creates an own property, so the field counts as set and the encoder reaches it.
    chunk.isBlank = JSON.parse('{}').isBlank;
    expect(() => chunk.encode()).toThrow('TextChunk.isBlank');
  });

  test('out-of-range numbers throw instead of being truncated', () => {
    // 2^31 is one more than the largest int32, and 2^63 below is one more than the largest int64.
    expect(() => OptionAnswer.from({ userOptAnswer: [2 ** 31] }).encode()).toThrow(RangeError);
    expect(() => VideoStruct.from({ duration: 2n ** 63n }).encode()).toThrow();
  });
});

describe('decoding', () => {
  test('a packed list reads like an unpacked one and is written unpacked', () => {
    // 0x2a is tag 5 with a length: two bytes, holding 3 and 0. The encoder repeats the varint key
    // 0x28 before each element instead.
    const cloze = BankedClozeExercise.decode(bytes('2a020300'));
    expect(cloze.answer).toEqual([3, 0]);
    expect(hex(cloze.encode())).toBe('28032800');
  });

  test('a negative number may take ten bytes', () => {
    // These ten bytes are -1 sign-extended to 64 bits, the form that standard protobuf encoders
    // write for an int32.
    expect(OptionAnswer.decode(bytes('18ffffffffffffffffff01')).userOptAnswer).toEqual([-1]);
  });

  test('broken UTF-8 reads as replacement characters', () => {
    // The byte ff never occurs in valid UTF-8. It becomes U+FFFD, and the letters around it
    // survive.
    expect(LessonID.decode(bytes('0a0361ff62')).id).toBe('a\uFFFDb');
  });

  test('the last value of a scalar wins; repeated nested messages are merged', () => {
    expect(LessonID.decode(bytes('0a0161 0a0162')).id).toBe('b');
    // Both records have tag 105. The first sets only maxAnswerTimes and the second only the
    // exercise, so both values are present only if the second is merged into the first.
    const merged = Activity.decode(bytes('ca06 021801 ca06 04 0a020807'));
    expect(merged.exerciseActivity.maxAnswerTimes).toBe(1);
    expect(merged.exerciseActivity.exercise.exerciseId).toBe(7n);
  });

  test('a map entry may contain unknown fields', () => {
    // The entry holds key "k" (tag 1), value "1" (tag 2) and a varint with tag 3, which belongs to
    // neither and must not disturb them.
    const { abConfig } = RespOfGetABSettings.decode(bytes('1a08 0a016b 120131 1801'));
    expect([...abConfig]).toEqual([['k', '1']]);
  });

  test('a map key such as __proto__ is plain data', () => {
    // The key is nine bytes long, hence the length 09, and the whole entry takes 14 bytes, 0e. On
    // a plain object, assigning this key would address the prototype rather than add an entry.
    const key = Buffer.from('__proto__').toString('hex');
    const { abConfig } = RespOfGetABSettings.decode(bytes(`1a0e0a09${key}120131`));
    expect([...abConfig]).toEqual([['__proto__', '1']]);
  });

  test.each([
    ['a field that the schema lacks', 'ba3e0178'],
    ['a record of another wire type', '0805'],
    ['a number that the enum lacks', '1063'],
    ['a group', '7b08057c'],
    ['an unknown varint of ten bytes', '78ffffffffffffffffff01'],
  ])('%s is kept and written after the known fields', (_, record) => {
    // The record comes before the id in the input but after it in the output, since unknown
    // records are written last. For 0805, the tag is that of `id`, but fields are looked up by tag
    // and wire type together, so a varint doesn't match the string.
    const message = LessonID.decode(bytes(`${record}0a0137`));
    expect(message.id).toBe('7');
    // This holds for the record 1063 too: the number 99 is not a member, so `type` stays unset and
    // reads as its default.
    expect(message.has('type')).toBe(false);
    expect(message.type).toBe(IMLessonType.LESSON_TYPE_UNKNOWN);
    expect(hex(message.encode())).toBe(`0a0137${record}`);
    expect(hex(message.copy().encode())).toBe(`0a0137${record}`);
  });

  // The same list of 1, 99 and 2, first unpacked and then packed.
  test.each(['080108630802', '0a03016302'])(
    'an unknown enum value is omitted from a list and kept as an unknown field: %s',
    (wire) => {
      const request = ReqOfPullNotice.decode(bytes(wire));
      expect(request.channels).toEqual([WSChannel.CHANNEL_MY_TAB_POP_UP, 2]);
      // The known members 1 and 2 come first, then 99 (0x63) as a record of its own. Its place
      // between them is lost.
      expect(hex(request.encode())).toBe('080108020863');
    },
  );

  // Several rows would decode quietly if a varint were cut to 32 bits. The length 2^32 + 1 would
  // become 1 and read "a", and the oversized key would become 0x0a, the key of `id`.
  test.each([
    ['a cut key', '8a'],
    ['a cut number', '1080'],
    ['a cut text', '0a0561'],
    ['a length past the end', '0affffffff0f'],
    ['a string length of 2^32 + 1', '0a 8180808010 61'],
    ['an unknown field with a length of 2^35 + 1', '7a 818080808001 61'],
    ['a key beyond 32 bits', '8a80808010 0161'],
    ['an unknown varint of eleven bytes', '78 8080808080808080808001'],
    ['such a varint in a group', '7b 08 8080808080808080808001 7c'],
    ['tag 0', '0005'],
    ['a group that never ends', '7b0805'],
    ['an end of no group', '7c'],
    ['an unknown record that is cut', '7a0561'],
  ])('%s throws a DecodeError', (_, wire) => {
    expect(() => LessonID.decode(bytes(wire))).toThrow(DecodeError);
  });

  test('rejects a length beyond 32 bits for a nested message, a packed list and a map entry', () => {
    // This length is 2^32, which would be 0 after truncation and pass for an empty message. The
    // packed list below claims 2^32 + 1 bytes, which would become one.
    expect(() => RespOfGetLessonDetail.decode(bytes('1a 8080808010'))).toThrow(DecodeError);
    expect(() => BankedClozeExercise.decode(bytes('2a 8180808010 03'))).toThrow(DecodeError);
    expect(() => RespOfGetABSettings.decode(bytes('1a 8080808010'))).toThrow(DecodeError);
  });

  test('a nested field may not extend past its parent message', () => {
    // The string claims 4 bytes but its message has only 2 left; the following bytes would supply the rest.
    expect(() => RespOfGetLessonDetail.decode(bytes('1a06 0a04 0a046162 1005'))).toThrow(DecodeError);
    // The list is one byte long, but that byte, 80, announces another. Reading on past the list
    // would give 128.
    expect(() => BankedClozeExercise.decode(bytes('2a01 8001'))).toThrow(DecodeError);
  });

  test('messages nest to a depth of 100', () => {
    // Each round adds four levels: activity, scene, subtitle, extension.
    const nested = (rounds: number): Activity => {
      if (rounds === 0) return new Activity();
      const extend = SubtitleExtend.from({ exerciseActivities: [nested(rounds - 1)] });
      const scene = SceneVideoActivity.from({ subtitles: [VideoSubtitle.from({ extend })] });
      return Activity.from({ sceneVideoActivity: scene });
    };
    // With 25 rounds the innermost activity lies 100 levels below the outermost, the deepest that
    // decodes. One more round makes 104.
    expect(Activity.decode(nested(25).encode()).equals(nested(25))).toBe(true);
    expect(() => Activity.decode(nested(26).encode())).toThrow(/deeper than 100/);
  });
});

describe('fields', () => {
  test('unset fields read as empty at any depth and stay unset', () => {
    const exercise = new ExerciseV2();
    // Reads through two unset messages. The checks below make sure that such reads don't set
    // anything.
    expect(exercise.singleTextChoice.audioSetm.vid).toBe('');
    expect(exercise.singleTextChoice.options).toEqual([]);
    expect([exercise.exerciseId, exercise.exerciseType, exercise.isAdaptiveExercise]).toEqual([0n, 0, false]);
    expect(exercise.has('singleTextChoice')).toBe(false);
    expect(exercise.encode()).toHaveLength(0);
  });

  test('the default value of an unset field is frozen', () => {
    const { singleTextChoice } = new ExerciseV2();
    // The default is one shared instance per type, as the last check shows. A write that got
    // through would appear in each message that has the field unset.
    expect(() => (singleTextChoice.answerIndex = 1)).toThrow(TypeError);
    expect(() => singleTextChoice.options.push(new ExerciseOptionV2())).toThrow(TypeError);
    // Object.freeze doesn't stop Map.set, so a map in a default instance needs protection beyond
    // freezing.
    expect(() => RespOfGetABSettings.empty.abConfig.set('a', 'b')).toThrow(TypeError);
    expect(SingleTextChoiceExercise.empty).toBe(singleTextChoice);
  });

  test('a field assigned its default value counts as set', () => {
    const answer = new ExerciseAnswer();
    answer.uncertainOption = false;
    // `has` looks for an own property and ignores the value, so false counts as set.
    expect([answer.has('uncertainOption'), answer.has('answerTime')]).toEqual([true, false]);
  });

  test('lists and maps belong to their message', () => {
    const ids = [1n];
    const request = ReqOfGetHomeMilestoneMap.from({ milestoneIds: ids });
    // `from` copied the array, so this changes only the message's list, and `ids` keeps its single
    // element.
    request.milestoneIds.push(2n);
    expect(hex(request.encode())).toBe('08010802');
    expect(ids).toEqual([1n]);
  });

  test('fields can be looked up by name and accessed by tag', () => {
    const id = new LessonMapNodeId();
    // `tagOf` returns undefined for a name that the schema lacks, as checked below for errNo;
    // hence the assertion.
    const tag = schemaOf(id).tagOf('lessonId')!;
    id.setByTag(tag, 7n);
    expect([id.lessonId, id.getByTag(tag)]).toEqual([7n, 7n]);
    expect(schemaOf(id).tagOf('errNo')).toBeUndefined();
    expect(schemaOf(id).typeName).toBe('com.vl.ryn.LessonMapNodeId');
  });

  test('enums list their members and find them by number', () => {
    expect(enumMembers(ExerciseTypeV2).slice(0, 4)).toEqual([
      ['EXERCISE_TYPE_UNKNOWN', 0],
      ['EXERCISE_TYPE_SINGLE_CHOICE', 1],
      ['EXERCISE_TYPE_BANKED_CLOZE', 4],
      ['EXERCISE_TYPE_ASSEMBLE_VOCABULARY', 55],
    ]);
    // Member numbers may have gaps. Here 5 lies between the members 4 and 55 and must not be
    // accepted.
    expect([enumValue(ExerciseTypeV2, 4), enumValue(ExerciseTypeV2, 5)]).toEqual([4, undefined]);
  });
});

describe('as values', () => {
  // A function rather than a constant, so that each call builds a separate tree and no comparison
  // succeeds merely because both sides are the same object.
  const sample = () =>
    Activity.from({
      id: 'a',
      type: ActivityType.ACTIVITY_TYPE_SCENE_VIDEO,
      sceneVideoActivity: SceneVideoActivity.from({ subtitles: [VideoSubtitle.from({ start: 5 })] }),
    });

  test('a copy is equal and shares nothing', () => {
    const copy = sample().copy();
    expect(copy.equals(sample())).toBe(true);
    copy.sceneVideoActivity.subtitles[0]!.start = 6;
    expect(copy.equals(sample())).toBe(false);
    // The default instance is frozen, so a copy of it has to be a new object.
    expect(Activity.empty.copy()).not.toBe(Activity.empty);
  });

  test('a set field differs from an unset one, and so do different types', () => {
    // Both ids read as "", but the first message encodes to 0a00 and the second to nothing.
    expect(LessonID.from({ id: '' }).equals(new LessonID())).toBe(false);
    // Two empty messages of different types encode to the same zero bytes, yet their classes keep
    // them unequal.
    expect(new LessonID().equals(new BubbleMsg())).toBe(false);
    expect(new LessonID().equals(undefined)).toBe(false);
    expect(LessonID.decode(bytes('1863')).equals(LessonID.decode(bytes('1864')))).toBe(false);
  });

  test('maps are equal when they hold equal values under the same keys, in any order', () => {
    const settings = (...entries: [string, string][]) => RespOfGetABSettings.from({ abConfig: new Map(entries) });
    const one = settings(['a', '1'], ['b', '2']);
    expect(one.equals(settings(['b', '2'], ['a', '1']))).toBe(true);
    expect(one.equals(settings(['a', '1'], ['b', '3']))).toBe(false);
    // Both maps have two entries, so comparing sizes isn't enough: the key "b" must be looked up
    // on the other side.
    expect(one.equals(settings(['a', '1'], ['c', '2']))).toBe(false);
  });

  test('as text', () => {
    const map = HomeMilestoneMap.from({
      userPosition: LessonMapNodeId.from({ nodeType: 1, lessonId: 9007199254740993n }),
      isOnEdge: false,
      milestoneNodeInfos: new Map([[20n, new HomeMilestoneNodeInfo()]]),
    });
    // 64-bit integers become strings, because many JSON readers would round 9007199254740993. A
    // map becomes a list of objects with the key under 1 and the value under 2.
    expect(map.toTagJson()).toBe('{"4":{"1":1,"2":"9007199254740993"},"5":false,"6":[{"1":"20","2":{}}]}');
    const position = 'userPosition: {\n  nodeType: HOME_MAP_NODE_TYPE_LESSON\n  lessonId: 9007199254740993\n}\n';
    // A map entry stays on one line, unlike a nested message. The value is an empty message, whose
    // text is "", so nothing follows the colon.
    expect(String(map)).toBe(`${position}isOnEdge: false\nmilestoneNodeInfos: {20 : } \n`);
    const lessonId = LessonID.from({ type: IMLessonType.LESSON_TYPE_REVIEW, id: '7' });
    expect(String(lessonId)).toBe('id: 7\ntype: LESSON_TYPE_REVIEW\n');
    // The bytes hold field 9 as the varint 5, then the id "7", then field 10 with the two bytes 1
    // and 2. The text puts the id first, although field 9 precedes it here.
    const newer = LessonID.decode(Uint8Array.of(0x48, 5, 0x0a, 1, 0x37, 0x52, 2, 1, 2));
    expect(String(newer)).toBe('id: 7\n9: 5\n10: [1, 2]\n');
  });
});
