/**
 * A gallery of the app's UI components: run `npx vite`, then open `stand_in/gallery/`, or `stand_in/gallery/#buttons`
 * for one shelf. Each file in `pieces/` is a shelf and exports its views as `pieces`.
 */

import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { navigatorKey } from '@/global';
import { OKToast } from '@/infra/widget/toast/toast';
import { connectHost } from '@/platform';
import { Box, Column, Navigator, PageRoute, runApp, ScrollView, Text, TextStyle } from '@/toolkit';
import { installStandInHost } from '../host';

/**
 * Maps a label to a view. The label is both the caption and the React key, so it must be unique
 * within a shelf.
 */
export type Pieces = Record<string, () => ReactNode>;

/**
 * Vite expands this pattern at build time, so it has to be a literal. With `eager` the modules are
 * loaded before this one goes on, and a new file in the folder becomes a shelf without being
 * registered. The shelves import `Pieces` from here as a type only, which leaves no import cycle
 * at run time.
 */
const files = import.meta.glob<{ pieces: Pieces }>('./pieces/*.tsx', { eager: true });
/**
 * './pieces/buttons.tsx' becomes 'buttons', the word to put after the # in the address. `\w`
 * excludes hyphens, so file names need underscores.
 */
const shelves = Object.entries(files).map(([path, { pieces }]) => ({ name: path.match(/(\w+)\.tsx$/)![1]!, pieces }));

const shelfStyle = new TextStyle({ fontSize: 20, color: Palette.text });
const labelStyle = new TextStyle({ fontSize: 12, color: 0xff7e838c });

/**
 * Each view is rendered as a component and not called as a function, so a shelf may list
 * components that use hooks.
 */
function Shelf({ name, pieces }: { name: string; pieces: Pieces }) {
  return (
    <Column mainSize="min" cross="start" gap={12}>
      <Text style={shelfStyle}>{name}</Text>
      {Object.entries(pieces).map(([label, Piece]) => (
        <Column key={label} mainSize="min" cross="start" gap={4}>
          <Text style={labelStyle}>{label}</Text>
          <Piece />
        </Column>
      ))}
    </Column>
  );
}

/**
 * Without a hash every shelf is shown. A hash that matches no name leaves the page empty.
 */
function Gallery() {
  const wanted = location.hash.slice(1);
  const shown = shelves.filter(({ name }) => !wanted || name === wanted);
  return (
    <Box color={0xfff9fafc}>
      <ScrollView padding={20}>
        <Column mainSize="min" cross="start" gap={32}>
          {shown.map(({ name, pieces }) => (
            <Shelf key={name} name={name} pieces={pieces} />
          ))}
        </Column>
      </ScrollView>
    </Box>
  );
}

// A change of hash does not load the page again by itself, and `Gallery` reads the hash only when
// it is built.
window.addEventListener('hashchange', () => location.reload());
installStandInHost();
await connectHost();
runApp(
  <OKToast>
    <Navigator globalKey={navigatorKey} initialRoutes={() => [new PageRoute(() => <Gallery />)]} />
  </OKToast>,
);
