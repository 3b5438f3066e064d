import { VTDialog } from '@/infra/widget/vt_dialog';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { unwatched } from '@/platform';
import { State, showStandardDialog, view } from '@/toolkit';
import { ActivityInherited } from '../../activity_inherited';
import { saveSkipOralLesson } from '../../data/skip_oral_store';
import { ChatAction } from '../../widget/chat_buttons';
import { TeacherSide } from '../chat_sides';
import { oralButtonLog } from '../oral_button_log';

/** Lets a learner who cannot speak aloud right now drop the lesson's oral activities, after a confirmation. */
class SkipOralState extends State<{ logPosition: string }> {
  build() {
    return (
      <TeacherSide top={12}>
        <VTGestureDetector onTap={() => this._confirm()}>
          <ChatAction icon="assets/images/lesson/ic_skip.png" text="现在不方便，跳过口语" />
        </VTGestureDetector>
      </TeacherSide>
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
    oralButtonLog(this.context, 'click', 'skip_oral', this.widget.logPosition);
  }

  private _skip(): void {
    const player = ActivityInherited.of(this.context);
    if (!player) return;
    void unwatched(saveSkipOralLesson(player.data.id));
    void player.onSkipOral();
  }
}

export const SkipOral = view(SkipOralState);
