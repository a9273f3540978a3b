// What the page, or a test in its place, does for the scene layer. In the other direction the page calls
// `display.setFrame`, `touches`, `input.keyUp` and `game.show` and `hide`.

import type { Texture, VideoClip } from './assets/index.ts';
import type { EditBox } from './controls/edit-box.ts';
import type { Rect } from './values.ts';

/** A field of the page that stands over an edit box while the player types. */
export interface TypingField {
  /** The box got another text from the program. */
  show(text: string): void;
  /** Takes over what was typed last, and goes. */
  close(): void;
}

/** Where the program runs: its host app's name among the platforms, and the device's system. */
interface Place {
  readonly platform: string;
  readonly os: string;
}

/** A film that plays by itself, without sound. */
export interface Film {
  /** Its present picture, once it is ready to play. */
  readonly texture: Texture | null;
  /** Seconds from its beginning. */
  readonly time: number;
  play(): void;
  pause(): void;
  /** Back to its beginning. */
  stop(): void;
  /** Whether the picture has changed since the last call. */
  goesOn(): boolean;
  close(): void;
}
export type FilmNews = 'ready-to-play' | 'completed' | 'failed';

declare global {
  /** The start script of a host app's build leaves it here, before the program. A page in a browser has none. */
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
  /** May throw, like every other call on the store. */
  store(): Pick<Storage, 'getItem' | 'setItem' | 'removeItem'>;
  /** A picture of this part of the window, in design units. */
  capture(area: Rect): Promise<Blob | null>;
  /** Lets the player type; the field tells the box by `typed`, and ends with its `blur`. */
  openField(box: EditBox): TypingField | null;
  openFilm(clip: VideoClip, tell: (news: FilmNews) => void): Film | null;
  restart(): void;
  end(): void;
}

/** Before the page is open, and without one: draws nothing. What is kept on the device is there from the start on. */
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
