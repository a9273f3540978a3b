// Records the tutorial videos of the farm in the real game, with a hand that shows what to do. Run it after changes to the
// farm's look:
//   npm run film-lessons -- plant road
// Without names, it records all videos. Needs ffmpeg.

import { spawn } from 'node:child_process';
import { once } from 'node:events';
import fs from 'node:fs';
import path from 'node:path';
import type { Page } from 'playwright-core';
import type { Node } from '#engine';
import { BuildingID } from '#client/src/generated/BuildingConfigTable/BuildingID.ts';
import { guideHand } from '../art/look/marks.ts';
import { openBrowser } from '../e2e/browser.ts';
import { Pace } from '../e2e/pace.ts';
import { openSite } from '../e2e/site.ts';
import { Visitor } from '../e2e/visitor.ts';
import { type FarmOptions, settle } from '../server/farm/testing.ts';
import type { Player } from '../server/player.ts';

const FOLDER = 'assets/manor-res/video/noviceVideo';
/** Size of the game, and height of the text line below it. */
const [WIDTH, HEIGHT, LINE] = [800, 450, 44];
/** Frames per second. */
const FRAMES_PER_SECOND = 20;
const FRAME_SECONDS = 1 / FRAMES_PER_SECOND;

interface Spot {
  x: number;
  y: number;
}
const MIDDLE: Spot = { x: WIDTH / 2, y: HEIGHT / 2 };

/** Runs in the page. Returns the centres of all visible nodes with this name in px, in reading order. */
function findAll(name: string): Spot[] {
  const found: Spot[] = [];
  const { win_size: window } = apc.view;
  const scale = innerWidth / window.width;
  const look = (node: Node): void => {
    if (!node.active) return;
    if (node.name === name || node.label?.string === name) {
      const { x, y, width, height } = node.getBoundingBoxToWorld();
      found.push({ x: (x + width / 2) * scale, y: (window.height - y - height / 2) * scale });
    }
    node.children.forEach(look);
  };
  look(apc.ui.stage);
  return found.sort((a, b) => a.y - b.y || a.x - b.x);
}

/** Runs in the page. Adds the hand and the text line, which exist only in the video. */
function addOverlay([hand, line]: readonly [string, number]): void {
  const style = 'position:fixed;pointer-events:none;z-index:9;';
  document.body.insertAdjacentHTML(
    'beforeend',
    `<img id="hand" src="${hand}" style="${style}width:64px;transform-origin:14px 5px;display:none">
     <div id="words" style="${style}left:0;right:0;bottom:0;height:${line}px;background:#0f4a3f;color:#fffaf0;
       font:700 23px/${line}px 'Noto Sans SC Variable','Noto Sans CJK SC',sans-serif;text-align:center"></div>`,
  );
}

/** Records one video: controls the camera, the hand and the clock. */
class Shooting {
  private at: Spot = { x: WIDTH * 0.6, y: HEIGHT * 0.75 };
  private camera: ReturnType<typeof spawn> | null = null;

  constructor(
    readonly page: Page,
    readonly visitor: Visitor,
    private readonly pace: Pace,
  ) {}

  async begin(file: string): Promise<void> {
    const words = `-y -f image2pipe -framerate ${FRAMES_PER_SECOND} -c:v mjpeg -i - -c:v libx264 -preset veryslow -tune animation -crf 29 -pix_fmt yuv420p -movflags +faststart -an`;
    this.camera = spawn('ffmpeg', [...words.split(' '), file], { stdio: ['pipe', 'ignore', 'ignore'] });
    const hand = `data:image/svg+xml,${encodeURIComponent(guideHand())}`;
    await this.page.evaluate(addOverlay, [hand, LINE] as const);
    await this.draw(true);
    await this.pace.pass(0.5);
  }

  async end(): Promise<void> {
    this.camera!.stdin!.end();
    await once(this.camera!, 'exit');
  }

  async film(seconds: number, each = (_part: number): unknown => undefined): Promise<void> {
    const count = Math.max(1, Math.round(seconds * FRAMES_PER_SECOND));
    for (let i = 1; i <= count; i++) {
      await each(i / count);
      await this.pace.pass(FRAME_SECONDS);
      const picture = await this.page.screenshot({ type: 'jpeg', quality: 95 });
      if (!this.camera!.stdin!.write(picture)) await once(this.camera!.stdin!, 'drain');
    }
  }

  say(text: string): Promise<void> {
    return this.page.evaluate((words) => void (document.getElementById('words')!.textContent = words), text);
  }

