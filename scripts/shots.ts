/** What `npm run look` is to draw: a path, what comes before it and the steps after it. */
export type Shot = {
  path: string;
  /** The phone number to sign in with; "nobody" has none. */
  as?: string;
  /** Of /app-config, to be switched on. */
  flags: string[];
  steps: { verb: 'press' | 'hold' | 'type' | 'scroll' | 'wait'; value: string }[];
};

/** Reads "as:+79000000002 > /garage/101 > История > scroll:600". */
export function shotOf(text: string): Shot {
  const steps = text.split(' > ');
  const pathAt = Math.max(
    0,
    steps.findIndex((step) => step.startsWith('/')),
  );
  const before = (name: string) =>
    steps
      .slice(0, pathAt)
      .flatMap((step) => (step.startsWith(`${name}:`) ? step.slice(name.length + 1) : []));
  return {
    path: steps[pathAt]!,
    as: before('as')[0],
    flags: before('config'),
    steps: steps.slice(pathAt + 1).map((step) => {
      const [, verb = 'press', value = step] = /^(hold|type|scroll|wait):(.*)$/.exec(step) ?? [];
      return { verb: verb as Shot['steps'][number]['verb'], value };
    }),
  };
}
