// Formats dates, times and countdowns. Timestamps are in milliseconds and shown in the local time zone; durations are in
// seconds. The separators can also be units, such as "时" and "分".

export const MINUTE_SECONDS = 60;
export const HOUR_SECONDS = 60 * MINUTE_SECONDS;
export const DAY_SECONDS = 24 * HOUR_SECONDS;

const two = (n: number): string => String(n).padStart(2, '0');

/** Splits a duration into units. Negative durations count as 0. */
function split(seconds: number) {
  const all = Math.max(0, Math.floor(seconds)) || 0;
  return {
    days: Math.floor(all / DAY_SECONDS),
    /** Total hours, including those of whole days. */
    allHours: Math.floor(all / HOUR_SECONDS),
    hours: Math.floor((all % DAY_SECONDS) / HOUR_SECONDS),
    minutes: Math.floor((all % HOUR_SECONDS) / MINUTE_SECONDS),
    seconds: all % MINUTE_SECONDS,
  };
}

export const nowTime = (): number => Date.now();

/** @outside */
export function mathIntervals(since: number): { interval: number; now: number } {
  const now = nowTime();
  return { interval: Math.floor(now - since), now };
}

/** Whole days from a time in seconds to one in milliseconds. */
export const calculateDaysToExpiration = (timeSeconds: number, nowMs: number): number =>
  Math.floor((nowMs / 1000 - timeSeconds) / DAY_SECONDS);

/** @outside */
export const formatDate = (n: number): string => two(n);
/** @outside */
export const padStartNumToString = (n: number): string => two(n);

/** 2024.03.05, or 2024年03月05日 */
export function timestamp2Date(ms: number, separator = '.', chinese = false): string {
  const date = new Date(ms);
  const [year, month, day] = [date.getFullYear(), two(date.getMonth() + 1), two(date.getDate())];
  return chinese ? `${year}年${month}月${day}日` : [year, month, day].join(separator);
}

/** 9:07:02 */
export const timestamp2Time = (ms: number, separator = ':'): string =>
  timestamp2TimeHM(ms, separator) + separator + two(new Date(ms).getSeconds());

/** 9:07 */
export function timestamp2TimeHM(ms: number, separator = ':'): string {
  const date = new Date(ms);
  return date.getHours() + separator + two(date.getMinutes());
}

/** 2024-03-05 9:07:02 */
export const timestamp2All = (ms: number, separator = '-'): string =>
  `${timestamp2Date(ms, separator)} ${timestamp2Time(ms)}`;

/** DAY: 03月05日; otherwise 09:07 */
export function formatTimeToDayOrTime(ms: number, kind?: string, separator = ':', tail = ''): string {
  const date = new Date(ms);
  const [a, b] = kind === 'DAY' ? [date.getMonth() + 1, date.getDate()] : [date.getHours(), date.getMinutes()];
  return two(a) + separator + two(b) + tail;
}

/** Replaces the first group of each letter: y M d h m s, q (quarter) and S (milliseconds). @outside */
export function standardFormatDate(date: Date, pattern: string): string {
  const parts: [RegExp, number][] = [
    [/M+/, date.getMonth() + 1],
    [/d+/, date.getDate()],
    [/h+/, date.getHours()],
    [/m+/, date.getMinutes()],
    [/s+/, date.getSeconds()],
    [/q+/, Math.floor((date.getMonth() + 3) / 3)],
    [/S/, date.getMilliseconds()],
  ];
  const withYear = pattern.replace(/y+/, (run) => String(date.getFullYear()).slice(-run.length));
  return parts.reduce(
    (text, [letters, value]) => text.replace(letters, (run) => (run.length === 1 ? String(value) : two(value))),
    withYear,
  );
}

/** 23时59分; from one day: 01天00时 */
export const secondeTime2DHMS = (s: number, day = '天', hour = '时', minute = '分', second = '秒'): string =>
  s >= DAY_SECONDS ? secondTimestamp2TimeDH(s, day, hour, minute) : secondTimestamp2TimeDHM(s, hour, minute, second);

/** 01时02分, 02分05秒 or 09秒. Whole days are left out. */
export function secondTimestamp2TimeDHM(s: number, hour = '时', minute = '分', second = '秒'): string {
  const { hours, minutes, seconds } = split(s);
  if (!(s >= 1)) return `0${second}`;
  if (hours > 0) return two(hours) + hour + two(minutes) + minute;
  return (minutes > 0 ? two(minutes) + minute : '') + two(seconds) + second;
}

/** 01天01小时; below one day: 01小时02分 */
export function secondTimestamp2TimeDH(s: number, separator1 = ':', separator2 = ':', tail = ''): string {
  const { days, hours, minutes } = split(s);
  return days > 0 ? two(days) + separator1 + two(hours) + separator2 : two(hours) + separator2 + two(minutes) + tail;
}

/** 1天1时; below one day: 1时2分. The second part is left out if it is 0. @outside */
export function secondTimestamp2TimeDH2(s: number, separator1 = ':', separator2 = ':', separator3 = ''): string {
  const { days, hours, minutes } = split(s);
  return days > 0
    ? days + separator1 + (hours > 0 ? hours + separator2 : '')
    : hours + separator2 + (minutes > 0 ? minutes + separator3 : '');
}

/** 25:02:05 */
export function secondTimestamp2Time(s: number, separator1 = ':', separator2 = ':', tail = ''): string {
  return two(split(s).allHours) + separator1 + secondTimestamp2TimeMS(s, separator2, tail);
}

/** 1时2分, or 1时 */
export function secondTimestamp2TimeHM(s: number, separator1 = ':', separator2 = ':'): string {
  const { allHours, minutes } = split(s);
  return allHours + separator1 + (minutes > 0 ? minutes + separator2 : '');
}

/** 01时02分, or 01时 @outside */
export function secondTimestamp2TimeHM2(s: number, separator1 = ':', separator2 = ':'): string {
  const { allHours, minutes } = split(s);
  return two(allHours) + separator1 + (minutes > 0 ? two(minutes) + separator2 : '');
}

/** 02:05; hours are left out */
export function secondTimestamp2TimeMS(s: number, separator = ':', tail = ''): string {
  const { minutes, seconds } = split(s);
  return two(minutes) + separator + two(seconds) + tail;
}

/** Hours, rounded up; empty for 0 or less. @outside */
export function secondTimes2TimeHM(s: number, separator1 = ':', _separator2 = ':', pad = false): string {
  if (!(s > 0)) return '';
  const hours = Math.ceil(s / HOUR_SECONDS);
  return (pad ? two(hours) : hours) + separator1;
}

/** For milliseconds: 01:02:05, or 02:05 with the kind "MS" */
export const formatShowTime = (ms: number, kind?: string): string =>
  kind === 'MS' ? secondTimestamp2TimeMS(ms / 1000) : secondTimestamp2Time(ms / 1000);

/** 1小时2分钟5秒. Units with 0 are shown unless hidden; `fields` lists the units to show at all. @outside */
export function formatSeconds(
  s: number,
  hour = '小时',
  minute = '分钟',
  second = '秒',
  hideHour = false,
  hideMinute = false,
  hideSecond = false,
  pad = false,
  fields = 'hms',
): string {
  const { allHours, minutes, seconds } = split(s);
  const unit = (n: number, text: string, hide: boolean, letter: string) =>
    (n > 0 || !hide) && fields.includes(letter) ? (pad ? two(n) : n) + text : '';
  return (
    unit(allHours, hour, hideHour, 'h') +
    unit(minutes, minute, hideMinute, 'm') +
    unit(seconds, second, hideSecond, 's')
  );
}
