/** A developer's dialog that lists the running lesson's activities and jumps to one. */
import { Fragment } from 'react';
import { Palette } from '@/constants/palette';
import { Dialog, showDialog } from '@/infra/widget/dialog/dialog';
import { regular } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { debugPrint } from '@/platform';
import { type Activity, ActivityType, ExerciseTypeV2 } from '@/protocol/common';
import {
  Box,
  type BuildContext,
  type Color,
  Column,
  Padding,
  ScrollView,
  SizedBox,
  Text,
  useBuildContext,
} from '@/toolkit';
import type { ActivityInherited } from '../activity_inherited';
import type { PlayedExercise } from '../activity_pages';
import type { ModuleActivity } from '../data/activity_data_wrapper';
import { exerciseTypeOf, isOralFilterActivity } from '../extension/activity_type';

const ACTIVITY_LABELS: Partial<Record<ActivityType, string>> = {
  [ActivityType.ACTIVITY_TYPE_SCENE_VIDEO]: '情景视频',
  [ActivityType.ACTIVITY_TYPE_PRESENT_VIDEO]: '知识点讲解',
  [ActivityType.ACTIVITY_TYPE_PRESENT_NOTES]: '老师敲黑板',
  [ActivityType.ACTIVITY_TYPE_RECAP]: '句型回顾',
  [ActivityType.ACTIVITY_TYPE_ORAL_DIALOGUE]: '口语填空',
};

const EXERCISE_LABELS: Partial<Record<ExerciseTypeV2, string>> = {
  [ExerciseTypeV2.EXERCISE_TYPE_SINGLE_CHOICE]: '文本单选',
  [ExerciseTypeV2.EXERCISE_TYPE_SINGLE_IMAGE_CHOICE]: '图片单选',
  [ExerciseTypeV2.EXERCISE_TYPE_SINGLE_AUDIO_CHOICE]: '音频单选',
  [ExerciseTypeV2.EXERCISE_TYPE_BANKED_CLOZE]: '填空',
  [ExerciseTypeV2.EXERCISE_TYPE_ASSEMBLE_VOCABULARY]: '单词碎片',
  [ExerciseTypeV2.EXERCISE_TYPE_MATCH_VOCABULARY]: '消消乐',
  [ExerciseTypeV2.EXERCISE_TYPE_READ_AFTER]: '口语跟读',
  [ExerciseTypeV2.EXERCISE_TYPE_ORAL_CLOZE]: '口语填空(1.20)',
  [ExerciseTypeV2.EXERCISE_TYPE_LISTENING_REPEAT]: '口语复述(1.20)',
} satisfies Record<PlayedExercise, string>;

function activityName(activity: Activity): string {
  debugPrint(`type:${ActivityType[activity.type]}`);
  const exerciseType = exerciseTypeOf(activity);
  const label = exerciseType === undefined ? ACTIVITY_LABELS[activity.type] : EXERCISE_LABELS[exerciseType];
  if (!label) return '未知题型';
  const namesExercise = exerciseType !== undefined && !isOralFilterActivity(activity);
  return `${label}:\n${namesExercise ? ExerciseTypeV2[exerciseType] : ActivityType[activity.type]}`;
}

const styleOf = (color: Color) => regular(14, color);

export function showActivityListDialog(context: BuildContext, player: ActivityInherited): void {
  void showDialog(context, () => <DebugActivityList player={player} />);
}

function DebugActivityList({ player }: { player: ActivityInherited }) {
  const context = useBuildContext();
  const row = (entry: ModuleActivity, position: number) => {
    const { activity } = entry;
    const jump = () => {
      context.route?.close();
      player.switchActivity(entry);
    };
    return (
      <VTGestureDetector key={position} behavior="opaque" onTap={jump}>
        <Padding padding={8}>
          <Text style={styleOf(entry === player.currentActivity ? 0xffff9f52 : Palette.black)}>
            {`ID: ${activity.exerciseActivity.exercise.exerciseId} ${activityName(activity)}`}
          </Text>
        </Padding>
      </VTGestureDetector>
    );
  };
  return (
    <Dialog>
      <SizedBox height={450}>
        <ScrollView>
          <Column mainSize="min" cross="stretch">
            {[...player.model.dataWrapper.moduleDataMap].map(([index, entries]) => (
              <Fragment key={index}>
                <Box color={0xff83f2c2} padding={8}>
                  <Text style={styleOf(Palette.white)}>{`模块：${player.data.modules[index]!.title}`}</Text>
                </Box>
                {entries.map(row)}
              </Fragment>
            ))}
          </Column>
        </ScrollView>
      </SizedBox>
    </Dialog>
  );
}
