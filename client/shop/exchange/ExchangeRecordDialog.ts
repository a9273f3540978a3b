import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { utils } from '#client/framework/shared/utils/utils.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { calculateUnitType } from '#client/src/common/mod/functions/rewards.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import { readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { GoodKind } from '#protocol/numbers.ts';
import type { WebPayload } from '#protocol/webApi.ts';

type ExchangeRecord = WebPayload<'VizWx.exchangeLog'>[number];

const UNDER_WAY = 0x29a670;
const DONE = 0x7a564e;
const TOP_UP = '4';
/** The state of goods that have been sent. */
const SENT = '0';

/** Names by `rtp`. Other values are items. */
const GOODS: Readonly<Record<string, string>> = {
  1: '游戏豆',
  2: '福券',
  4: '话费卡',
  5: '食用油',
  6: '九阳榨汁机',
};

function nameOf({ rtp, toolid }: ExchangeRecord): string {
  if (rtp === '3') return calculateUnitType(3, toolid);
  return GOODS[rtp] ?? ConfigMgr.getConfigInfo(GoodKind.Item, Number(rtp)).name ?? '';
}

function stateOf({ rtp, status }: ExchangeRecord): string {
  const isTopUp = rtp === TOP_UP;
  if (status === SENT) return isTopUp ? '充值中' : '已发放';
  return status === '1' ? (isTopUp ? '充值成功' : '已到账') : '';
}

/** The history of exchanged coupons. */
export class ExchangeRecordDialog extends UIDialog {
  static override PrefabRoute = R['shop-assets'].others.exchangeRecordDialog.prefab.exchangeRecordDialog;
  @bind(Node) btn_close!: Node;
  @bind(List) recordList!: List;
  @bind(Node) norecord!: Node;
  data: ExchangeRecord[] = [];

  override onInit(): void {
    this.norecord.active = false;
    this.recordList.numItems = 0;
    onTap(this.btn_close, this.onClickClose, this);
  }

  override onOpen(): void {
    void this.load();
  }

  private async load(): Promise<void> {
    const reply = await readWeb(this, () => httpSend.getExchangeRecord());
    if (!reply) return;
    this.data = reply;
    this.recordList.numItems = this.data.length;
    this.norecord.active = this.data.length === 0;
  }

  onRow(row: Node, index: number): void {
    row.getComponent(ExchangeRecordItem)!.init(this.data[index]!, index);
  }
}

export class ExchangeRecordItem extends XComponent {
  @bind(Label) reward_label!: Label;
  @bind(Label) state_label!: Label;
  @bind(Label) date_label!: Label;
  @bind(Node) bg!: Node;

  init(record: ExchangeRecord, index: number): void {
    this.bg.active = index % 2 === 0;
    const amount = calcValueZh(record.bouns, 1);
    const name = nameOf(record);
    const isBeans = ['1', '50'].includes(record.rtp);
    const time = Number(record.time) * 1000;
    this.reward_label.string = isBeans ? `${amount}${name}` : `${name}*${amount}`;
    this.state_label.string = stateOf(record);
    this.date_label.string = `${utils.timestamp2Date(time, '.')}  ${utils.timestamp2Time(time, ':')}`;
    this.state_label.node.color = record.status === SENT ? UNDER_WAY : DONE;
  }
}
