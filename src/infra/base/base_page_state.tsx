/** Base class for a page with a title bar above its content. */
import type { ReactNode } from 'react';
import { VTAppBar } from './vt_app_bar';
import { VTScaffold } from './vt_scaffold';
import { VTStatusBarModeState } from './vt_status_bar_state';

export abstract class BasePageState<P extends object = object> extends VTStatusBarModeState<P> {
  override statusBarDarkMode = false;
  title = '';
  noBackButton = false;
  backClosure?: () => void;
  resizeToAvoidBottomInset = true;

  abstract buildContentWidget(): ReactNode;

  buildAppBar(): ReactNode {
    return (
      <VTAppBar
        titleText={this.title}
        leftAction={this.noBackButton ? null : undefined}
        backClosure={this.backClosure}
      />
    );
  }

  build(): ReactNode {
    return (
      <VTScaffold
        appBar={this.buildAppBar()}
        body={this.buildContentWidget()}
        resizeToAvoidBottomInset={this.resizeToAvoidBottomInset}
      />
    );
  }
}
