import { decoded } from './files';

type Route<Handler> = { method: string; parts: string[]; open: boolean; handler: Handler };

/** A family names its handlers "GET /events/:id". `open` in front lets those in who have not signed in. */
export function routesOf<Handler>(families: Record<string, Handler>[]): Route<Handler>[] {
  const declared = new Set<string>();
  return families.flatMap((family) =>
    Object.entries(family).map(([name, handler]) => {
      const [method, path] = name.split(' ').slice(-2) as [string, string];
      const shape = `${method} ${path.replace(/:\w+/g, ':')}`;
      if (declared.has(shape)) throw new Error(`The route "${name}" is declared twice.`);
      declared.add(shape);
      return { method, parts: path.split('/').slice(1), open: name.startsWith('open '), handler };
    }),
  );
}

/** The route for a path: a written segment beats a ":name" one. */
export function findRoute<Handler>(routes: Route<Handler>[], method: string, path: string) {
  const parts = path.split('/').slice(1);
  const fits = routes.filter(
    (route) =>
      route.method === method &&
      route.parts.length === parts.length &&
      route.parts.every((part, i) => part.startsWith(':') || part === parts[i]),
  );
  const names = (route: Route<Handler>) => route.parts.filter((part) => part.startsWith(':')).length;
  const route = fits.sort((a, b) => names(a) - names(b))[0];
  if (!route) return null;
  const params: Record<string, string> = {};
  route.parts.forEach((part, i) => {
    if (part.startsWith(':')) params[part.slice(1)] = decoded(parts[i]!);
  });
  return { route, params };
}
