/**
 * Pictures from the network, fetched by the host. All views of one address share one fetch and one picture. It is
 * fetched only while somebody listens, can be tried again after a failure, and is given back when its last view has gone.
 */
import { debugPrint, MethodChannel, replyOf } from '@/platform';
import { callAll } from '@/toolkit';
import { type Codec, instantiateImageCodec } from './image_codec';

const channel = new MethodChannel('vl_image');

/** What a view draws. `src` lasts as long as the view listens. */
export interface ImageInfo {
  readonly provider: AdvancedNetworkImageProvider;
  readonly src: string;
  /** In pixels of the picture. */
  readonly width: number;
  readonly height: number;
  readonly scale: number;
}

export interface ImageListener {
  /** @param synchronousCall the picture was there already */
  readonly onImage: (image: ImageInfo, synchronousCall: boolean) => void;
  readonly onError: (error: unknown) => void;
}

export interface ImageOptions {
  /** Pixels of the picture for each logical one, by default 1. */
  scale?: number;
  /** Handed to the host as it is. */
  urlList?: unknown;
}

/** Names a picture by its address alone: two of one address are equal and share their picture. */
export class AdvancedNetworkImageProvider {
  readonly scale: number;
  readonly urlList: unknown;

  constructor(
    readonly url: string,
    { scale = 1, urlList = null }: ImageOptions = {},
  ) {
    this.scale = scale;
    this.urlList = urlList;
  }

  equals(other: unknown): boolean {
    return other instanceof AdvancedNetworkImageProvider && other.url === this.url;
  }

  resolve(): AdvancedMultiFrameImageStreamCompleter {
    const completer = completers.get(this.url) ?? new AdvancedMultiFrameImageStreamCompleter(this);
    completers.set(this.url, completer);
    return completer;
  }
}

const completers = new Map<string, AdvancedMultiFrameImageStreamCompleter>();
/** Loaded before their first view, the oldest first. */
const preloaded = new Set<AdvancedMultiFrameImageStreamCompleter>();
const MOST_PRELOADED = 50;
/** How long a picture stays that nobody shows any more: a list may scroll back, another page may open it. */
const KEPT_UNSEEN = 5000;

/** Fetches a picture that will be shown soon. */
export function preload(url: string, options?: ImageOptions): void {
  const completer = new AdvancedNetworkImageProvider(url, options).resolve();
  preloaded.add(completer);
  completer.loadImage();
  const [oldest] = preloaded;
  if (preloaded.size > MOST_PRELOADED) oldest!.forgetPreload();
}

/** Loads one picture and tells everyone who listens. */
export class AdvancedMultiFrameImageStreamCompleter {
  private readonly listeners = new Set<ImageListener>();
  private codec: Codec | null = null;
  private image: ImageInfo | null = null;
  private loading = false;
  private end?: ReturnType<typeof setTimeout>;

  constructor(private readonly provider: AdvancedNetworkImageProvider) {}

  addListener(listener: ImageListener): void {
    this.listeners.add(listener);
    preloaded.delete(this);
    if (this.image) listener.onImage(this.image, true);
    else this.loadImage();
  }

  removeListener(listener: ImageListener): void {
    this.listeners.delete(listener);
    this.giveBackIfUnseen();
  }

  forgetPreload(): void {
    preloaded.delete(this);
    this.giveBackIfUnseen();
  }

  loadImage(): void {
    if (this.image || this.loading) return;
    this.loading = true;
    this.load()
      .catch((error) => {
        this.evict();
        callAll(this.called('onError'), error);
      })
      .finally(() => {
        this.loading = false;
        this.giveBackIfUnseen();
      });
  }

  private get isWanted(): boolean {
    return this.listeners.size > 0 || preloaded.has(this);
  }

  private async load(): Promise<void> {
    const { provider } = this;
    this.codec = await this.loadCodec();
    if (!this.codec) return;
    await this.codec.decode();
    const { src, width, height } = this.codec;
    this.image = { provider, src, width, height, scale: provider.scale };
    callAll(this.called('onImage'), this.image, false);
  }

  /** Failures end here, as if nothing had been fetched: the next listener starts anew. */
  private async loadCodec(): Promise<Codec | null> {
    try {
      const bytes = await fetchImage(this.provider);
      return bytes && (await instantiateImageCodec(bytes, () => this.isWanted));
    } catch (error) {
      debugPrint(error);
      return null;
    }
  }

  private called<K extends keyof ImageListener>(name: K): ImageListener[K][] {
    return [...this.listeners].map((listener) => listener[name]);
  }

  private giveBackIfUnseen(): void {
    const isUnseen = () => !this.isWanted && !this.loading;
    clearTimeout(this.end);
    if (isUnseen()) this.end = setTimeout(() => isUnseen() && this.evict(), KEPT_UNSEEN);
  }

  private evict(): void {
    if (completers.get(this.provider.url) === this) completers.delete(this.provider.url);
    this.codec?.dispose();
    this.codec = null;
    this.image = null;
  }
}

async function fetchImage({ url, urlList }: AdvancedNetworkImageProvider): Promise<Uint8Array | null> {
  const { data, filePath } = (await replyOf('map', channel.invoke('fetchImage', { url, url_list: urlList }))) ?? {};
  if (data instanceof Uint8Array) return data;
  if (data) throw new TypeError(`The host answered with a ${typeof data} in place of a picture`);
  if (!filePath) return null;
  const file = await fetch(filePath);
  if (!file.ok) throw new Error(`No file at ${filePath}`);
  return new Uint8Array(await file.arrayBuffer());
}
