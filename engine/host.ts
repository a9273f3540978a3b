// What the engine needs of the page, or of a test in its place. The page in turn calls `display.setFrame`, `touches`,
// `input.keyUp` and `game.tell`.

import type { Texture, VideoClip } from './assets/index.ts';
import type { EditBox } from './controls/edit-box.ts';
import type { Rect } from './values.ts';

/** An HTML field that lies over an edit box while the player types. */
export interface TypingField {
  /** Shows a text that the program has set. */
  show(text: string): void;
  /** Passes the typed text on and removes the field. */
  close(): void;
}

/** Where the program runs: the platform is the host app or `web`, `os` the device's system. */
interface Place {
  readonly platform: string;
  readonly os: string;
}

/** A silent video. */
export interface Film {
  /** Its current frame, once it is ready to play. */
  readonly texture: Texture | null;
  /** Seconds from its beginning. */
  readonly time: number;
  play(): void;
  pause(): void;
  /** Stops and goes back to the beginning. */
  stop(): void;
  /** Copies the current frame. True if it has changed since the last call. */
  goesOn(): boolean;
  close(): void;
}
export type FilmNews = 'ready-to-play' | 'completed' | 'failed';

declare global {
  /** Set by the start script of a host app's build. A page in a browser has none. */
  var hostApp: Place | undefined;
}

const SYSTEMS: readonly (readonly [RegExp, string])[] = [
  [/iPhone|iPad|iPod/, 'iOS'],
  [/Android/, 'Android'],
  [/Windows/, 'Windows'],
  [/Mac OS/, 'macOS'],
  [/Linux/, 'Linux'],
];
const systemOf = (agent: string): string => SYSTEMS.find(([pattern]) => pattern.test(agent))?.[1] ?? 'Unknown';

export const BROWSER = 'web';
export const place = (): Place =>
  globalThis.hostApp ?? { platform: BROWSER, os: systemOf(globalThis.navigator?.userAgent ?? '') };

export interface Host {
  /** 0 to 1. */
  battery(): number;
  /** The device's storage. This call and its methods may throw. */
  store(): Pick<Storage, 'getItem' | 'setItem' | 'removeItem'>;
  /** A picture of this part of the window, in design units. */
  capture(area: Rect): Promise<Blob | null>;
  /** Opens a field for typing. It calls `typed` of the box, and is closed by its `blur`. */
  openField(box: EditBox): TypingField | null;
  openFilm(clip: VideoClip, tell: (news: FilmNews) => void): Film | null;
  restart(): void;
  end(): void;
}

/** The host before the page is open, and in tests. It draws nothing, but storage works. */
export function plainHost(): Host {
  const texts = new Map<string, string>();
  const memory = {
    getItem: (key: string) => texts.get(key) ?? null,
    setItem: (key: string, value: string) => void texts.set(key, value),
    removeItem: (key: string) => void texts.delete(key),
  };
  return {
    battery: () => 1,
    store: () => ('document' in globalThis ? localStorage : memory),
    capture: async () => null,
    openField: () => null,
    openFilm: () => null,
    restart() {},
    end() {},
  };
}

let current = plainHost();
export const host = (): Host => current;
export function setHost(next: Host): void {
  current = next;
}
