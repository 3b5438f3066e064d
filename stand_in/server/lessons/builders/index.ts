export * from './activities';
export * from './bubbles';
export * from './exercises';
export * from './script';
