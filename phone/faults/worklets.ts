import { parseSync, traverse, type types } from '@babel/core';

// A worklet runs on the display thread, where a function that is none does not exist: calling it ends a release app.
// Under jest there is one thread, so each worklet's code is read instead of run.

type Worklet = { __initData: { code: string; location?: string }; __closure?: Record<string, any> };

/** Their Android files are worklets or native; the ones that jest loads are not. */
const OF_THE_DISPLAY_THREAD = ['scheduleOnRN', 'runOnJS', 'scrollTo', 'measure', 'cancelAnimation'];

const made: Worklet[] = [];

/** Notes every worklet of ours as it is made. */
export function watchWorklets(): void {
  // eslint-disable-next-line no-extend-native -- the one moment at which every worklet shows itself
  Object.defineProperty(Function.prototype, '__initData', {
    configurable: true,
    set(this: Worklet, value: Worklet['__initData']) {
      Object.defineProperty(this, '__initData', {
        value,
        writable: true,
        enumerable: true,
        configurable: true,
      });
      if (!value.location?.includes('node_modules')) made.push(this);
    },
  });
}

/** `a.b.c` as ['a', 'b', 'c']; nothing for a callee that is worked out. */
function namesOf(node: types.Node): string[] {
  if (node.type === 'Identifier') return [node.name];
  const isMember = node.type === 'MemberExpression' || node.type === 'OptionalMemberExpression';
  if (!isMember || node.computed || node.property.type !== 'Identifier') return [];
  const owner = namesOf(node.object);
  return owner.length ? [...owner, node.property.name] : [];
}

const callees = new Map<string, string[][]>();

function calleesOf(code: string): string[][] {
  if (!callees.has(code)) {
    const found: string[][] = [];
    const note = ({ node }: { node: { callee: types.Node } }) => void found.push(namesOf(node.callee));
    traverse(parseSync(`(${code})`, { configFile: false, babelrc: false })!, {
      noScope: true,
      CallExpression: note,
      OptionalCallExpression: note,
    });
    callees.set(code, found);
  }
  return callees.get(code)!;
}

function isPlainFunction(closure: Record<string, any>, names: string[]): boolean {
  if (!names.length || !Object.hasOwn(closure, names[0]!) || OF_THE_DISPLAY_THREAD.includes(names[0]!))
    return false;
  let value: any = closure;
  for (const name of names) {
    if (value?._isReanimatedSharedValue) return false;
    value = value?.[name];
  }
  return typeof value === 'function' && !value.__workletHash && !String(value).includes('[native code]');
}

/** Of the worklets made since the last call. */
export const workletFaults = (): string[] =>
  made.splice(0).flatMap(({ __initData: { code, location }, __closure = {} }) =>
    calleesOf(code)
      .filter((names) => isPlainFunction(__closure, names))
      .map((names) => `a worklet of ${location} calls ${names.join('.')}, which is no worklet`),
  );
