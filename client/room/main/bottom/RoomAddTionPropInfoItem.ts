import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { serverSeconds } from '#client/core/data/serverTime.ts';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { loadInGaming } from '#client/src/common/mod/functions/loading.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { redDotCfg } from '#client/src/common/redPoint/RedDotCfg.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { GoodKind } from '#protocol/numbers.ts';
import { rData } from '../tableinfo/RData.ts';
import { openPropShop } from './propShop.ts';

export type PropKey = Exclude<keyof typeof rData.propInfo, 'count_double' | 'count_nolose' | 'keepWin'>;

/** The item whose picture a prop uses, and the number under which the room's shop sells it. */
const PROPS: Readonly<Record<PropKey, readonly [item: number, sold: number]>> = {
  count_cardRecord: [51, 51],
  count_firstlook: [53, 53],
  count_supermulitiple: [52, 52],
  count_propdouble: [100, 6],
  friendCardRecord: [105, 105],
  friendSuperDouble: [109, 109],
  friendFirstLook: [113, 113],
};

const ICON_SIZE = 0.4;
const RETRY_MS = 500;
const LONG_PRESS_SECONDS = 1;

/** Slot that shows how much the player has of a prop, and leads to the shop. */
export class RoomAddTionPropInfoItem extends XComponent {
  @bind(Node) nd_icon!: Node;
  @bind(Label, 'bg_propInfo/label') label!: Label;
  private key: PropKey = 'count_cardRecord';
  private isBound = false;
  private isExplained = false;

  private get left(): number {
    return rData.propInfo[this.key].endtime - serverSeconds();
  }

  /** Binds the slot to one of the room's props. */
  runInit(key: PropKey): void {
    this.key = key;
    void this.loadPicture(key);
    if (this.isBound) {
      this.showCount();
      return;
    }
    this.isBound = true;
    onTap(this.node, () => this.onTap(), this);
    NodeTool.onTouchStart(this.node, this.onPress, this);
    for (const onLift of [NodeTool.onTouchEnd, NodeTool.onTouchCancel]) onLift(this.node, this.onLift, this);
    this.echo(() => this.showCount());
  }

  /** Some friend rooms give all players a free card counter. */
  private get isFree(): boolean {
    return this.key === 'friendCardRecord' && rData.readRoomObj.hasCounter === 1;
  }

  getIsCanUse(): boolean {
    return this.left > 0 || rData.propInfo[this.key].count > 0;
  }

  private readonly showCount = (): void => {
    const { count } = rData.propInfo[this.key];
    const { left } = this;
    this.unschedule(this.showCount);
    if (this.isFree) this.label.string = '免费';
    else if (left > 0) {
      redDotCfg.setTimeLabel(left, this.label);
      this.schedule(this.showCount, 1);
    } else this.label.string = count > 0 ? calcValueZh(count) : SwitchControl.isReviewed ? '0' : '购买';
  };

  /** Retries until the picture has loaded. */
  private async loadPicture(key: PropKey): Promise<void> {
    const { url } = ConfigMgr.getConfigInfo(GoodKind.Item, PROPS[key][0]);
    const picture = await ModLoadAsset.loadGather(GoodKind.Item, url, this.retainer);
    if (!this.isValid || this.key !== key) return;
    if (!picture) {
      this.retainer.setTimeout(() => void this.loadPicture(key), RETRY_MS);
      return;
    }
    NodeTool.setSpriteFrame(this.nd_icon, picture);
    this.nd_icon.scale = ICON_SIZE;
    this.nd_icon.y = 8;
  }

  /** A long press on the card that raises the title score explains the card. */
  private onPress(): void {
    this.isExplained = false;
    if (this.key === 'count_propdouble') this.scheduleOnce(this.explain, LONG_PRESS_SECONDS);
  }

  private onLift(): void {
    this.unschedule(this.explain);
  }

  private readonly explain = (): void => {
    this.isExplained = true;
    void ui.waitsOpen(apc.RoomPropDetailDialog);
  };

  /** True for a look at the bottom cards in a game without a landlord, where they stay face down. */
  private get isUseless(): boolean {
    return this.key === 'count_firstlook' && !rData.cardGame.hasLandlord;
  }

  private async onTap(): Promise<void> {
    if (SwitchControl.isReviewed || this.isExplained) return;
    if (this.isUseless) {
      toast.show('血流场不翻底牌，看底牌请在其他玩法中使用');
      return;
    }
    const isCounter = this.key === 'count_cardRecord';
    const isCounting = (isCounter || this.key === 'friendCardRecord') && rData.remeberinfo.isShow;
    if (isCounting && TabelState.getMainStatus() === GameState.InGame) events.emit('CONTROL_REMEBER');
    else if (this.isFree) toast.show('本房间免费提供记牌器');
    if (isCounting || this.isFree || (isCounter && this.getIsCanUse())) return;
    const shop = R['room-activityAssets'].buyPropDialog.prefab.roomBuyPropDialog;
    if (await loadInGaming(this.node, shop, 1)) void openPropShop(PROPS[this.key][1]);
  }
}
