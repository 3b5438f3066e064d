/*
 * Lets the learner try out recording with a fixed sentence before the oral questions. The shared
 * record bar does the recording; its first result turns on the right mark, and onDone follows
 * after a short pause. The result itself is not looked at, so the trial can't be failed.
 */
import { Palette } from '@/constants/palette';
import { SpKeys } from '@/constants/sp_keys';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { SpUtil } from '@/infra/util/sp_util';
import { VTImage } from '@/infra/widget/image/vt_image';
import { regular, semibold } from '@/infra/widget/text/text_styles';
import { unwatched } from '@/platform';
import { Column, RichText, SizedBox, Spacer, State, Text, TextSpan, view } from '@/toolkit';
import { ExamColors, placeHeight } from '../exam_look';
import { ExamRecordBottom } from './exam_record_bottom';

/**
 * Leaves the mark visible for a moment before the intro gives way.
 */
const MARK_MS = 500;
const TRIAL = { originEn: "Let's go", hasChivoxSpecialWords: false, specialWords: [], keyWords: [] };

/** A trial recording before a page's first oral question. Any scored recording ends it, however poor. */
class OralIntroState extends State<{ onDone(): void; onSkip?(): void }> {
  private _isScored = false;

  override initState() {
    // Stored as the intro opens, not when it is finished, so the flag is false even if the learner
    // leaves without recording.
    void unwatched(SpUtil.getInstance().then((preferences) => preferences.putBool(SpKeys.oralTestIntro, false)));
    void TallyoUtil.onEventV3('enter_page', { content: 'oral_test', enter_from: '', test_id: '' });
  }

  private _onScored(): void {
    this.setState(() => (this._isScored = true));
    // Goes through the state's own timer, and reads onDone from the widget only when the time is
    // up.
    this.after(MARK_MS, () => this.widget.onDone());
  }

  /**
   * The record bar takes false as a wrong verdict, so _isScored is passed as true or undefined.
   * Before the score the controls stay visible; afterwards only the right mark can appear.
   */
  build() {
    const sentence = new TextSpan({ text: `“${TRIAL.originEn}”`, style: semibold(20, Palette.mint) });
    return (
      <Column>
        <SizedBox height={placeHeight(this.context)} />
        <VTImage.asset url="assets/images/exam/oral_guide.png" width={220} height={180} />
        <SizedBox height={24} />
        <RichText
          text={new TextSpan({ text: '点击按钮并说出', style: semibold(20, ExamColors.ink), children: [sentence] })}
        />
        <SizedBox height={12} />
        <Text style={regular(14, ExamColors.grey)}>请调试设备至合适音量，开始口语测试</Text>
        <Spacer />
        <ExamRecordBottom
          recordParams={TRIAL}
          verdict={this._isScored || undefined}
          onOralEngineResultReturn={() => this._onScored()}
          onSkip={this.widget.onSkip}
        />
      </Column>
    );
  }
}

export const OralIntro = view(OralIntroState);
