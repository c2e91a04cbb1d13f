import { type MapRendererProps } from './surface.types';

let shown: MapRendererProps | null = null;

/** A surface for tests that draws nothing. */
export function MapSurface(props: MapRendererProps) {
  shown = props;
  return null;
}

/** What the map shown last was told. Its handlers report to it what a rider does. */
export function shownMap(): MapRendererProps {
  if (!shown) throw new Error('No map has been shown');
  return shown;
}
