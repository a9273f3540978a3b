import { bind, bindAll, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { SuperValueGiftModityItem } from './SuperValueGiftModityItem.ts';

declare global {
  interface Doors {
    SuperValueGiftDialog?: typeof SuperValueGiftDialog;
  }
}

/** Discounted packs of props, offered at the table. */
export class SuperValueGiftDialog extends UIDialog {
  static override PrefabRoute = R['room-activityAssets'].superValueGift.superValueGiftDialog;

  @bind(Node) btn_close!: Node;
  @bindAll(SuperValueGiftModityItem) nd_rewardArea!: SuperValueGiftModityItem[];

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    for (const row of this.nd_rewardArea) row.node.active = false;
  }

  override async onOpen(): Promise<void> {
    const packs = await readWeb(this, () => httpSend.toolGift());
    if (!packs) return;
    packs.forEach((pack, index) => this.nd_rewardArea[index]?.init(pack));
  }
}

apc.defineVar('SuperValueGiftDialog', SuperValueGiftDialog);
