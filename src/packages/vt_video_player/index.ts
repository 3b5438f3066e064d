export { VideoPlayer } from './video_player';
export { DataSourceType, VideoPlayerController, type VideoStatusListener } from './video_player_controller';
export { type DurationRange, PlaybackState, VideoPlayerValue } from './video_player_value';
export { VideoPreloader } from './video_preloader';
