type Fields = Record<string, unknown>;

/** Flags travel as 0 and 1. What is absent keeps its default. */
function put(record: Fields, key: string, value: unknown): void {
  if (value === null || value === undefined) return;
  record[key] = typeof record[key] === 'boolean' ? Boolean(value) : value;
}

/** Takes over the fields of a message that the record declares. */
export function fillDeclared<T extends object>(record: T, message: object): T {
  for (const key of Object.keys(record)) put(record as Fields, key, (message as Fields)[key]);
  return record;
}

/** Takes over every field of a message. */
export function fillAll<T extends object>(record: T, message: object): T {
  for (const key of Object.keys(message)) put(record as Fields, key, (message as Fields)[key]);
  return record;
}
