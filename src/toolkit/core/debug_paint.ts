/** Outlines every piece of a page, for debugging layouts. */
export const debugPaint = {
  get sizeEnabled(): boolean {
    return document.documentElement.classList.contains('tk-show-sizes');
  },
  set sizeEnabled(on: boolean) {
    document.documentElement.classList.toggle('tk-show-sizes', on);
  },
};
