// Plays the built client like a player: finds nodes by name or text, and taps them.

import type { Browser, Page } from 'playwright-core';
import type { Node } from '#engine';
import type { Pace } from './pace.ts';

interface Place {
  what: string;
  x: number;
  y: number;
  /** True for a button that wasn't asked for but closes a pop-up in the way. */
  isInTheWay?: boolean;
}

/** Runs in the page. Returns the position of the first wanted node that is visible, by name or text. */
function findShown(wanted: string[]): Place | null {
  const exits = ['btn_close', '跳过', '点击屏幕任意位置继续'];
  const places = new Map<string, Place>();
  const note = (node: Node, what: string): void => {
    if (places.has(what) || !(wanted.includes(what) || exits.includes(what))) return;
    const { x, y, width, height } = node.getBoundingBoxToWorld();
    const window = apc.view.win_size;
    const scale = innerWidth / window.width;
    const place = { what, x: (x + width / 2) * scale, y: (window.height - y - height / 2) * scale };
    if (place.x > 0 && place.y > 0 && place.x < innerWidth && place.y < innerHeight) places.set(what, place);
  };
  const look = (node: Node): void => {
    if (!node.active) return;
    note(node, node.name);
    if (node.label) note(node, node.label.string);
    node.children.forEach(look);
  };
  if (!globalThis.apc?.ui) return null;
  // The waiting view blocks all taps.
  if (apc.ui.stage.getChildByName('waits')?.active) return null;
  // The butler's dialog is hidden while another dialog is open.
  const top = apc.ui.getDialogs().findLast((dialog) => (dialog as { nd_guanjia?: Node }).nd_guanjia?.active !== false);
  // A dialog that has just opened ignores taps.
  if (top?.isFresh && top.nd_bgMask) return null;
  const dialog = top?.node;
  look(dialog ?? apc.ui.stage);
  const first = (names: string[]) => names.map((what) => places.get(what)).find((place) => place);
  const found = first(wanted);
  if (found || !dialog) return found ?? null;
  const exit = first(exits);
  return exit ? { ...exit, isInTheWay: true } : null;
}

/** Runs in the page. Waits a few frames, so that moving nodes have changed their position. */
const passFrames = async (): Promise<void> => {
  for (let frame = 0; frame < 3; frame++) await new Promise(requestAnimationFrame);
};

/** Runs in the page. Returns all texts on the screen. */
function readTexts(): string {
  const read = (node: Node): string[] =>
    node.active ? [node.label?.string ?? '', ...node.children.flatMap(read)].filter(Boolean) : [];
  return globalThis.apc?.ui ? read(apc.ui.stage).join('\n') : '';
}

/** Log message for a heartbeat that was still unanswered when the connection was closed. */
export const LOST_BEAT = /心跳失败|不再执行重试/;

/** Folder for a screenshot of each step. */
const { PICTURES } = process.env;
const [width, height] = (process.env.WINDOW ?? '534x300').split('x').map(Number);
const WINDOW = { width: width!, height: height! };

/** Seconds per step, if the visitor's time is controlled. */
const STEP_SECONDS = 0.5;
/** Maximum number of pop-ups in the way. */
const MAX_TAPS = 20;
const TIMEOUT_SECONDS = 60;

export class Visitor {
  readonly errors: string[] = [];
  private name = '';
  private pictures = 0;
  private lastTapped: string[] = [];

  constructor(
    readonly page: Page,
    private readonly url: string,
    private readonly pace?: Pace,
  ) {
    page.on('pageerror', (error) => this.errors.push(String(error.stack)));
    page.on('console', (message) => {
      if (message.type() === 'error') this.errors.push(message.text());
    });
  }

  /** Opens a page with its own storage. The window is small, since the test browser draws without a graphics card. */
  static async arrive(browser: Browser, url: string, pace?: Pace, viewport = WINDOW): Promise<Visitor> {
    const page = await browser.newPage({ viewport, hasTouch: true });
    // No timeout here, since the machine may be busy. The test's own timeout applies.
    page.setDefaultTimeout(0);
    await pace?.hold(page, PICTURES !== undefined || viewport !== WINDOW);
    return new Visitor(page, url, pace);
  }

  leave(): Promise<void> {
    return this.page.close();
  }

  /** Lets time pass if it is controlled; otherwise does nothing. */
  async pass(seconds: number): Promise<void> {
    for (let left = seconds; left > 0; left -= STEP_SECONDS) await this.pace?.pass(Math.min(left, STEP_SECONDS));
  }

