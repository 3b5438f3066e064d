import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { SpKeys } from '@/constants/sp_keys';
import { VTAppBarBackButton } from '@/infra/base';
import { SpUtil } from '@/infra/util/sp_util';
import { UIUtil } from '@/infra/util/ui_util';
import { medium } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { debugPrint } from '@/platform';
import {
  BackdropBlur,
  Box,
  type BuildContext,
  MediaInfo,
  Picture,
  Positioned,
  Row,
  SizedBox,
  Stack,
  State,
  Text,
  view,
  withOpacity,
} from '@/toolkit';
import type { ActivityInherited } from '../activity_inherited';
import { StageProgress } from '../progress/stage_progress';
import { ActivityFeedback } from '../widget/feedback/activity_feedback';
import { showActivityListDialog } from './debug_activity_list';
import { HEADER_HEIGHT } from './header_height';

const CLOSE_WIDTH = 56;
const FEEDBACK_WIDTH = 94;
/** Lets the page slide in before the stage dots appear. */
const STAGES_DELAY_MS = 500;

export interface ActivityHeaderProps {
  player: ActivityInherited;
  /** The style for a dark page. */
  useWhiteX: boolean;
  onCloseTap(): void;
}

/** The strip across the top of the lesson player: close icon, stage bar and feedback button. */
export class ActivityHeaderState extends State<ActivityHeaderProps> {
  private _isWhite = false;
  private _showsProgress = false;
  private _showsDebugButtons = false;

  override initState() {
    this._isWhite = this.widget.useWhiteX;
    const delay = this.widget.player.model.totalModule() === 1 ? 0 : STAGES_DELAY_MS;
    this.after(delay, () => this.setState(() => (this._showsProgress = true)));
    SpUtil.getInstance()
      .then((sp) => this.setState(() => (this._showsDebugButtons = sp.getBool(SpKeys.debugLessonEnabled, false))))
      .catch(debugPrint);
  }

  override didUpdateWidget() {
    this._isWhite = this.widget.useWhiteX;
  }

  /** Overrides `useWhiteX` until the player next rebuilds the header. */
  onCloseStyleChange(isWhite: boolean): void {
    this.setState(() => (this._isWhite = isWhite));
  }

  build(context: BuildContext) {
    const barWidth = MediaInfo.of(context).size.width - CLOSE_WIDTH - FEEDBACK_WIDTH;
    const CloseIcon = this._isWhite ? VTAppBarBackButton.whiteCloseIcon : VTAppBarBackButton.closeIcon;
    return (
      <Box height={HEADER_HEIGHT} margin={{ top: UIUtil.getNotchTopPadding(context) }}>
        <Stack fit="expand">
          <Row>
            <Box width={CLOSE_WIDTH} alignment="center">
              <CloseIcon onLeadingTab={this.widget.onCloseTap} />
            </Box>
            <SizedBox width={barWidth}>{this._showsProgress && this._progress(barWidth)}</SizedBox>
            <Box width={FEEDBACK_WIDTH} alignment="center">
              <FeedbackButton
                isWhite={this._isWhite}
                onTap={() => void ActivityFeedback.show(this.context, this.widget.player.model)}
              />
            </Box>
          </Row>
          {this._showsDebugButtons && this._debugButtons()}
        </Stack>
      </Box>
    );
  }

  private _progress(width: number): ReactNode {
    const { model } = this.widget.player;
    return (
      <StageProgress
        width={width}
        currentStage={model.dataWrapper.currentModuleIndex}
        moduleIndexList={[...model.dataWrapper.moduleDataMap.keys()]}
        currentProgress={model.moduleProgress()}
        isWhiteX={this._isWhite}
      />
    );
  }

  private _debugButtons(): ReactNode {
    const { player } = this.widget;
    const style = new VTTextStyle({ fontSize: 14, color: this._isWhite ? Palette.white : Palette.text });
    return (
      <Positioned right={104} top={0} bottom={0}>
        <Row mainSize="min" gap={12}>
          <VTGestureDetector onTap={() => showActivityListDialog(this.context, player)}>
            <Text style={style}>list</Text>
          </VTGestureDetector>
          <VTGestureDetector onTap={() => void player.next()}>
            <Text style={style}>next</Text>
          </VTGestureDetector>
        </Row>
      </Positioned>
    );
  }
}

export const ActivityHeader = view(ActivityHeaderState);

function FeedbackButton({ isWhite, onTap }: { isWhite: boolean; onTap(): void }) {
  const color = isWhite ? Palette.white : Palette.text;
  const icon = `assets/images/lesson/lesson_detail_feedback_${isWhite ? 'white' : 'black'}.png`;
  return (
    <VTGestureDetector onTap={onTap}>
      <BackdropBlur sigma={20} radius={14}>
        <Box width={62} height={28} radius={14} color={isWhite ? withOpacity(0xff003329, 0.3) : Palette.background}>
          <Row main="center">
            <Picture src={icon} width={16} height={16} />
            <Text style={medium(12, color)}>反馈</Text>
          </Row>
        </Box>
      </BackdropBlur>
    </VTGestureDetector>
  );
}
