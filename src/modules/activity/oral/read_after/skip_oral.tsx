import { VTDialog } from '@/infra/widget/dialog/vt_dialog';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { unwatched } from '@/platform';
import { Box, State, showStandardDialog, view } from '@/toolkit';
import { ActivityInherited } from '../../activity_inherited';
import { saveSkipOralLesson } from '../../data/skip_oral_store';
import { ChatAction } from '../../widget/chat_buttons';
import { skipLog } from '../oral_button_log';

/** Lets a learner who cannot speak aloud right now drop the lesson's oral activities, after a confirmation. */
class SkipOralState extends State<{ logPosition: string }> {
  build() {
    // Not `TeacherSide`: its margin leaves too little room for the label on a narrow screen.
    return (
      <Box alignment="topLeft" padding={{ top: 12 }}>
        <VTGestureDetector onTap={() => this._confirm()}>
          <ChatAction icon="assets/images/lesson/ic_skip.png" text="现在不方便，跳过口语" />
        </VTGestureDetector>
      </Box>
    );
  }

  private _confirm(): void {
    const dialog = (
      <VTDialog
        title="现在不方便录音？先跳过口语练习，稍后再练习"
        positive="跳过口语"
        negative="继续学习"
        positiveCallBack={() => this.after(0, () => this._skip())}
      />
    );
    void showStandardDialog(this.context, () => dialog, { barrierDismissible: false });
    skipLog(this.context, 'click', this.widget.logPosition);
  }

  private _skip(): void {
    const player = ActivityInherited.of(this.context);
    if (!player) return;
    void unwatched(saveSkipOralLesson(player.data.id, player.model.learner));
    void player.onSkipOral();
  }
}

export const SkipOral = view(SkipOralState);
