// Draws docs/lobby.png, the lobby as a new player sees it with English captions. Run it after changes to the lobby:
//   npm run build && node tools/run.js tools/draw-lobby.ts

import sharp from 'sharp';
import { openBrowser } from '../e2e/browser.ts';
import { openSite } from '../e2e/site.ts';
import { Visitor } from '../e2e/visitor.ts';

/** Caption and its distance below the middle, by the name or text of a node. */
const CAPTIONS: Readonly<Record<string, readonly [text: string, below: number]>> = {
  btn_classics: ['Classic tables', 208],
  btn_wild: ['Wild cards', 96],
  btn_continuebomb: ['Bomb after bomb', 96],
  btn_friend: ['Play with friends', 104],
  btn_rank: ['Ranked', 98],
  btn_more: ['More games', 98],
  btn_shop: ['Shop', -46],
  btn_bag: ['Bag', -46],
  btn_welfare: ['Gifts', -46],
  btn_task: ['Tasks', -46],
  排行榜: ['Rankings', -72],
  更多: ['More', -72],
  快速开始: ['Play a hand', -42],
};

/** Runs in the page. */
function write(captions: { text: string; x: number; y: number }[]): void {
  for (const { text, x, y } of captions) {
    const sign = document.createElement('div');
    sign.textContent = text;
    sign.style.cssText = `position: fixed; left: ${x}px; top: ${y}px; transform: translate(-50%, -50%); z-index: 9;
      padding: 2px 10px 3px; border-radius: 12px; background: #fffbe0; color: #0f4a3f; white-space: nowrap;
      font: 700 17px 'Noto Sans SC Variable', sans-serif; box-shadow: 0 2px 5px #0006;`;
    document.body.append(sign);
  }
}

const site = await openSite();
const browser = await openBrowser();
const page = await browser.newPage({ viewport: { width: 1334, height: 750 }, hasTouch: true });
const visitor = new Visitor(page, site.url);
await visitor.enter('anna');
await visitor.reachLobby();
await visitor.waitForFonts();
const captions = [];
for (const [name, [text, below]] of Object.entries(CAPTIONS)) {
  const { x, y } = await visitor.find(name);
  captions.push({ text, x, y: y + below });
}
await page.evaluate(write, captions);
await sharp(await page.screenshot())
  .png({ palette: true })
  .toFile('docs/lobby.png');
await browser.close();
site.close();
