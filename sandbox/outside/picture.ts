/*
 * Draws a named picture from a short text description and encodes it as a PNG. Each pixel is
 * tested against the shapes, the resulting rows are compressed, and the parts are wrapped in PNG
 * chunks.
 */
import { crc32, deflateSync } from 'node:zlib';
import { lines } from '@/codes/lines';

const size = 480;

/** Ellipses ("o") and boxes ("b") on 100 by 100 units: colour, centre x and y, half width, half height. */
const drawings: Record<string, string> = {
  bakery: `
    b f4ead9 50 50 50 50
    o a8642a 50 58 40 24
    o c98543 50 55 38 21
    o e9bf85 32 50 3 11
    o e9bf85 50 48 3 12
    o e9bf85 68 50 3 11`,
  grocery: `
    b e3ecdf 50 50 50 50
    b f7f3e8 50 54 24 34
    b cfc7b0 50 22 24 2
    b 3f7d4e 50 56 24 13
    o f7f3e8 42 56 3 6
    o f7f3e8 50 56 3 6
    o f7f3e8 58 56 3 6`,
  hardware: `
    b e2e8ee 50 50 50 50
    b b7793f 50 60 4 30
    b 4b5763 50 27 20 7
    o 4b5763 70 27 5 9
    b 8d5a2c 50 84 5 6`,
  garage: `
    b e8e6ee 50 50 50 50
    b d14b38 50 56 22 30
    b d14b38 58 24 8 6
    b 33383f 58 17 6 4
    o f6f1e6 50 58 14 14
    o d9a32b 50 60 5 8`,
  nursery: `
    b e4efe6 50 50 50 50
    b 5b8c5a 50 45 1 22
    b 5b8c5a 40 47 1 20
    b 5b8c5a 60 47 1 20
    o 8a6bbf 50 24 4 13
    o 8a6bbf 40 29 4 12
    o 8a6bbf 60 29 4 12
    b b9613c 50 67 20 4
    b cf7a50 50 78 16 10`,
  stationer: `
    b f3e9e4 50 50 50 50
    b 1f6f78 50 50 27 36
    b 15535a 27 50 4 36
    b fbf8f0 55 38 14 7
    b c9d4d3 55 36 10 1
    b c9d4d3 55 40 10 1`,
};

const chunk = (type: string, data: Buffer): Buffer => {
  // The checksum covers the type and the data, but the length counts the data alone.
  const body = Buffer.concat([Buffer.from(type), data]);
  const [length, checksum] = [Buffer.alloc(4), Buffer.alloc(4)];
  length.writeUInt32BE(data.length);
  checksum.writeUInt32BE(crc32(body));
  return Buffer.concat([length, body, checksum]);
};

/** A small drawing of what a kind of shop sells, as a PNG file. */
export function picture(name: string): Uint8Array<ArrayBuffer> | undefined {
  // An own-property check, so that a name such as "toString" isn't found on the prototype.
  if (!Object.hasOwn(drawings, name)) return undefined;
  const shapes = lines(drawings[name] ?? '').map((text) => {
    const [shape, colour = '', ...numbers] = text.split(' ');
    const [x = 0, y = 0, halfWidth = 0, halfHeight = 0] = numbers.map(Number);
    const covers = (column: number, row: number): boolean => {
      // Distances as a share of the half size, so 1 is the edge. For "o 50 58 40 24", the point
      // 70, 58 gives 0.5 and 0, and 0.25 + 0 is inside.
      const [across, down] = [Math.abs(column - x) / halfWidth, Math.abs(row - y) / halfHeight];
      return shape === 'o' ? across ** 2 + down ** 2 <= 1 : Math.max(across, down) <= 1;
    };
    return { covers, colour: Buffer.from(colour, 'hex') };
  });

  // The centres of the pixels in drawing units, from about 0.1 to 99.9. Rows and columns share
  // them because the picture is square.
  const positions = Array.from({ length: size }, (_, index) => ((index + 0.5) * 100) / size);
  // Later shapes lie on top, so the last match gives the colour. There must be a match: each
  // drawing starts with a box that fills the whole area.
  const rows = positions.flatMap((row) => [
    // The row's filter: none.
    Buffer.from([0]),
    ...positions.map((column) => shapes.filter(({ covers }) => covers(column, row)).at(-1)!.colour),
  ]);
  // The last three bytes stay 0: standard compression, standard filtering and no interlacing.
  const header = Buffer.alloc(13);
  header.writeUInt32BE(size, 0);
  header.writeUInt32BE(size, 4);
  // RGB, 8 bits for each colour.
  header.set([8, 2], 8);
  return Uint8Array.from(
    Buffer.concat([
      Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
      chunk('IHDR', header),
      chunk('IDAT', deflateSync(Buffer.concat(rows))),
      chunk('IEND', Buffer.alloc(0)),
    ]),
  );
}
