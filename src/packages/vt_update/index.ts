export * from './vt_update';
