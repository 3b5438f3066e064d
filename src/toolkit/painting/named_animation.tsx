/**
 * Plays bundled animations. "assets/flare/speaker.flr" with the name "speaker" plays the segment of the Lottie file
 * "assets/flare/speaker.json" marked "speaker", or the whole file if there is no such marker. A marker's text is the
 * name, or {"name": …, "loop": true} for a looping segment.
 */
import type { AnimationItem } from 'lottie-web';
import { AnimationController } from '../animation/controller';
import { Follower } from '../core/notifiers';
import { State } from '../core/state';
import { view } from '../core/view';

export interface NamedAnimationProps {
  path: string;
  name?: string;
  /** Defaults to 'contain'. */
  fit?: 'contain' | 'cover' | 'fitWidth' | 'fitHeight';
  /** Defaults to the marker's setting; a whole file loops. */
  repeat?: boolean;
  /** Shows the picture "x.png" beside the file "x.flr" instead of playing it. List rows need no player for that. */
  still?: boolean;
  /** Drives the animation from 0 to 1 instead of the player. */
  controller?: AnimationController;
  /** Called with the animation's duration in milliseconds once the file has loaded. */
  onLoaded?(duration: number): void;
  /** Called when the animation has played to its end. */
  onCompleted?(name: string): void;
}

interface Part {
  /** In frames. */
  begin: number;
  length: number;
  duration: number;
  loops: boolean;
}

/** Used when the file is missing, so that callers waiting for completion still continue. */
const NOTHING: Part = { begin: 0, length: 0, duration: 1000, loops: false };

const files = new Map<string, Promise<any>>();

function load(path: string): Promise<any> {
  const url = path.replace(/\.flr$/, '.json');
  let file = files.get(url);
  if (!file) {
    file = fetch(url).then((response) => response.json());
    files.set(url, file);
    file.catch(() => files.delete(url));
  }
  return file;
}

const loadPlayer = () => import('lottie-web/build/player/lottie_light');

const warmedUp = new Set<string>();

/**
 * Loads an animation and renders it once off screen. The player's first run takes several frames on a slow phone; call
 * this while nothing moves. Never rejects: a failure shows when the animation is played.
 */
export async function preloadAnimation(path: string): Promise<void> {
  const loaded = await Promise.all([load(path), loadPlayer()]).catch(() => undefined);
  if (!loaded || warmedUp.has(path)) return;
  warmedUp.add(path);
  const [data, player] = loaded;
  const container = document.createElement('div');
  const animationData = structuredClone(data);
  const item = player.default.loadAnimation({ container, renderer: 'svg', autoplay: false, animationData });
  item.goToAndStop(0, true);
  item.destroy();
}

class NamedAnimationState extends State<NamedAnimationProps> {
  private readonly ownController = this.own(new AnimationController({ duration: NOTHING.duration }));
  private place: HTMLDivElement | null = null;
  private item: AnimationItem | null = null;
  private part = NOTHING;
  private missing = false;
  private picture: string | undefined;
  private readonly progress = this.own(new Follower(() => this.showFrame()));

  private get controller(): AnimationController {
    return this.widget.controller ?? this.ownController;
  }

  override initState() {
    this.start();
  }

  override didUpdateWidget(old: NamedAnimationProps) {
    if (old.path !== this.widget.path || old.name !== this.widget.name) this.start();
  }

  override afterBuild() {
    this.progress.follow(this.controller);
  }

  override dispose() {
    this.item?.destroy();
  }

  build() {
    const { path, name } = this.widget;
    // Hidden, not removed, while a clip plays: the browser might have to load it again afterwards.
    const size = this.item || this.missing ? 0 : 'contain';
    const style = this.picture ? { background: `url("${this.picture}") center / ${size} no-repeat` } : undefined;
    return (
      <div className="tk-animation tk-fill-w tk-fill-h tk-hit" style={style} ref={(place) => void (this.place = place)}>
        {this.missing && <div className="tk-missing">{name ?? path}</div>}
      </div>
    );
  }

  private start(): void {
    const { path, still } = this.widget;
    if (!still) {
      void this.play();
      return;
    }
    this.item?.destroy();
    this.item = null;
    this.missing = false;
    this.ownController.stop();
    this.picture = path.replace(/\.flr$/, '.png');
  }

  private async play(): Promise<void> {
    const { path, name, controller } = this.widget;
    const isCurrent = () => this.mounted && path === this.widget.path && name === this.widget.name;
    const [data, player] = await Promise.all([load(path).catch(() => null), loadPlayer()]);
    if (!isCurrent()) return;
    this.item?.destroy();
    this.item = null;
    if (data) this.item = player.default.loadAnimation(this.settings(structuredClone(data)));
    this.part = data ? partOf(data, name) : NOTHING;
    this.setState(() => (this.missing = !data));
    this.showFrame();
    this.widget.onLoaded?.(this.part.duration);
    if (!controller) this.run();
  }

  private run(): void {
    const { path, name, repeat = this.part.loops } = this.widget;
    this.ownController.duration = this.part.duration;
    this.ownController.value = 0;
    if (repeat) this.ownController.repeat();
    else void this.ownController.forward().then(() => this.mounted && this.finish(name ?? path));
  }

  private finish(name: string): void {
    // The player gives every clip a layer of its own, which costs time on each later frame of the page around it.
    this.place?.querySelector('svg')?.style.removeProperty('transform');
    this.widget.onCompleted?.(name);
  }

  private settings(animationData: unknown) {
    const { fit = 'contain' } = this.widget;
    const preserveAspectRatio = fit === 'cover' ? 'xMidYMid slice' : 'xMidYMid meet';
    return {
      container: this.place!,
      renderer: 'svg' as const,
      autoplay: false,
      loop: false,
      animationData,
      rendererSettings: { preserveAspectRatio, progressiveLoad: true },
    };
  }

  private showFrame(): void {
    if (!this.item) return;
    const { begin, length } = this.part;
    // The frame after the last one is empty.
    this.item.goToAndStop(begin + Math.min(this.controller.value * length, length - 0.01), true);
    const svg = this.place?.querySelector('svg');
    if (svg && this.widget.fit === 'fitWidth') svg.style.height = 'auto';
    if (svg && this.widget.fit === 'fitHeight') svg.style.width = 'auto';
  }
}

function partOf({ ip, op, fr, markers = [] }: any, name: string | undefined): Part {
  const named = markers.map((marker: any) => ({ ...marker, ...readMarker(marker.cm) }));
  const found = named.find((marker: any) => marker.name === name);
  const length = found?.dr || op - ip;
  return {
    begin: found ? found.tm - ip : 0,
    length,
    duration: (length / fr) * 1000,
    loops: found ? found.loop === true : name === undefined,
  };
}

function readMarker(text: string): { name: string; loop?: boolean } {
  return text.startsWith('{') ? JSON.parse(text) : { name: text };
}

export const NamedAnimation = view(NamedAnimationState);
