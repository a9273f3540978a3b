import { bind, instantiate, Label, Layout, Node, type Prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { serverNow } from '#client/core/data/serverTime.ts';
import { table } from '#client/core/data/table/TableData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { utils } from '#client/framework/shared/utils/utils.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { ShopPage } from '#client/src/common/shopPages.ts';
import { moduleDispatcher } from '#client/src/framework/res/ModuleDispatcher.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { GamePattern } from '#protocol/cards.ts';
import type { Message } from '#protocol/messages.ts';
import { RoomPropItem } from './RoomPropItem.ts';

declare global {
  interface Doors {
    RoomBuyPropDialog?: typeof RoomBuyPropDialog;
  }
}

type Goods = Message<'exchange', 'S2C_SHOW_EXCHANGE_INFO_NEW'>['rInfo'];
type PropName = keyof typeof table.propInfo;

/** The player's number of each prop. Result panels ask for a look at the bottom cards by its old number. */
const RECORDS: readonly (readonly [PropName, readonly number[]])[] = [
  ['count_cardRecord', [51, 5]],
  ['friendCardRecord', [105, 106, 107, 108]],
  ['count_supermulitiple', [52, 3]],
  ['friendSuperDouble', [109, 110, 111, 112]],
  ['count_firstlook', [53, 4]],
  ['friendFirstLook', [113, 114, 115, 116]],
  ['count_propdouble', [6, 10]],
];
const SCORE_CARD = 6;
const SPACING = { few: 80, many: 20 };

/** Packs of a prop that the player lacks at the table. */
export class RoomBuyPropDialog extends UIDialog {
  static override PrefabRoute = R['room-activityAssets'].buyPropDialog.prefab.roomBuyPropDialog;
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_more!: Node;
  @bind(Label, 'lbl_title') nd_title!: Label;
  @bind(Layout) node_prop!: Layout;
  @bind(Label) label_count!: Label;
  @bind(Label) label_day!: Label;
  item_preb!: Prefab;
  _showData: Goods = [];

  private get propType(): number {
    return (this.extra as { propType?: number } | null)?.propType ?? 0;
  }

  override async onAsync(): Promise<void> {
    const reply = await socketSend.getShopPropInfo(table.roomBuyPropType);
    if (reply) this._showData = reply.rInfo;
  }

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_more, this.openShop, this);
    this.retainer.on('S2C_EXCHANGE_INFO', this.onBought, this);
    this.retainer.on('SHOP_UPDATE_EXCHANGE', this.onClickClose, this);
    this.btn_more.active = table.gamePattern !== GamePattern.FRIEND;
    const isNoCount = (this.extra as { isNoCount?: boolean } | null)?.isNoCount;
    this.nd_title.string = isNoCount ? '今日次数已用完' : '获取道具';
    this.fill();
  }

  override onOpen(): void {
    if (this._showData.length === 0) toast.show('获取数据失败，请重试');
    else events.emit('CLOSE_PROP_TIPS');
  }

  private fill(): void {
    const goods = this._showData;
    this.node_prop.spacingX = goods.length < 3 ? SPACING.few : SPACING.many;
    goods.forEach(({ shopId, count, describe: name, needDiamond: price, id }, index) => {
      const cell = instantiate(this.item_preb);
      this.node_prop.node.addChild(cell);
      const item = cell.getComponent(RoomPropItem)!;
      item.init({ name, price, id, plist: { id: shopId, cnt: count } }, index);
    });
    const name = this.record;
    const { count = 0, endtime = 0 } = name ? (table.propInfo[name] as { count: number; endtime?: number }) : {};
    this.label_count.node.active = this.propType !== SCORE_CARD;
    this.label_count.string = `拥有: ${count}张`;
    this.countDown(endtime);
  }

  private get record(): PropName | undefined {
    return RECORDS.find(([, types]) => types.includes(this.propType))?.[0];
  }

  /** Shows how long a day card is still valid. */
  private countDown(end: number): void {
    const show = (): void => {
      const left = Math.max(0, Math.floor(end - serverNow() / 1000));
      this.label_day.string = `天卡剩余时间:${utils.secondeTime2DHMS(left, '天', '小时')}`;
      if (left === 0) this.unschedule(show);
    };
    this.schedule(show, 1);
    show();
  }

  private onBought({ errCode }: Message<'exchange', 'S2C_EXCHANGE_INFO'>): void {
    if (errCode === 0) this.onClickClose();
  }

  private openShop(): void {
    void moduleDispatcher.showShop(ShopPage.props);
    this.onClickClose();
  }
}

apc.defineVar('RoomBuyPropDialog', RoomBuyPropDialog);
