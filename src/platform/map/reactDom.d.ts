// The package comes without types; this is all that the map uses of it.
declare module 'react-dom' {
  import { type ReactNode, type ReactPortal } from 'react';
  export function createPortal(view: ReactNode, into: Element): ReactPortal;
}
