/** What the home page can offer instead of the next lesson. The panel lists these without loading the course. */
export const HOME_OFFERS = [
  'first_lesson',
  'first_lesson_from_ad',
  'lesson_or_test',
  'special_button',
  'review',
  'level_test',
  'milestone_test',
  'study_plan',
  'skip_lessons',
  'lesson_end',
  'level_overflow',
  'camp_report',
] as const;

export type HomeOffer = (typeof HOME_OFFERS)[number];
