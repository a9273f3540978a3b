const twoDigits = (value: number): string => String(value).padStart(2, '0');

/** 2024.01.05, in the player's time. */
export function dateText(seconds: number): string {
  const date = new Date(seconds * 1000);
  return [date.getFullYear(), twoDigits(date.getMonth() + 1), twoDigits(date.getDate())].join('.');
}

/** 01月05 */
export function monthText(seconds: number): string {
  const date = new Date(seconds * 1000);
  return `${twoDigits(date.getMonth() + 1)}月${twoDigits(date.getDate())}`;
}
