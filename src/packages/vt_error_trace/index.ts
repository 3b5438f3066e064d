export { CustomNavigatorObserver } from './custom_navigator_observer';
export { type CustomErrorDetails, TraceCallback } from './error_trace_struct';
export { runTraceApp } from './error_trace_utils';
