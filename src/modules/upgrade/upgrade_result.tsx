import { isInView, VTNetPageMixin } from '@/infra/base';
import { leavePage } from '@/infra/router/leave_page';
import { askServer } from '@/infra/util/ask_server';
import { UIUtil } from '@/infra/util/ui_util';
import { openBySchema } from '@/infra/web/webview/open_by_schema';
import { FlareView } from '@/infra/widget/animation/flare_view';
import { VTButton } from '@/infra/widget/vt_button';
import { AnsweredTest } from '@/modules/exam/answered_test';
import { Learner } from '@/packages/account';
import { SESSION_EXPIRED } from '@/protocol/client';
import { ReqOfAdvanceTestResult, type RespOfAdvanceTestResult } from '@/protocol/common';
import { BackScope, Column, PositionedFill, ScrollView, Stack, State, view } from '@/toolkit';
import { BottomButton, BottomCover, bottomAreaHeight, FADE_TO_WHITE } from './bottom_blocks';
import { CertificateBlock, CommentBlock, ResultBlock } from './result_blocks';

const COUNT_DOWN_SECONDS = 3;

interface Props {
  testId: bigint;
  /** An earlier visit failed to load the result. If the server refuses it again, the learner may repeat the test. */
  isRetry?: boolean;
}

/** The outcome of a level-up test. It leads on to the report, by itself after a count-down. */
class UpgradeResultState extends VTNetPageMixin(State<Props>) {
  private _result!: RespOfAdvanceTestResult;
  private _countDown = 0;
  private _endTimer?: () => void;
  /** A report that can't be opened must not trap the learner: the back key and the button then close the page. */
  private _report: 'due' | 'opened' | 'unavailable' = 'due';

  override get needsLogin() {
    return true;
  }

  override initState() {
    super.initState();
    void this.loadData();
  }

  override startAnew(): void {
    leavePage(this.context);
  }

  override async request() {
    const { testId, isRetry } = this.widget;
    const request = ReqOfAdvanceTestResult.from({ testId });
    const result = await askServer((api) => api.AdvanceTestResult(request));
    return () => {
      const isRefused = result && result.errNo !== 0 && result.errNo !== SESSION_EXPIRED;
      if (result?.errNo === 0 || (isRefused && isRetry)) void new AnsweredTest(new Learner()).clear(testId);
      if (this.serverErrorInterceptor(result)) return;
      this._result = result;
      this._countFrom(COUNT_DOWN_SECONDS);
      this.setNormalState();
    };
  }

  private _countFrom(seconds: number): void {
    this.setState(() => (this._countDown = seconds));
    this._endTimer?.();
    this._endTimer = this.after(1000, () => {
      // The report takes the place of the result, so it waits until the learner has seen that.
      if (!isInView(this.context)) this._countFrom(seconds);
      else if (seconds === 0) this._enterReportView();
      else this._countFrom(seconds - 1);
    });
  }

  private _enterReportView(): void {
    this._endTimer?.();
    const isOpened = openBySchema(this.context, this._result.resultDetailSchema, { closeCurrent: true });
    this.setState(() => {
      this._report = isOpened ? 'opened' : 'unavailable';
      this._countDown = 0;
    });
  }

  private _onButton(): void {
    if (this._report === 'due') this._enterReportView();
    else if (this._report === 'unavailable') leavePage(this.context);
  }

  buildDataWidget() {
    const result = this._result;
    const top = UIUtil.getNotchTopPadding(this.context) + 20;
    const bottom = bottomAreaHeight(this.context);
    const label = `查看测试结果${this._countDown > 0 ? `（${this._countDown}s）` : ''}`;
    return (
      <Stack fit="expand">
        <BackScope onBack={() => this._report !== 'due'} />
        <ScrollView padding={{ horizontal: 20, top, bottom: bottom + 16 }}>
          <Column mainSize="min" cross="stretch" gap={16}>
            <ResultBlock result={result} />
            {result.testResult && result.has('certificate') ? (
              <CertificateBlock result={result} />
            ) : (
              <CommentBlock result={result} />
            )}
          </Column>
        </ScrollView>
        <BottomCover colors={FADE_TO_WHITE} height={bottom} />
        <BottomButton>
          <VTButton.green text={label} onTap={() => this._onButton()} />
        </BottomButton>
        {result.testResult && (
          <PositionedFill>
            <FlareView.confetti />
          </PositionedFill>
        )}
      </Stack>
    );
  }
}

export const UpgradeResult = view(UpgradeResultState);
