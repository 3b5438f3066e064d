import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { MediaStatus, mediaNotifier } from '@/infra/audio/media_notifier';
import { UIUtil } from '@/infra/util/ui_util';
import { VTImage } from '@/infra/widget/image/vt_image';
import { TapShield } from '@/infra/widget/tap_shield';
import { regular } from '@/infra/widget/text/text_styles';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { VTButton } from '@/infra/widget/vt_button';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import type { FeedbackOption } from '@/protocol/common';
import {
  AnimatedBox,
  Box,
  type BuildContext,
  Column,
  Curves,
  FocusNode,
  MediaInfo,
  Padding,
  Positioned,
  ScrollController,
  ScrollView,
  SizedBox,
  Stack,
  State,
  Text,
  TextEditingController,
  TextField,
  view,
  Wrap,
  withOpacity,
} from '@/toolkit';
import { quickScrollToBottom } from '../message/chat_timing';

export interface FeedbackAnswer {
  /** The selected options, in display order. */
  options: FeedbackOption[];
  /** Set if the free-text option is selected. */
  comment?: string;
}

export interface FeedbackFormProps {
  options: readonly FeedbackOption[];
  /** The label of the last chip, which reveals the comment box and makes a comment compulsory. */
  otherText: string;
  heading: ReactNode;
  /** `Positioned` views over the card; their origin lies `FRAME_TOP` above it. */
  ornaments(close: () => void): ReactNode;
  chipWidth(label: string): number;
  centersChips?: boolean;
  onCommit(answer: FeedbackAnswer): void;
}

/** The transparent band above the card. */
export const FRAME_TOP = 28;
/** Kept free when a keyboard makes the form scroll on a short screen. Phones with a notch are tall enough. */
const STATUS_BAR_HEIGHT = 24;
const COMMENT_LIMIT = 100;
const EDITING_DELAY_MS = 100;

const textStyle = regular(14);
const selectedStyle = textStyle.copyWith({ color: Palette.green });
const hintStyle = textStyle.copyWith({ color: Palette.textDisabled });
const counterStyle = regular(12, Palette.textDisabled);

/** The content of a feedback sheet: chips, a comment box and the commit button, kept above the keyboard. */
class FeedbackFormState extends State<FeedbackFormProps> {
  private readonly _selected = new Set<FeedbackOption>();
  private _isOtherSelected = false;
  private readonly _comment = this.own(new TextEditingController());
  private readonly _focus = this.own(new FocusNode());
  private readonly _scroll = this.own(new ScrollController());

  private get _commitEnable(): boolean {
    return this._isOtherSelected ? this._comment.text !== '' : this._selected.size > 0;
  }

  override initState() {
    this.own(this._comment.listen(() => this.setState()));
    // Ends a recording. The page's video must be covered by then: it waits for the form to close, and must not stop.
    this.after(0, () => mediaNotifier.announce(MediaStatus.Play));
  }

  build(context: BuildContext) {
    return (
      <TapShield behavior="opaque">
        <Box alignment="bottomCenter" padding={{ top: STATUS_BAR_HEIGHT }}>
          <ScrollView controller={this._scroll} clamping>
            <VTGestureDetector excludeFromSemantics onTap={() => this._endEditing()}>
              <Stack>
                <Box
                  margin={{ top: FRAME_TOP }}
                  padding={{ horizontal: 16, bottom: 16 + UIUtil.getNotchBottomPadding(context) }}
                  color={Palette.white}
                  radius={{ topLeft: 16, topRight: 16 }}
                >
                  {this._content(context)}
                </Box>
                {this.widget.ornaments(() => this._close())}
              </Stack>
            </VTGestureDetector>
          </ScrollView>
        </Box>
      </TapShield>
    );
  }

