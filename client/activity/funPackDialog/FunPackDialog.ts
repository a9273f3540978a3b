import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { table } from '#client/core/data/table/TableData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { getGameBaseScore, getGameType } from '#client/src/common/mod/functions/rooms.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import Dot from '#client/src/framework/dot/Dot.ts';
import DotData from '#client/src/framework/dot/DotData.ts';
import { readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import type { WebPayload } from '#protocol/webApi.ts';
import { FunPackItem } from './FunPackItem.ts';

declare global {
  interface Doors {
    FunPackDialog?: typeof FunPackDialog;
  }
}

/** Beans and props for the player's room. */
export class FunPackDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].funPackDialog.prefab.funPackDialog;

  declare extra: { cb?: (isBuy: boolean) => void } | null;
  @bind(Node) btn_close!: Node;
  @bind(List) sv_pack!: List;
  data: WebPayload<'vizShop playGift'> | null = null;
  isBuy = false;

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    this.sv_pack.numItems = 0;
  }

  override onOpen(): void {
    void Dot.pickDot(DotData.dotName.funPack_show, '', { gameType: table.gametype });
    BiReportMgr.reportEvent(BiReportName.reportName.fun_gift_exposure);
    void this.load();
  }

  override onClose(): void {
    this.extra?.cb?.(this.isBuy);
  }

  private async load(): Promise<void> {
    const gameType = getGameType();
    const { baseScore } = table.score;
    const score = baseScore > 0 ? baseScore : getGameBaseScore(gameType);
    const data = await readWeb(this, () => httpSend.funPackInit(gameType, score));
    if (!data) return;
    this.data = data;
    this.sv_pack.numItems = data.data.length;
  }

  onPack(row: Node, index: number): void {
    row.getComponent(FunPackItem)!.initData(this.data!.data[index]!, this.data!.add, this);
  }
}

apc.defineVar('FunPackDialog', FunPackDialog);
