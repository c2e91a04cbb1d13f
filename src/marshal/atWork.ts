let open = 0;

/** Called when a scanner opens. Returns the function for when it closes. */
export function noteScanner(): () => void {
  open++;
  return () => void open--;
}

/** Then the app's code must not start over: without a network no way leads back to the scanner. */
export const isScannerOpen = (): boolean => open > 0;
