/**
 * Finds JavaScript, DOM and CSS features that the oldest supported web views lack, by looking up what the source uses
 * in MDN's compatibility data. TypeScript's `lib` can't do that: its DOM types have no versions.
 *
 * A use that has a fallback says so: in CSS with `@supports`, in TypeScript with a comment that starts with "compat:"
 * on its line or the line above.
 */
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { resolve } from 'node:path';
import type { CompatData, Identifier } from '@mdn/browser-compat-data';
import { type Node, SyntaxKind } from 'typescript/ast';
import { API, type Checker, type Symbol as TypeSymbol } from 'typescript/sync';
import { OLDEST_WEB_VIEWS } from './web_views';

const data: CompatData = createRequire(import.meta.url)('@mdn/browser-compat-data');

const ENGINES = [
  { id: 'chrome_android', name: 'Chromium', oldest: OLDEST_WEB_VIEWS.chromium },
  { id: 'safari_ios', name: 'iOS', oldest: OLDEST_WEB_VIEWS.ios },
] as const;

/** CSS that only tunes speed, bounce or desktop behaviour: an engine that ignores it lays out the same. */
const HARMLESS_CSS =
  /^(cursor|resize|scrollbar-width|overflow-anchor|content-visibility|overscroll-behavior.*|text-size-adjust|-webkit-touch-callout)$/;

/** MDN dates their keywords by flex boxes; in grids, where we use them, they are much older. */
const GRID_ALIGNMENT = /^(place|justify)-(items|self)$/;

interface Use {
  /** The offset in the file. */
  at: number;
  name: string;
  feature: Identifier | undefined;
  /** The vendor prefix that is also written, by hand or by the build. */
  prefixed?: boolean;
}

/** One line for each use of a feature that is too new, such as "src/a.ts:3 URL.canParse needs Chromium 120, iOS 17". */
export function findTooNew(files: string[]): string[] {
  const api = new API({ cwd: process.cwd() });
  try {
    const scripts = files.filter((file) => !file.endsWith('.css')).map((file) => resolve(file));
    const { options } = api.parseConfigFile(resolve('tsconfig.json'));
    const program = api.createProgram(scripts, options);
    return files.flatMap((file) => {
      const text = readFileSync(file, 'utf8');
      if (file.endsWith('.css')) return report(file, text, stylesheetUses(text));
      return report(file, text, scriptUses(program.getSourceFile(resolve(file))!, program.getProject().checker));
    });
  } finally {
    api.close();
  }
}

