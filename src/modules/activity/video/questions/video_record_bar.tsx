import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { LoadingBar } from '@/infra/widget/loading/loading_bar';
import { PartnerText } from '@/infra/widget/text/partner_text';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import type { ReadAfterExercise } from '@/protocol/common';
import { Picture, Positioned, Row, SizedBox, Stack, view } from '@/toolkit';
import { OralEngineState, type ScoringScope } from '../../oral/oral_engine_state';
import type { OralResult } from '../../oral/oral_result';
import { RecordButton, RecordRipple } from '../../oral/record/record_button';

export const RECORD_BAR_HEIGHT = 96;

interface Props {
  exercise: ReadAfterExercise;
  scope: ScoringScope;
  /** An attempt has been scored before. */
  isRetry: boolean;
  onOralEngineResultReturn(result: OralResult): void;
  /** Skips the question. */
  next(): void;
}

/** The record control of the in-video read-after. */
class VideoRecordBarState extends OralEngineState<Props> {
  override initState() {
    super.initState();
    this.initOralCallback((result) => this.widget.onOralEngineResultReturn(result), this.widget.scope);
    this._takeSentence();
  }

  override didUpdateWidget(old: Props) {
    super.didUpdateWidget(old);
    if (old.exercise !== this.widget.exercise) this._takeSentence();
  }

  build() {
    return (
      <SizedBox width={Infinity} height={RECORD_BAR_HEIGHT}>
        <Stack alignment="bottomCenter">{this._content()}</Stack>
      </SizedBox>
    );
  }

  private _content(): ReactNode {
    const onTap = () => this.onRecordTab();
    if (this.isRecording) return <RecordRipple onTap={onTap} />;
    if (this.isRecordLoading) return <LoadingBar initialShow />;
    const { isRetry, next } = this.widget;
    return (
      <>
        <RecordButton buttonWidth={54} recordWidth={28} buttonText={isRetry ? '点击重录' : '点击录音'} onTap={onTap} />
        <Positioned right={16} bottom={2}>
          <Row mainSize="min">
            <VTGestureDetector behavior="translucent" onTap={next}>
              <PartnerText text="跳过口语" color={Palette.textHint} />
            </VTGestureDetector>
            <Picture src="assets/images/video/next_arrow.png" width={12} height={12} />
          </Row>
        </Positioned>
      </>
    );
  }

  private _takeSentence(): void {
    const { englishStem, hasChivoxSpecialWords, specialWords, keyWords } = this.widget.exercise;
    this.handleSource(englishStem, hasChivoxSpecialWords ? specialWords : [], keyWords);
  }
}

export const VideoRecordBar = view(VideoRecordBarState);
