/** Turns a `State` class into a React component. The component only talks to React; the state holds all data. */
import { Component, type ComponentType, Fragment, type ReactNode } from 'react';
import { BuildContext, ContextNode } from './context';
import { errorHooks, reportError, type ViewErrorDetails } from './errors';
import type { GlobalKey } from './global_key';
import type { State, StateHost } from './state';

type WidgetOf<S> = S extends State<infer P> ? P : never;
export type ViewProps<S extends State<any>> = WidgetOf<S> & { globalKey?: GlobalKey<any> };

/** The number of builds in progress. A rebuild requested meanwhile is deferred until all have finished. */
let building = 0;

interface Failure {
  failure: ViewErrorDetails | null;
}

class ViewHost<S extends State<any>> extends Component<ViewProps<S>, Failure> implements StateHost {
  static override contextType = ContextNode;
  static stateType: new () => State<any>;

  declare context: BuildContext | null;
  override state: Failure = { failure: null };
  private view: S | null = null;
  private seenProps: Readonly<ViewProps<S>> | null = null;
  private key: GlobalKey<any> | undefined;
  private updating = false;

  static getDerivedStateFromError(exception: unknown): Failure {
    return { failure: reportError(exception, 'building a view') };
  }

  override render(): ReactNode {
    building++;
    try {
      this.view ??= this.create();
      const content = this.buildSafely();
      const { globalKey } = this.props;
      // Only a view with a key can be measured: the fragment takes a good part of each redraw.
      return (
        <ContextNode value={this.view.context}>
          {globalKey ? <Fragment ref={globalKey.takePlace}>{content}</Fragment> : content}
        </ContextNode>
      );
    } finally {
      building--;
    }
  }

  override componentDidMount() {
    this.afterCommit();
  }

  override componentDidUpdate() {
    this.afterCommit();
  }

  override componentWillUnmount() {
    const { view, key } = this;
    view?.detach();
    if (key?.node === view?.context && key) key.node = null;
  }

  redraw(): void {
    // The upcoming build renders the change.
    if (this.updating) return;
    if (building > 0) queueMicrotask(() => this.view?.mounted && this.setState({ failure: null }));
    else this.setState({ failure: null });
  }

  private create(): S {
    const view = new (this.constructor as typeof ViewHost).stateType() as S;
    view.attach(this, new BuildContext(this.context, view), this.props);
    this.key = this.props.globalKey;
    if (this.key) this.key.node = view.context;
    return view;
  }

  private buildSafely(): ReactNode {
    const view = this.view!;
    const retry = this.seenProps !== null && this.seenProps !== this.props;
    if (this.state.failure && !retry) return errorView(this.state.failure);
    try {
      this.update(view);
      return view.build(view.context);
    } catch (exception) {
      return errorView(reportError(exception, `building ${view.constructor.name}`));
    }
  }

  /** Runs the lifecycle methods between a change of props or dependencies and the build. */
  private update(view: S): void {
    const old = this.seenProps;
    this.seenProps = this.props;
    this.updating = true;
    try {
      if (!old) view.initState();
      else if (old !== this.props) {
        view.widget = this.props;
        view.didUpdateWidget(old);
      }
      if (!old || view.dependenciesChanged) {
        view.dependenciesChanged = false;
        view.didChangeDependencies();
      }
    } finally {
      this.updating = false;
    }
  }

  private afterCommit(): void {
    const { globalKey } = this.props;
    if (globalKey !== this.key) {
      if (this.key?.node === this.view!.context) this.key.node = null;
      this.key = globalKey;
    }
    if (globalKey) globalKey.node = this.view!.context;
    try {
      this.view!.afterBuild();
    } catch (exception) {
      reportError(exception, `after building ${this.view!.constructor.name}`);
    }
  }
}

function errorView(details: ViewErrorDetails): ReactNode {
  try {
    return errorHooks.errorView(details);
  } catch (error) {
    console.error(error);
    return null;
  }
}

/** Usage: `export const LessonDetail = view(LessonDetailState)`, then `<LessonDetail lessonId={7n} />`. */
// Lets the bundler drop unused views. @__NO_SIDE_EFFECTS__
export function view<S extends State<any>>(stateType: new () => S): ComponentType<ViewProps<S>> {
  return class extends ViewHost<S> {
    static override stateType = stateType;
    static displayName = stateType.name.replace(/State$/, '');
  } as ComponentType<ViewProps<S>>;
}
