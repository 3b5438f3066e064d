/** A value that every view below can read without being handed it. */
import { Component, type ReactNode } from 'react';
import { type BuildContext, ContextNode, BuildContext as Node } from './context';
import type { State } from './state';

export interface InheritedHolder<T> {
  readonly type: InheritedType<T>;
  value: T;
  readonly dependents: Set<State<any>>;
}

export interface InheritedType<T> {
  /** Hands the value to all views below. */
  Provider: new (
    props: ProviderProps<T>,
  ) => Component<ProviderProps<T>>;
  /** The nearest value; the asking view is built again when it changes. */
  of(context: BuildContext | null | undefined): T | undefined;
  /** The nearest value, without being told of changes. */
  read(context: BuildContext | null | undefined): T | undefined;
}

interface ProviderProps<T> {
  value: T;
  children?: ReactNode;
}

/** @param changed tells whether the dependents must be built again; by default when the value is another one. */
export function inherited<T>(changed: (next: T, old: T) => boolean = (next, old) => next !== old): InheritedType<T> {
  class Provider extends Component<ProviderProps<T>> {
    static override contextType = ContextNode;
    declare context: BuildContext | null;
    private node?: BuildContext;
    private stale: State<any>[] = [];

    override render() {
      const { value, children } = this.props;
      this.node ??= this.createNode(value);
      const holder = this.node.ownInherited!;
      if (changed(value, holder.value)) {
        this.stale = [...holder.dependents];
        for (const state of this.stale) state.dependenciesChanged = true;
      }
      holder.value = value;
      return <ContextNode value={this.node}>{children}</ContextNode>;
    }

    // Those that the same pass has not reached on its own.
    override componentDidUpdate() {
      for (const state of this.stale.splice(0)) if (state.dependenciesChanged) state.setState();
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
