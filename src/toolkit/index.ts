/** The view layer over React and the DOM. It doesn't depend on the app. */
export * from './animation/animated_builder';
export * from './animation/animated_switcher';
export * from './animation/controller';
export * from './animation/curves';
export * from './animation/derived_animation';
export * from './animation/hero';
export * from './animation/implicit';
export * from './animation/moving';
export * from './animation/simulation';
export * from './animation/ticker';
export * from './animation/transitions';
export * from './animation/tween';
export * from './controls/action_sheet';
export * from './controls/list_tile';
export * from './controls/outlined_text_field';
export * from './controls/raised_button';
export * from './controls/toggles';
export { clamp } from './core/clamp';
export { type Color, cssColor, mixColors, withOpacity } from './core/color';
export { BuildContext, Notification, type Rect, useBuildContext } from './core/context';
export * from './core/debug_paint';
export * from './core/equality';
export * from './core/errors';
export * from './core/global_key';
export { type InheritedType, inherited } from './core/inherited';
export { NotificationListener } from './core/notification_listener';
export * from './core/notifiers';
export * from './core/on_screen';
export * from './core/owner';
export * from './core/run_app';
export * from './core/state';
export { type ViewProps, view } from './core/view';
export type { Point } from './gestures/arena';
export * from './gestures/gesture_detector';
export * from './gestures/pointers';
export {
  DOUBLE_TAP_MS,
  type DragEndDetails,
  type DragStartBehavior,
  type DragUpdateDetails,
  isDoubleTap,
  type TapCallbacks,
  type TouchDetails,
} from './gestures/recognizers';
export type { HitTestBehavior } from './gestures/touch_areas';
export * from './input/focus_node';
export { TextEditingController, type TextSelection } from './input/text_editing_controller';
export * from './input/text_field';
export { characters } from './input/text_limits';
export * from './layout/box';
export type * from './layout/decoration';
export * from './layout/effects';
export * from './layout/fitted_box';
export * from './layout/flex';
export type * from './layout/geometry';
export * from './layout/picture';
export type { BackgroundPicture, Fit } from './layout/picture_css';
export type { PieceProps } from './layout/piece';
export * from './layout/safe_area';
export * from './layout/stack';
export * from './navigation/back_scope';
export * from './navigation/dialog_route';
export * from './navigation/lazy_page';
export * from './navigation/navigator';
export * from './navigation/overlay';
export * from './navigation/page_route';
export * from './navigation/route';
export * from './navigation/route_observer';
export * from './painting/capture';
export * from './painting/custom_paint';
export * from './painting/dashes';
export * from './painting/named_animation';
export * from './painting/platform_view';
export * from './painting/texture';
export * from './screen/media_info';
export * from './screen/screen';
export * from './scroll/list_view';
export * from './scroll/page_view';
export * from './scroll/scroll_controller';
export * from './scroll/scroll_notifications';
export * from './scroll/scroll_physics';
export type { ScrollAnimation, ScrollPosition } from './scroll/scroll_position';
export * from './scroll/scroll_view';
export * from './scroll/tab_controller';
export * from './scroll/wheel_view';
export * from './text/fitting_text';
export { fontsReady } from './text/fonts';
export * from './text/measure';
export type { ParagraphOptions, StrutStyle, TextAlign, TextOverflow } from './text/paragraph';
export * from './text/text';
export * from './text/text_span';
export * from './text/text_style';
