/** Whether a dotted version is at least the required one. Parts that aren't numbers count as equal. */
export function compareSDKVersion(current: unknown, required: unknown): boolean {
  if (typeof current !== 'string' || typeof required !== 'string') return false;
  const [own, least] = [current.split('.'), required.split('.')];
  for (let i = 0; i < Math.max(own.length, least.length); i++) {
    const difference = Number.parseInt(own[i] ?? '0', 10) - Number.parseInt(least[i] ?? '0', 10);
    if (difference) return difference > 0;
  }
  return true;
}

/** Copies all enumerable properties, with inherited ones. @outside */
export function copyProperty<T extends object, S extends object>(source: S, target: T): T & S {
  for (const key in source) (target as Record<string, unknown>)[key] = source[key];
  return target as T & S;
}

/** @outside */
export const NIL = '00000000-0000-0000-0000-000000000000';
export const REGEX =
  /^(?:[0-9a-f]{8}-[0-9a-f]{4}-[1-5][0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}|0{8}(?:-0{4}){3}-0{12})$/i;
/** @outside */
export const validate = (text: unknown): boolean => typeof text === 'string' && REGEX.test(text);

function randomBytes(): Uint8Array {
  const bytes = new Uint8Array(16);
  if ('crypto' in globalThis) return crypto.getRandomValues(bytes);
  return bytes.map(() => Math.floor(Math.random() * 256));
}

/** A random UUID, version 4. */
export function v4(options?: { rng?: () => ArrayLike<number> }): string {
  const bytes = Uint8Array.from(options?.rng?.() ?? randomBytes());
  bytes[6] = (bytes[6]! & 0x0f) | 0x40;
  bytes[8] = (bytes[8]! & 0x3f) | 0x80;
  const digits = Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');
  return digits.replace(/^(.{8})(.{4})(.{4})(.{4})(.{12})$/, '$1-$2-$3-$4-$5');
}
export const randomUuid = (): string => v4();
