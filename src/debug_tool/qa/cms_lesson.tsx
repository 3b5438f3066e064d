import { Palette } from '@/constants/palette';
import { Padding, State, TextEditingController, view } from '@/toolkit';
import { ScrollingColumn, ToolPage } from '../tool_page';
import { BusyGuard } from './busy_guard';
import { CmsPreview } from './cms_preview';
import { IdForm, LESSON_FIELD } from './id_form';

/** Plays any lesson of the CMS, or a list of exercises, by id. */
class CMSLessonState extends State {
  private readonly _controller = this.own(new TextEditingController());
  private readonly _guard = new BusyGuard();
  private readonly _preview = new CmsPreview(this, '接口错误哦');

  build() {
    return (
      <ToolPage title="cms lesson">
        <ScrollingColumn>
          <Padding padding={20}>
            <IdForm
              {...LESSON_FIELD}
              controller={this._controller}
              fillColor={Palette.background}
              gap={30}
              button="Enter"
              onTap={() => this._enterLesson()}
            />
          </Padding>
        </ScrollingColumn>
      </ToolPage>
    );
  }

  private _enterLesson(): void {
    void this._guard.run(() => this._preview.playTyped(this._controller.text));
  }
}

export const CMSLesson = view(CMSLessonState);
