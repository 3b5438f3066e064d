import { UIUtil } from '@/infra/util/ui_util';
import { LanguageText } from '@/infra/widget/text/language_text';
import { regular } from '@/infra/widget/text/text_styles';
import { RichText, State, type TextSpan, view } from '@/toolkit';
import { Bubble, BubbleButton } from './bubble_parts';
import { getStarByWidth } from './star_mask';

const textStyle = regular(16);

/** A line of the dialogue video, which the learner can mask with stars. */
class SpeakFillSubtitleBubbleState extends State<{ englishText: string; needHide: boolean }> {
  private _showText = true;
  private _starMask!: TextSpan;

  override initState() {
    this._showText = !this.widget.needHide;
    this._starMask = getStarByWidth(UIUtil.getTextWidth({ text: this.widget.englishText, textStyle }).width);
  }

  build() {
    const shown = this._showText;
    const toggle = () => this.setState(() => (this._showText = !shown));
    const button = (
      <BubbleButton
        icon={shown ? 'ic_oral_eye_open' : 'ic_oral_eye_close'}
        label={shown ? '隐藏字幕' : '显示字幕'}
        onTap={toggle}
      />
    );
    return (
      <Bubble buttons={button}>
        {shown ? <LanguageText text={this.widget.englishText} style={textStyle} /> : <RichText text={this._starMask} />}
      </Bubble>
    );
  }
}

export const SpeakFillSubtitleBubble = view(SpeakFillSubtitleBubbleState);
