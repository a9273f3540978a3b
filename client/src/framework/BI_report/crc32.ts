/** The standard CRC-32 of the text in UTF-8. */
export const crcTable = Uint32Array.from({ length: 256 }, (_, byte) => {
  let entry = byte;
  for (let bit = 0; bit < 8; bit++) entry = entry & 1 ? (entry >>> 1) ^ 0xedb88320 : entry >>> 1;
  return entry;
});

export function crc32(text: string): number {
  let register = 0xffffffff;
  for (const byte of new TextEncoder().encode(text)) register = (register >>> 8) ^ crcTable[(register ^ byte) & 0xff]!;
  return ~register >>> 0;
}
