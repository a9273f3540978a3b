type Fields = Record<string, unknown>;

/** Flags are sent as 0 and 1. A missing value keeps its default. */
function put(record: Fields, key: string, value: unknown): void {
  if (value === null || value === undefined) return;
  record[key] = typeof record[key] === 'boolean' ? Boolean(value) : value;
}

/** Copies the fields of a message that the record declares. */
export function fillDeclared<T extends object>(record: T, message: object): T {
  for (const key of Object.keys(record)) put(record as Fields, key, (message as Fields)[key]);
  return record;
}

/** Copies every field of a message. */
export function fillAll<T extends object>(record: T, message: object): T {
  for (const key of Object.keys(message)) put(record as Fields, key, (message as Fields)[key]);
  return record;
}
