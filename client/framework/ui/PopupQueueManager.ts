// The queue of pop-ups: dialogs that open without a tap. They open one at a time, highest priority first, when no other
// dialog is open.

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
  /** Opens only while the farm is shown. */
  MANOR = 2,
}

/** Priorities; higher ones open first. */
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
  /** The only scene in which it opens. It waits in the queue while another scene is shown. */
  scene: number | undefined;
  /** An offer that the player didn't ask for: it closes again if the player taps something else. */
  isOffer: boolean;
}

/** Offers and activities of the lobby. They close when the player goes to the farm, even if the player opened them. */
const LOBBY_OFFERS = [
  'VizManorFirstChargeDialog',
  'PreferentialDialog',
  'DailyGiftDialog',
  'ReturnGiftDialog',
  'ActivityDialog',
  'NoviceGiftPackagesDialog',
] as const;

const LATE_TOUCH_SECONDS = 0.5;

const hasDialog = (): boolean => ui.getDialogs().some(({ isPage }) => !isPage);

/** Calls back at the next touch anywhere on the screen. Returns a function that stops listening. */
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
  /** The pop-up that is opening or open. */
  curPopup: Promise<UILayer | null> | UILayer | null = null;
  /** A pop-up is loading and not shown yet. */
  private isOpening = false;
  /** The last offer that opened by itself. */
  private offered: UILayer | null = null;
  /** The last offer that the player ignored by tapping elsewhere. The next one doesn't follow at once. */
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

  /** Queues an offer. It opens only in the lobby, never on the farm or at a table. */
  appendOffer(layerClass: LayerKey | null | undefined, priority: number, data?: unknown): void {
    this.add({ layer_class: layerClass, priority, data, scene: Scene.Lobby, isOffer: true });
  }

  private add(popup: Popup): void {
    this.queue.push(popup);
    this.queue.sort((a, b) => b.priority - a.priority);
    log.info('添加弹窗到队列', this.queue);
  }

  /** Opens the next pop-up if no dialog is open. */
  tryOpenPopup(): void {
    void this.openNext(async (popup) => {
      const layer = await ui.waitsOpen(popup.layer_class, popup.data);
      return layer?.isValid === true;
    });
  }

  /** The same without the waiting view, for pop-ups that the player didn't ask for. */
  tryOpenPopUpNoWaits(): void {
    void this.offer();
  }

  /**
   * Opens the next offer, unless the player touches something while it loads. Then it stays in the queue until the player
   * has closed another dialog.
   */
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
    // Preload the following one, so that it opens without a delay.
    await this.fetchNext();
  }

  private async fetchNext(): Promise<void> {
    const key = this.nextUp()?.layer_class;
    const route = isLayerClass(key) ? key.PrefabRoute : key;
    if (route) await res.preload(route as AssetRoute);
  }

  /**
   * For a moment after an offer has appeared, touches still go to what lies below it, and close the offer: the player was
   * already tapping there.
   */
  private giveWay(layer: UILayer): void {
    layer.node.isPassable = true;
    const stopWatching = onNextTouch(() => this.withdraw(layer));
    ui.whenClosed(layer, stopWatching);
    const stay = (): void => {
      stopWatching();
      layer.node.isPassable = false;
    };
    layer.scheduleOnce(stay, LATE_TOUCH_SECONDS);
  }

  private withdraw(layer: UILayer): void {
    this.withdrawn = layer;
    ui.close(layer);
  }

  private nextUp(): Popup | undefined {
    return this.queue.find(({ scene }) => scene === undefined || scene === game.SCENE);
  }

  /** If a pop-up can't open, tries the next one at once. */
  private async openNext(open: (popup: Popup) => Promise<boolean>): Promise<void> {
    while (!this.isOpening && !this.destroyed && !hasDialog()) {
      const popup = this.nextUp();
      if (!popup) return;
      this.queue.splice(this.queue.indexOf(popup), 1);
      if (!popup.layer_class) continue; // a missing dialog is skipped without a message, since the player didn't ask for it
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

  /** Removes the first entry of the class. */
  clearTagUi(layerClass: LayerKey): void {
    const at = this.queue.findIndex((popup) => popup.layer_class === layerClass);
    if (at >= 0) this.queue.splice(at, 1);
  }

  clear(): void {
    this.queue = [];
  }

  /** Closes the open offers of the lobby. The queue stays. */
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
