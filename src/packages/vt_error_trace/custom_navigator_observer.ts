/** Knows the current page for error reports, and lets the first error of each page be printed in full. */
import type { ModalRoute, NavigatorObserver } from '@/toolkit';

export class CustomNavigatorObserver implements NavigatorObserver {
  currentRoute: ModalRoute<any> | null = null;
  /** Errors printed since the last change of the page. */
  printedErrors = 0;

  didPush(route: ModalRoute<any>): void {
    this.change(route);
  }

  didPop(_route: ModalRoute<any>, previousRoute: ModalRoute<any> | null): void {
    this.change(previousRoute);
  }

  didRemove(route: ModalRoute<any>, previousRoute: ModalRoute<any> | null): void {
    if (route === this.currentRoute) this.change(previousRoute);
  }

  didReplace({ newRoute }: { newRoute: ModalRoute<any> }): void {
    this.change(newRoute);
  }

  private change(route: ModalRoute<any> | null): void {
    this.printedErrors = 0;
    this.currentRoute = route;
  }
}
