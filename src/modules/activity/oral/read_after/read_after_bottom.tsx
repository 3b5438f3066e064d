import { Palette } from '@/constants/palette';
import { State, view } from '@/toolkit';
import { ActivityInheritedMixin } from '../../activity_inherited';
import { logResultOf, type OralResult } from '../oral_result';
import { RecordBottom } from '../record/record_bottom';
import { RecordOrNextBar } from '../record/record_or_next_bar';
import type { AudioRecordParams, SentenceRecordProps } from '../record/sentence_record_state';

interface Props extends Omit<SentenceRecordProps, 'recordParams'> {
  recoordParams: AudioRecordParams;
  visible: boolean;
  showNext: boolean;
}

/** The bottom of the read-after page: the record bar, or the next button, which logs the latest result. */
class ReadAfterBottomState extends ActivityInheritedMixin(State<Props>) {
  private _lastResult?: OralResult;

  build() {
    const { recoordParams, visible, showNext, onOralEngineResultReturn, onRecordingCallBack } = this.widget;
    // Without a sentence, no recording could ever be scored.
    const canGoOn = showNext || !recoordParams.originEn;
    return (
      <RecordOrNextBar visible={visible} showNext={canGoOn} nextColor={Palette.white} onNext={() => this._next()}>
        <RecordBottom
          recordParams={recoordParams}
          onRecordingCallBack={onRecordingCallBack}
          onOralEngineResultReturn={(result) => {
            this._lastResult = result;
            onOralEngineResultReturn(result);
          }}
        />
      </RecordOrNextBar>
    );
  }

  private _next(): void {
    this.activityInherited?.closeLogActivity(this._lastResult && logResultOf(this._lastResult));
    void this.activityInherited?.next();
  }
}

export const ReadAfterBottom = view(ReadAfterBottomState);
