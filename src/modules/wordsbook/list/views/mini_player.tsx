import { smoothCurve } from '@/constants/movements';
import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { AnimationController, Box, Column, Expanded, Moving, Padding, Row, State, Text, view } from '@/toolkit';
import { explainStyle } from '../row_metrics';
import type { WordsPlayback } from '../words_playback';
import { BookIcon, barShadow, spellStyle } from './look';

const SLIDE = { duration: 300, curve: smoothCurve };

export function miniPlayerHeight(): number {
  return 74 + UIUtil.getNotchBottomPadding();
}

interface MiniPlayerProps {
  visible: boolean;
  playback: WordsPlayback;
}

/** The bar with the current word of the series. It slides in only the first time, and out only by its close button. */
class MiniPlayerState extends State<MiniPlayerProps> {
  private _shownOnce = false;
  private _isClosing = false;
  private readonly _lift = this.own(new AnimationController({ value: 0 }));

  override didUpdateWidget(old: MiniPlayerProps) {
    if (old.visible || !this.widget.visible) return;
    this._isClosing = false;
    if (this._shownOnce) this._lift.value = 1;
    else void this._lift.animateTo(1, SLIDE);
    this._shownOnce = true;
  }

  build() {
    const { visible, playback } = this.widget;
    const { current, inSeriesPlaying } = playback;
    if (!current || !(visible || this._isClosing)) return null;
    const place = () => ({ transform: `translateY(${(1 - this._lift.value) * 100}%)` });
    const padding = { left: 16, top: 12, bottom: 12 + UIUtil.getNotchBottomPadding() };
    return (
      <Moving by={this._lift} className="tk-one" style={place}>
        <Box padding={padding} color={Palette.white} shadow={barShadow}>
          <Row>
            <Expanded>
              <Column mainSize="min" cross="start" gap={4}>
                <Text style={spellStyle} maxLines={1} overflow="ellipsis">
                  {current.data.spell}
                </Text>
                <Text style={explainStyle} maxLines={1} overflow="ellipsis">
                  {current.data.explain}
                </Text>
              </Column>
            </Expanded>
            <VTGestureDetector
              semanticsLabel={inSeriesPlaying ? '暂停' : '播放'}
              onTap={() => (inSeriesPlaying ? playback.pauseAfterWord() : playback.resume())}
            >
              <Padding padding={{ left: 16 }}>
                <BookIcon name={`player_${inSeriesPlaying ? 'pause' : 'play'}`} size={48} />
              </Padding>
            </VTGestureDetector>
            <VTGestureDetector behavior="opaque" semanticsLabel="关闭播放条" onTap={() => void this._close()}>
              <Padding padding={{ left: 8, vertical: 14, right: 16 }}>
                <BookIcon name="player_close" size={16} />
              </Padding>
            </VTGestureDetector>
          </Row>
        </Box>
      </Moving>
    );
  }

  private async _close(): Promise<void> {
    this._isClosing = true;
    this.widget.playback.stop();
    await this._lift.animateTo(0, SLIDE);
    this.setState(() => (this._isClosing = false));
  }
}

export const MiniPlayer = view(MiniPlayerState);
