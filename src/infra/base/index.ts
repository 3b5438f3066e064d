/** Base classes, mixins and frames for pages. */
export { BasePageState } from './base_page_state';
export { VTAppBar, VTAppBarBackButton } from './vt_app_bar';
export { isAppInFront, isInView, VTLifecycleState, whenAppInFront } from './vt_lifecycle_state';
export { PageStatus, VTNetPageMixin } from './vt_net_page_mixin';
export { VTPlayerState } from './vt_player_state';
export { VTPressWidget } from './vt_press_widget';
export { VTScaffold } from './vt_scaffold';
export { VTStateMixin } from './vt_state_mixin';
export { statusBarObserver, VTStatusBarModeState } from './vt_status_bar_state';