  /**
   * Waits until one of these nodes is visible and no longer moves. Closes pop-ups. If a pop-up has received the last tap,
   * that tap is repeated, provided that its target is still there.
   */
  async find(...wanted: string[]): Promise<Place> {
    let missed: string[] = [];
    let place = await this.look(wanted);
    for (let taps = 0; taps < MAX_TAPS;) {
      await (this.pace ? this.pass(STEP_SECONDS) : this.page.evaluate(passFrames));
      const next = await this.look([...wanted, ...missed]);
      const isStill = next.what === place.what && next.x === place.x && next.y === place.y;
      if (isStill && !next.isInTheWay && !missed.includes(next.what)) return next;
      if (isStill) {
        await this.tapAt(next);
        taps++;
        // An earlier tap would count as the second tap of a double tap.
        await (this.pace ? this.pass(0.5) : this.page.waitForTimeout(500));
        missed = next.isInTheWay ? this.lastTapped.filter((what) => !wanted.includes(what)) : [];
      }
      place = next;
    }
    throw new Error(`${wanted.join(' or ')} stayed out of reach, behind ${place.what}`);
  }

  private async look(wanted: string[]): Promise<Place> {
    return (await this.until(findShown, wanted, wanted.join(' or ')))!;
  }

  /** Returns the first of these nodes that is visible now, or a button that closes a pop-up in the way. */
  glance(...wanted: string[]): Promise<Place | null> {
    return this.page.evaluate(findShown, wanted);
  }

  async tap(...wanted: string[]): Promise<void> {
    const place = await this.find(...wanted);
    await this.tapAt(place);
    this.lastTapped = [place.what];
  }

  async tapAt({ what, x, y }: Place): Promise<void> {
    await this.photograph(what);
    await this.page.touchscreen.tap(x, y);
  }

  /** Takes a screenshot if PICTURES is set. */
  async photograph(moment: string): Promise<void> {
    if (!PICTURES) return;
    const number = String(this.pictures++).padStart(3, '0');
    await this.shoot(`${PICTURES}/${this.name}-${number}-${moment}.png`);
  }

  /** Takes a screenshot of a page whose time is controlled. */
  async shoot(path: string): Promise<void> {
    await this.page.evaluate(() => {
      globalThis.isDrawn = true;
      dispatchEvent(new globalThis.Event('resize'));
    });
    await this.pace?.pass(0.2);
    await this.page.screenshot({ path });
    await this.page.evaluate(() => void (globalThis.isDrawn = false));
  }

  private async until<A, T>(look: (wanted: A) => T, wanted: A, what: string): Promise<T> {
    try {
      if (!this.pace) {
        const handle = await this.page.waitForFunction(look as never, wanted, { timeout: 120_000 });
        return (await handle.jsonValue()) as T;
      }
      for (let waited = 0; waited < TIMEOUT_SECONDS; waited += STEP_SECONDS) {
        const seen = await this.page.evaluate(look as never, wanted);
        if (seen) return seen as T;
        await this.pass(STEP_SECONDS);
      }
      throw new Error('too long');
    } catch {
      throw new Error(`"${what}" never came. There was:\n${await this.texts()}\n${this.errors.join('\n')}`);
    }
  }

  texts(): Promise<string> {
    return this.page.evaluate(readTexts);
  }

  /** Waits until the text is on the screen. */
  async sees(text: string): Promise<void> {
    const says = `(${String(readTexts)})().includes(${JSON.stringify(text)})`;
    await this.until(says as never, undefined, text);
  }

  /** Opens the page and logs in. With a name, types it first. */
  async enter(account?: string): Promise<void> {
    await this.page.goto(this.url);
    if (account) {
      this.name = account;
      await this.tap('edit_account');
      await this.page.keyboard.press('Control+A');
      await this.page.keyboard.type(account);
    }
    await this.tap('btn_enter');
  }

  async reachLobby(): Promise<void> {
    await this.until('apc.game.SCENE === 0' as never, undefined, 'the lobby');
  }

  /** Waits for the fonts that load after the lobby. Those that are added last stay unloaded until a text needs them. */
  async waitForFonts(): Promise<void> {
    const isLast = (): boolean => Array.from(document.fonts).some(({ status }) => status === 'unloaded');
    await this.until(isLast, undefined, 'the last fonts');
  }
}
