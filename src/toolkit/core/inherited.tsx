/** A value that all descendants can read without props, like a React context. */
import { Component, type ReactNode } from 'react';
import { type BuildContext, ContextNode, BuildContext as Node } from './context';

export interface InheritedHolder<T> {
  readonly type: InheritedType<T>;
  value: T;
  readonly dependents: Set<BuildContext>;
}

export interface InheritedType<T> {
  /** Provides the value to all descendants. */
  Provider: new (
    props: ProviderProps<T>,
  ) => Component<ProviderProps<T>>;
  /** Returns the nearest value and rebuilds the calling view when it changes. */
  of(context: BuildContext | null | undefined): T | undefined;
  /** Returns the nearest value without subscribing to it. */
  read(context: BuildContext | null | undefined): T | undefined;
}

interface ProviderProps<T> {
  value: T;
  children?: ReactNode;
}

/** @param changed decides whether dependents rebuild; by default whenever the value differs. */
export function inherited<T>(changed: (next: T, old: T) => boolean = (next, old) => next !== old): InheritedType<T> {
  class Provider extends Component<ProviderProps<T>> {
    static override contextType = ContextNode;
    declare context: BuildContext | null;
    private node?: BuildContext;
    private stale: BuildContext[] = [];

    override render() {
      const { value, children } = this.props;
      this.node ??= this.createNode(value);
      const holder = this.node.ownInherited!;
      if (changed(value, holder.value)) {
        this.stale = [...holder.dependents];
        for (const { state } of this.stale) if (state) state.dependenciesChanged = true;
      }
      holder.value = value;
      return <ContextNode value={this.node}>{children}</ContextNode>;
    }

    // Rebuilds the dependents that this render pass has not already reached.
    override componentDidUpdate() {
      for (const node of this.stale.splice(0)) node.dependencyChanged();
    }

    override componentWillUnmount() {
      this.node?.end();
    }

    private createNode(value: T): BuildContext {
      const node = new Node(this.context);
      node.ownInherited = { type, value, dependents: new Set() };
      return node;
    }
  }

  const type: InheritedType<T> = {
    Provider,
    of: (context) => context?.depend(type),
    read: (context) => context?.read(type),
  };
  return type;
}
