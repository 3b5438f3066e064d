/**
 * Mixin for a page that loads its data. Depending on `pageStatus` it renders a loading view, a network or server error
 * with a retry button, an empty view, or the content. Subclasses implement `buildDataWidget` and usually `request`,
 * which loads the data and returns a function that shows it by setting a status. Only the latest load is shown.
 *
 * The page belongs to the learner who is logged in. When another one logs in, its route restarts, so that the views
 * begin with empty fields and load that learner's data. What a guest has loaded is loaded again after the login.
 *
 *     class WordListState extends VTNetPageMixin(VTLifecycleState<WordListProps>) {
 *       override initState() { super.initState(); this.loadData(); }
 *       override async request() {
 *         const response = await askServer((api) => api.GetMyVocabularyList(…));
 *         return () => {
 *           if (this.serverErrorInterceptor(response)) return;
 *           this._words = response.vocabularyList;
 *           this.setNormalState();
 *         };
 *       }
 *       buildDataWidget() { … }
 *     }
 */
import type { ReactNode } from 'react';
import { LoginInterceptor } from '@/infra/router/login_interceptor';
import { routerHooks } from '@/infra/router/router_hooks';
import { hasNetwork } from '@/infra/util/net_util';
import { EmptyView, NetErrorView, ServerErrorView } from '@/infra/widget/loading/error';
import { LoadingBar } from '@/infra/widget/loading/loading_bar';
import { Account, Learner } from '@/packages/account';
import { debugPrint, unwatched } from '@/platform';
import { SESSION_EXPIRED } from '@/protocol/client';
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

type ShowResult = () => void;

/** Identifies a load, and says who was logged in when it started. */
interface Load {
  readonly session: number;
  readonly userID: bigint | undefined;
}