function report(file: string, text: string, uses: Use[]): string[] {
  const lines = text.split('\n');
  return uses.flatMap((use) => {
    const needed = neededVersions(use);
    if (needed.length === 0) return [];
    const line = text.slice(0, use.at).split('\n').length;
    if (/\/[/*] compat:/.test(`${lines[line - 2]}\n${lines[line - 1]}`)) return [];
    return `${file}:${line} ${use.name} needs ${needed.join(', ')}`;
  });
}

function neededVersions({ feature, prefixed }: Use): string[] {
  return ENGINES.flatMap(({ id, name, oldest }) => {
    const statements = feature?.__compat?.support[id];
    if (!statements) return [];
    const since = Math.min(
      ...[statements]
        .flat()
        .filter((it) => !it.flags && !it.alternative_name && (prefixed || !it.prefix))
        .map((it) => (it.version_added ? Number.parseFloat(it.version_added.replace('≤', '')) || Infinity : Infinity)),
    );
    if (since <= Number(oldest)) return [];
    return since === Infinity ? `a fallback for ${name}` : `${name} ${since}`;
  });
}

const childOf = (parent: Identifier | undefined, name: string) =>
  parent && Object.hasOwn(parent, name) ? parent[name] : undefined;

function scriptUses(source: Node, checker: Checker): Use[] {
  const uses: Use[] = [];
  const names: Node[] = [];
  const visit = (node: Node): void => {
    if (node.kind >= SyntaxKind.FirstTypeNode && node.kind <= SyntaxKind.LastTypeNode) return;
    if (node.kind === SyntaxKind.Identifier && tooNewNames().has(node.getText())) names.push(node);
    if (node.kind === SyntaxKind.RegularExpressionLiteral && /\(\?<[=!]/.test(node.getText())) {
      const feature = data.javascript.regular_expressions.lookbehind_assertion;
      uses.push({ at: node.getStart(), name: 'lookbehind', feature });
    }
    if (node.kind === SyntaxKind.ObjectLiteralExpression) uses.push(...inlineStyleUses(node, checker));
    node.forEachChild(visit);
  };
  visit(source);
  for (const node of names) {
    const symbol = checker.getSymbolAtLocation(node);
    if (symbol && isBuiltIn(symbol)) uses.push({ ...builtInFeature(symbol), at: node.getStart() });
  }
  return uses.sort((a, b) => a.at - b.at);
}

let tooNew: Set<string> | undefined;

/** Every global and member name that is too new on some object. Only these are worth asking the type checker about. */
function tooNewNames(): Set<string> {
  tooNew ??= new Set(
    [data.api, data.javascript.builtins, data.css.properties]
      .flatMap((group) => Object.entries(group) as [string, Identifier][])
      .flatMap((owner) => [owner, ...(Object.entries(owner[1]) as [string, Identifier][])])
      .filter(([name, feature]) => neededVersions({ at: 0, name, feature }).length > 0)
      .map(([name]) => name.replace(/_static$/, '').replace(/-(.)/g, (_, letter) => letter.toUpperCase())),
  );
  return tooNew;
}

const isBuiltIn = (symbol: TypeSymbol) => symbol.declarations.some(({ path }) => /\/lib\.[\w.]+\.d\.ts$/.test(path));

/** TypeScript declares these members on a mixin; MDN lists them under the object that has them. */
const MIXINS: [RegExp, string][] = [
  [/^(ReadonlyArray)$/, 'Array'],
  [/^(Canvas[A-Z])/, 'CanvasRenderingContext2D'],
  [/^Navigator/, 'Navigator'],
  [/^(Window|AnimationFrameProvider)/, 'Window'],
  [/^(ParentNode|ChildNode|Animatable|ARIAMixin)$/, 'Element'],
  [/^(HTMLOrSVGElement|ElementCSSInlineStyle)$/, 'HTMLElement'],
  [/^DocumentOrShadowRoot$/, 'Document'],
  [/^Body$/, 'Response'],
];

function builtInFeature(symbol: TypeSymbol): Pick<Use, 'name' | 'feature'> {
  const global = (name: string) => childOf(data.api, name) ?? childOf(data.javascript.builtins, name);
  const declaration = symbol.declarations[0].resolve()!;
  // Static DOM members are declared as `declare var URL: { canParse(…) }`.
  const isStatic = declaration.parent.kind === SyntaxKind.TypeLiteral;
  const ownerNode = isStatic ? declaration.parent.parent : declaration.parent;
  const declaredOn = (ownerNode as { name?: Node }).name?.getText().replace(/Constructor$/, '');
  const { name } = symbol;
  if (!declaredOn) return { name, feature: global(name) ?? childOf(data.api.Window, name) };
  if (declaredOn.startsWith('CSSStyle') && childOf(data.css.properties, kebabCase(name))) {
    return declarationUses(0, kebabCase(name), '', false)[0] ?? { name, feature: undefined };
  }
  const owner = MIXINS.find(([pattern]) => pattern.test(declaredOn))?.[1] ?? declaredOn;
  const feature = childOf(global(owner), isStatic ? `${name}_static` : name);
  return { name: `${owner}.${name}`, feature: feature ?? (owner === 'Window' ? global(name) : undefined) };
}

const kebabCase = (name: string) => name.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`);

/** The build adds no vendor prefixes to inline styles, so `backdropFilter` needs `WebkitBackdropFilter` beside it. */
function inlineStyleUses(object: Node, checker: Checker): Use[] {
  const uses: Use[] = [];
  object.forEachChild((property) => {
    const [, name, value = ''] = /^(\w+)(?::(.*))?$/s.exec(property.getText()) ?? [];
    if (!name) return;
    const prefixed = object.getText().includes(`Webkit${name[0].toUpperCase()}${name.slice(1)}`);
    const texts = value.match(/'[^']*'|`[^`]*`/g)?.join(' ') ?? '';
    uses.push(...declarationUses(property.getStart(), kebabCase(name), texts, prefixed));
  });
  if (!uses.some((use) => neededVersions(use).length > 0)) return [];
  const type = checker.getContextualType(object as never);
  return type && /CSSProperties/.test(checker.typeToString(type)) ? uses : [];
}

function declarationUses(at: number, name: string, value: string, prefixed: boolean): Use[] {
  const property = childOf(data.css.properties, name);
  if (HARMLESS_CSS.test(name) || GRID_ALIGNMENT.test(name) || !(property || name.startsWith('--'))) return [];
  const { types } = data.css;
  const words = (pattern: RegExp) => [...value.matchAll(pattern)].map(([, word]) => word);
  const uses = [
    { name, feature: property },
    ...words(/(?<![\w-])([a-z][a-z-]*)(?![\w(-])/g).map((keyword) => ({
      name: `${name}: ${keyword}`,
      feature: childOf(property, keyword),
    })),
    ...words(/([a-z-]+)\(/g).map((call) => ({
      name: `${call}()`,
      feature: childOf(types, call) ?? childOf(types.color, call) ?? childOf(types.image, call),
    })),
    ...words(/\d([a-z]+)\b/g).map((unit) => ({ name: `the unit ${unit}`, feature: unitFeature(unit) })),
  ];
  return uses.map((use) => ({ ...use, at, prefixed }));
}

function unitFeature(unit: string): Identifier | undefined {
  const { length } = data.css.types;
  if (/^[dsl]v(w|h|min|max)$/.test(unit)) return length.viewport_percentage_units_dynamic;
  return unit.startsWith('cq') ? length.container_query_length_units : childOf(length, unit);
}

function stylesheetUses(text: string): Use[] {
  const uses: Use[] = [];
  const openBlocks: string[] = [];
  const css = text.replace(/\/\*.*?\*\//gs, (comment) => ' '.repeat(comment.length));
  for (const { 1: statement, 2: end, indices } of css.matchAll(/\s*([^{};]*)([{};])/dg)) {
    const at = indices![1]![0];
    const isGuarded = openBlocks.some((block) => block.startsWith('@supports'));
    if (end === '{') openBlocks.push(statement);
    else if (end === '}') openBlocks.pop();
    if (isGuarded) continue;
    if (statement.startsWith('@')) {
      const [name] = /^@[\w-]*/.exec(statement)!;
      uses.push({ at, name, feature: childOf(data.css['at-rules'], name.slice(1)) });
    } else if (end === '{') {
      for (const [name, pseudo] of statement.matchAll(/::?([a-z][a-z-]*)/g)) {
        uses.push({ at, name, feature: childOf(data.css.selectors, pseudo) });
      }
    } else {
      const [, name, value] = /^([\w-]+):(.*)$/s.exec(statement) ?? [];
      if (name) uses.push(...declarationUses(at, name, value, true));
    }
  }
  return uses;
}
