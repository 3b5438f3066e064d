/*
 * Asks for the reasons for leaving a test and hands them to the caller. The options come from the
 * widget's feedback data plus a free-text reason at the end, and selecting that one opens a text
 * field. Each tap or keystroke rebuilds the panel, which recomputes the counter and whether
 * submitting is allowed. Submitting and skipping both go through _close, which reports first and
 * then closes the route; the close icon only closes it.
 */
import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { VTImage } from '@/infra/widget/image/vt_image';
import { TapShield } from '@/infra/widget/tap_shield';
import { regular, semibold } from '@/infra/widget/text/text_styles';
import { VTButton } from '@/infra/widget/vt_button';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import type { UserFeedBack } from '@/protocol/common';
import {
  Align,
  AnimatedBox,
  Box,
  type BuildContext,
  Column,
  Curves,
  Expanded,
  MediaInfo,
  Padding,
  Row,
  ScrollController,
  ScrollView,
  SizedBox,
  State,
  Text,
  TextEditingController,
  TextField,
  view,
  Wrap,
  withOpacity,
} from '@/toolkit';
import { ExamColors } from '../exam_look';

/**
 * Both the visible label and the name reported for the free-text reason. It is recognised by its
 * place at the end of the list, not by this text.
 */
const OTHER = '其他';
const TEXT_MAX_LENGTH = 100;
const MARGIN = 20;
const GAP = 10;
/**
 * Also enters the scroll offset in _revealReason, so the link's height and that calculation stay
 * in step.
 */
const SKIP_HEIGHT = 52;

/** The parameters that the exit event gets from the sheet. */
export interface ExitReasons {
  /** The selected reasons, each followed by a space. */
  feedback_problem: string;
  /**
   * Present only while the free-text reason is selected, and trimmed. Text typed before
   * deselecting it is not sent.
   */
  feedback_answer?: string;
}

interface Props {
  feedBack: UserFeedBack;
  /** Called just before the sheet closes, unless it is closed with its icon or the back key. */
  exitCallBack(reasons: ExitReasons): void;
}

/** The content of the sheet that asks why the learner leaves a test. */
class ExamFeedbackDialogState extends State<Props> {
  /** The last one is the free-text reason. */
  private _options: { key: number; name: string; selected: boolean }[] = [];
  private readonly _reason = this.own(new TextEditingController());
  private readonly _scroll = this.own(new ScrollController());

  /**
   * The assertion holds because initState appends OTHER even to an empty list of reasons.
   */
  private get _isOtherSelected(): boolean {
    return this._options.at(-1)!.selected;
  }

  private get _reasonLength(): number {
    // Spreading counts code points rather than UTF-16 units: "好😀" counts as 2, although its length
    // property is 3. Spaces at the ends don't count.
    return [...this._reason.text.trim()].length;
  }

  private get _submitEnable(): boolean {
    // Once the free-text reason is selected, it needs 1 to 100 characters even if other reasons
    // are selected as well. Otherwise one selected reason is enough.
    if (this._isOtherSelected) return this._reasonLength > 0 && this._reasonLength <= TEXT_MAX_LENGTH;
    return this._options.some(({ selected }) => selected);
  }

  override initState() {
    // Two reasons from the widget get keys 0 and 1, and OTHER gets 2. The position serves as the
    // key, so equal names remain separate options.
    this._options = [...this.widget.feedBack.feedBacks, OTHER].map((name, key) => ({ key, name, selected: false }));
    // Typing changes only the controller, so this rebuild is what updates the counter and the
    // submit button.
    this.own(this._reason.listen(() => this.setState()));
  }

  private _close(): void {
    const { route } = this.context;
    // A second tap while the sheet is already closing must not report the reasons and start the
    // exit again.
    if (!route?.isActive) return;
    this.widget.exitCallBack({
      feedback_problem: this._options.map(({ name, selected }) => (selected ? `${name} ` : '')).join(''),
      ...(this._isOtherSelected && { feedback_answer: this._reason.text.trim() }),
    });
    // Follows the report, because the test page queues its exit in the callback and carries it out
    // once this sheet no longer covers it.
    route.close();
  }

  /** With the keyboard up, the panel can be higher than the screen. Scrolls as far as the submit button needs. */
  private _revealReason(): void {
    // The skip link is the last thing above the space for the keyboard. With a maxExtent of 300
    // the offset is 300 - 52 + 10 = 258, which leaves just 10 of the link visible below the submit
    // button. A maxExtent under 42 gives 0.
    const offset = Math.max(0, this._scroll.maxExtent - SKIP_HEIGHT + GAP);
    void this._scroll.animateTo(offset, { duration: 200, curve: Curves.easeOut });
  }

