/**
 * Content that the host draws into the page: videos, the camera, web pages. The host attaches an element under the id
 * that it gave the app, and the app mounts it. Either may happen first.
 */
import type { Subscription } from '../link/channel';

class Textures {
  private readonly elements = new Map<number, HTMLElement>();
  private readonly places = new Map<number, HTMLElement[]>();

  attach(textureId: number, element: HTMLElement): void {
    this.elements.get(textureId)?.remove();
    this.elements.set(textureId, element);
    this.show(textureId);
  }

  detach(textureId: number): void {
    this.elements.get(textureId)?.remove();
    this.elements.delete(textureId);
  }

  /** Shows the texture in `container` until cancelled. If it is mounted several times, the latest container wins. */
  mount(textureId: number, container: HTMLElement): Subscription {
    this.places.set(textureId, [...(this.places.get(textureId) ?? []), container]);
    this.show(textureId);
    return {
      cancel: () => {
        const left = (this.places.get(textureId) ?? []).filter((place) => place !== container);
        if (left.length > 0) this.places.set(textureId, left);
        else this.places.delete(textureId);
        this.show(textureId);
      },
    };
  }

  private show(textureId: number): void {
    const element = this.elements.get(textureId);
    const place = this.places.get(textureId)?.at(-1);
    if (!element || element.parentElement === (place ?? null)) return;
    if (place) place.append(element);
    else element.remove();
  }
}

declare global {
  /** A global registry, so that a separately loaded host can find it. */
  var hostTextures: Textures | undefined;
}

globalThis.hostTextures ??= new Textures();

export const textures: Textures = globalThis.hostTextures;
