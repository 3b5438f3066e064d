/**
 * Network images, fetched by the host. All views of one URL share one fetch and one decoded image. An image is fetched
 * only while it has listeners, can be retried after a failure, and is released after its last view unmounts.
 */
import { debugPrint, MethodChannel, replyOf } from '@/platform';
import { callAll } from '@/toolkit';
import { type Codec, instantiateImageCodec } from './image_codec';

const channel = new MethodChannel('vl_image');

/** What a view renders. `src` is valid while the view is subscribed. */
export interface ImageInfo {
  readonly provider: AdvancedNetworkImageProvider;
  readonly src: string;
  /** In image pixels. */
  readonly width: number;
  readonly height: number;
  readonly scale: number;
}

export interface ImageListener {
  /** @param synchronousCall whether the image was already cached */
  readonly onImage: (image: ImageInfo, synchronousCall: boolean) => void;
  readonly onError: (error: unknown) => void;
}

export interface ImageOptions {
  /** Image pixels per logical pixel; defaults to 1. */
  scale?: number;
  /** Passed to the host unchanged. */
  urlList?: unknown;
}

/** Identifies an image by URL alone: providers with the same URL are equal and share the image. */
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
/** Images loaded ahead of their first view, oldest first. */
const preloaded = new Set<AdvancedMultiFrameImageStreamCompleter>();
const MOST_PRELOADED = 50;
/** How long an unused image stays cached: a list may scroll back, or another page may show it. */
const KEPT_UNSEEN_MS = 5000;

/** Fetches an image that will be shown soon. */
export function preload(url: string, options?: ImageOptions): void {
  const completer = new AdvancedNetworkImageProvider(url, options).resolve();
  preloaded.add(completer);
  completer.loadImage();
  const [oldest] = preloaded;
  if (preloaded.size > MOST_PRELOADED) oldest!.forgetPreload();
}

/** Loads one image and notifies its listeners. */
export class AdvancedMultiFrameImageStreamCompleter {
  private readonly _listeners = new Set<ImageListener>();
  private _codec: Codec | null = null;
  private _image: ImageInfo | null = null;
  private _loading = false;
  private _end?: ReturnType<typeof setTimeout>;

  constructor(private readonly _provider: AdvancedNetworkImageProvider) {}

  addListener(listener: ImageListener): void {
    this._listeners.add(listener);
    preloaded.delete(this);
    if (this._image) listener.onImage(this._image, true);
    else this.loadImage();
  }

  removeListener(listener: ImageListener): void {
    this._listeners.delete(listener);
    this._giveBackIfUnseen();
  }

  forgetPreload(): void {
    preloaded.delete(this);
    this._giveBackIfUnseen();
  }

  loadImage(): void {
    if (this._image || this._loading) return;
    this._loading = true;
    this._load()
      .catch((error) => {
        this._evict();
        callAll(this._called('onError'), error);
      })
      .finally(() => {
        this._loading = false;
        this._giveBackIfUnseen();
      });
  }

  private get _isWanted(): boolean {
    return this._listeners.size > 0 || preloaded.has(this);
  }

  private async _load(): Promise<void> {
    const { _provider: provider } = this;
    this._codec = await this._loadCodec();
    if (!this._codec) return;
    await this._codec.decode();
    const { src, width, height } = this._codec;
    this._image = { provider, src, width, height, scale: provider.scale };
    callAll(this._called('onImage'), this._image, false);
  }

  /** Swallows failures and resets, so the next listener retries. */
  private async _loadCodec(): Promise<Codec | null> {
    try {
      const bytes = await fetchImage(this._provider);
      return bytes && (await instantiateImageCodec(bytes, () => this._isWanted));
    } catch (error) {
      debugPrint(error);
      return null;
    }
  }

  private _called<K extends keyof ImageListener>(name: K): ImageListener[K][] {
    return [...this._listeners].map((listener) => listener[name]);
  }

  private _giveBackIfUnseen(): void {
    const isUnseen = () => !this._isWanted && !this._loading;
    clearTimeout(this._end);
    if (isUnseen()) this._end = setTimeout(() => isUnseen() && this._evict(), KEPT_UNSEEN_MS);
  }

  private _evict(): void {
    if (completers.get(this._provider.url) === this) completers.delete(this._provider.url);
    this._codec?.dispose();
    this._codec = null;
    this._image = null;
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
