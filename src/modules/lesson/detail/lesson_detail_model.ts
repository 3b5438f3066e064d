/** What `LessonDetailUI` draws. The lesson detail page and the level-up preview each fill it in their own way. */
import type { VTButtonStyle } from '@/infra/widget/vt_button';
import type { TagType } from '../lesson_entry';

export interface LessonDetailModel {
  /** A URL, or an asset path if `isCoverImgFromNet` is false. */
  coverImageUrl: string;
  isCoverImgFromNet: boolean;
  tagType: TagType;
  title: string;
  templateTextData: TemplateTextModel;
  cardModels: readonly LessonDetailCardModel[];
  /** From left to right. */
  bottomButtons: readonly LessonDetailBottomButton[];
  /** Without it the app bar has no switch control. */
  onSwitchLesson?: () => void;
}

export enum LessonDetailCardStatus {
  uncompleted,
  studying,
  completed,
  locked,
}

/** One step of the lesson. */
export interface LessonDetailCardModel {
  index: number;
  cardNum: number;
  /** The timeline is green down to this card's dot; -1 for none. */
  lastCompletedIndex: number;
  title: string;
  isLocked: boolean;
  status: LessonDetailCardStatus;
  /** Without it the card has no duration line. */
  predictCostSec?: number;
  /** The card shows the first line. */
  content: readonly string[];
  iconImageUrl: string;
  onTap?: () => void;
}

export interface LessonDetailBottomButton {
  content: string;
  onTap(): void;
  buttonStyle: VTButtonStyle;
  isDisable?: boolean;
}

export interface TemplateTextModel {
  /** Each dollar sign followed by empty braces is a placeholder. */
  template: string;
  values: readonly string[];
}

/** Splits a template into its texts (at even indices) and values (at odd ones). A missing value reads "0". */
export function templateRuns({ template, values }: TemplateTextModel): string[] {
  return template.split(/\$\{\}/).flatMap((text, i) => (i === 0 ? [text] : [values[i - 1] ?? '0', text]));
}
