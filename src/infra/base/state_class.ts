/** What the mixins of this folder can be put on: any class of states. */
import type { State } from '@/toolkit';

export type StateClass = abstract new (...args: any[]) => State<any>;
