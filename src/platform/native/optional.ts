/** A package that is loaded when first asked for. A build without it throws at that moment, and stays without it. */
export function optional<T>(load: () => T): () => T | null {
  let loaded: T | null | undefined;
  return () => {
    if (loaded !== undefined) return loaded;
    try {
      loaded = load() ?? null;
    } catch {
      loaded = null;
    }
    return loaded;
  };
}
