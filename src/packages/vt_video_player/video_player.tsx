import type { ReactNode } from 'react';
import { Box, FittedBox, type FittedBoxProps, Follower, SizedBox, State, Texture, view } from '@/toolkit';
import type { VideoPlayerController } from './video_player_controller';

interface VideoPlayerProps {
  controller: VideoPlayerController;
  fit: FittedBoxProps['fit'];
  /** Used until the player reports the picture's size. */
  aspectRatio?: number;
  /** Shown on the black box until there is a picture. */
  placeHolderChild?: ReactNode;
}

/** Only the proportions matter: `fit` scales the picture to the view. */
const PICTURE_WIDTH = 200;

/** Shows a controller's picture in all the space it is given. It never disposes the controller. */
class VideoPlayerState extends State<VideoPlayerProps> {
  private _aspectRatio?: number;
  private _textureId?: number;
  private readonly _follower = this.own(new Follower(() => this._onValue()));

  override initState() {
    this._textureId = this.widget.controller.textureId;
    this.didUpdateWidget();
  }

  override didUpdateWidget() {
    const { controller, aspectRatio } = this.widget;
    this._follower.follow(controller);
    this._aspectRatio = controller.value.aspectRatio ?? aspectRatio;
  }

  build() {
    const { controller, fit, placeHolderChild } = this.widget;
    if (this._textureId === undefined || this._aspectRatio === undefined) {
      return (
        <Box color={0xff000000} alignment="center">
          {placeHolderChild}
        </Box>
      );
    }
    return (
      <Box width={Infinity} height={Infinity} clip>
        <FittedBox fit={fit}>
          <SizedBox width={PICTURE_WIDTH} height={PICTURE_WIDTH / this._aspectRatio}>
            <Texture textureId={this._textureId} quarterTurns={controller.rotate} />
          </SizedBox>
        </FittedBox>
      </Box>
    );
  }

  private _onValue(): void {
    const { value, textureId } = this.widget.controller;
    const aspectRatio = value.aspectRatio ?? this._aspectRatio;
    if (aspectRatio === this._aspectRatio && textureId === this._textureId) return;
    this.setState(() => {
      this._aspectRatio = aspectRatio;
      this._textureId = textureId;
    });
  }
}

export const VideoPlayer = view(VideoPlayerState);
