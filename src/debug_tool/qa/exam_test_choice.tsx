import type { ReactNode } from 'react';
import { buildSettings } from '@/constants/build_settings';
import { Palette } from '@/constants/palette';
import { pushPage } from '@/infra/router/push_page';
import { askServer } from '@/infra/util/ask_server';
import { ExamCheckValueNotifier } from '@/infra/web/jsbridge/exam_check_value';
import { VTWebView } from '@/infra/web/webview/vt_webview';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { SmartBundle } from '@/packages/vt_smart_router';
import { clipboard, debugPrint } from '@/platform';
import { ReqOfGetCMSLessonMeta } from '@/protocol/common';
import {
  Align,
  Box,
  ListTile,
  Padding,
  SizedBox,
  Stack,
  State,
  TextEditingController,
  ValueNotifier,
  view,
} from '@/toolkit';
import { Divided, ScrollingColumn, ToolPage } from '../tool_page';
import { BusyGuard } from './busy_guard';
import { CmsPreview } from './cms_preview';
import type { CourseSummary } from './course_summary';
import { TestType } from './debug_exam';
import { ExamLevelChoice } from './exam_level_choice';
import { ExamTestLessonTree } from './exam_test_lesson_tree';
import { ExamTypeChoice } from './exam_type_choice';
import { IdForm, LESSON_FIELD } from './id_form';
import { parseInt64 } from './typed_ids';

/**
 * The content testers' page: it opens test questions, knowledge points and lessons. A hidden web page, the relay, lets
 * a tester send an id from their computer to the device that shows `did` in its title.
 */
class ExamTestChoiceState extends State<{ did: string }> {
  private readonly _guard = new BusyGuard();
  private readonly _preview = new CmsPreview(this, '接口错误');
  private readonly _models: CourseSummary = new ValueNotifier([]);
  private readonly _kpController = this.own(new TextEditingController());
  private readonly _lessonController = this.own(new TextEditingController());
  /** Grows with every lookup, so that several knowledge points can be played together. */
  private readonly _kpExerciseIds: bigint[] = [];

  override initState() {
    this.own(ExamCheckValueNotifier.listen(() => this._addData()));
    this.after(0, () => void this._guard.run(() => this._loadSummary()));
  }

  build() {
    const models = this._models;
    return (
      <ToolPage title={`${this.widget.did}-教研质检`}>
        <ScrollingColumn>
          {this._entry('定级测试(根据题型)', <ExamTypeChoice type={TestType.placement} models={models} />)}
          {this._entry('进阶测试(根据题型)', <ExamTypeChoice type={TestType.levelUp} models={models} />)}
          {this._entry('定级测试', <ExamLevelChoice type={TestType.placement} models={models} />)}
          {this._entry('进阶测试', <ExamLevelChoice type={TestType.levelUp} models={models} />)}
          {this._entry('自适应题库', <ExamTestLessonTree models={models} />)}
          <Padding padding={16}>
            <IdForm
              controller={this._kpController}
              hint="请输入知识点id"
              button="前往知识点测试"
              onTap={() => void this._guard.run(() => this._enterExercise(this._kpController.text))}
            />
          </Padding>
          <Padding padding={{ horizontal: 16, bottom: 8 }}>
            <IdForm
              {...LESSON_FIELD}
              controller={this._lessonController}
              button="前往CMSLesson"
              onTap={() => void this._guard.run(() => this._preview.playTyped(this._lessonController.text))}
            />
          </Padding>
          {this._backWeb()}
        </ScrollingColumn>
      </ToolPage>
    );
  }

  private _entry(title: string, page: ReactNode) {
    return (
      <Divided>
        <ListTile title={title} onTap={() => void pushPage(this.context, page)} />
      </Divided>
    );
  }

  private _backWeb() {
    const bundle = new SmartBundle({ url: `${buildSettings.qaRelayUrl}?id=${this.widget.did}` });
    return (
      <Align alignment="centerRight">
        <SizedBox width={400} height={100}>
          <Stack fit="expand" clip>
            <VTWebView bundle={bundle} />
            <Box color={Palette.white} />
          </Stack>
        </SizedBox>
      </Align>
    );
  }

  private async _loadSummary(): Promise<void> {
    const response = await askServer((api) => api.GetCMSLessonMeta(new ReqOfGetCMSLessonMeta()));
    if (response?.errNo !== 0) return void ToastUtil.showShortToast(response?.errTips ?? '接口错误哦');
    this._models.value = response.courseSummary;
    for (const { milestoneId, milestoneTitle } of response.courseSummary)
      debugPrint(`${milestoneId} --- ${milestoneTitle}`);
  }

  private _addData(): void {
    const { value } = ExamCheckValueNotifier.value;
    clipboard.setText(value).catch(debugPrint);
    this._kpController.text = value;
    this._lessonController.text = value;
  }

  private async _enterExercise(text: string): Promise<void> {
    debugPrint(text);
    const kpId = parseInt64(text);
    if (kpId === undefined) return void ToastUtil.showShortToast('格式错误');
    const ids = await this._preview.exerciseIdsOf(kpId);
    if (!ids) return;
    this._kpExerciseIds.push(...ids);
    await this._preview.playExercises(this._kpExerciseIds);
  }
}

export const ExamTestChoice = view(ExamTestChoiceState);
