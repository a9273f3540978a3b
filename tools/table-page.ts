// The page that `draw-table` takes screenshots of: only the card room. Time passes only in `step`, which also exchanges
// messages with the server.

import { assets, Camera, director, engine, loadFonts, Node, openPage, Scene } from '#engine';
import { listBundles } from '#client/bundles.ts';
import { R } from '#client/core/common/reference/R.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { http } from '#client/framework/net/http/http-manager.ts';
import '#client/framework/index.ts';
import { openOverlays } from '#client/framework/overlays.ts';
import { res } from '#client/framework/res/res-root.ts';
import { popQueueIns } from '#client/framework/ui/PopupQueueManager.ts';
import { initUI } from '#client/framework/ui/ui-root.ts';
import { initView } from '#client/framework/view/View.ts';
import { AlgorithmEntrance } from '#client/room/util/AlgorithmEntrance.ts';
import { loadConfigTables } from '#client/src/config/bootTables.ts';
import '#protocol/ManorProtoType.ts';
import '#protocol/ProtoType.ts';
import { initChannel } from '#client/src/framework/sdk/base/utils/guard.ts';
import '#client/src/boot/Setup.ts';
import { login } from '#client/src/framework/sdk/login/login-entry.ts';
import { links } from '#client/src/net/websocket/openLink.ts';
import { SocketKey, socketUtilsOld } from '#client/src/net/websocket/SocketUtils.ts';
import { RoomSystem } from '#client/src/system/RoomSystem.ts';
import fonts from '#generated/fonts.json';
import type { Link } from '#protocol/link.ts';
import type { Act } from '../server/tables/hand.ts';
import { breathe, clock, rest } from './slow-time.ts';

import.meta.glob(
  [
    '../client/src/{common,config,gameJson,net,system}/**/*.ts',
    '../client/{room,activity,hall/dressUp}/**/*.ts',
    '!../client/**/*.test.ts',
    '!../client/**/testing.ts',
    '!../client/**/fuzz.ts',
  ],
  { eager: true },
);

/** Frames of the socket, and calls of the web API with their ids. */
export interface Said {
  frames: number[][];
  calls: [id: number, address: string, body: string][];
  told: string[];
  isSeated: boolean;
}
export interface Heard {
  frames: number[][];
  answers: [id: number, text: string][];
}

const FRAME_SECONDS = 1 / 60;

let said: Said = { frames: [], calls: [], told: [], isSeated: false };
const answers: ((text: string) => void)[] = [];
let link: Link | null = null;

links.open = () => {
  link = {
    send: (frame) => void said.frames.push(Array.from(frame as Uint8Array)),
    close() {},
    onOpen: null,
    onMessage: null,
    onClose: null,
  };
  setTimeout(() => link?.onOpen?.(), 1);
  return link;
};
http._httpsend = (_method: string, address: string, { params_text = '' } = {}) =>
  new Promise((done) => said.calls.push([answers.push(done) - 1, address, params_text]));

async function openScene(): Promise<void> {
  listBundles();
  await Promise.all([loadFonts(fonts.first, fonts.later), openPage()]);
  // No preloading of pictures: while something loads, time stands still and no frame would be drawn.
  assets.onPicture = null;
  const scene = new Scene('table');
  const canvas = new Node('Canvas');
  const camera = new Node('Main Camera');
  camera.addComponent(Camera);
  canvas.addChild(camera);
  scene.addChild(canvas);
  director.run(scene);
  initView();
  initUI();
  popQueueIns._onEvent();
  const { toast, waits, netTips } = R.common.overlay;
  const [pre_toast, pre_waits, pre_netTips] = await Promise.all([res.load(toast), res.load(waits), res.load(netTips)]);
  await loadConfigTables();
  openOverlays({ pre_toast: pre_toast.value!, pre_waits: pre_waits.value!, pre_netTips: pre_netTips.value! });
}

async function enter(): Promise<void> {
  apc.game.SOCKET_LOG_OPEN = false;
  initChannel(apc.game.PFID);
  const { emit } = events;
  events.emit = (tag, ...args) => {
    said.told.push(tag);
    emit.call(events, tag, ...(args as never));
  };
  apc.socketR.createPcc();
  await login.ins.phpLogin({ connect: 0 });
  await apc.mainSocket.connect();
  socketUtilsOld.socketMainList[SocketKey.main] = true;
  RoomSystem.getIns().onStart();
  apc.game.SCENE = 0;
}

/** First game type of the stamina challenge, and number of its levels. */
const CHALLENGE = 60;
const LEVELS = 10;

async function sitDown(gameType: number): Promise<void> {
  const isPower = gameType >= CHALLENGE && gameType < CHALLENGE + LEVELS;
  await RoomSystem.getIns().prepareToRoom({ gameType: isPower ? gameType - CHALLENGE + 10 : gameType, isPower });
  said.isSeated = true;
}

/** Carries out a move through the client. */
function act(advice: Act): void {
  if (advice.kind === 'bid') apc.socketSend.callDZ(advice.yes ? 0 : 1);
  else if (advice.kind === 'double') {
    apc.socketSend.multiple(apc.rData!.getSelfUserInfo()!.sid, advice.level > 0 ? 1 : 0, 0);
  } else if (advice.kind === 'play') {
    const { lastPokerInfo, wildInfo } = apc.rData!;
    const last = Math.floor(lastPokerInfo.eigenvalues / 1_000_000);
    const value = (): number => AlgorithmEntrance.Algorithm.getFeature([...advice.cards], last, wildInfo);
    apc.ownPlay.make(advice.cards, advice.tzz ?? (advice.cards.length > 0 ? value() : 0));
  } else void apc.socketSend.giveUp();
}

/** Lets time pass. Without `isDrawn`, nothing is drawn. */
async function step(seconds: number, heard: Heard, isDrawn: boolean): Promise<Said> {
  for (const frame of heard.frames) link?.onMessage?.(new Uint8Array(frame));
  for (const [id, text] of heard.answers) answers[id]!(text);
  const { renderer } = engine;
  if (!isDrawn) engine.renderer = null;
  for (let left = seconds; left > FRAME_SECONDS / 2; left -= FRAME_SECONDS) {
    await breathe();
    while (assets.pending > 0) await rest(2);
    clock.advance(FRAME_SECONDS * 1000);
    await breathe();
    engine.frame(FRAME_SECONDS);
  }
  engine.renderer = renderer;
  const news = said;
  said = { frames: [], calls: [], told: [], isSeated: news.isSeated };
  return news;
}

/** The centre of the topmost visible node with this name, in px of the page. */
function find(name: string, from: Node = director.scene!): { x: number; y: number } | null {
  if (!from.active) return null;
  if (from.name !== name) {
    for (const child of from.children.toReversed()) {
      const found = find(name, child);
      if (found) return found;
    }
    return null;
  }
  const { x, y, width, height } = from.getBoundingBoxToWorld();
  const scale = apc.view.scale_x / apc.view.pixel_ratio;
  return { x: (x + width / 2) * scale, y: innerHeight - (y + height / 2) * scale };
}

/** Selects these cards in the player's hand. */
const pick = (cards: number[]): void => events.emit('PICK_POKER', cards);

const table = { step, act, find, pick, enter, sitDown, uid: () => apc.user.uid! };
export type TablePage = typeof table;

async function start(): Promise<void> {
  let isOpen = false;
  void openScene().then(() => (isOpen = true));
  while (!isOpen) {
    await rest(5);
    clock.advance(FRAME_SECONDS * 1000);
    engine.frame(FRAME_SECONDS);
  }
  Object.assign(globalThis, { table });
  document.title = 'ready';
}

void start();
