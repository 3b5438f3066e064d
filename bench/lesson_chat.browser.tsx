/** An exercise chat that grows to 40 cells of every kind and scrolls after each, on a slow phone. */
import { semibold } from '@/infra/widget/text/text_styles';
import { CHAT_BOTTOM_GAP, ExerciseChat } from '@/modules/activity/activites/exercise/exercise_chat';
import { preloadLessonPlayer } from '@/modules/activity/open_player';
import { AnswerTextSelectionWidget } from '@/modules/activity/widget/answer/answer_text_selection';
import { MESSAGE_INTERVAL_MS, quickScrollToBottom } from '@/modules/activity/widget/message/chat_timing';
import { MessageCellType, MessageModel } from '@/modules/activity/widget/message/message_model';
import { AnswerExplainWidget } from '@/modules/activity/widget/others/answer_explain';
import { debugPrinter } from '@/platform';
import { fakeHost } from '@/platform/testing';
import {
  AiTip,
  BilingualText,
  ExerciseActivity,
  ExerciseOptionV2,
  ExerciseV2,
  ImageStruct,
  SingleTextChoiceExercise,
  VideoStruct,
} from '@/protocol/common';
import {
  Column,
  Expanded,
  fontsReady,
  GlobalKey,
  Navigator,
  PageRoute,
  runApp,
  ScrollController,
  ScrollView,
  State,
  Text,
  view,
} from '@/toolkit';
import { SLOW_PHONE, slowDownCpu } from './support/cpu';
import { frameCounter } from './support/frames';

/**
 * `run()` makes 1 + 4 × 10 = 41 messages and keeps the first 40, so the fourth exercise goes
 * without its closing explanation. The number also sets how long the frames are counted.
 */
const CELLS = 40;
const SENTENCE = 'Could I have a coffee, please?';

/** A bitmap like the CDN's. An SVG would be parsed and painted on the main thread, which no lesson picture is. */
async function picture(): Promise<Uint8Array> {
  // The circle's centre is the top left corner, so a quarter of it lands on the canvas. It spans
  // the full height of 492 and 492 of the 656 in width; the rest stays transparent.
  const canvas = new OffscreenCanvas(656, 492);
  const context = canvas.getContext('2d')!;
  context.fillStyle = 'teal';
  context.arc(0, 0, 492, 0, 2 * Math.PI);
  context.fill();
  return new Uint8Array(await (await canvas.convertToBlob({ type: 'image/webp' })).arrayBuffer());
}

/**
 * Goes up each time the first message's text is read, which stands for a render of its cell. The
 * chat is rebuilt after every added message, so a cell that is drawn again with the others shows
 * up here as more than 1.
 */
let firstCellRenders = 0;
const firstMessage: MessageModel = {
  type: MessageCellType.text,
  // A getter, so that reading the text can be counted. The message must reach the chat as this
  // very object: a copy made with object spread would read the getter once and keep a plain
  // string.
  get text() {
    firstCellRenders++;
    return '精细设计的练习可以帮助你加深记忆';
  },
};

/** The ten cells of one exercise that is answered rightly. */
function exercise(count: number): MessageModel[] {
  // `count` gives each exercise a picture address of its own, "1.png" to "4.png", and is also the
  // number in its cell for several right answers.
  const options = ['Sure.', 'See you.', 'I am fine.'].map((text) => ExerciseOptionV2.from({ text }));
  const singleTextChoice = SingleTextChoiceExercise.from({ options });
  const activity = ExerciseActivity.from({ exercise: ExerciseV2.from({ singleTextChoice }) });
  const explanation = (
    <AnswerExplainWidget knowledgePoints={['点餐']} answer="Sure." explain="Could I 用于礼貌地请求。" />
  );
  return [
    MessageModel.avatarText('teacher.png', undefined, AiTip.from({ tips: '高频考点' })),
    MessageModel.picture(ImageStruct.from({ url: `${count}.png` })),
    { type: MessageCellType.voice, audio: VideoStruct.from({ vid: 'clip', duration: 20n }) },
    {
      type: MessageCellType.translateText,
      translation: BilingualText.from({ english: SENTENCE, chinese: '请给我一杯咖啡。' }),
    },
    { type: MessageCellType.answerOption, view: new AnswerTextSelectionWidget(activity).render() },
    MessageModel.avatar('', undefined, { isReceived: false }),
    MessageModel.text('Sure.', { isReceived: false }),
    MessageModel.avatar('teacher.png', undefined),
    MessageModel.severalCorrect({ count }),
    { type: MessageCellType.custom, view: explanation },
  ];
}

class ChatState extends State {
  private readonly _chat = new ExerciseChat();
  private readonly _controller = this.own(new ScrollController());

  /**
   * Schedules all messages at once, each at its index times the interval. The first comes after 0
   * intervals and the last of 40 after 39, which leaves one interval for its scroll before the
   * count in `run()` ends.
   */
  play(messages: readonly MessageModel[]): void {
    messages.forEach((message, index) => {
      this.after(index * MESSAGE_INTERVAL_MS, () => {
        // The message is added inside `setState` so that the page is built again with it. The
        // scroll is asked for afterwards, as the new cell moves the bottom.
        this.setState(() => this._chat.add(message));
        quickScrollToBottom(this._controller);
      });
    });
  }

  /**
   * Each build renders the same `ExerciseChat`, which keeps the messages added so far.
   */
  build() {
    return (
      <Column cross="stretch">
        {/* In the messages' font, which the learning map has loaded by then. */}
        <Text style={semibold(16)}>点餐</Text>
        <Expanded>
          <ScrollView controller={this._controller} padding={{ bottom: CHAT_BOTTOM_GAP }}>
            {this._chat.render()}
          </ScrollView>
        </Expanded>
      </Column>
    );
  }
}
const Chat = view(ChatState);

export async function run(): Promise<void> {
  const data = await picture();
  // Every picture address gets the same bytes. They are made beforehand, so the host can answer at
  // once and no drawing or encoding falls into the measured time.
  fakeHost({ vl_image: { fetchImage: () => ({ data }) }, tallyo: { onEventV3: () => null } });
  debugPrinter.print = () => {};
  const missedIn = await frameCounter(2);
  // Made before the CPU is slowed: in the app, a lesson is decoded before its chat opens.
  const messages = [firstMessage, ...[1, 2, 3, 4].flatMap(exercise)].slice(0, CELLS);
  // As the learning map and the tap on a lesson do.
  await Promise.all([fontsReady(), preloadLessonPlayer()]);
  await slowDownCpu();
  const chat = new GlobalKey<ChatState>();
  runApp(<Navigator initialRoutes={() => [new PageRoute(() => <Chat globalKey={chat} />)]} />);
  // Lets the empty chat open before the first message. Its missed frames are not reported.
  await missedIn(500);
  // Returns as soon as the timers are set, so the count in the next statement starts together with
  // the messages.
  chat.currentState!.play(messages);
  console.log(
    `A chat of ${CELLS} cells, CPU ${SLOW_PHONE} times slower: ${await missedIn(CELLS * MESSAGE_INTERVAL_MS)}`,
  );
  // Read after the counted time, when all 40 messages have been added.
  console.log(`Renders of its first cell: ${firstCellRenders} (exactly 1)`);
}
