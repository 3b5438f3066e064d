/** Tracks the current page for error reports, so that each page's first error is printed in full. */
import type { ModalRoute, NavigatorObserver } from '@/toolkit';

export class CustomNavigatorObserver implements NavigatorObserver {
  currentRoute: ModalRoute | null = null;
  /** Errors printed since the last navigation. */
  printedErrors = 0;

  didPush(route: ModalRoute): void {
    this._change(route);
  }

  didPop(_route: ModalRoute, previousRoute: ModalRoute | null): void {
    this._change(previousRoute);
  }

  didRemove(route: ModalRoute, previousRoute: ModalRoute | null): void {
    if (route === this.currentRoute) this._change(previousRoute);
  }

  didReplace({ newRoute }: { newRoute: ModalRoute }): void {
    this._change(newRoute);
  }

  private _change(route: ModalRoute | null): void {
    this.printedErrors = 0;
    this.currentRoute = route;
  }
}
