/** Any `State` constructor; the base type of the mixins in this folder. */
import type { State } from '@/toolkit';

export type StateClass = abstract new (...args: any[]) => State<any>;
