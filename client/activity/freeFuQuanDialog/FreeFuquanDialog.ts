import { bind, type JsonAsset, Label, Node } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { DotDateTask } from '#client/src/common/mod/kinds.ts';
import { onNewDay } from '#client/src/common/newDay.ts';
import { ShopPage } from '#client/src/common/shopPages.ts';
import { reportOffer, watchFor } from '#client/src/common/watchVideo.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import { moduleDispatcher } from '#client/src/framework/res/ModuleDispatcher.ts';
import { GameJsonMgr } from '#client/src/gameJson/main/GameJsonManager.ts';
import { ask, readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import type { WebPayload } from '#protocol/webApi.ts';
import { closeGifts } from '../dailyGift/GiftHub.ts';
import { Rules_Dialog } from '../rulesDialog/Rules_Dialog.ts';
import { showRewards } from '../shared/showRewards.ts';

const SCENE = '免费福券';

/** Coupons for videos, a few times a day. */
export class FreeFuquanDialog extends XComponent {
  @bind(Node) btn_get!: Node;
  @bind(Node) btn_cd!: Node;
  @bind(Node) btn_rule!: Node;
  @bind(Node) btn_goShop!: Node;
  /** The reward of a video, shown once it is known. */
  @bind(Node) nd_gift!: Node;
  @bind(Label) lbl_tips!: Label;
  @bind(Label) lbl_introduce!: Label;
  @bind(Label) lbl_leftCount!: Label;
  data: WebPayload<'freeRedPacket init'> | null = null;
  /** The remote settings with the rules. */
  cfg: JsonAsset | undefined;
  isAlreadyClick = false;

  override onLoad(): void {
    onTap(this.btn_get, () => this.claim(), this);
    onTap(this.btn_rule, () => this.showRules(), this);
    onTap(this.btn_goShop, this.goShopping, this);
    onNewDay(this, () => this.initData());
  }

  async initData(isFirst = false): Promise<void> {
    const data = await readWeb(this, () => httpSend.initFreeFuQuan());
    if (!data) return;
    this.data = data;
    this.nd_gift.active = true;
    const isOver = data.surplusTimes === 0;
    this.lbl_introduce.string = data.redpacket;
    this.lbl_leftCount.string = `（今天剩${data.surplusTimes}次）`;
    this.lbl_tips.string = data.tips;
    this.btn_cd.active = isOver;
    this.btn_get.active = !isOver;
    if (!isOver && isFirst) reportOffer(SCENE);
  }

  private async claim(): Promise<void> {
    const way = await watchFor(SCENE, DotDateTask.dailysign);
    const gift = way === null ? null : await ask(this, httpSend.getRewardFreeFuQuan(), {}, { late: true });
    if (!gift) return;
    showRewards('免费福劵', [{ id: gift.tid, num: gift.num }]);
    if (this.isValid) await this.initData();
  }

  private goShopping(): void {
    void moduleDispatcher.showShop(ShopPage.exchange);
    closeGifts();
  }

  private async showRules(): Promise<void> {
    this.cfg = await GameJsonMgr.loadRemoteJsonData(ConfigMgr.serverCfg.cfgNew, 'gameCommonJson');
    const settings = this.cfg?.json as { freeFuQuan?: Record<string, string> } | undefined;
    const lines = Object.values(settings?.freeFuQuan ?? {});
    void ui.waitsOpen(Rules_Dialog, {
      actType: 'freeFuQuan',
      text: lines.map((line) => `${line}\n`).join(''),
      data: { bgSize: { width: 750, height: 500 }, titleY: 190, closeBtnPos: { x: 335, y: 192 } },
    });
  }
}
