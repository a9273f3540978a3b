// Dialogs that want to show themselves wait here, and open one after the other when no dialog is up.

import { game } from '#client/core/data/GameData.ts';
import { logger } from '#engine/log.ts';
import { Scene } from '#protocol/numbers.ts';
import { apc } from '../apc.ts';
import { res } from '../res/res-root.ts';
import type { AssetRoute } from '../res/res-route.ts';
import { NodeTool } from '../shared/utils/NodeTool.ts';
import { ui } from './ui-root.ts';
import { isLayerClass } from './UIDirector.ts';
import type { LayerClass, LayerKey, UILayer } from './UILayer.ts';

const log = logger('ui');

export enum PopupType {
  PACKER = 1,
  /** Opens only while the farm is in front. */
  MANOR = 2,
}

/** Priorities; the higher opens first. */
export enum PopupUILayer {
  daySign = 2,
  noviceGuide = 9,
  conversation = 10,
  nobleUpGrade = 97,
  titleUpGrade = 98,
  KnowledgeLevelDialog = 99,
  rewardDialog = 100,
  upgradeDialog = 101,
}

interface Popup {
  layer_class: LayerKey | null | undefined;
  priority: number;
  data: unknown;
  /** The number of the only scene in which it opens; elsewhere it waits. */
  scene: number | undefined;
  /** Nobody has asked for it: it gives way to a finger that means something else. */
  isOffer: boolean;
}

/** Offers and activities of the lobby, which make way for the farm also when the player has opened them. */
const LOBBY_OFFERS = [
  'VizManorFirstChargeDialog',
  'PreferentialDialog',
  'DailyGiftDialog',
  'ReturnGiftDialog',
  'ActivityDialog',
  'NoviceGiftPackagesDialog',
] as const;

/** Seconds. */
const LATE_TOUCH = 0.5;

const hasDialog = (): boolean => ui.getDialogs().some(({ isPage }) => !isPage);

/** Hears one touch, wherever it goes. Returns what ends the watch. */
function onNextTouch(act: () => void): () => void {
  const canvas = NodeTool.getCanvas();
  const stop = (): void => void canvas?.off('touch-start', onTouch, undefined, true);
  const onTouch = (): void => {
    stop();
    act();
  };
  canvas?.on('touch-start', onTouch, undefined, true);
  return stop;
}

export class PopupQueueManager {
  queue: Popup[] = [];
  destroyed = false;
  /** The opening under way or its layer. */
  curPopup: Promise<UILayer | null> | UILayer | null = null;
  /** One is on its way, and no dialog stands yet. */
  private isOpening = false;
  /** The last offer that came by itself. */
  private offered: UILayer | null = null;
  /** The offer from which the player has turned away: the next one doesn't follow at once. */
  private withdrawn: UILayer | null = null;

  constructor(private readonly popupType = PopupType.PACKER) {}

  get PopupType(): PopupType {
    return this.popupType;
  }

  private get onClosed(): (layer: UILayer) => void {
    return this.popupType === PopupType.MANOR ? this.onManorClose : this.onPopupClose;
  }

  _onEvent(): void {
    ui.event.layerClosed.on(this.onClosed, this);
  }

  append(layerClass: LayerKey | null | undefined, priority = 1, data?: unknown, scene?: number): void {
    this.add({ layer_class: layerClass, priority, data, scene, isOffer: false });
  }

  /** What the lobby shows by itself. Whoever has gone to the farm or to a table is left in peace. */
  appendOffer(layerClass: LayerKey | null | undefined, priority: number, data?: unknown): void {
    this.add({ layer_class: layerClass, priority, data, scene: Scene.Lobby, isOffer: true });
  }

  private add(popup: Popup): void {
    this.queue.push(popup);
    this.queue.sort((a, b) => b.priority - a.priority);
    log.info('添加弹窗到队列', this.queue);
  }

  /** Opens the next one when no dialog is open. */
  tryOpenPopup(): void {
    void this.openNext(async (popup) => {
      const layer = await ui.waitsOpen(popup.layer_class, popup.data);
      return layer?.isValid === true;
    });
  }

  /** The same without the waiting view, for what nobody has asked for. */
  tryOpenPopUpNoWaits(): void {
    void this.offer();
  }

