/**
 * Writes a one-page PDF by hand. Each line is escaped, since a bare bracket or backslash would
 * break its text literal, and "€" becomes the byte that WinAnsi encoding uses for it. The objects
 * are then joined while their offsets are recorded for the table that readers use to find them.
 */
const escaped = (text: string): string => text.replace(/[\\()]/g, '\\$&').replaceAll('€', '\x80');

/** A PDF page with these lines. Letters that aren't Western European become "?". */
export function pdf(lines: string[]): Uint8Array<ArrayBuffer> {
  const text = lines.map((line) => `(${escaped(line)}) Tj T*`).join('\n');
  const content = `BT /F1 12 Tf 18 TL 56 780 Td\n${text}\nET`;
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${content.length} >>\nstream\n${content}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>',
  ];
  let file = '%PDF-1.4\n';
  const offsets = objects.map((object, index) => {
    // Must be read before the object is appended: the table needs the position where the object
    // starts.
    const offset = file.length;
    file += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(offset).padStart(10, '0')} 00000 n \n`;
  });
  // One more than the objects, because the table begins with the entry for the unused object 0.
  const size = objects.length + 1;
  const table = `xref\n0 ${size}\n0000000000 65535 f \n${offsets.join('')}`;
  const end = `trailer\n<< /Size ${size} /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF\n`;
  // One byte for each letter, because the offsets in the table count letters.
  return Uint8Array.from(file + table + end, (letter) => {
    const code = letter.charCodeAt(0);
    return code < 256 ? code : 63;
  });
}
