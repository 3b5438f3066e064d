/** A stack of independent layers. Inserting or removing one does not rebuild the others. */
import { createElement, type ReactNode } from 'react';
import type { BuildContext } from '../core/context';
import { State } from '../core/state';
import { view } from '../core/view';

let entries = 0;

export class OverlayEntry {
  readonly id = ++entries;
  /** @internal */
  overlay: OverlayState | null = null;
  /** @internal */
  layer: EntryState | null = null;
  /** A stable element, so that the layer rebuilds only when it asks to. @internal */
  readonly element: ReactNode;

  constructor(readonly builder: (context: BuildContext) => ReactNode) {
    this.element = createElement(Entry, { key: this.id, entry: this });
  }

  /** Idempotent. */
  remove(): void {
    this.overlay?.take(this);
  }

  markNeedsBuild(): void {
    this.layer?.setState();
  }
}

class EntryState extends State<{ entry: OverlayEntry }> {
  override initState() {
    this.widget.entry.layer = this;
  }

  override dispose() {
    this.widget.entry.layer = null;
  }

  build(context: BuildContext) {
    return <div className="tk-layer">{this.widget.entry.builder(context)}</div>;
  }
}

const Entry = view(EntryState);

export interface OverlayProps {
  initialEntries?: OverlayEntry[];
}

export class OverlayState extends State<OverlayProps> {
  private entries: OverlayEntry[] = [];

  override initState() {
    this.context.ownOverlay = this;
    for (const entry of this.widget.initialEntries ?? []) this.insert(entry);
  }

  /** Inserts the entry on top. */
  insert(entry: OverlayEntry): void {
    entry.overlay = this;
    this.setState(() => this.entries.push(entry));
  }

  /** @internal */
  take(entry: OverlayEntry): void {
    entry.overlay = null;
    this.setState(() => (this.entries = this.entries.filter((other) => other !== entry)));
  }

  build() {
    return <div className="tk-layer">{this.entries.map((entry) => entry.element)}</div>;
  }
}

export const Overlay = view(OverlayState);