  private _content(context: BuildContext): ReactNode {
    const { heading, options, otherText, chipWidth, centersChips } = this.widget;
    const keyboardHeight = MediaInfo.of(context).viewInsets.bottom;
    const rises = keyboardHeight > 1;
    return (
      <Column mainSize="min" cross="stretch">
        {heading}
        <SizedBox height={24} />
        <Wrap spacing={12} runSpacing={12} align={centersChips ? 'center' : 'start'}>
          {options.map((option) => (
            <Chip
              key={option.optionId}
              text={option.feedback}
              width={chipWidth(option.feedback)}
              selected={this._selected.has(option)}
              onTap={() => this.setState(() => this._selected.delete(option) || this._selected.add(option))}
            />
          ))}
          <Chip
            text={otherText}
            width={chipWidth(otherText)}
            selected={this._isOtherSelected}
            onTap={() => this._toggleOther()}
          />
        </Wrap>
        {this._isOtherSelected && <Padding padding={{ top: 16 }}>{this._commentBox()}</Padding>}
        <SizedBox height={32} />
        <VTButton.green text="提交" enable={this._commitEnable} onTap={() => this._commit()} />
        <AnimatedBox
          height={Math.max(keyboardHeight, 1)}
          duration={rises ? 300 : 250}
          curve={rises ? Curves.easeOut : Curves.easeIn}
          onEnd={() => rises && quickScrollToBottom(this._scroll)}
        />
      </Column>
    );
  }

  private _commentBox(): ReactNode {
    // An open composition may run past the limit; it is cut when it ends.
    const length = Math.min(COMMENT_LIMIT, [...this._comment.text].length);
    return (
      <VTGestureDetector excludeFromSemantics onTap={() => this._focus.requestFocus()}>
        <Stack>
          <Box
            width={Number.POSITIVE_INFINITY}
            height={114}
            padding={{ horizontal: 12, top: 12, bottom: 36 }}
            color={Palette.backgroundLight}
            border={{ color: Palette.background, width: 0.5 }}
            radius={8}
          >
            <TextField
              controller={this._comment}
              focusNode={this._focus}
              minLines={3}
              maxLines={3}
              maxLength={COMMENT_LIMIT}
              style={textStyle}
              hint="请详细描述问题"
              hintStyle={hintStyle}
            />
          </Box>
          <Positioned right={12} bottom={12}>
            <Text style={counterStyle}>{`${length}/${COMMENT_LIMIT}`}</Text>
          </Positioned>
        </Stack>
      </VTGestureDetector>
    );
  }

  private _toggleOther(): void {
    if (this._isOtherSelected) this._endEditing();
    else this.after(EDITING_DELAY_MS, () => this._isOtherSelected && this._beginEditing());
    this.setState(() => (this._isOtherSelected = !this._isOtherSelected));
  }

  private _beginEditing(): void {
    if (!this.context.route?.isCurrent) return;
    this._focus.requestFocus();
    this.after(EDITING_DELAY_MS, () => quickScrollToBottom(this._scroll));
  }

  private _endEditing(): void {
    this._focus.unfocus();
  }

  private _commit(): void {
    if (!this.context.route?.isActive) return;
    // Ends an open composition, so it comes before the comment is read.
    this._endEditing();
    this.widget.onCommit({
      options: this.widget.options.filter((option) => this._selected.has(option)),
      comment: this._isOtherSelected ? this._comment.text : undefined,
    });
    this._close();
    ToastUtil.showShortToast('反馈提交成功，感谢～');
  }

  private _close(): void {
    this._endEditing();
    this.context.route?.close();
  }
}

export const FeedbackForm = view(FeedbackFormState);

function Chip({ text, width, selected, onTap }: { text: string; width: number; selected: boolean; onTap(): void }) {
  return (
    <VTGestureDetector onTap={onTap}>
      <Box
        width={width}
        height={40}
        radius={20}
        alignment="center"
        color={selected ? withOpacity(Palette.green, 0.1) : Palette.background}
        border={{ color: selected ? Palette.green : Palette.background, width: 0.5 }}
      >
        <Text style={selected ? selectedStyle : textStyle} maxLines={1} overflow="ellipsis">
          {text}
        </Text>
      </Box>
    </VTGestureDetector>
  );
}

export function FormCloseButton({ icon, size, onTap }: { icon: string; size: number; onTap(): void }) {
  return (
    <VTGestureDetector behavior="opaque" semanticsLabel="关闭" onTap={onTap}>
      <Box width={48} height={48} alignment="center">
        <VTImage.asset url={icon} width={size} height={size} />
      </Box>
    </VTGestureDetector>
  );
}
