/**
 * Mixin for a page that loads its data. Depending on `pageStatus` it renders a loading view, a network or server error
 * with a retry button, an empty view, or the content. Subclasses implement `buildDataWidget` and usually `request`,
 * which must finish by setting a status.
 *
 *     class WordListState extends VTNetPageMixin(VTLifecycleState<WordListProps>) {
 *       override initState() { super.initState(); this.loadData(); }
 *       override async request() {
 *         const response = await askServer((api) => api.GetMyVocabularyList(…));
 *         if (this.serverErrorInterceptor(response)) return;
 *         this.setNormalState();
 *       }
 *       buildDataWidget() { … }
 *     }
 */
import type { ReactNode } from 'react';
import { hasNetwork } from '@/infra/util/net_util';
import { EmptyView, NetErrorView, ServerErrorView } from '@/infra/widget/loading/error';
import { LoadingBar } from '@/infra/widget/loading/loading_bar';
import { debugPrint, unwatched } from '@/platform';
import { BackScope, Center, Column, Expanded, Stack } from '@/toolkit';
import type { StateClass } from './state_class';
import { VTScaffold } from './vt_scaffold';

export enum PageStatus {
  loading,
  netError,
  serverError,
  empty,
  normal,
}

export interface SetStateOptions {
  /** Re-renders even if the status is unchanged. Defaults to true. */
  isForce?: boolean;
}

export interface LoadOptions {
  netCheck?: boolean;
  showLoading?: boolean;
}

export interface RefreshOptions {
  /** Skips the refresh while offline. Defaults to true. */
  refreshInNet?: boolean;
  showLoading?: boolean;
}

export function VTNetPageMixin<B extends StateClass>(Base: B) {
  abstract class NetPageState extends Base {
    pageStatus = PageStatus.loading;
    /** Calls `onBackPressed` before the back key pops the page. */
    interceptBack = false;

    // Hooks for subclasses

    abstract buildDataWidget(): ReactNode;

    request(): void | Promise<void> {}

    /** Called on mount, and with the previous props on every update. */
    initData(_change: { oldWidget?: InstanceType<B>['widget'] } = {}): void {}

    buildAppBar(): ReactNode {
      return null;
    }

    async onBackPressed(): Promise<boolean> {
      return true;
    }

    /** What the back button of the error views does. By default, closes the page. */
    get backCallBack(): (() => void) | undefined {
      return undefined;
    }

    get resizeToAvoidBottomInset(): boolean {
      return false;
    }

    get appBarOverContent(): boolean {
      return false;
    }

    buildLoadingWidget(): ReactNode {
      return (
        <Center>
          <LoadingBar initialShow />
        </Center>
      );
    }

    buildNetworkErrorWidget(): ReactNode {
      return <NetErrorView retryClosure={() => this.refreshPage()} backClosure={this.backCallBack} />;
    }

    buildServerErrorWidget(): ReactNode {
      return <ServerErrorView retryClosure={() => this.refreshPage()} backClosure={this.backCallBack} />;
    }

    buildEmptyWidget(): ReactNode {
      return <EmptyView />;
    }

    buildContentWidget(content: ReactNode): ReactNode {
      if (this.appBarOverContent) {
        return (
          <Stack alignment="topCenter" clip>
            {content}
            <Column>{this.buildAppBar()}</Column>
          </Stack>
        );
      }
      return (
        <Column>
          {this.buildAppBar()}
          <Expanded>{content}</Expanded>
        </Column>
      );
    }

    // Methods for subclasses to call

    setLoadingState(options?: SetStateOptions): void {
      this._setPageStatus(PageStatus.loading, options);
    }

    setNetErrorState(options?: SetStateOptions): void {
      this._setPageStatus(PageStatus.netError, options);
    }

    setServerErrorState(options?: SetStateOptions): void {
      this._setPageStatus(PageStatus.serverError, options);
    }

    setEmptyState(options?: SetStateOptions): void {
      this._setPageStatus(PageStatus.empty, options);
    }

    setNormalState(options?: SetStateOptions): void {
      this._setPageStatus(PageStatus.normal, options);
    }

    /**
     * Resolves once `request()` has started; it doesn't wait for the response. If the connectivity check fails, shows
     * the network error and rejects, which a caller that doesn't await it may ignore.
     */
    loadData(options: LoadOptions = {}): Promise<void> {
      return unwatched(this._load(options));
    }

    async refresh({ refreshInNet = true, showLoading = true }: RefreshOptions = {}): Promise<void> {
      if ((await hasNetwork()) || !refreshInNet) void this.loadData({ showLoading });
    }

    /** The retry handler of the error views. */
    refreshPage({ showLoading = true }: { showLoading?: boolean } = {}): void {
      this.refresh({ showLoading }).catch(debugPrint);
    }

    /** Shows the server error and returns true if the response is missing or has a non-zero `errNo`. */
    serverErrorInterceptor(message: { errNo: number } | undefined): message is undefined {
      if (message?.errNo === 0) return false;
      this.setServerErrorState();
      return true;
    }

    override initState(): void {
      super.initState();
      this.initData();
    }

    override didUpdateWidget(oldWidget: InstanceType<B>['widget']): void {
      super.didUpdateWidget(oldWidget);
      this.initData({ oldWidget });
    }

    build(): ReactNode {
      return (
        <>
          {this.interceptBack && <BackScope onBack={() => this.onBackPressed()} />}
          <VTScaffold
            body={this.buildContentWidget(this._buildByStatus())}
            resizeToAvoidBottomInset={this.resizeToAvoidBottomInset}
          />
        </>
      );
    }

    private _buildByStatus(): ReactNode {
      switch (this.pageStatus) {
        case PageStatus.loading:
          return this.buildLoadingWidget();
        case PageStatus.netError:
          return this.buildNetworkErrorWidget();
        case PageStatus.serverError:
          return this.buildServerErrorWidget();
        case PageStatus.empty:
          return this.buildEmptyWidget();
        case PageStatus.normal:
          return this.buildDataWidget();
      }
    }

    private _setPageStatus(status: PageStatus, { isForce = true }: SetStateOptions = {}): void {
      if (this.pageStatus === status && !isForce) return;
      this.setState(() => {
        this.pageStatus = status;
      });
    }

    private async _load({ netCheck = true, showLoading = true }: LoadOptions): Promise<void> {
      if (showLoading) this.setLoadingState();
      try {
        if (netCheck && !(await hasNetwork())) return this.setNetErrorState();
      } catch (error) {
        this.setNetErrorState();
        throw error;
      }
      this._startRequest();
    }

    /** A request that rejects before setting a status must not leave the page loading forever. */
    private _startRequest(): void {
      try {
        Promise.resolve(this.request()).catch((error) => {
          debugPrint(error);
          if (this.pageStatus === PageStatus.loading) this.setServerErrorState();
        });
      } catch (error) {
        this.setServerErrorState();
        debugPrint(error);
      }
    }
  }
  return NetPageState;
}
