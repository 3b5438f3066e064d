/** Re-renders a tree of 1,000 state objects, and the same tree made of plain React class components. */
import { Component, type ComponentType, createElement, type ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { State, view } from '@/toolkit';

const ROUNDS = 300;
/**
 * These first rounds run like the others, but their times are dropped.
 */
const WARM_UP = 30;
/** Three levels of ten: 1,110 objects. */
const CHILDREN = 10;
const LEVELS = 3;

interface NodeProps {
  level: number;
  round: number;
}

/**
 * Both trees get their elements from here and differ only in the component passed as `Node`. The
 * new round reaches the text of each leaf, so a redraw changes the DOM at the bottom of the tree.
 */
function content(Node: ComponentType<NodeProps>, { level, round }: NodeProps): ReactNode {
  if (level === LEVELS) return <span>{round}</span>;
  const children = Array.from({ length: CHILDREN }, (_, i) => createElement(Node, { key: i, level: level + 1, round }));
  return <div>{children}</div>;
}

class PlainNode extends Component<NodeProps> {
  override render() {
    return content(PlainNode, this.props);
  }
}

class ToolkitNodeState extends State<NodeProps> {
  build() {
    // `ToolkitNode` is assigned below the class, which works because this line runs only when a
    // node builds.
    return content(ToolkitNode, this.widget);
  }
}
const ToolkitNode: ComponentType<NodeProps> = view(ToolkitNodeState);

function mount(Node: ComponentType<NodeProps>): () => number {
  const root = createRoot(document.getElementById('app')!.appendChild(document.createElement('div')));
  let round = 0;
  return () => {
    const begin = performance.now();
    // `flushSync` renders and commits before it returns. Without it `render` would only schedule
    // the work, and the measured time would miss it.
    flushSync(() => root.render(<Node level={0} round={++round} />));
    return performance.now() - begin;
  };
}

/** The time of an undisturbed round. */
const usual = (times: number[]) => times.sort((a, b) => a - b)[Math.floor(times.length / 5)]!;

export async function run(): Promise<void> {
  const trees = [PlainNode, ToolkitNode].map(mount) as [() => number, () => number];
  const times: [number[], number[]] = [[], []];
  for (let i = 0; i < ROUNDS + WARM_UP; i++) {
    // Both trees redraw in each round, so a slow spell of the machine falls on both.
    trees.forEach((redraw, tree) => {
      const time = redraw();
      if (i >= WARM_UP) times[tree]!.push(time);
    });
    await new Promise((resolve) => setTimeout(resolve));
  }
  // `usual` sorts the 300 times and takes index 60, a fifth of the way up from the fastest.
  const [plain, toolkit] = times.map(usual) as [number, number];
  const figures = `${toolkit.toFixed(2)} ms against ${plain.toFixed(2)} ms`;
  console.log(
    `1,000 state objects redrawn: ${(toolkit / plain).toFixed(2)} times plain React (at most 1.5; ${figures})`,
  );
}
