import qrcode from 'qrcode-generator';

/** Modules of white around the symbol. Half the standard's: the card around it is quiet too. */
const QUIET = 2;

/** The side of the drawing in modules, and its dark modules as one path. */
export function qrSymbol(value: string): { side: number; path: string } {
  // Its own keeps one byte of each letter.
  qrcode.stringToBytes = (text) => [...new TextEncoder().encode(text)];
  const code = qrcode(0, 'M');
  code.addData(value, 'Byte');
  code.make();
  const count = code.getModuleCount();
  let path = '';
  for (let row = 0; row < count; row++) {
    for (let column = 0; column < count; column++) {
      if (code.isDark(row, column)) path += `M${column + QUIET} ${row + QUIET}h1v1h-1z`;
    }
  }
  return { side: count + 2 * QUIET, path };
}
