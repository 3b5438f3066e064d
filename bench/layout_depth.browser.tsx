/** Lays out nestings of two depths. The time per level must stay about the same, that is, grow linearly with depth. */
import type { ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { Box, Center, Column, Expanded, Padding, Row, Stack, Text } from '@/toolkit';

const ROUNDS = 20;
const SHALLOW = 16;
const DEEP = 64;

const wrappers: ((child: ReactNode) => ReactNode)[] = [
  (child) => <Padding padding={1}>{child}</Padding>,
  (child) => <Stack>{child}</Stack>,
  (child) => <Center>{child}</Center>,
  (child) => <Expanded>{child}</Expanded>,
  (child) => <Row>{child}</Row>,
  (child) => <Box maxHeight={800}>{child}</Box>,
  (child) => <Expanded>{child}</Expanded>,
  (child) => <Column>{child}</Column>,
];

/** Returns the fastest of several layouts from scratch, in milliseconds. */
function layoutTime(depth: number): number {
  let tree: ReactNode = <Text>The innermost text</Text>;
  for (let level = 0; level < depth; level++) tree = wrappers[level % wrappers.length]!(tree);
  const element = document.getElementById('app')!.appendChild(document.createElement('div'));
  element.className = 'tk-root';
  const root = createRoot(element);
  flushSync(() => root.render(<div className="tk-layer">{tree}</div>));
  const relayOut = () => {
    element.hidden = true;
    void element.offsetHeight;
    element.hidden = false;
    void element.offsetHeight;
  };
  const times = Array.from({ length: ROUNDS }, () => {
    // A single layout is shorter than the clock's resolution.
    const begin = performance.now();
    for (let i = 0; i < 10; i++) relayOut();
    return (performance.now() - begin) / 10;
  });
  root.unmount();
  element.remove();
  return Math.min(...times);
}

export async function run(): Promise<void> {
  const [shallow, deep] = [SHALLOW, DEEP].map(layoutTime) as [number, number];
  const ratio = deep / DEEP / (shallow / SHALLOW);
  const figures = `${deep.toFixed(2)} ms against ${shallow.toFixed(2)} ms`;
  console.log(
    `Layout time per level at depth ${DEEP}: ${ratio.toFixed(2)} times depth ${SHALLOW} (at most 2; ${figures})`,
  );
}
