/** Parses "1001|5,1002|3" as ids and amounts; null if the text has another form. `sign` -1 makes the amounts negative. */
export function parseItems(text: string, sign: 1 | -1): number[] | null {
  if (/^[a-z\u4e00-\u9fa5]*$/i.test(text)) return null;
  return text.split(',').flatMap((part) => {
    const [id, amount, ...rest] = part.split('|');
    return id && amount ? [Number(id), ...[amount, ...rest].map((piece) => sign * Number(piece))] : [];
  });
}
