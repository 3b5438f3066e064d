import type { ReactNode } from 'react';
import { swiftCurve } from '@/constants/movements';
import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { LoadingBar } from '@/infra/widget/loading/loading_bar';
import { type BuildContext, Center, IgnorePointer, Opacity, Padding, Stack, TransitionBuilder, view } from '@/toolkit';
import { RecordButton, RecordRipple } from '../record/record_button';
import { SentenceRecordState } from '../record/sentence_record_state';

const FADE_MS = 120;

/** The transparent record bar over the dialogue video. Its three controls fade in and out in the same place. */
class SpeakFillRecordBottomState extends SentenceRecordState {
  build(context: BuildContext) {
    const { isRecording, isRecordLoading } = this;
    return (
      <Padding padding={{ bottom: UIUtil.getNotchBottomPadding(context) }}>
        <Stack fit="expand">
          <Layer shown={isRecording}>
            <RecordRipple onTap={() => this.onStopRecord()} textColor={Palette.white} />
          </Layer>
          <Layer shown={isRecordLoading}>
            <LoadingBar initialShow />
          </Layer>
          <Layer shown={!isRecording && !isRecordLoading}>
            <RecordButton onTap={() => this.onRecordTab()} />
          </Layer>
        </Stack>
      </Padding>
    );
  }
}

export const SpeakFillRecordBottom = view(SpeakFillRecordBottomState);

/** Unmounts its child once faded out, so that no hidden animation keeps running over the video. */
function Layer({ shown, children }: { shown: boolean; children: ReactNode }) {
  return (
    <IgnorePointer ignoring={!shown}>
      <TransitionBuilder value={shown ? 1 : 0} duration={FADE_MS} curve={swiftCurve}>
        {(opacity: number) => (
          <Opacity opacity={opacity}>
            <Center>{(shown || opacity > 0) && children}</Center>
          </Opacity>
        )}
      </TransitionBuilder>
    </IgnorePointer>
  );
}
