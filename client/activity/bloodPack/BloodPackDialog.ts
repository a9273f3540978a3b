import { bind, instantiate, Node, type Prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import type { WebPayload } from '#client/protocol/webApi.ts';
import { BloodGameName } from '#client/src/common/mod/labels.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import Dot from '#client/src/framework/dot/Dot.ts';
import DotData from '#client/src/framework/dot/DotData.ts';
import { leaveOffer } from '../shared/leaveOffer.ts';
import { showRewards } from '../shared/showRewards.ts';
import { BloodPackItem } from './BloodPackItem.ts';

declare global {
  interface ApcMembers {
    BloodPackDialog: typeof BloodPackDialog;
  }
}

type OnClose = (isBought: boolean) => void;
type Packs = WebPayload<'vizShop exchangeXlCoinInit'>['info'];
export type BloodPack = Packs[number][number];

const GRANTED = 200;
const BLOOD_COINS = 119;

/** Blood coins for beans, in packs for each room of the blood game. */
export class BloodPackDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].bloodPack.bloodPackDialog;

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_selectArea!: Node;
  @bind(Node) nd_prop!: Node;
  item_preb: Prefab | null = null;
  selectBtnList: Node[] = [];
  curSelect = -1;
  lastSelect = -1;
  templateNode: Node | null = null;
  _closeCb: OnClose | null = null;
  patternAllData: ReturnType<typeof apc.modFun.getPatternAllInfo> = [];
  _packData: Packs = {};
  currentPatternPackData: BloodPack[] = [];
  _nowGametype = 0;
  _isBuy = false;
  _isAuto = false;
  private isAsking = false;

  override async onAsync(): Promise<void> {
    await this.load();
  }

  private async load(): Promise<void> {
    const { code, dt } = await apc.httpSend.exchangeXlCoinInit();
    if (!this.isValid) return;
    if (code !== GRANTED) toast.show('获取数据失败');
    else if (dt.res?.code !== GRANTED) toast.show(dt.res?.message);
    else this._packData = dt.res.data.info;
  }

  override onInit(): void {
    const { isAuto = true, cb = null } = (this.extra ?? {}) as { isAuto?: boolean | null; cb?: OnClose };
    this._isAuto = isAuto ?? true;
    this._closeCb = cb;
    this.templateNode = this.btn_selectArea.children[0]!;
    this.templateNode.active = false;
    NodeTool.onClickEnd(this.btn_close, this.leave, this);
    this.showRooms();
  }

  override onOpen(): void {
    void Dot.pickDot(DotData.dotName.funPack_show, '', { gameType: apc.rData.gametype });
    BiReportMgr.reportEvent(BiReportName.reportName.fun_gift_exposure);
    if (Object.keys(this._packData).length === 0) toast.show('暂无礼包数据');
    else if (this.patternAllData.length === 0) toast.show('暂无场次数据');
  }

  private showRooms(): void {
    if (Object.keys(this._packData).length === 0) return;
    const { modFun } = apc;
    const now = modFun.getGameType();
    this.patternAllData = modFun.getPatternAllInfo(now);
    if (this.patternAllData.length === 0) return;
    this.selectBtnList = this.patternAllData.map(({ gameType }, index) => this.roomButton(gameType, index));
    const wanted = this._isAuto ? modFun.getNowPatternRightType().gType : now;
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
    NodeTool.setTouchEnd(button, () => this.select(index), this);
    return button;
  }

  private select(index: number): void {
    if (index === this.curSelect) return;
    NodeTool.setActivity(this.selectBtnList[this.curSelect]?.getChildByName('select_bg'), false);
    NodeTool.setActivity(this.selectBtnList[index]!.getChildByName('select_bg'), true);
    this.lastSelect = this.curSelect = index;
    this._nowGametype = this.patternAllData[index]!.gameType;
    this.showPacks();
  }

  private showPacks(): void {
    this.currentPatternPackData = this._packData[this._nowGametype] ?? [];
    this.nd_prop.destroyAllChildren();
    this.currentPatternPackData.forEach((pack, index) => {
      const row = instantiate(this.item_preb!);
      this.nd_prop.addChild(row);
      const item = row.getComponent(BloodPackItem)!;
      item.setIndex(index);
      item.init(pack);
      item.setBuyHandle((chosen) => void this.exchange(chosen));
    });
  }

  private async exchange({ id, coin, xlcoin }: BloodPack): Promise<void> {
    if (apc.user.updateNewRich.coin < coin) {
      toast.show('游戏豆不足');
      return;
    }
    if (this.isAsking) return;
    this.isAsking = true;
    const { code, dt } = await apc.httpSend.exchangeXlCoin(this._nowGametype, id);
    this.isAsking = false;
    if (!this.isValid) return;
    if (code !== GRANTED || dt.res?.code !== GRANTED) {
      toast.show(code === GRANTED ? dt.res?.message : '购买失败');
      return;
    }
    this._isBuy = true;
    showRewards('血流币兑换礼包', [{ id: BLOOD_COINS, num: xlcoin }]);
    apc.modFun.forceUpdateMoney();
    await this.load();
    if (this.isValid) this.showPacks();
  }

  private leave(): void {
    leaveOffer(this._isBuy);
    this._closeCb?.(this._isBuy);
    this.onClickClose();
  }

  override onClickMask(): void {
    this.leave();
  }
}

apc.defineVar('BloodPackDialog', BloodPackDialog);