  async spots(name: string): Promise<Spot[]> {
    const found = await this.page.evaluate(findAll, name);
    if (found.length === 0) throw new Error(`${name} is not to be seen. There is:\n${await this.visitor.texts()}`);
    return found;
  }

  private showHand(isDown: boolean): Promise<void> {
    return this.page.evaluate(
      ([x, y, down]) => {
        const { style } = document.getElementById('hand')!;
        Object.assign(style, { display: 'block', left: `${x - 14}px`, top: `${y - 5}px` });
        style.transform = down ? 'scale(0.86)' : 'scale(1)';
      },
      [this.at.x, this.at.y, isDown] as const,
    );
  }

  /** Moves the hand, and drags if it is pressed down. */
  async go(to: Spot, isDown = false): Promise<void> {
    const from = this.at;
    const way = Math.hypot(to.x - from.x, to.y - from.y);
    await this.film(Math.min(0.9, Math.max(0.25, way / 420)), async (part) => {
      const eased = part * part * (3 - 2 * part);
      this.at = { x: from.x + (to.x - from.x) * eased, y: from.y + (to.y - from.y) * eased };
      await this.showHand(isDown);
      if (isDown) await this.page.mouse.move(this.at.x, this.at.y);
    });
  }

  async press(): Promise<void> {
    await this.page.mouse.move(this.at.x, this.at.y);
    await this.page.mouse.down();
    await this.showHand(true);
    await this.film(0.15);
  }

  async release(): Promise<void> {
    await this.page.mouse.up();
    await this.showHand(false);
    await this.film(0.15);
  }

  async tap(to: Spot): Promise<void> {
    await this.go(to);
    await this.press();
    await this.release();
  }

  async drag(...way: readonly Spot[]): Promise<void> {
    await this.go(way[0]!);
    await this.press();
    for (const spot of way.slice(1)) await this.go(spot, true);
    await this.release();
  }

  /** Lets time pass without recording it. */
  async skip(seconds: number): Promise<void> {
    await this.draw(false);
    await this.visitor.pass(seconds);
    await this.draw(true);
  }

  private draw(isDrawn: boolean): Promise<void> {
    return this.page.evaluate((draws) => {
      globalThis.isDrawn = draws;
      if (draws) dispatchEvent(new globalThis.Event('resize'));
    }, isDrawn);
  }

  /** Moves a building to the middle of the screen. */
  async lookAt(building: BuildingID, scale: number): Promise<void> {
    await this.page.evaluate(
      ([type, size]) => {
        const { map, controller } = { map: apc.manorMap!, controller: apc.manorMap!.view!.camera!.controller };
        const { center } = map.getItemsByType(type)[0]!.isoRect;
        controller.scaleByIso(size, center, 0);
        controller.moveToByIso(center, 0);
      },
      [building, scale] as const,
    );
    await this.pace.pass(1);
  }
}

interface Lesson {
  farmer: FarmOptions;
  /** Adds more to the farm, such as animals or running productions. */
  more?: (player: Player) => void;
  play: (on: Shooting) => Promise<void>;
}

const { Farmland, FeedFactory, DairyFarm } = BuildingID;
const [WHEAT, COW_FEED] = [11_001, 13_002];
const SPOT = { m: 84, n: 61 };
const PLACE = `${SPOT.m},${SPOT.n}`;

