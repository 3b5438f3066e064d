import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { LoadingBar } from '@/infra/widget/loading/loading_bar';
import { Align, AnimatedSwitcher, Box, type BuildContext, view } from '@/toolkit';
import { RecordButton, RecordRipple } from './record_button';
import { SentenceRecordState } from './sentence_record_state';

export function recordBottomH(context: BuildContext): number {
  return 104 + UIUtil.getNotchBottomPadding(context);
}

/** The white record bar: the button, the wave while recording, then the loading indicator. */
class RecordBottomState extends SentenceRecordState {
  build(context: BuildContext) {
    const padding = { bottom: UIUtil.getNotchBottomPadding(context) + 16 };
    return (
      <Box color={Palette.white} width={Infinity} height={recordBottomH(context)} padding={padding}>
        <AnimatedSwitcher duration={120} fit="expand">
          <Align key={this.isRecording ? 'recording' : 'normal'} alignment="bottomCenter">
            {this._control()}
          </Align>
        </AnimatedSwitcher>
      </Box>
    );
  }

  private _control() {
    if (this.isRecording) return <RecordRipple onTap={() => this.onStopRecord()} />;
    if (this.isRecordLoading) return <LoadingBar initialShow />;
    return <RecordButton onTap={() => this.onRecordTab()} />;
  }
}

export const RecordBottom = view(RecordBottomState);
