/*
 * Finds import rings among the TypeScript files of the app and the server and throws when there
 * are any. It reads imports as text, turns each into files that exist, and follows them depth
 * first from every file. The way walked so far shows a ring, and a set of finished files spares
 * repeated work.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';

const ROOTS = ['src', 'server'];
const ENDINGS = ['.ts', '.tsx', '.web.ts', '.web.tsx', '/index.ts'];
const IMPORT = /(?:from|import|import\(|require\()\s*'((?:\.|@\/|@server\/)[^']*)'/g;

/** Each ring of files that import one another, types included, as "a → b → a". */
function importCycles(): string[] {
  const files = new Set(
    ROOTS.flatMap((root) =>
      readdirSync(root, { recursive: true, encoding: 'utf8' }).map((name) => join(root, name)),
    ).filter((file) => /\.tsx?$/.test(file) && !/\.test\.|^server.media/.test(file)),
  );
  const importsOf = (file: string) =>
    [...readFileSync(file, 'utf8').matchAll(IMPORT)].flatMap(([, name]) => {
      const stem = name!.startsWith('.')
        ? join(dirname(file), name!)
        : join(name!.replace(/^@\//, 'src/').replace(/^@/, ''));
      // One import may give several files, such as map.tsx and map.web.tsx; all are followed.
      return ENDINGS.map((ending) => join(stem + ending)).filter((target) => files.has(target));
    });

  const cycles: string[] = [];
  const done = new Set<string>();
  const visit = (file: string, way: string[]) => {
    // With the way a, b, c, meeting b again gives "b → c → b": the lead-in a is cut off.
    if (way.includes(file)) cycles.push([...way.slice(way.indexOf(file)), file].join(' → '));
    else if (!done.has(file)) {
      for (const target of new Set(importsOf(file))) visit(target, [...way, file]);
      done.add(file);
    }
  };
  for (const file of files) visit(file, []);
  return cycles;
}

export function checkCycles(): void {
  const cycles = importCycles();
  if (cycles.length) throw new Error(cycles.slice(0, 20).join('\n'));
}
