import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { LoadingBar } from '@/infra/widget/loading/loading_bar';
import { PartnerText } from '@/infra/widget/text/partner_text';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Picture, Positioned, Row, SizedBox, Stack, view } from '@/toolkit';
import { RecordButton, RecordRipple } from '../../oral/record/record_button';
import { type SentenceRecordProps, SentenceRecordState } from '../../oral/record/sentence_record_state';

export const RECORD_BAR_HEIGHT = 96;

interface Props extends SentenceRecordProps {
  /** An attempt has been scored before. */
  isRetry: boolean;
  /** Skips the question. */
  next(): void;
}

/** The record control of the in-video read-after. */
class VideoRecordBarState extends SentenceRecordState<Props> {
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
}

export const VideoRecordBar = view(VideoRecordBarState);
