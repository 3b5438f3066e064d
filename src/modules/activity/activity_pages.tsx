/** Which page plays which activity. The player passes over an activity that has no row here. */
import type { ReactNode } from 'react';
import { type Activity, ActivityType, ExerciseTypeV2 } from '@/protocol/common';
import { DialogVideoMain } from './activites/dialog_video_main';
import { ClickFillWordMain, WordsFragmentsMain } from './activites/exercise/character_selection';
import { ClickMatchMain } from './activites/exercise/click_match';
import { SingleChoiceAudioMain, SingleChoicePicMain, SingleChoiceText } from './activites/exercise/single_choice';
import { PresentNotesMain } from './activites/present_notes_main';
import type { ActivityModel } from './data/activity_model';
import { exerciseTypeOf } from './extension/activity_type';
import { SpeakFillMain } from './oral/fill/speak_fill_main';
import {
  ListeningRepeatOralExercise,
  type OralExerciseAbstract,
  ReadAfterOralExercise,
  ReadBlankOralExercise,
} from './oral/read_after/oral_exercise';
import { ReadAfterMain } from './oral/read_after/read_after_main';
import { PresentVideoMain } from './present_video/present_video_main';

/**
 * A page is a plain function that returns what to show, not a component itself. A function with
 * fewer parameters also fits the type, so pages that need nothing from the run leave out `model`.
 */
export type ActivityPage = (activity: Activity, model: ActivityModel) => ReactNode;

/**
 * Keyed by activity type, for activities that are not exercises. `satisfies` checks the rows but
 * keeps the exact keys; with a type annotation instead, `PlayedActivity` would widen to the whole
 * enum.
 */
const ACTIVITY_PAGES = {
  // Videos and notes
  [ActivityType.ACTIVITY_TYPE_SCENE_VIDEO]: (activity, model) => <DialogVideoMain data={activity} model={model} />,
  [ActivityType.ACTIVITY_TYPE_PRESENT_VIDEO]: (activity, model) => <PresentVideoMain data={activity} model={model} />,
  [ActivityType.ACTIVITY_TYPE_PRESENT_NOTES]: (activity) => <PresentNotesMain data={activity} />,
  // Oral dialogue
  [ActivityType.ACTIVITY_TYPE_ORAL_DIALOGUE]: (data, model) => <SpeakFillMain data={data} model={model} />,
} satisfies Partial<Record<ActivityType, ActivityPage>>;

/**
 * Takes the class, not an instance, because the exercise needs the activity, which is known only
 * when the page is built. Each call of the returned page makes a new exercise object.
 */
function readAfterPage(Kind: new (activity: Activity) => OralExerciseAbstract): ActivityPage {
  return (data, model) => <ReadAfterMain data={data} model={model} oralExercise={new Kind(data)} />;
}

/**
 * Separate from the table above because its keys belong to another enum; a number from one enum
 * must not be looked up in the other table.
 */
const EXERCISE_PAGES = {
  // Answered by tapping
  [ExerciseTypeV2.EXERCISE_TYPE_SINGLE_CHOICE]: (activity) => <SingleChoiceText activity={activity} />,
  [ExerciseTypeV2.EXERCISE_TYPE_SINGLE_IMAGE_CHOICE]: (activity) => <SingleChoicePicMain activity={activity} />,
  [ExerciseTypeV2.EXERCISE_TYPE_SINGLE_AUDIO_CHOICE]: (activity) => <SingleChoiceAudioMain activity={activity} />,
  [ExerciseTypeV2.EXERCISE_TYPE_BANKED_CLOZE]: (activity) => <ClickFillWordMain activity={activity} />,
  [ExerciseTypeV2.EXERCISE_TYPE_ASSEMBLE_VOCABULARY]: (activity) => <WordsFragmentsMain activity={activity} />,
  [ExerciseTypeV2.EXERCISE_TYPE_MATCH_VOCABULARY]: (activity) => <ClickMatchMain activity={activity} />,
  // Answered by speaking
  [ExerciseTypeV2.EXERCISE_TYPE_READ_AFTER]: readAfterPage(ReadAfterOralExercise),
  [ExerciseTypeV2.EXERCISE_TYPE_ORAL_CLOZE]: readAfterPage(ReadBlankOralExercise),
  [ExerciseTypeV2.EXERCISE_TYPE_LISTENING_REPEAT]: readAfterPage(ListeningRepeatOralExercise),
} satisfies Partial<Record<ExerciseTypeV2, ActivityPage>>;

/**
 * Both types follow the table rows, so adding or removing a row changes them too.
 */
export type PlayedActivity = keyof typeof ACTIVITY_PAGES;
export type PlayedExercise = keyof typeof EXERCISE_PAGES;

/**
 * An exercise is looked up only by its exercise type. If that has no row the result is undefined,
 * with no second try by `activity.type`.
 */
export function activityPageOf(activity: Activity): ActivityPage | undefined {
  const exerciseType = exerciseTypeOf(activity);
  const pages: Partial<Record<number, ActivityPage>> = exerciseType === undefined ? ACTIVITY_PAGES : EXERCISE_PAGES;
  // `??` rather than `||`, so an exercise type of 0 is still looked up as 0 in the exercise table.
  return pages[exerciseType ?? activity.type];
}
