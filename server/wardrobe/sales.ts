// Frames, clocks and bubbles sold for diamonds.

import { DRESS_UP, SEASON_DRESS } from '#client/forServer/tables.ts';
import { GoodKind } from '#protocol/numbers.ts';
import type { WebPayload } from '#protocol/webApi.ts';
import { diamondPackFor } from '../calls/shop.ts';
import { award, countOf, spend } from '../goods.ts';
import { DIAMONDS } from '../items.ts';
import type { Player } from '../player.ts';
import { seasonAt } from '../seasons/season.ts';
import type { GameServer } from '../server.ts';
import { refuse } from '../web.ts';
import { FOR_EVER, owns } from './worn.ts';

interface Offer {
  price: number;
  /** Before the discount. */
  origin?: number;
  /** Days until it expires; permanent without it. */
  days?: number;
  /** Replaces the default text of the wardrobe. */
  tips?: string;
}

const DAY_SECONDS = 86_400;
const TOO_POOR = 201;
/** A bubble from a past season. */
const RELIC: Offer = { price: 200, tips: '往季气泡，限量复刻' };

const OFFERS: Readonly<Record<number, Readonly<Record<number, Offer>>>> = {
  [GoodKind.Border]: {
    113: { price: 680 },
    114: { price: 680 },
    115: { price: 480, origin: 600 },
    116: { price: 480 },
    117: { price: 580 },
    126: { price: 464, origin: 580 },
    121: { price: 1280 },
    123: { price: 680, tips: '浩瀚星空\n永久佩戴' },
    124: { price: 68, days: 7, tips: '浩瀚星空\n佩戴7天' },
  },
  [GoodKind.Clock]: {
    212: { price: 380 },
    213: { price: 380 },
    214: { price: 480 },
    215: { price: 304, origin: 380 },
    216: { price: 280 },
    217: { price: 480 },
    218: { price: 380 },
    219: { price: 280 },
    220: { price: 280 },
    221: { price: 480 },
    222: { price: 380 },
  },
  [GoodKind.Bubble]: {
    316: { price: 68, days: 7, tips: '星河入梦\n佩戴7天' },
    315: { price: 680, tips: '星河入梦\n畅所欲言' },
  },
};

/** The skins on sale; bubbles of past seasons are sold again. */
function offersOf(player: Player, kind: number): [id: number, Offer][] {
  const offers = Object.entries(OFFERS[kind] ?? {}).map(([id, offer]): [number, Offer] => [Number(id), offer]);
  if (kind !== GoodKind.Bubble) return offers;
  const past = SEASON_DRESS.slice(0, seasonAt(player.server.clock.now()).number - 1);
  return [...offers, ...past.map(([, , bubble]): [number, Offer] => [bubble, RELIC])];
}

const hasLook = (player: Player, kind: number, id: number): boolean =>
  [id, FOR_EVER[id] ?? id].some((one) => owns(player, kind, one));

function describe(player: Player, kind: number, [id, offer]: [number, Offer]): WebPayload<'vizShop skin'>[number] {
  const { rows, texts } = DRESS_UP.get(kind)!;
  const { price, origin = 0, tips = texts.get(String(id))! } = offer;
  return {
    id,
    name: rows.get(String(id))!.title,
    tips,
    price,
    origin,
    discount: origin > 0 ? Math.round((10 * price) / origin) : 0,
    status: hasLook(player, kind, id) ? 1 : 0,
  };
}

export function sales(server: GameServer, onSold: (player: Player) => void): void {
  server.web.on({
    'vizShop skin'(player, [text]) {
      const kind = Number(text);
      return offersOf(player, kind).map((offer) => describe(player, kind, offer));
    },
    'vizShop buySkin'(player, [text, which]) {
      const [type, id] = [Number(text), Number(which)];
      const offer = offersOf(player, type).find(([other]) => other === id)?.[1];
      if (!offer) return refuse('商品已下架');
      if (hasLook(player, type, id)) return refuse('您已拥有该装扮');
      const { price, days } = offer;
      if (!spend(player, [{ id: DIAMONDS, num: price }]))
        return refuse('钻石不足', TOO_POOR, diamondPackFor(player, price - countOf(player, DIAMONDS)));
      award(player, [{ id, num: 1, type, ...(days && { seconds: days * DAY_SECONDS }) }]);
      onSold(player);
      return null;
    },
  });
}
