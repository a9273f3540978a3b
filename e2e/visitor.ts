// A player at the built client.
import type { Browser, Page } from 'playwright-core';
import type { Node } from '#engine';

/** Runs in the page: where the node stands in it, or null while it is not to be seen. */
function placeOf(name: string): { x: number; y: number } | null {
  const find = (node: Node): Node | null => {
    if (!node.active) return null;
    if (node.name === name) return node;
    for (const child of node.children) {
      const found = find(child);
      if (found) return found;
    }
    return null;
  };
  const node = globalThis.apc?.ui && find(apc.ui.stage);
  if (!node) return null;
  const { x, y, width, height } = node.getBoundingBoxToWorld();
  const window = apc.view.win_size;
  const scale = innerWidth / window.width;
  return { x: (x + width / 2) * scale, y: (window.height - y - height / 2) * scale };
}

/** Runs in the page: all texts on the screen. */
function readTexts(): string {
  const read = (node: Node): string[] =>
    node.active ? [node.label?.string ?? '', ...node.children.flatMap(read)].filter(Boolean) : [];
  return globalThis.apc?.ui ? read(apc.ui.stage).join('\n') : '';
}

export class Visitor {
  readonly errors: string[] = [];

  constructor(
    readonly page: Page,
    private readonly url: string,
  ) {
    page.on('pageerror', (error) => this.errors.push(String(error.stack)));
    page.on('console', (message) => {
      if (message.type() === 'error') this.errors.push(message.text());
    });
  }

  /** With a device of his own. The window is small, since the tests' browser draws without a graphics card. */
  static async arrive(browser: Browser, url: string): Promise<Visitor> {
    return new Visitor(await browser.newPage({ viewport: { width: 534, height: 300 } }), url);
  }

  leave(): Promise<void> {
    return this.page.close();
  }

  async tap(name: string): Promise<void> {
    await this.page.waitForFunction(placeOf, name);
    const place = await this.page.evaluate(placeOf, name);
    await this.page.mouse.click(place!.x, place!.y);
  }

  texts(): Promise<string> {
    return this.page.evaluate(readTexts);
  }

  /** Waits until the screen says so. */
  async sees(text: string): Promise<void> {
    const says = `(${String(readTexts)})().includes(${JSON.stringify(text)})`;
    await this.page.waitForFunction(says, undefined, { timeout: 20_000 }).catch(async () => {
      throw new Error(`"${text}" never came. There was:\n${await this.texts()}\n${this.errors.join('\n')}`);
    });
  }

  /** Opens the page; with a name, types it first. */
  async enter(account?: string): Promise<void> {
    await this.page.goto(this.url);
    if (account) {
      await this.tap('edit_account');
      await this.page.keyboard.press('Control+A');
      await this.page.keyboard.type(account);
    }
    await this.tap('btn_enter');
  }

  async reachLobby(): Promise<void> {
    await this.page.waitForFunction('apc.game.SCENE === 0', undefined, { timeout: 20_000 });
  }
}
