import { bind, Label, Node, type SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { table } from '#client/core/data/table/TableData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { BonusTag } from '#client/src/common/BonusTag.ts';
import { playElsewhere } from '#client/src/common/gamePush/playElsewhere.ts';
import {
  getGameBaseScore,
  getGameType,
  getRankMin,
  getRoomGameName,
  selectquickType,
} from '#client/src/common/mod/functions/rooms.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { bannerAd } from '#client/src/framework/sdk/ad/banner/banner-entry.ts';
import { readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { RANKED_MATCH } from '#protocol/cards.ts';
import type { WebPayload } from '#protocol/webApi.ts';
import { buyBeans } from '../shared/buyBeans.ts';
import { countDownToEnd, goOnAfterOffer } from '../shared/goOnAfterOffer.ts';

declare global {
  interface Doors {
    NoBeanTwoDialog?: typeof NoBeanTwoDialog;
  }
}

interface Options {
  /** A game type that the player has enough beans for. The dialog offers to play it instead. */
  needGameType?: number;
  /** A hand is being played. */
  inGame?: boolean;
  closeCb?(isPaid: boolean): void;
}
type Offer = WebPayload<'preference bankrupt'>;

const FIRST_ROOM = 10;
/** How much lower the offer is without the button for another room. */
const LOWER = -32;
const YES = 1;

/** Sells the beans that are missing for a room as one cheap pack. */
export class NoBeanTwoDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].noBeanTwoDialog.prefab.noBeanTwoDialog;

  declare extra: Options | null;

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_buy!: Node;
  @bind(Label) ltxt_offsetWrite!: Label;
  /** The picture of a farmer, shown when nothing is missing. */
  content: SpriteFrame | null = null;
  @bind(Node) nd_farmer!: Node;
  @bind(Label) lbl_title!: Label;
  /** Caption, amount, unit. */
  @bind(Node) nd_bean!: Node;
  @bind(Label) ltxt_disCount!: Label;
  @bind(Label) ltxt_orgPrice!: Label;
  @bind(Label) ltxt_nowPrice!: Label;
  @bind(Node) nd_line!: Node;
  @bind(Label) label_bloodTips!: Label;
  @bind(Node) btn_fastGo!: Node;
  @bind(Node) nd_offer!: Node;
  @bind(BonusTag) tags!: BonusTag;
  _gameType = FIRST_ROOM;
  _baseScore = 10;
  _needGameType = 0;
  _quicktype = 0;
  _isInGame = false;
  isPay = false;
  _buyDt: Offer | null = null;
  _closeCb: Options['closeCb'] | null = null;

  override onInit(): void {
    const { needGameType = 0, inGame = false, closeCb = null } = (this.extra ?? {}) as Options;
    this._needGameType = needGameType;
    this._isInGame = inGame;
    this._closeCb = closeCb;
    this._gameType = getGameType();
    this._baseScore = table.score.baseScore > 0 ? table.score.baseScore : getGameBaseScore(this._gameType);
    onTap(this.btn_close, this.leave, this);
    onTap(this.btn_buy, this.buy, this);
    onTap(this.btn_fastGo, this.goPlaying, this);
    this.tags.show(null);
    this.showWayOut();
    this.showMissing();
  }

  override onOpen(): void {
    bannerAd.ins.hideAllAd();
    if (this._isInGame) countDownToEnd(this.label_bloodTips, this.retainer, () => this.leave());
    else this.label_bloodTips.node.parent!.active = false;
    void this.load();
    BiReportMgr.reportEvent(BiReportName.reportName.add_bean_exposure);
  }

  private async load(): Promise<void> {
    const offer = await readWeb(this, () => httpSend.noBeanTwoInit(this._gameType, this._baseScore));
    if (!offer) return;
    this._buyDt = offer;
    this.showPack(offer);
    this.tags.show(offer.add);
  }

  private showWayOut(): void {
    const target = this._needGameType;
    const hasTarget = target !== 0 && target !== this._gameType;
    this.btn_fastGo.active = hasTarget;
    this.nd_offer.y = hasTarget ? 0 : LOWER;
    if (!hasTarget) return;
    const name = getRoomGameName(target, table.isEyMode);
    NodeTool.setLabelForChild(this.btn_fastGo, `去${name}玩`);
    this._quicktype = selectquickType(target);
  }

  private showMissing(): void {
    const rooms = ModData.matchInfoObj;
    const room = rooms.find(({ gameType }) => gameType === this._gameType);
    const least = this._gameType === RANKED_MATCH ? getRankMin(rooms, FIRST_ROOM) : (room?.min ?? 0);
    const missing = least - user.updateNewRich.coin;
    if (missing > 0) {
      this.ltxt_offsetWrite.string = `进入当前房间还差${calcValueZh(missing)}游戏豆`;
      return;
    }
    this.lbl_title.string = '游戏豆特惠';
    this.ltxt_offsetWrite.string = '游戏豆够进当前房间，多备一些更安心';
    NodeTool.setSpriteFrame(this.nd_farmer, this.content);
  }

  private showPack({ reward, discount, discountRate, price, originPrice, originHidden }: Offer): void {
    const [, amount = '', unit = ''] = /^([\d.]+)(.*)$/.exec(calcValueZh(reward[0]?.num ?? 0)) ?? [];
    ['游戏豆', amount, unit].forEach((text, index) => NodeTool.setLabel(this.nd_bean.children[index], text));
    this.ltxt_disCount.node.parent!.active = discount !== 0;
    this.ltxt_disCount.string = discountRate;
    this.ltxt_orgPrice.node.active = this.nd_line.active = originHidden !== YES;
    this.ltxt_nowPrice.string = `现价${price}元`;
    this.ltxt_orgPrice.string = `原价${originPrice}元`;
  }

  // ---- buttons

  private buy(): void {
    if (!this._buyDt) return;
    buyBeans(this._buyDt, '游戏豆不足', () => {
      this.isPay = true;
      if (this.isValid) this.leave();
    });
  }

  private goPlaying(): void {
    playElsewhere(this._needGameType);
    this.onClickClose();
  }

  private leave(): void {
    this._closeCb?.(this.isPay);
    goOnAfterOffer(this.isPay);
    this.onClickClose();
  }

  override onClickMask(): void {
    this.leave();
  }
}

apc.defineVar('NoBeanTwoDialog', NoBeanTwoDialog);
