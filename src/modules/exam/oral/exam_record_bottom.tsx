/*
 * Draws the controls of an oral question in a bar of fixed height, so that changing between them
 * moves nothing around it. The inherited recording state decides between button, wave and loading
 * bar, and a verdict from the parent overrides them all. Taps go back to the inherited methods
 * that start and stop a recording.
 */
import { Palette } from '@/constants/palette';
import { VTImage } from '@/infra/widget/image/vt_image';
import { LoadingBar } from '@/infra/widget/loading/loading_bar';
import { medium, regular } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import {
  RecordButton,
  RecordRipple,
  type SentenceRecordProps,
  SentenceRecordState,
} from '@/modules/activity/recording';
import { Box, type Color, Row, Text, type TextStyle, view } from '@/toolkit';
import { ExamColors } from '../exam_look';

/**
 * Shared by the record button and the verdict mark, so the mark appears at the size of the button
 * it replaces.
 */
const BUTTON_SIZE = 80;

interface ExamRecordBottomProps extends SentenceRecordProps {
  /** Replaces the controls with the right or wrong mark. */
  verdict: boolean | undefined;
  /** Called at the tap, whether or not a recording starts. */
  onRecordTap?(): void;
  /** Adds the link that skips the oral part. */
  onSkip?(): void;
}

/** The bar of the oral questions: the record button, the wave, the wait for the score, and the verdict. */
class ExamRecordBottomState extends SentenceRecordState<ExamRecordBottomProps> {
  override onRecordTab(): void {
    // The inherited handling of the tap runs first; the parent's callback follows without asking
    // what came of it.
    super.onRecordTab();
    this.widget.onRecordTap?.();
  }

  protected override textStyle(color: Color, _text: string, underline: boolean): TextStyle {
    // The underline is set explicitly in both cases, so a word without one gets "none" rather than
    // whatever the base style carries.
    return medium(20, color).copyWith({ decoration: underline ? 'underline' : 'none' });
  }

  build() {
    // While recording, the whole bar submits.
    return (
      <VTGestureDetector
        behavior="opaque"
        excludeFromSemantics
        onTap={this.isRecording ? () => this.onStopRecord() : undefined}
      >
        <Box height={156} alignment="center">
          {this._content()}
        </Box>
      </VTGestureDetector>
    );
  }

  private _content() {
    const { verdict, onSkip } = this.widget;
    // The order of the cases matters: a verdict wins even while a recording or its scoring is
    // still marked as running. The comparison is with undefined because false is a verdict too and
    // shows the wrong mark.
    if (verdict !== undefined) {
      const url = `assets/images/exam/${verdict ? 'bingo' : 'wrong'}.png`;
      return (
        <VTImage.asset url={url} width={BUTTON_SIZE} height={BUTTON_SIZE} semanticLabel={verdict ? '正确' : '错误'} />
      );
    }
    if (this.isRecording) return <RecordRipple onTap={() => this.onStopRecord()} textColor={ExamColors.grey} />;
    if (this.isRecordLoading) return <LoadingBar initialShow isDarkTheme={false} />;
    // The skip link belongs to the record button, so it is not offered while recording, while
    // waiting for the score or beside a verdict.
    const footer = onSkip && <SkipLink onTap={onSkip} />;
    return <RecordButton onTap={() => this.onRecordTab()} buttonWidth={BUTTON_SIZE} footer={footer} />;
  }
}

export const ExamRecordBottom = view(ExamRecordBottomState);

function SkipLink({ onTap }: { onTap(): void }) {
  return (
    <VTGestureDetector behavior="opaque" onTap={onTap}>
      <Box padding={{ top: 12, bottom: 8 }}>
        <Row mainSize="min" gap={2}>
          <Text style={regular(14, Palette.mint)}>跳过，查看当前定级结果</Text>
          <VTImage.asset url="assets/images/green_arrow.png" width={16} height={16} />
        </Row>
      </Box>
    </VTGestureDetector>
  );
}
