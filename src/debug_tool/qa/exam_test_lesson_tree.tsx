/*
 * Draws the course as nested folding tiles: milestones hold units, units hold lessons, and lessons
 * hold knowledge points. The milestones come from the inherited state, and each level's render
 * function maps the level below it. Folding levels go through `Branch`, while a knowledge point is
 * a plain row with a tap handler. That tap looks up the point's exercise ids and then plays them,
 * both steps inside one task of the inherited guard.
 */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { VTExpansionTile } from '@/infra/widget/vt_expansion_tile';
import type { DebugKnowledgePoint, DebugLesson, DebugMilestone, DebugUnit } from '@/protocol/common';
import { Box, type Color, ListTile, Text, view, withOpacity } from '@/toolkit';
import { regular, ScrollingColumn, ToolPage } from '../tool_page';
import { CmsPreview } from './cms_preview';
import { SummaryPageState } from './course_summary';

const GREY = 0xff9e9e9e;
const BLUE = 0xff2196f3;

/** The course as a folding tree. A tap on a knowledge point plays its exercises. */
class ExamTestLessonTreeState extends SummaryPageState {
  private readonly _preview = new CmsPreview(this, '接口错误哦');

  build() {
    return (
      <ToolPage title="自适应题库">
        <ScrollingColumn>{this.milestones.map(this._milestone)}</ScrollingColumn>
      </ToolPage>
    );
  }

  /**
   * The four render functions are arrow fields because they are passed bare to `map`; as ordinary
   * methods they would lose `this` and fail on the next level down.
   */
  private readonly _milestone = ({ milestoneTitle, units }: DebugMilestone, index: number) => (
    <Branch key={index} color={GREY} header={<Label title={milestoneTitle} size={16} />}>
      {units.map(this._unit)}
    </Branch>
  );

  private readonly _unit = ({ unitId, unitTitle, lessons }: DebugUnit, index: number) => (
    <Branch
      key={index}
      color={withOpacity(Palette.white, 0.38)}
      header={<Label title={`Unite ID: ${unitId}`} subtitle={unitTitle} size={14} />}
    >
      {lessons.map(this._lesson)}
    </Branch>
  );

  private readonly _lesson = ({ lessonId, lessonTitle, knowledgePoints }: DebugLesson, index: number) => (
    <Branch
      key={index}
      color={withOpacity(Palette.white, 0.54)}
      header={<Label title={`lesson ID: ${lessonId} `} subtitle={lessonTitle} size={12} />}
    >
      {knowledgePoints.map(this._knowledgePoint)}
    </Branch>
  );

  private readonly _knowledgePoint = ({ knowledgePointId, desc }: DebugKnowledgePoint, index: number) => (
    <Box key={index} color={withOpacity(Palette.white, 0.3)}>
      <Label
        title={`knowledgePointId ID: ${knowledgePointId} `}
        subtitle={desc}
        size={10}
        color={BLUE}
        onTap={() => this._getExercise(knowledgePointId)}
      />
    </Box>
  );

  private _getExercise(knowledgePointId: bigint): void {
    // A tap during a running task is dropped here, before it reaches the guard, so two quick taps
    // on one point lead to a single lookup and a single playback.
    if (this.guard.isBusy) return;
    void this.guard.run(async () => {
      const ids = await this._preview.exerciseIdsOf(knowledgePointId);
      // A lookup without a result stops here. An empty array is truthy, so it would still go on to
      // `playExercises`.
      if (ids) await this._preview.playExercises(ids);
    });
  }
}

export const ExamTestLessonTree = view(ExamTestLessonTreeState);

function Branch({ color, header, children }: { color: Color; header: ReactNode; children: ReactNode }) {
  return (
    <Box color={color}>
      <VTExpansionTile child={header}>{children}</VTExpansionTile>
    </Box>
  );
}

interface LabelProps {
  title: string;
  subtitle?: string;
  size: number;
  color?: Color;
  /**
   * Set for knowledge points alone; the headers of the folding tiles leave it out.
   */
  onTap?(): void;
}

function Label({ title, subtitle, size, color = Palette.black, onTap }: LabelProps) {
  const text = (content: string) => <Text style={regular(size, color, 22)}>{content}</Text>;
  // With no subtitle, or an empty one, the value passes through as it is and no `Text` element is
  // built.
  return <ListTile title={text(title)} subtitle={subtitle && text(subtitle)} onTap={onTap} />;
}
