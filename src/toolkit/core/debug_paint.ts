/** Lets developers see how large each piece of a page is. */
export const debugPaint = {
  get sizeEnabled(): boolean {
    return document.documentElement.classList.contains('tk-show-sizes');
  },
  set sizeEnabled(on: boolean) {
    document.documentElement.classList.toggle('tk-show-sizes', on);
  },
};