export function VTNetPageMixin<B extends StateClass>(Base: B) {
  abstract class NetPageState extends Base {
    pageStatus = PageStatus.loading;
    /** Calls `onBackPressed` before the back key pops the page. */
    interceptBack = false;
    /** Whose page it is, and whose data it shows. */
    readonly learner = new Learner();
    private _latestLoad?: Load;

    // Hooks for subclasses

    abstract buildDataWidget(): ReactNode;

    /**
     * Resolves with a function that shows the result. It is only called if no other load has started meanwhile. `show`
     * does the same at once, for a result that comes in parts.
     */
    request(_show: (result: ShowResult) => void): void | ShowResult | Promise<void | ShowResult> {}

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

    /** Called when another learner has logged in, once the page is uncovered. */
    startAnew(): void {
      this.context.route?.restart();
    }

    /** False for a page that handles logins itself. */
    get followsLogins(): boolean {
      return true;
    }

    /** Whether the page has nothing for a guest. By default, true if its route can only be opened after a login. */
    get needsLogin(): boolean {
      return new LoginInterceptor().matchInterceptRules(this.context.route?.settings.name ?? '', {});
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

    // Members for subclasses to use

    /** Whether the page belongs to a learner, and nobody is logged in. */
    get isLoggedOut(): boolean {
      return Account.instance.isLogin === false && this.learner.userID !== undefined;
    }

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
     *
     * While its learner is logged out, a page that needs a login loads nothing, and any other keeps what it shows if
     * `showLoading` is false.
     */
    loadData(options: LoadOptions = {}): Promise<void> {
      return unwatched(this._load(options));
    }

    async refresh({ refreshInNet = true, showLoading = true }: RefreshOptions = {}): Promise<void> {
      if ((await hasNetwork()) || !refreshInNet) void this.loadData({ showLoading });
    }

    /** Ignores the load in flight, whose data may be older than a change that the page has just made. */
    dropLoad(): void {
      this._latestLoad = this._latestLoad && { ...this._latestLoad };
    }

    /** The retry handler of the error views. Asks for the login first if necessary; the page then loads by itself. */
    refreshPage({ showLoading = true }: { showLoading?: boolean } = {}): void {
      if (!this.needsLogin || !this.logoutInterceptor()) this.refresh({ showLoading }).catch(debugPrint);
    }

    /**
     * Asks for the login and returns true if the page's learner has been logged out. A tap that stores something calls
     * it first, since the server would refuse.
     */
    logoutInterceptor(): boolean {
      if (!this.isLoggedOut) return false;
      void unwatched(routerHooks.requestLogin(this.context, 'page_retry'));
      return true;
    }

    /** Shows the server error and returns true if the response is missing or has a non-zero `errNo`. */
    serverErrorInterceptor(message: { errNo: number } | undefined): message is undefined {
      if (message?.errNo === 0) return false;
      // The learner is about to be logged out. What they see stays.
      if (message?.errNo !== SESSION_EXPIRED || !this._hasContent) this.setServerErrorState();
      return true;
    }

    override initState(): void {
      super.initState();
      const callback = () => void unwatched(this._onAccountEvent());
      this.own(Account.instance.addObserver({ observer: {}, callback }));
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
      // The content is hidden, not dropped: the login may be given up.
      switch (this._isOutdated ? PageStatus.loading : this.pageStatus) {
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
      this.setState(() => (this.pageStatus = status));
    }

    private get _hasContent(): boolean {
      return this.pageStatus === PageStatus.normal || this.pageStatus === PageStatus.empty;
    }

    /** Whether a login has made the page outdated. It has not if the same learner is back and still sees their data. */
    private get _isOutdated(): boolean {
      const { isLogin, session, userID } = Account.instance;
      const load = this._latestLoad;
      // Read first: a page that was opened before the user was known belongs to the first one.
      const isSameLearner = this.learner.isCurrent;
      if (!isLogin || !this.followsLogins) return false;
      // Also if the page loads nothing: it may hold a half-filled form.
      if (!isSameLearner) return true;
      return load !== undefined && load.session !== session && (load.userID !== userID || !this._hasContent);
    }

    /** Loads once the login and whatever else covers the page have closed, unless the page does so by itself. */
    private async _onAccountEvent(): Promise<void> {
      if (!this._isOutdated) return;
      this.dropLoad();
      // Without its load, the page would keep loading if the login is given up.
      this._setPageStatus(this.pageStatus === PageStatus.loading ? PageStatus.serverError : this.pageStatus);
      if (!(await this.context.route?.whenCurrent())) return;
      if (this._isOutdated) await this.loadData();
      else this.setState();
    }

    private async _load({ netCheck = true, showLoading = true }: LoadOptions): Promise<void> {
      const { isLogin, session, userID } = Account.instance;
      if (!this.mounted) return;
      if (isLogin && !this.learner.isCurrent && this.followsLogins) return this.startAnew();
      if (this.isLoggedOut && (this.needsLogin || (!showLoading && this._hasContent))) return;

      if (showLoading || this._isOutdated) this.setLoadingState();
      const load: Load = { session, userID };
      this._latestLoad = load;
      try {
        if (netCheck && !(await hasNetwork())) return this._apply(load, () => this.setNetErrorState());
      } catch (error) {
        this._apply(load, () => this.setNetErrorState());
        throw error;
      }
      this._apply(load, () => this._startRequest(load));
    }

    private _apply(load: Load, show: ShowResult | void): void {
      if (!this.mounted || load !== this._latestLoad) return;
      // A reload that a login or logout has interrupted has no result.
      if (this._hasContent && load.session !== Account.instance.session) return;
      show?.();
    }

    /** A request that rejects before setting a status must not leave the page loading forever. */
    private _startRequest(load: Load): void {
      const onLateError = (error: unknown) => {
        debugPrint(error);
        this._apply(load, () => this.pageStatus === PageStatus.loading && this.setServerErrorState());
      };
      try {
        Promise.resolve(this.request((part) => this._apply(load, part)))
          .then((show) => this._apply(load, show))
          .catch(onLateError);
      } catch (error) {
        this.setServerErrorState();
        debugPrint(error);
      }
    }
  }
  return NetPageState;
}
