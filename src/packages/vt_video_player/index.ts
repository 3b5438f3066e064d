export { PlayGate } from './play_gate';
export { VideoPlayer } from './video_player';
export { DataSourceType, VideoPlayerController, type VideoStatusListener } from './video_player_controller';

export { VideoPreloader } from './video_preloader';
