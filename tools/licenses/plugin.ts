/**
 * Writes `licenses.txt` into the bundle: the notices of every package and font in it. The packages' own files are
 * completed by those in this folder. The build fails for a package without any, which Vite's `build.license` would list
 * with its name alone.
 */
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import type { Plugin } from 'vite';

const LICENSES_FILE = 'licenses.txt';

const root = fileURLToPath(new URL('../..', import.meta.url));
const FONTS = 'public/assets/fonts';

export function licenses(): Plugin {
  return {
    name: 'licenses',
    apply: 'build',
    generateBundle(_, bundle) {
      const modules = Object.values(bundle).flatMap((file) => (file.type === 'chunk' ? file.moduleIds : []));
      const names = modules.flatMap((id) => /node_modules\/((?:@[^/]+\/)?[^/]+)/.exec(id)?.[1] ?? []);
      const sections = [...new Set(names)].sort().map((name) => [name, noticeOf(name)]);
      sections.push(['Fonts', licenseFilesIn(FONTS).join('\n\n')]);
      const source = sections.map(([title, text]) => `${title}\n${'='.repeat(title.length)}\n\n${text}\n`).join('\n\n');
      this.emitFile({ type: 'asset', fileName: LICENSES_FILE, source });
    },
  };
}

function noticeOf(name: string): string {
  const more = join(root, 'tools/licenses', `${name.replace('/', '+')}.txt`);
  const texts = licenseFilesIn(`node_modules/${name}`);
  if (existsSync(more)) texts.push(readFileSync(more, 'utf8').trim());
  if (texts.length === 0) throw new Error(`${name} has no license file: add its notice as ${more}`);
  return texts.join('\n\n');
}

function licenseFilesIn(folder: string): string[] {
  const names = readdirSync(join(root, folder)).filter((name) => /licen[sc]e|^notice|^copying/i.test(name));
  return names.sort().map((name) => readFileSync(join(root, folder, name), 'utf8').trim());
}
