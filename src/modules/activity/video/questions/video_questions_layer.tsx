import type { ReactNode } from 'react';
import { riseCurve } from '@/constants/movements';
import { UIUtil } from '@/infra/util/ui_util';
import type { Activity } from '@/protocol/common';
import {
  AnimationController,
  BackdropBlur,
  Box,
  type BuildContext,
  MediaInfo,
  Moving,
  Positioned,
  ScrollView,
  SpringSimulation,
  Stack,
  State,
  view,
} from '@/toolkit';
import { isReadAfter, isVideoTextAnySelection } from '../../extension/activity_type';
import { headerBottom } from '../../header/header_height';
import { VideoReadAfter } from './video_read_after';
import { VideoTextAnySelectionWidget, VideoTextSingleSelectionWidget } from './video_text_selection';

interface Props {
  /** Give the layer another key for another question. */
  activity: Activity;
  /** Called once the panel has left. */
  dismissLayer(): void;
}

const SLIDE_IN = new SpringSimulation({ mass: 1, stiffness: 299.62, damping: 27.05 }, 1, 0, 0);
const SLIDE_OUT = { duration: 300, curve: riseCurve };
const DISMISS_DELAY_MS = 310;
const MARGIN = 16;

/** Slides one question up over the paused video, and down again when it is done. */
class VideoQuestionsLayerState extends State<Props> {
  /** 0 at rest, 1 just below the screen's edge. The spring overshoots 0. */
  private readonly _away = this.own(new AnimationController({ lowerBound: -1, value: 1 }));
  private _isLeaving = false;

  override initState() {
    void this._away.animateWith(SLIDE_IN);
  }

  build(context: BuildContext) {
    const bottom = MARGIN + UIUtil.getNotchBottomPadding(context);
    const maxHeight = MediaInfo.of(context).size.height - headerBottom(context) - bottom;
    const slide = () => ({ transform: `translateY(calc((100% + ${bottom}px) * ${this._away.value}))` });
    return (
      <Stack fit="expand" clip>
        <Positioned left={MARGIN} right={MARGIN} bottom={bottom}>
          <Moving by={this._away} className="tk-one" style={slide}>
            <BackdropBlur sigma={10} radius={16}>
              <Box color={0xddffffff} radius={16} maxHeight={maxHeight} clip>
                {this._question()}
              </Box>
            </BackdropBlur>
          </Moving>
        </Positioned>
      </Stack>
    );
  }

  private _question(): ReactNode {
    const { activity } = this.widget;
    if (isReadAfter(activity)) return <VideoReadAfter activity={activity} next={this._dismissQuestionLayer} />;
    const Card = isVideoTextAnySelection(activity) ? VideoTextAnySelectionWidget : VideoTextSingleSelectionWidget;
    return (
      <ScrollView>
        <Card activity={activity} dismiss={this._dismissQuestionLayer} />
      </ScrollView>
    );
  }

  private readonly _dismissQuestionLayer = () => {
    if (!this.mounted || this._isLeaving) return;
    this._isLeaving = true;
    void this._away.animateTo(1, SLIDE_OUT);
    this.after(DISMISS_DELAY_MS, () => this.widget.dismissLayer());
  };
}

export const VideoQuestionsLayer = view(VideoQuestionsLayerState);