  /** Whoever touches something before it stands there has other plans: it waits until he closes a dialog of his own. */
  private async offer(): Promise<void> {
    let isBusy = false;
    const stopWatching = onNextTouch(() => (isBusy = true));
    await this.fetchNext();
    if (!isBusy)
      await this.openNext(async (popup) => {
        const layer = await (this.curPopup = ui.open(popup.layer_class, popup.data));
        if (!layer?.isValid) return false;
        if (popup.isOffer && isBusy) {
          this.withdraw(layer);
          this.add(popup);
        } else if (popup.isOffer) this.giveWay((this.offered = layer));
        return true;
      });
    stopWatching();
    // The one after it then follows at once, and not when the player has turned to something else.
    await this.fetchNext();
  }

  private async fetchNext(): Promise<void> {
    const key = this.nextUp()?.layer_class;
    const route = isLayerClass(key) ? key.PrefabRoute : key;
    if (route) await res.preload(route as AssetRoute);
  }

  /** A finger that was on its way when the layer came still means what lies below. */
  private giveWay(layer: UILayer): void {
    layer.node.isPassable = true;
    const stopWatching = onNextTouch(() => this.withdraw(layer));
    ui.whenClosed(layer, stopWatching);
    const stay = (): void => {
      stopWatching();
      layer.node.isPassable = false;
    };
    layer.scheduleOnce(stay, LATE_TOUCH);
  }

  private withdraw(layer: UILayer): void {
    this.withdrawn = layer;
    ui.close(layer);
  }

  private nextUp(): Popup | undefined {
    return this.queue.find(({ scene }) => scene === undefined || scene === game.SCENE);
  }

  /** One that does not open makes room for the next at once. */
  private async openNext(open: (popup: Popup) => Promise<boolean>): Promise<void> {
    while (!this.isOpening && !this.destroyed && !hasDialog()) {
      const popup = this.nextUp();
      if (!popup) return;
      this.queue.splice(this.queue.indexOf(popup), 1);
      if (!popup.layer_class) continue; // nobody tapped for it, so nobody needs to hear that it is still to come
      this.isOpening = true;
      if (await open(popup).finally(() => (this.isOpening = false))) return;
    }
  }

  private onPopupClose(layer: UILayer): void {
    if (hasDialog()) return;
    this.curPopup = null;
    if (layer === this.withdrawn) return;
    if (this.nextUp()?.isOffer) this.tryOpenPopUpNoWaits();
    else this.tryOpenPopup();
  }

  private onManorClose(): void {
    if (game.SCENE !== Scene.Farm) return;
    this.curPopup = null;
    if (!hasDialog()) void this.manorOpenPopup();
  }

  private async manorOpenPopup(): Promise<void> {
    while (!this.curPopup) {
      const popup = this.queue.shift();
      if (!popup) return;
      this.curPopup = ui.waitsOpen(popup.layer_class, popup.data);
      const layer = await this.curPopup;
      if (this.destroyed) return;
      this.curPopup = layer;
    }
  }

  getQueueSize(): number {
    return this.queue.length;
  }

  /** @outside */
  checkIsHasLayer(layerClass: LayerKey): boolean {
    const has = this.queue.some((popup) => popup.layer_class === layerClass);
    log.info('检测弹窗队列中是否存在此类', has);
    return has;
  }

  /** Drops the first entry of the class. */
  clearTagUi(layerClass: LayerKey): void {
    const at = this.queue.findIndex((popup) => popup.layer_class === layerClass);
    if (at >= 0) this.queue.splice(at, 1);
  }

  clear(): void {
    this.queue = [];
  }

  /** Closes the offers of the lobby that are open. The queue stays. */
  clearUI(): void {
    const named = LOBBY_OFFERS.map((name) => {
      const type: LayerClass | undefined = apc[name];
      return type && ui.get(type);
    });
    for (const layer of [this.offered, ...named]) if (layer?.isValid) ui.close(layer);
    this.offered = null;
  }

  offEvent(): void {
    this.clear();
    ui.event.layerClosed.off(this.onClosed, this);
  }

  destroy(): void {
    this.offEvent();
    this.destroyed = true;
  }
}

export const popQueueIns = new PopupQueueManager();
