import { bind, instantiate, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { canPay } from '#client/core/data/purse.ts';
import { table } from '#client/core/data/table/TableData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import {
  getGameType,
  getNowPatternRightType,
  getPatternAllInfo,
  getPatternMinCoin,
} from '#client/src/common/mod/functions/rooms.ts';
import { BloodGameName } from '#client/src/common/mod/labels.ts';
import { onNewDay } from '#client/src/common/newDay.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import Dot from '#client/src/framework/dot/Dot.ts';
import DotData from '#client/src/framework/dot/DotData.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { WarehouseID } from '#protocol/items.ts';
import { BankUpDialog } from '../bankUpDialog/BankUpDialog.ts';
import { NoBeanDialog } from '../noBeanDialog/NoBeanDialog.ts';
import { BloodCoinPacks, type PackOf } from '../shared/BloodCoinPacks.ts';
import { BloodPackItem } from './BloodPackItem.ts';

declare global {
  interface Doors {
    BloodPackDialog?: typeof BloodPackDialog;
  }
}

export type BloodPack = PackOf<'vizShop exchangeXlCoinInit'>;

const FIRST_CLASSIC = 10;

/** Blood coins for beans, in packs for each room of the blood game. */
export class BloodPackDialog extends BloodCoinPacks<'vizShop exchangeXlCoinInit'> {
  static override PrefabRoute = R['activity-assets'].bloodPack.bloodPackDialog;

  declare extra: { isAuto?: boolean | null; cb?: BloodPackDialog['_closeCb'] } | null;

  @bind(Node) btn_selectArea!: Node;
  selectBtnList: Node[] = [];
  curSelect = -1;
  templateNode: Node | null = null;
  patternAllData: ReturnType<typeof getPatternAllInfo> = [];
  _isAuto = false;
  protected readonly row = BloodPackItem;
  protected readonly headline = '血流币兑换礼包';

  protected askForPacks() {
    return httpSend.exchangeXlCoinInit();
  }

  protected order(id: number) {
    return httpSend.exchangeXlCoin(this._nowGametype, id);
  }

  protected refusal({ coin }: BloodPack): string {
    return canPay(coin, WarehouseID.Bean) ? '' : '游戏豆不足';
  }

  /**
   * Offers other ways to get beans: the bankruptcy aid if the player has none, otherwise savings and purchases. The dialog
   * stays open meanwhile.
   */
  protected override offerMeans({ coin }: BloodPack): void {
    const { isBreak, breakInfo } = table.reward.rewardShowInfo;
    const isBankrupt = isBreak === 1 && !canPay(getPatternMinCoin(FIRST_CLASSIC), WarehouseID.Bean);
    if (isBankrupt && breakInfo.breakCount > 0) void ui.waitsOpen(BankUpDialog);
    else void ui.waitsOpen(NoBeanDialog, { price: coin });
  }

  protected onBought(): void {
    void this.load();
  }

  protected override fill(): void {
    if (this.selectBtnList.length === 0) this.showRooms();
    else this.showPacks();
  }

  override onInit(): void {
    super.onInit();
    const { isAuto = true, cb = null } = (this.extra ?? {}) as {
      isAuto?: boolean | null;
      cb?: BloodPackDialog['_closeCb'];
    };
    this._isAuto = isAuto ?? true;
    this._closeCb = cb;
    onNewDay(this, () => this.load());
    this.templateNode = this.btn_selectArea.children[0]!;
    this.templateNode.active = false;
    this.showRooms();
  }

  override onOpen(): void {
    void Dot.pickDot(DotData.dotName.funPack_show, '', { gameType: table.gametype });
    BiReportMgr.reportEvent(BiReportName.reportName.fun_gift_exposure);
    if (Object.keys(this._packData).length === 0) toast.show('暂无礼包数据');
    else if (this.patternAllData.length === 0) toast.show('暂无场次数据');
  }

  private showRooms(): void {
    if (Object.keys(this._packData).length === 0) return;
    const now = getGameType();
    this.patternAllData = getPatternAllInfo(now);
    if (this.patternAllData.length === 0) return;
    this.selectBtnList = this.patternAllData.map(({ gameType }, index) => this.roomButton(gameType, index));
    const wanted = this._isAuto ? getNowPatternRightType().gType : now;
    this.select(
      Math.max(
        0,
        this.patternAllData.findIndex(({ gameType }) => gameType === wanted),
      ),
    );
  }

  private roomButton(gameType: number, index: number): Node {
    const button = index === 0 ? this.templateNode! : instantiate(this.templateNode!);
    if (index > 0) this.btn_selectArea.addChild(button);
    const level = gameType % 10;
    const name = BloodGameName[level]?.replace('血流', '') ?? `场次${level}`;
    button.active = true;
    NodeTool.setLabel(button.getChildByName('lbl_normal'), name);
    NodeTool.setLabelForChild(button.getChildByName('select_bg'), name);
    NodeTool.setActivity(button.getChildByName('select_bg'), false);
    onTap(button, () => this.select(index), this);
    return button;
  }

  private select(index: number): void {
    if (index === this.curSelect) return;
    NodeTool.setActivity(this.selectBtnList[this.curSelect]?.getChildByName('select_bg'), false);
    NodeTool.setActivity(this.selectBtnList[index]!.getChildByName('select_bg'), true);
    this.curSelect = index;
    this._nowGametype = this.patternAllData[index]!.gameType;
    this.showPacks();
  }
}

apc.defineVar('BloodPackDialog', BloodPackDialog);
