/** The report that the player shows after a review. Kept apart from `pop_ups`, which loads at start-up. */
export { showReviewReportPopUpNotice } from './notification/reports/review_report_pop';
