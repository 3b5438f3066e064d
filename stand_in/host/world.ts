/** State shared by the stand-in host's channels: the device's switches and the link to the app. */
import type { LifecycleState } from '@/platform';
import type { PageHost } from '@/platform/link/page_host';
import type { Overlay } from './overlay';
import type { HostCall, ScreenState, SpeechResult, SwitchValues } from './switches';

/** The methods of one channel. */
export type ChannelMethods = Record<string, (args: any) => unknown>;

type SwitchName = keyof SwitchValues;

export interface World {
  readonly switches: SwitchValues;
  readonly app: Pick<PageHost, 'emit' | 'emitError' | 'invoke' | 'isFollowed'>;
  /** By channel name. A view's channels are added and removed with the view. */
  readonly channels: Map<string, ChannelMethods>;
  readonly overlay: Overlay;
  readonly calls: HostCall[];
  readonly mismatches: string[];
  readonly screen: ScreenState;
  readonly speech: SpeechResult[];
  lifecycle: LifecycleState;
  /** Runs `action` whenever a tester changes the switch. */
  onSwitch(name: SwitchName, action: () => void): void;
  /** Runs `action` once, as soon as the app subscribes to an event channel. */
  whenFollowed(channel: string, action: () => void): void;
  /** Returns a new id; textures and host views share one sequence. */
  nextTextureId(): number;
}
