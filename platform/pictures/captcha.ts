/*
 * Draws digits into a grey PNG byte by byte, with no image library. `captchaPicture` fills a
 * buffer of rows, paints specks and slanted digits into it, then has `chunk` wrap the header and
 * the compressed rows. Four digits fit: a fifth would start at 110 of 112 dots.
 */
import { crc32, deflateSync } from 'node:zlib'

/** Digits of three by five dots, a row an octal number. */
const font = ['75557', '26227', '71747', '71717', '55711', '74717', '74757', '71122', '75757', '75717']
const [WIDTH, HEIGHT, DOT] = [112, 44, 5]

/**
 * The length counts the data alone, while the checksum also covers the type.
 */
function chunk(type: string, data: Buffer) {
  const body = Buffer.concat([Buffer.from(type), data])
  const [length, sum] = [Buffer.alloc(4), Buffer.alloc(4)]
  length.writeUInt32BE(data.length)
  sum.writeUInt32BE(crc32(body))
  return Buffer.concat([length, body, sum])
}

/** A picture of a few digits, each a little out of line, over specks: PNG in Base64. */
export function captchaPicture(digits: string): string {
  const picture = Buffer.alloc(HEIGHT * (WIDTH + 1), 245)
  const paint = (x: number, y: number, shade: number) => {
    if (x >= 0 && x < WIDTH && y >= 0 && y < HEIGHT) picture[y * (WIDTH + 1) + 1 + x] = shade
  }
  for (let speck = 0; speck < 260; speck++)
    paint(Math.floor(Math.random() * WIDTH), Math.floor(Math.random() * HEIGHT), 190)
  ;[...digits].forEach((digit, place) => {
    const [left, top] = [10 + place * 25 + Math.random() * 4, 6 + Math.random() * 8]
    const slant = Math.random() * 0.4 - 0.2
    for (let y = 0; y < 5 * DOT; y++)
      for (let x = 0; x < 3 * DOT; x++) {
        // Each font digit is a row of three bits, leftmost highest: 5 is 101, so the outer dots
        // are on and the middle one off.
        const on = Number(font[Number(digit)][Math.floor(y / DOT)]) & (4 >> Math.floor(x / DOT))
        if (on) paint(Math.round(left + x + slant * y), Math.round(top + y), 70)
      }
  })
  // Each row begins with its filter byte, and 0 means unfiltered. The fill with 245 had
  // overwritten it.
  for (let y = 0; y < HEIGHT; y++) picture[y * (WIDTH + 1)] = 0
  const header = Buffer.alloc(13)
  header.writeUInt32BE(WIDTH, 0)
  header.writeUInt32BE(HEIGHT, 4)
  // Eight bits per pixel; the bytes left at zero mean plain greyscale without interlacing.
  header[8] = 8
  const signature = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a])
  return Buffer.concat([
    signature,
    chunk('IHDR', header),
    chunk('IDAT', deflateSync(picture)),
    chunk('IEND', Buffer.alloc(0)),
  ]).toString('base64')
}
