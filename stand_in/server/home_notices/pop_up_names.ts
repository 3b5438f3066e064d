/** The sample pop-ups: every type, and the variants that look different. */
export const POP_UPS = [
  'card',
  'image',
  'unit_done',
  'milestone_done',
  'level_done',
  'clock_in',
  'level_change',
  'prepare_lesson',
  'companions',
  'companions_ahead',
  'overtaken',
  'overtaken_and_clock_in',
  'camp_goal',
  'learn_report',
  'archive_report',
  'study_team',
] as const;

export type PopUpName = (typeof POP_UPS)[number];
