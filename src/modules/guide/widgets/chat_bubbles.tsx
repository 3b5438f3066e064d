/** The teacher's and the learner's bubbles in the onboarding chats. */
import { Palette } from '@/constants/palette';
import { regular } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Box, Flexible, Padding, Picture, Row, State, Text, view } from '@/toolkit';
import { CHAT_CARD } from '../guide_look';

/** Keeps a stray tap from undoing an answer that has just appeared. */
const EDIT_DELAY_MS = 3000;

const teacherStyle = regular(16, Palette.background);
const learnerStyle = teacherStyle.copyWith({ color: Palette.text });

export function GuideChat({ content, bottomMargin = 16 }: { content: string; bottomMargin?: number }) {
  return (
    <Box alignment="topLeft" padding={{ bottom: bottomMargin }}>
      <Box padding={16} radius={12} color={CHAT_CARD}>
        <Text style={teacherStyle}>{content}</Text>
      </Box>
    </Box>
  );
}

export interface StudentChatProps {
  content: string;
  /** The answer, underlined after `content`. */
  contentVarible?: string;
  /** Makes the answer editable. */
  onEdit?(): void;
}

class StudentChatState extends State<StudentChatProps> {
  private _isTappable = false;

  override initState() {
    this.after(EDIT_DELAY_MS, () => (this._isTappable = true));
  }

  build() {
    const { content, onEdit } = this.widget;
    return (
      <Box alignment="topRight" padding={{ bottom: 24 }}>
        <Box height={54} radius={12} color={0xf2ffffff} padding={{ left: 16, right: onEdit ? 0 : 16 }}>
          <Row mainSize="min">
            <Text style={learnerStyle}>{content}</Text>
            <Flexible>{this._buildAnswer()}</Flexible>
          </Row>
        </Box>
      </Box>
    );
  }

  private _buildAnswer() {
    const { contentVarible, onEdit } = this.widget;
    return (
      <VTGestureDetector behavior="opaque" onTap={onEdit && (() => this._isTappable && onEdit())}>
        <Row mainSize="min">
          {contentVarible && (
            <Flexible>
              <Box margin={{ top: 1.5 }} border={{ bottom: { color: Palette.textDisabled, width: 1.5 } }}>
                <Text style={learnerStyle} maxLines={1} overflow="ellipsis">
                  {contentVarible}
                </Text>
              </Box>
            </Flexible>
          )}
          {onEdit && (
            <Padding padding={{ left: 11.5, right: 15, vertical: 18 }}>
              <Picture src="assets/images/guide/guide_chat_edit.png" width={17} height={17} />
            </Padding>
          )}
        </Row>
      </VTGestureDetector>
    );
  }
}

export const StudentChat = view(StudentChatState);