  build(context: BuildContext) {
    // The bottom inset is the height of the keyboard. The animated box at the end of the column
    // takes that height and so lifts the panel above it; when its animation ends, the submit
    // button is scrolled into view.
    const { size, viewInsets } = MediaInfo.of(context);
    // The sheet's context has no top inset.
    const top = UIUtil.getNotchTopPadding();
    const padding = { horizontal: MARGIN, top: 24, bottom: UIUtil.getNotchBottomPadding(context) };
    return (
      <TapShield behavior="opaque">
        <Padding padding={{ top }}>
          <Align alignment="bottomCenter">
            <ScrollView controller={this._scroll} clamping>
              <Box padding={padding} color={Palette.white} radius={{ topLeft: 16, topRight: 16 }}>
                <Column mainSize="min" cross="stretch">
                  {this._buildHeader()}
                  <SizedBox height={24} />
                  {this._buildOptions(Math.floor((size.width - 2 * MARGIN - 2 * GAP) / 3))}
                  {this._isOtherSelected && this._buildOtherReason()}
                  <SizedBox height={28} />
                  <VTButton.green text="提交反馈" enable={this._submitEnable} onTap={() => this._close()} />
                  <VTGestureDetector behavior="opaque" onTap={() => this._close()}>
                    <Box height={SKIP_HEIGHT} alignment="center">
                      <Text style={regular(14, Palette.green)}>跳过反馈</Text>
                    </Box>
                  </VTGestureDetector>
                  <AnimatedBox
                    height={viewInsets.bottom}
                    duration={420}
                    curve={Curves.easeOut}
                    onEnd={() => this._revealReason()}
                  />
                </Column>
              </Box>
            </ScrollView>
          </Align>
        </Padding>
      </TapShield>
    );
  }

  private _buildHeader() {
    // The close icon bypasses _close, so no reasons are reported and the learner stays in the
    // test.
    const oneLine = { maxLines: 1, overflow: 'ellipsis' } as const;
    return (
      <Row cross="start">
        <Expanded>
          <Column mainSize="min" cross="start" gap={2}>
            <Text style={semibold(20, Palette.text)} {...oneLine}>
              为什么要退出测试？
            </Text>
            <Text style={regular(13, ExamColors.grey)} {...oneLine}>
              晴砚将根据你的反馈不断完善等级测试
            </Text>
          </Column>
        </Expanded>
        <VTGestureDetector behavior="opaque" semanticsLabel="关闭" onTap={() => this.context.route?.close()}>
          <Box width={44} height={44} alignment="topRight">
            <VTImage.asset url="assets/images/exam/exam_feedback_close.png" width={24} height={24} />
          </Box>
        </VTGestureDetector>
      </Row>
    );
  }

  /**
   * The width is a third of the row without margins and gaps: on a screen 375 wide, (375 - 40 -
   * 20) / 3 = 105. It is rounded down so that three options never exceed the row and wrap early.
   */
  private _buildOptions(width: number) {
    return (
      <Wrap spacing={GAP} runSpacing={12}>
        {this._options.map((option) => (
          <VTGestureDetector key={option.key} onTap={() => this.setState(() => (option.selected = !option.selected))}>
            <Box
              width={width}
              height={36}
              radius={18}
              alignment="center"
              color={option.selected ? withOpacity(Palette.mint, 0.15) : ExamColors.option}
            >
              <Text style={regular(13, option.selected ? Palette.mint : ExamColors.grey)} maxLines={1}>
                {option.name}
              </Text>
            </Box>
          </VTGestureDetector>
        ))}
      </Wrap>
    );
  }

  private _buildOtherReason() {
    // Longer text is not cut off. The counter turns red above 100 and the submit button is
    // disabled until the text is shortened. The field's maxLines limits its lines, not its
    // characters.
    const length = this._reasonLength;
    const border = { color: Palette.divider, width: UIUtil.pixel };
    return (
      <Box margin={{ top: 16 }} padding={12} radius={8} color={ExamColors.option} border={border}>
        <Column mainSize="min" cross="stretch">
          <TextField
            controller={this._reason}
            minLines={3}
            maxLines={100}
            textInputAction="done"
            autocorrect={false}
            style={regular(14, Palette.text)}
            hint="请填写具体原因"
            hintStyle={regular(14, Palette.textDisabled)}
          />
          <Text style={regular(12, length > TEXT_MAX_LENGTH ? Palette.redStrong : ExamColors.grey)} textAlign="right">
            {`${length}/${TEXT_MAX_LENGTH}`}
          </Text>
        </Column>
      </Box>
    );
  }
}

export const ExamFeedbackDialog = view(ExamFeedbackDialogState);
