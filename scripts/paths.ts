import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import ts from 'typescript';

import { FAMILIES } from '@server/api';

/** What a path needs no screen or endpoint for: other sites, a folder of packages, the browser build's own page. */
const ELSEWHERE = /^\/(android|catalogue|channel|help|go)\b/;
/** Words that stand where an endpoint takes any value. */
const VALUES = /^(me|approve|reject)$/;

const SCREEN = 'screen';
const METHODS: Record<string, string> = {
  'api.get': 'GET',
  'api.swr': 'GET',
  'api.peek': 'GET',
  readFresh: 'GET',
  useApi: 'GET',
  'api.post': 'POST',
  'api.handOver': 'POST',
  'write.post': 'POST',
  'api.put': 'PUT',
  'write.put': 'PUT',
  'api.patch': 'PATCH',
  'write.patch': 'PATCH',
  'api.delete': 'DELETE',
  'write.delete': 'DELETE',
  'router.push': SCREEN,
  'router.replace': SCREEN,
  'router.navigate': SCREEN,
};

/** Stands in a text for a value that only the running app knows. */
const VALUE = '*';
/** Stands in a screen's path for its parameter: "/legal/terms" is one. */
const ANY = ':any';

type Path = { place: string; method?: string; text: string };

const filesIn = (folder: string) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .map((name) => join(folder, name))
    .filter((file) => /\.tsx?$/.test(file) && !/\.test\./.test(file));

/** The texts that an expression may make, as far as its own file tells. */
function textsOf(node: ts.Node, constants: Map<string, ts.Node>): string[] {
  const joined = (parts: ts.Node[]) =>
    parts.reduce<string[]>(
      (starts, part) => starts.flatMap((start) => textsOf(part, constants).map((end) => start + end)),
      [''],
    );
  if (ts.isStringLiteralLike(node) || ts.isTemplateHead(node) || ts.isTemplateMiddleOrTemplateTail(node))
    return [node.text];
  if (ts.isTaggedTemplateExpression(node)) return textsOf(node.template, new Map());
  if (ts.isTemplateExpression(node))
    return joined([node.head, ...node.templateSpans.flatMap((span) => [span.expression, span.literal])]);
  if (ts.isBinaryExpression(node) && node.operatorToken.kind === ts.SyntaxKind.PlusToken)
    return joined([node.left, node.right]);
  if (ts.isParenthesizedExpression(node)) return textsOf(node.expression, constants);
  if (ts.isConditionalExpression(node))
    return [node.whenTrue, node.whenFalse].flatMap((end) => textsOf(end, constants));
  const constant = ts.isIdentifier(node) && constants.get(node.text);
  return constant ? textsOf(constant, new Map()) : [VALUE];
}
const isText = (node: ts.Node) =>
  ts.isStringLiteralLike(node) ||
  ts.isTemplateExpression(node) ||
  ts.isTaggedTemplateExpression(node) ||
  (ts.isBinaryExpression(node) && node.operatorToken.kind === ts.SyntaxKind.PlusToken);

/** What a text is handed to, also by way of a choice: `useApi(id ? apiPath… : null)`. */
function methodOf(node: ts.Node): string | undefined {
  const { parent } = node;
  if (ts.isCallExpression(parent))
    return parent.arguments[0] === node ? METHODS[parent.expression.getText()] : undefined;
  const isChoice =
    (ts.isConditionalExpression(parent) && parent.condition !== node) ||
    ts.isBinaryExpression(parent) ||
    ts.isParenthesizedExpression(parent);
  return isChoice ? methodOf(parent) : undefined;
}

function pathsIn(file: string): Path[] {
  const code = readFileSync(file, 'utf8');
  if (!/['`]\/[a-z]/.test(code)) return [];
  const source = ts.createSourceFile(file, code, ts.ScriptTarget.Latest, true);
  const constants = new Map<string, ts.Node>();
  const paths: Path[] = [];
  const visit = (node: ts.Node): void => {
    if (ts.isVariableDeclaration(node) && ts.isIdentifier(node.name) && node.initializer)
      constants.set(node.name.text, node.initializer);
    if (!isText(node)) return void node.forEachChild(visit);
    const method = methodOf(node);
    const place = `${file}:${source.getLineAndCharacterOfPosition(node.getStart()).line + 1}`;
    for (const text of textsOf(node, constants))
      if ((method ? /^\*?\/[a-z*]/ : /^\/[a-z]/).test(text))
        paths.push({ place, method, text: text.replace(/[?#].*$|\/$/s, '').replace(/\[\w+\]/g, VALUE) });
  };
  visit(source);
  return paths;
}

const isSame = (asked: string, known: string) =>
  asked === known ||
  (known.startsWith(':') && (asked === VALUE || VALUES.test(asked))) ||
  known === ANY ||
  (asked.includes(VALUE) && new RegExp(`^${asked.replaceAll(VALUE, '.*')}$`).test(known));

const partsOf = (path: string) => path.split('/').slice(1);

function isWhole(text: string, known: string): boolean {
  const asked = partsOf(text);
  const isEnd = text.startsWith(`${VALUE}/`); // another file knows what it begins with
  const parts = isEnd ? partsOf(known).slice(-asked.length) : partsOf(known);
  return parts.length === asked.length && asked.every((part, i) => isSame(part, parts[i]!));
}
/** Many a request's path is written in two places. */
const isPiece = (text: string, known: string) =>
  partsOf(known).some((_, from, parts) =>
    partsOf(text).every((part, i) => isSame(part, parts[from + i] ?? '')),
  );

/** Each path that the app's code names must be one of its screens or an endpoint of the local server. */
export function checkPaths(): void {
  const endpoints = FAMILIES.flatMap(Object.keys).map(
    (name) => name.split(' ').slice(-2) as [string, string],
  );
  const screens = filesIn('src/routes').map((file) =>
    file
      .slice('src/routes'.length)
      .replace(/(\/index)?\.tsx?$/, '')
      .replace(/\/\(\w+\)/g, '')
      .replace(/\[[^/]+\]/g, ANY),
  );
  const lost = filesIn('src')
    .flatMap(pathsIn)
    .filter(
      ({ method, text }) =>
        !ELSEWHERE.test(text) &&
        !(method && method !== SCREEN
          ? endpoints.some(([one, known]) => one === method && isWhole(text, known))
          : screens.some((known) => isWhole(text, known) || known.startsWith(`${text}/`)) ||
            (!method && endpoints.some(([, known]) => isPiece(text, known)))),
    );
  if (lost.length)
    throw new Error(lost.map(({ place, method = '', text }) => `${place}  ${method} ${text}`).join('\n'));
}
