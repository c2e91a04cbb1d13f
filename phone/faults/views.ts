import { processColor, StyleSheet } from 'react-native';
import { GestureDetector, type GestureType } from 'react-native-gesture-handler';
import { type ReactTestInstance } from 'react-test-renderer';

// What a browser forgives in a drawn screen, and Android does not.

const { flatten } = StyleSheet; // under jest, each look into the package takes its time
const KNOWN = require('react-native/Libraries/Components/View/ReactNativeStyleAttributes').default as object;
/** Text and Image turn these into others before the native side sees them. */
const TRANSLATED = ['userSelect', 'verticalAlign', 'objectFit'];
const LENGTH =
  /^((min|max)?(width|height)|top|bottom|left|right|start|end|(inset|margin|padding).*|(row|column)?gap|flexBasis|border.*(Width|Radius)|fontSize|lineHeight|letterSpacing)$/i;
const CHOICES: Record<string, unknown[]> = {
  position: ['absolute', 'relative', 'static'],
  display: ['flex', 'none', 'contents'],
  overflow: ['visible', 'hidden', 'scroll'],
};

function isRefused(key: string, value: unknown): boolean {
  if (value === undefined || value === null) return false;
  if (!(key in KNOWN) && !TRANSLATED.includes(key)) return true;
  if (key === 'transform' && Array.isArray(value)) {
    return value.flatMap(Object.values).some((by) => /NaN|Infinity|\dv[wh]/.test(String(by)));
  }
  if (typeof value === 'number') return !Number.isFinite(value);
  if (typeof value !== 'string') return false;
  if (/color$/i.test(key)) return processColor(value) === undefined;
  if (LENGTH.test(key)) return !/^(auto|-?[\d.]+(e-\d+)?%)$/.test(value);
  return CHOICES[key]?.includes(value) === false;
}

export const isHost = (node: ReactTestInstance): boolean => typeof node.type === 'string';

/** As React keeps it. */
export type Component = { type: unknown; return: Component | null };

/** The nearest components around a view, to find it by: "View in VehicleRow in GarageList". */
export function placeOf(node: Component): string {
  const names = new Set<string>();
  for (let at: Component | null = node; at && names.size < 8; at = at.return) {
    const { displayName, name = at.type } = (at.type ?? {}) as { displayName?: string; name?: string };
    if (typeof name === 'string' && name) names.add(displayName ?? name);
  }
  return [...names].join(' in ');
}

const componentOf = (node: ReactTestInstance) => (node as unknown as { _fiber: Component })._fiber;

/** A browser speaks of an alert by itself. A phone needs a live region, and drops it with a view that draws nothing. */
function isSilent(host: string, props: ReactTestInstance['props']): boolean {
  const live = props.accessibilityLiveRegion ?? (host === 'Text' ? undefined : props['aria-live']);
  if (!live) return Boolean(props['aria-live']) || /^(alert|status)$/.test(props.role);
  const { backgroundColor, borderWidth } = flatten(props.style) ?? {};
  const isView = props.accessible || props.collapsable === false || backgroundColor || borderWidth;
  return host === 'View' && !isView;
}

function faultsOf(node: ReactTestInstance, host: string): string[] {
  const faults: string[] = [];
  if (isHost(node)) {
    host = String(node.type);
    const style = host.startsWith('RNSVG') ? {} : flatten(node.props.style);
    for (const [key, value] of Object.entries(style ?? {})) {
      const shown = typeof value === 'object' ? JSON.stringify(value) : value;
      if (isRefused(key, value))
        faults.push(`the phone refuses the style ${key}: ${shown} (${placeOf(componentOf(node))})`);
    }
    const silent = isSilent(host, node.props) ? placeOf(componentOf(node)) : '';
    // A toast announces itself.
    if (silent && !silent.includes(' in Toast in '))
      faults.push(`a screen reader says nothing of it (${silent})`);
  } else if (node.type === GestureDetector) {
    for (const { handlers, config } of node.props.gesture.toGestureArray() as GestureType[]) {
      if (handlers.isWorklet.includes(false) && !config.runOnJS) {
        faults.push(
          `a gesture's callbacks are no worklets: is its chain split? (${placeOf(componentOf(node))})`,
        );
      }
    }
  }
  for (const child of node.children) {
    if (typeof child !== 'string') faults.push(...faultsOf(child, host));
    else if (!/^(Text|TextInput)$/.test(host))
      faults.push(`"${child}" stands outside Text (${placeOf(componentOf(node))})`);
  }
  return faults;
}

export const viewFaults = (root: ReactTestInstance): string[] => faultsOf(root, '');
