/**
 * Network images, fetched by the host. All views of one URL share one fetch and one decoded image. An image is fetched
 * when it gets its first listener, and again after a failure. Recent ones stay cached after their last view unmounts.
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
    markRecent(this.url, completer);
    return completer;
  }
}

/** Least recently used first. */
const completers = new Map<string, AdvancedMultiFrameImageStreamCompleter>();
/** The limit is for encoded data. Images on screen count, but stay even beyond it. */
export const imageCache = { maxBytes: 32 * 1024 * 1024 };

function markRecent(url: string, completer: AdvancedMultiFrameImageStreamCompleter): void {
  completers.delete(url);
  completers.set(url, completer);
}

/** Evicts the images that are neither in use nor recent enough to fit, and those that failed. */
function trimCache(): void {
  let total = 0;
  for (const completer of [...completers.values()].reverse()) {
    const { byteCount, isInUse } = completer;
    if (isInUse || (byteCount > 0 && total + byteCount <= imageCache.maxBytes)) total += byteCount;
    else completer.evict();
  }
}

/** Fetches and decodes an image that will be shown soon. */
export function preload(url: string, options?: ImageOptions): void {
  new AdvancedNetworkImageProvider(url, options).resolve().preload();
}

/** Loads one image and notifies its listeners. */
export class AdvancedMultiFrameImageStreamCompleter {
  /** The size of the encoded image; 0 until it has been fetched. */
  byteCount = 0;
  private readonly _listeners = new Set<ImageListener>();
  /** Fetched, but not decoded yet: its views may have gone meanwhile. */
  private _bytes: Uint8Array | null = null;
  private _codec: Codec | null = null;
  private _image: ImageInfo | null = null;
  private _loading = false;
  private _isPreloaded = false;

  constructor(private readonly _provider: AdvancedNetworkImageProvider) {}

  get isInUse(): boolean {
    return this._listeners.size > 0 || this._loading;
  }

  addListener(listener: ImageListener): void {
    this._listeners.add(listener);
    if (this._image) listener.onImage(this._image, true);
    else this._loadImage();
  }

  removeListener(listener: ImageListener): void {
    this._listeners.delete(listener);
    if (this._isCached) markRecent(this._provider.url, this);
    trimCache();
  }

  /** Loads the image although it has no listener yet. */
  preload(): void {
    this._isPreloaded = true;
    this._loadImage();
  }

  evict(): void {
    if (this._isCached) completers.delete(this._provider.url);
    this._codec?.dispose();
    this._codec = null;
    this._image = null;
  }

  /** After a failure, views that still listen keep this completer while new ones get another. */
  private get _isCached(): boolean {
    return completers.get(this._provider.url) === this;
  }

  private _loadImage(): void {
    if (this._image || this._loading) return;
    this._loading = true;
    this._load()
      .catch((error) => {
        this.evict();
        callAll(this._called('onError'), error);
      })
      .finally(() => {
        this._loading = false;
        trimCache();
      });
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
    const isWanted = () => this._listeners.size > 0 || this._isPreloaded;
    try {
      this._bytes ??= await fetchImage(this._provider);
      this.byteCount = this._bytes?.length ?? 0;
      const codec = this._bytes && (await instantiateImageCodec(this._bytes, isWanted));
      if (codec) this._bytes = null;
      return codec;
    } catch (error) {
      this._bytes = null;
      this.byteCount = 0;
      debugPrint(error);
      return null;
    }
  }

  private _called<K extends keyof ImageListener>(name: K): ImageListener[K][] {
    return [...this._listeners].map((listener) => listener[name]);
  }
}

async function fetchImage({ url, urlList }: AdvancedNetworkImageProvider): Promise<Uint8Array | null> {
  const { data, filePath } = (await replyOf('map', channel.invoke('fetchImage', { url, url_list: urlList }))) ?? {};
  if (data instanceof Uint8Array) return data;
  if (data) throw new TypeError(`Expected image bytes from the host, got a ${typeof data}`);
  if (!filePath) return null;
  const file = await fetch(filePath);
  if (!file.ok) throw new Error(`No file at ${filePath}`);
  return new Uint8Array(await file.arrayBuffer());
}
