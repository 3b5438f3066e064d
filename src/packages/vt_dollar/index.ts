export * from './parallel';
export * from './vt_dollar';
