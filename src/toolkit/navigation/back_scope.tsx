/** Lets a view veto the back key for its route. Outer scopes are asked first; a programmatic `pop()` asks none. */
import type { ReactNode } from 'react';
import { State } from '../core/state';
import { view } from '../core/view';
import type { BackGuard } from './route';

class BackScopeState extends State<{ onBack: BackGuard; children?: ReactNode }> {
  override initState() {
    const route = this.context.route;
    if (route) this.own(route.addBackGuard(() => this.widget.onBack()));
  }

  build() {
    return this.widget.children;
  }
}

export const BackScope = view(BackScopeState);
