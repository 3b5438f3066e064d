/** Matches once the home page is in the document. */
export const HOME_PAGE = 'img[srcset*="tabbar/tab_1"]';