const LESSONS: Readonly<Record<string, Lesson>> = {
  plant: {
    farmer: { exp: 800 },
    async play(on) {
      await on.lookAt(Farmland, 1.3);
      const fields = await on.spots('FarmlandBuildingView');
      await on.say('点击一块空闲的农田');
      await on.tap(fields[0]!);
      await on.film(0.6);
      await on.say('按住作物，拖到农田上');
      const [wheat] = await on.spots('nd_seed');
      await on.drag(wheat!, ...(await on.spots('FarmlandBuildingView')));
      await on.film(0.8);
      await on.say('过一会儿，作物就成熟了');
      await on.film(0.6);
      await on.skip(60);
      await on.film(0.8);
      await on.skip(65);
      await on.film(0.8);
      await on.say('点击农田，拖动镰刀收割');
      await on.tap((await on.spots('FarmlandBuildingView'))[0]!);
      await on.film(0.6);
      const [sickle] = await on.spots('btn_tool');
      await on.drag(sickle!, ...(await on.spots('FarmlandBuildingView')));
      await on.say('收获的作物放进仓库');
      await on.film(2);
    },
  },
  road: {
    farmer: { exp: 5000, bag: { 10_000: 10_000 } },
    async play(on) {
      await on.lookAt(Farmland, 1.2);
      await on.say('点击建造按钮');
      await on.tap((await on.spots('btn_build'))[0]!);
      await on.film(0.8);
      await on.say('在装饰物里选择公路');
      await on.tap((await on.spots('装饰物'))[0]!);
      await on.film(0.8);
      await on.tap((await on.spots('公路'))[0]!);
      await on.film(0.8);
      await on.say('挑选一种路');
      await on.tap((await on.spots('砂石路'))[0]!);
      await on.film(0.5);
      await on.say('在空地上滑动手指');
      await on.drag({ x: 330, y: 140 }, { x: 450, y: 80 });
      await on.film(0.5);
      await on.say('铺好以后，点击确定保存');
      await on.tap((await on.spots('btn_confim'))[0]!);
      await on.film(1.5);
    },
  },
  feed: {
    farmer: { exp: 5000, bag: { [COW_FEED]: 6 }, buildings: [{ id: DairyFarm, ...SPOT }] },
    more: (player) => void (player.data('barns')[PLACE] = [0, 1, 2].map((trough) => ({ trough, end: 0 }))),
    async play(on) {
      await on.lookAt(DairyFarm, 1.2);
      await on.say('点击奶牛场');
      await on.tap(MIDDLE);
      await on.film(1);
      await on.say('用饲料喂养奶牛');
      const cows = (await on.spots('btn_act')).slice(0, 3);
      await on.drag((await on.spots('sp_fodder'))[0]!, ...cows);
      await on.film(0.8);
      await on.say('吃饱以后就能收取牛奶');
      await on.skip(16 * 60);
      await on.film(0.8);
      for (const cow of cows) await on.tap(cow);
      await on.film(1.6);
    },
  },
  factory: {
    farmer: { exp: 5000, bag: { [WHEAT]: 30, 11_002: 30 }, buildings: [{ id: FeedFactory, ...SPOT }] },
    async play(on) {
      await on.lookAt(FeedFactory, 1.2);
      await on.say('点击饲料厂');
      await on.tap(MIDDLE);
      await on.film(0.8);
      await on.say('按住饲料，拖到机器上');
      const [feed] = await on.spots('奶牛饲料');
      const [machine] = await on.spots('sk_machine');
      await on.drag(feed!, machine!);
      await on.film(1.2);
      await on.say('生产完成后，点击收取');
      await on.skip(20 * 60);
      await on.film(0.8);
      await on.tap((await on.spots('btn_harvest'))[0]!);
      await on.film(1.6);
    },
  },
};

async function make(name: string, { farmer, more, play }: Lesson): Promise<void> {
  const pace = new Pace();
  const site = await openSite({ clock: pace.clock });
  pace.watch(site.server);
  const browser = await openBrowser();
  const page = await browser.newPage({ viewport: { width: WIDTH, height: HEIGHT + LINE }, hasTouch: true });
  page.setDefaultTimeout(0);
  await pace.hold(page, true);
  await page.addInitScript(
    ([ms, height]) => {
      globalThis.requestAnimationFrame = (run) => setTimeout(() => run(performance.now()), ms) as unknown as number;
      Object.defineProperty(globalThis, 'innerHeight', { value: height });
    },
    [FRAME_SECONDS * 1000, HEIGHT] as const,
  );
  const visitor = new Visitor(page, site.url, pace);
  await visitor.enter('小豆');
  await visitor.reachLobby();
  const [uid] = site.server.accounts.find('profile', 'account', 'developer 小豆');
  site.server.run(() => {
    const player = site.server.player(uid!);
    settle(player, farmer);
    more?.(player);
  });
  await visitor.enter();
  await visitor.reachLobby();
  await page.evaluate('void apc.moduleDispatcher.toManor()');
  await visitor.pass(8);
  await page.evaluate('apc.ui.closeAllDialog()');
  await visitor.pass(1);
  const shooting = new Shooting(page, visitor, pace);
  const file = path.join(FOLDER, `${name}.mp4`);
  await shooting.begin(file);
  await play(shooting);
  await shooting.end();
  for (const error of visitor.errors) console.error(error);
  await browser.close();
  site.close();
  console.log(`${file}: ${Math.round(fs.statSync(file).size / 1024)} KB`);
}

fs.mkdirSync(FOLDER, { recursive: true });
const names = process.argv.slice(2);
for (const name of names.length > 0 ? names : Object.keys(LESSONS)) await make(name, LESSONS[name]!);
