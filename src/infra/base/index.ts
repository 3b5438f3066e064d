/** What every page is built on. */
export { BasePageState } from './base_page_state';
export { VTAppBar, VTAppBarBackButton, type VTAppBarBackButtonProps, type VTAppBarProps } from './vt_app_bar';
export { VTLifecycleState } from './vt_lifecycle_state';
export { type LoadOptions, PageStatus, type RefreshOptions, VTNetPageMixin } from './vt_net_page_mixin';
export { VTPressWidget } from './vt_press_widget';
export { VTScaffold, type VTScaffoldProps } from './vt_scaffold';
export { VTStateMixin } from './vt_state_mixin';
export { VTDarkModeStatusBarState, VTStatusBarModeState } from './vt_status_bar_state';
