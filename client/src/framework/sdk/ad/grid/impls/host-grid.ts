// A small ad of the host beside the card table, at the position of a node.

import { sys } from '#client/core/data/SystemData.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { SwitchControl } from '../../../../utils/SwitchControl.ts';
import { compareSDKVersion } from '../../../base/utils/sdk-utils.ts';
import { hostAccounts } from '../../../hosts/accounts.ts';
import type { HostAd } from '../../../hosts/hosts.ts';
import { GridAd, PALGridAd } from '../grid-base.ts';
import { gridAd } from '../grid-entry.ts';

const WECHAT_SINCE = '2.11.1';
const OPPO_SINCE = 1090;
const SECONDS = 60;
const SIZE = 60;
const Wanted = { no: 0, yes: 1, shown: 2 } as const;

abstract class HostGrid extends GridAd {
  protected adIns: HostAd | null = null;

  /** Returns nothing if the host's version is too old. */
  protected abstract make(): HostAd | undefined;

  /** Without a position no ad is shown. */
  protected get isPlaced(): boolean {
    return this.targetPosNode?.isValid === true;
  }
  protected get place(): { left: number; top: number } {
    const { x: left, y: top } = NodeTool.convertToPlatRectWithOpt({ node: this.targetPosNode! });
    return { left, top };
  }

  /** Resolves when the ad has loaded or failed. */
  override async createAd(): Promise<void> {
    this.drop();
    const ad = this.make();
    this.adIns = ad ?? null;
    if (ad) await this.awaitLoad(ad);
  }

  protected awaitLoad(ad: HostAd): Promise<void> {
    return new Promise((resolve) => {
      ad.onLoad(() => {
        if (this.adIns === ad) this.loaded();
        resolve();
      });
      ad.onError(() => {
        if (this.adIns === ad) Object.assign(this, { isShow: Wanted.no, loadState: false });
        resolve();
      });
    });
  }

  protected loaded(): void {
    this.loadState = true;
    gridAd.showCondition.noAd = false;
  }

  private drop(): void {
    this.adIns?.destroy();
    this.adIns = null;
    this.loadState = false;
    gridAd.showCondition.noAd = true;
  }

  override async show(): Promise<void> {
    if (!this.isPlaced || SwitchControl.adverOpen.lattice !== 1) return;
    this.isShow = Wanted.yes;
    await this.createAd();
    if (!this.loadState || !gridAd.isCanShow() || this.isShow !== Wanted.yes) return;
    void this.adIns?.show();
    this.isShow = Wanted.shown;
  }

  override hide(): void {
    this.isShow = Wanted.no;
    if (this.loadState) void this.adIns?.hide();
  }

  override destroy(): void {
    this.drop();
    this.isShow = Wanted.no;
    super.destroy();
  }
}

class GridAd_WechatGame extends HostGrid {
  protected make(): HostAd | undefined {
    if (!compareSDKVersion(sys.SDKVersion, WECHAT_SINCE)) return undefined;
    return wx.createCustomAd({ adUnitId: hostAccounts.wechat.grid, adIntervals: SECONDS, style: this.place });
  }
}

class GridAd_QQGame extends HostGrid {
  protected make(): HostAd | undefined {
    const options = { adUnitId: hostAccounts.qq.grid, style: this.place, size: 1, orientation: 'landscape' };
    const ad = qq.createBlockAd(options);
    ad?.onResize((size) => Object.assign(size, { width: SIZE, height: SIZE }));
    return ad;
  }
}

/** A drawer at the edge of the screen, which needs no loading. */
class GridAd_OppoRuntime extends HostGrid {
  protected override get isPlaced(): boolean {
    return true;
  }
  protected override async awaitLoad(): Promise<void> {
    this.loaded();
  }
  protected make(): HostAd | undefined {
    if (Number(qg.getSystemInfoSync()?.platformVersionCode ?? 0) < OPPO_SINCE) return undefined;
    const { Width: left, Height } = sys;
    return qg.createGameDrawerAd({ adUnitId: hostAccounts.oppo.grid, style: { top: Height / 2, left } });
  }
}

const serviceOf = (Ad: new () => GridAd) =>
  class extends PALGridAd {
    override createAdIns(): GridAd {
      return new Ad();
    }
  };
export const PALGridAd_WechatGame = serviceOf(GridAd_WechatGame);
export const PALGridAd_QQGame = serviceOf(GridAd_QQGame);
export const PALGridAd_OppoRuntime = serviceOf(GridAd_OppoRuntime);
