import type { ScrollView } from '#engine';

export const ScrollUtils = {
  /** Scrolls a horizontal list by its visible width, within one second. */
  scrollOnePageHorizontal(scrollView: ScrollView, backwards = false, pages = 1): void {
    const { x, y } = scrollView.getOffset();
    const way = scrollView.view.width * pages;
    scrollView.scrollToOffset({ x: backwards ? x - way : x + way, y }, 1);
  },
};
