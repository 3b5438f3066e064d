/** Queries on the messages that a lesson video shows. */
import { latin } from '@/infra/widget/text/text_styles';
import {
  type Activity,
  SubtitleMode,
  type UserLessonDetail,
  type VideoStruct,
  type VideoSubtitle,
} from '@/protocol/common';
import { TextSpan, TextSpanBase } from '@/toolkit';
import { isReadAfter, isVideoTextAnySelection, isVideoTextSingleSelection } from '../extension/activity_type';
import { VideoSubtitleType } from './common_video_value';

/** The URL of a video's cover at its original size. Preloading must request the same one. */
export function coverUrlOf({ coverImage }: VideoStruct): string {
  return `${coverImage.url}~0x0.webp`;
}

/** Whether the line has no key point worth a card. */
export function keySubtitleIsEmpty({ extend }: VideoSubtitle): boolean {
  return !extend.keyPoint.englishText && !extend.keyPoint.chineseText;
}

export function subtitleIsEmpty({ english, chinese }: VideoSubtitle): boolean {
  return !english && !chinese;
}

/** Whether the activity can be posed inside a video. One without content could never be answered. */
export function identifyVideoActivity(activity: Activity): boolean {
  const { readAfter, singleTextChoice, selectAny } = activity.exerciseActivity.exercise;
  if (isReadAfter(activity)) return readAfter.englishStem !== '';
  if (isVideoTextSingleSelection(activity)) return singleTextChoice.options.length > 0;
  return isVideoTextAnySelection(activity) && selectAny.options.length > 0;
}

/** The subtitles that a lesson's videos start with. */
export function videoSubtitleType({ subtitleMode }: UserLessonDetail): VideoSubtitleType {
  if (subtitleMode === SubtitleMode.SUBTITLE_MODE_ENGLISH) return VideoSubtitleType.english;
  return subtitleMode === SubtitleMode.SUBTITLE_MODE_NON ? VideoSubtitleType.none : VideoSubtitleType.all;
}

/** Restyles a scored sentence for the in-video read-after, keeping each word's colour. */
export function toVideoSpan(span: TextSpanBase): TextSpan {
  const children = (span.children ?? [])
    .filter((child): child is TextSpanBase => child instanceof TextSpanBase)
    .map(({ text, style }) => {
      const restyled = latin(20, style?.color);
      return new TextSpan({ text, style: restyled });
    });
  return new TextSpan({ children });
}
