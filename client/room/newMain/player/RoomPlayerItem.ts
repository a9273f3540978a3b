import { Animation, bind, Label, Node, SpriteFrame, stopTweens, tween, type Vec2 } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { GameState } from '#client/core/data/table/GameState.ts';
import type { ReadOnly } from '#client/core/data/table/TableData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { hear } from '#client/room/main/hear.ts';
import { rData } from '#client/room/main/tableinfo/RData.ts';
import { isFourGame, isFriendGame } from '#client/room/main/tableinfo/RoomData_PatternGuard.ts';
import type { SeatInfo } from '#client/room/main/tableinfo/SeatInfo.ts';
import { AssetsMoneyChange } from '#client/src/common/AssetsMoneyChange.ts';
import { simpleLongString } from '#client/src/common/mod/functions/amounts.ts';
import { loadInGaming } from '#client/src/common/mod/functions/loading.ts';
import { getPosXByLevel, getScaleByLevel, matchTitleLevelBg } from '#client/src/common/mod/functions/rooms.ts';
import { isThisPfid } from '#client/src/common/mod/functions/screens.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { nobleControl } from '#client/src/common/noble/NobleControl.ts';
import { hasShop, maySell } from '#client/src/common/selling.ts';
import { showFace } from '#client/src/common/visual/showPicture.ts';
import { moduleDispatcher } from '#client/src/framework/res/ModuleDispatcher.ts';
import { FILTERS_NAMES } from '#client/src/framework/sdk/base/enums/type.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { CoinType, FlyCoinKey } from '#client/src/framework/view/flycoin/CoinType.ts';
import { flyCoin2 } from '#client/src/framework/view/flycoin/FlyCoinControl2.ts';
import { logger } from '#engine/log.ts';
import { WarehouseID } from '#protocol/items.ts';
import { GoodKind } from '#protocol/numbers.ts';
import { gameAudio } from '../../main/audioEffect/GameAudio.ts';
import { followSeat } from '../core/followSeat.ts';
import { roomClassics } from '../core/RoomClassics.ts';
import { ofSeat, type Place, type Slots } from '../core/slots.ts';

const log = logger('table');

const LONGEST_NAME = 6;
/** Id of the first cheer. */
const FIRST_CHEER = 2;
/** The last finishing place; 4 means bankrupt. */
const LAST_PLACE = 3;
const HAT_LIGHT = 'landlord_light_ani';
/** Height of the hat on the picture of the head. */
const HAT_Y = 56;
const AUTO_Y = -14;

const TITLE_RULES = R['activity-assets'].userInfoDialog.prefab.titleRulesDialog;
const SHOP = R['shop-assets'].core.prefab.newShopView;

/** Position of name, money and title: below the head or, for the player, along the lower edge. */
const INFO: Slots<Place> = [[-12, -138], [37, -126], [-37, -126], [-37, -126]]; // prettier-ignore

/** Box of one player at the table. Each update reads the room's model again. */
export class RoomPlayerItem extends XComponent {
  spfArr_cheerIcon: SpriteFrame[] = [];

  @bind(Node) nd_baseInfo!: Node;
  @bind(Node) nd_ownInfo!: Node;
  @bind(Node) nd_plate!: Node;
  @bind(Label) lbl_name!: Label;
  @bind(AssetsMoneyChange) nd_money!: AssetsMoneyChange;
  @bind(Label) lbl_beanCount!: Label;
  @bind(Label) lbl_score!: Label;
  @bind(Node) nd_layer_landlord!: Node;
  @bind(Node) nd_layer_double!: Node;
  @bind(Node) nd_layer_vip!: Node;
  @bind(Node) nd_layer_noble!: Node;
  @bind(Node) nd_alertLight!: Node;
  @bind(Node) nd_layer_head!: Node;
  @bind(Node) nd_autoTips!: Node;
  @bind(Node) nd_bloodRank!: Node;
  @bind(Node) nd_titleInfo!: Node;
  @bind(Node) nd_pressureInfo!: Node;
  @bind(Node) btn_addBean!: Node;
  @bind(Node) nd_iconBean!: Node;
  @bind(Node) nd_iconCheer!: Node;
  @bind(Node) nd_headImg!: Node;
  @bind(Node) nd_border!: Node;
  @bind(Node) nd_plainBorder!: Node;

  /** View seat. */
  seatIndex = 0;
  // What has already been shown in this hand
  _alertState = 0;
  _autoState = 0;
  _landlordHatState = 0;
  _bloodRankState = 0;
  /** The title that the plate shows, or is loading. */
  _titleInfoCahce: { level: number } | null = null;
  _nowBorderId = 0;

  private get headScale(): number {
    return this.isOwn ? (isFourGame(rData.gamePattern) ? 0.7 : 0.88) : 1;
  }

  private get seat(): ReadOnly<SeatInfo> | undefined {
    return rData.Seat[this.seatIndex];
  }

  private get isOwn(): boolean {
    return this.seatIndex === 0;
  }

  override onLoad(): void {
    super.onLoad();
    onTap(this.nd_titleInfo, this.onClickTitle, this);
    onTap(this.btn_addBean, this.onClickAddBean, this);
    onTap(this.nd_baseInfo, this.onClickInfo, this);
    onTap(this.nd_layer_head, this.onClickInfo, this);
    hear(this, this.noticeTurn, 'NEXT');
    this.resetTags();
  }

  /** Enlarges the head for a moment when its turn begins. */
  private noticeTurn(): void {
    const { nd_layer_head: head, headScale: scale } = this;
    if (rData.nowTurnId !== this.seatIndex || rData.isReplay === 1) return;
    stopTweens(head);
    tween(head)
      .to(0.12, { scale: scale * 1.14 }, { easing: 'quadOut' })
      .to(0.2, { scale }, { easing: 'backOut' })
      .start();
  }

  override start(): void {
    const isForMoney = !isFriendGame(rData.gamePattern);
    NodeTool.setActivity(this.btn_addBean, this.isOwn && isForMoney && maySell());
    NodeTool.setActivity(this.nd_iconBean, isForMoney);
    void this.loadMoneyIcon();
    if (this.isOwn) this.echo(() => this.updateNobleTag());
  }

  override onDestroy(): void {
    super.onDestroy();
    if (this.isOwn) flyCoin2.clearInfoMap(FlyCoinKey.Room, CoinType.Coin, this.nd_money.node);
  }

  private async loadMoneyIcon(): Promise<void> {
    const icon = rData.cardGame.money === 'bloodCoins' ? WarehouseID.BloodCoin : WarehouseID.Bean;
    NodeTool.setSpriteFrame(this.nd_iconBean, await ModLoadAsset.loadRes(icon, this.retainer));
  }

  // Set up once, before the box is shown

  changeScale(): void {
    if (!this.isOwn) this.node.scale = isFourGame(rData.gamePattern) ? 0.75 : 1;
  }

  insInit(): void {
    const { isOwn, seatIndex: seat } = this;
    const { player } = roomClassics.helper;
    const places: [Node, Vec2][] = [
      [this.nd_layer_landlord, player.getLandlordHatPos(seat)],
      [this.nd_alertLight, player.getAlertPos(seat)],
      [this.nd_bloodRank, player.getBloodRankPos(seat)],
      [this.nd_pressureInfo, player.getPressurePos(seat)],
      [this.nd_autoTips, player.getAutoTipsPos(seat)],
      [this.nd_layer_noble, player.getNoblePos(seat)],
      [this.nd_layer_double, player.getDoubleTagPos(seat)],
      [this.nd_layer_head, player.getHeadPos(seat)],
      [this.nd_layer_vip, player.getVipTagPos(seat)],
    ];
    for (const [node, { x, y }] of places) node.setPosition(x, y);
    this.nd_pressureInfo.anchorX = seat === 1 ? 1 : 0;
    for (const part of this.nd_pressureInfo.children) {
      part.x += (0.5 - this.nd_pressureInfo.anchorX) * this.nd_pressureInfo.width;
    }
    const [x, y] = ofSeat(INFO, seat);
    this.nd_baseInfo.setPosition(x, y);
    this.btn_addBean.active = isOwn;
    this.nd_titleInfo.setPosition(0, -48);
    const { x: headX, y: headY } = this.nd_layer_head;
    // On the head, since the cards lie beside it.
    this.nd_autoTips.setPosition(headX, headY + AUTO_Y);
    if (!isOwn) {
      this.nd_layer_landlord.setPosition(headX, headY + HAT_Y);
      return;
    }
    flyCoin2.initInfoMap(CoinType.Coin, this.nd_money.node);
    this.layOutOwnInfo();
  }

  /** Puts the player's own name, money and title side by side, and the hat where it leaves the first card free. */
  private layOutOwnInfo(): void {
    this.nd_layer_head.scale = this.headScale;
    this.nd_plate.active = false;
    this.nd_ownInfo.active = true;
    this.nd_baseInfo.setSize(184, 48);
    this.lbl_name.node.anchorX = 0;
    this.lbl_name.horizontalAlign = 'left';
    this.lbl_name.node.setPosition(-84, 35);
    this.nd_money.node.setPosition(0, 0);
    this.nd_iconBean.setPosition(-70, 0);
    this.nd_iconBean.setSize(46, 46);
    this.lbl_beanCount.node.setPosition(2, 0);
    this.lbl_beanCount.node.color = 0xffffff;
    this.nd_titleInfo.setPosition(180, 0);
    this.nd_layer_landlord.setPosition(-82, 18);
    this.nd_iconCheer.y = -64; // below the hat and the face
    if (!isFourGame(rData.gamePattern)) return;
    // With 33 cards, the first one begins above the head.
    this.nd_layer_head.y -= 9;
    this.nd_layer_landlord.y = 3;
  }

  adpaterUiPos(): void {
    followSeat(this, this.node, this.seatIndex);
  }

  // The whole box

  runInit(): void {
    void this.updateTitleInfo();
    this.updateVipTag();
    this.updateNobleTag();
    this.updateDoubleTag();
    this.updatePressureInfoShow();
    this.updatePressureScore();
    this.updateLandlordHat();
    this.updatePlayerName();
    this.updateBeanCount();
    this.updateBloodRank();
    this.updateAutoTips();
    this.updateAlertLight();
    this.updateFriendScore();
    this.updateCheer();
    void this.updateHeadLayer();
  }

  runReset(): void {
    this._alertState = this._autoState = this._landlordHatState = this._bloodRankState = 0;
    this.resetTags();
    this.updateLandlordHat();
    this.updateFriendScore();
    this.updatePressureScore();
  }

  /** After a hand the other players leave, except in a friend room. */
  private resetTags(): void {
    const isLeaving = !isFriendGame(rData.gamePattern);
    this.updateDoubleTag(true);
    this.updateVipTag(isLeaving);
    this.updateNobleTag(isLeaving);
    this.updateAlertLight(true);
    this.updateAutoTips(true);
    this.updateBloodRank(true);
  }

  endGame(): void {
    this.updateLandlordHat();
    this.updateAlertLight(true);
    this.updateAutoTips(true);
    this.updateFriendScore();
    this.updateBloodRank();
  }

  // Name and money

  updateAuthorizeInfo(): void {
    this.updatePlayerName();
    void this.updateHeadLayer();
  }

  updatePlayerName(): void {
    const info = roomClassics.getSeat()[this.seatIndex]?.userInfo;
    if (!info) return;
    const safe = isThisPfid(FILTERS_NAMES) ? rData.safeName.get(this.seatIndex)?.now : undefined;
    this.lbl_name.string = simpleLongString(safe ?? info.name, LONGEST_NAME, LONGEST_NAME, false);
    this.updateNameColor();
  }

  updateNameColor(): void {
    this.lbl_name.node.color = ModData.getColor(this.seat?.userInfo.uid ?? 0).color;
  }

  updateBeanCount(): void {
    if (isFriendGame(rData.gamePattern)) this.lbl_beanCount.string = '';
    else this.nd_money.updateNumTween(this.money, this.lbl_beanCount, true);
  }

  /** Leaves out the beans of a new title until its dialog has shown them. */
  private get money(): number {
    const money = this.seat?.userInfo.getFinalShowCoin() ?? 0;
    const isWithPrize = this.seatIndex === 0 && !rData.cardGame.paysDuringHand;
    return isWithPrize ? money - rData.titleReward.temporaryMoney : money;
  }

  updateFriendScore(): void {
    if (isFriendGame(rData.gamePattern)) this.lbl_score.string = String(this.seat?.userInfo.score ?? 0);
  }

  updatePressureInfoShow(): void {
    this.nd_pressureInfo.active = rData.cardGame.paysDuringHand;
  }

  updatePressureScore(): void {
    if (!rData.cardGame.paysDuringHand) return;
    NodeTool.setLabel(this.nd_pressureInfo.children[1], this.seat?.userInfo.pressureScore ?? 0);
  }

  // Tags

  updateLandlordHat(isReset = false): void {
    const isLandlord = this.seatIndex === rData.landLordIndex && rData.cardGame.hasLandlord && !isReset;
    this.nd_layer_landlord.active = isLandlord;
    if (isLandlord) this._landlordHatAni();
  }

  /** Animates the hat once in a hand. Later it shows at once. */
  _landlordHatAni(): void {
    const light = this.nd_layer_landlord.getChildByName('landlord_light')!;
    const hat = this.nd_layer_landlord.getChildByName('tag_landlordHat')!;
    const animation = light.getComponent(Animation)!;
    if (animation.isPlaying(HAT_LIGHT)) animation.stop(HAT_LIGHT);
    animation.once('stop', () => (light.active = false), light);
    stopTweens(hat);
    hat.opacity = 255;
    if (this._landlordHatState !== 0) {
      hat.scale = 1;
      light.active = false;
      return;
    }
    this._landlordHatState = 1;
    hat.scale = 0;
    light.active = true;
    light.getChildByName('box_light')!.active = true;
    tween(hat).delay(0.15).to(0.15, { scale: 1.2 }).to(0.15, { scale: 1 }).start();
    animation.play(HAT_LIGHT);
  }

  /** Where the flying hat lands, in world coordinates. */
  getlandLordHatWorldPos(): Vec2 {
    return this.node.toWorld(this.nd_layer_landlord);
  }

  updateDoubleTag(isReset = false): void {
    const kind = isReset ? 0 : this.seat?.multiple.multipleType;
    for (const [i, tag] of this.nd_layer_double.children.entries()) tag.active = kind === i + 1;
    if (this.isOwn) this.nd_titleInfo.x = kind === 1 || kind === 2 ? 312 : 180;
  }

  updateVipTag(isReset = false): void {
    if (!this.seat && !isReset) {
      log.info('用户信息不存在');
      return;
    }
    const level = isReset && !this.isOwn ? -1 : (this.seat?.userInfo.newVip ?? -1);
    for (const [i, tag] of this.nd_layer_vip.children.entries()) tag.active = i === level;
  }

  updateNobleTag(isReset = false): void {
    const info = SwitchControl.isReviewed ? undefined : this.seat?.userInfo;
    this.nd_layer_noble.active = info !== undefined && (this.isOwn || !isReset);
    // The player's own rank can rise at the table.
    const level = this.isOwn ? nobleControl.nobleLv : info?.nobleLv;
    NodeTool.setLabel(this.nd_layer_noble.getChildByName('lbl_lv'), level ?? 0);
  }

  /** Warns when the player has one or two cards left. */
  updateAlertLight(isReset = false): void {
    const count = this.seat?.handPoker.total ?? 0;
    if (isReset || rData.isReplay === 1 || rData.isEndGame || count === 0) {
      this.nd_alertLight.active = false;
      this._alertState = 0;
    } else if (count <= 2 && this._alertState === 0) {
      this.nd_alertLight.active = true;
      this._alertState = 1;
      gameAudio.alarmTwoPokerSound();
    }
  }

  updateAutoTips(isReset = false): void {
    const isPlaying = rData.isReplay !== 1 && !rData.isEndGame;
    const isAuto = !isReset && isPlaying && this.seat?.userInfo.auto === true;
    this.nd_autoTips.active = isAuto;
    this._autoState = isAuto ? 1 : 0;
  }

  /** Blood game: the place of a player who has finished flies to the box, once in a hand. */
  updateBloodRank(isReset = false): void {
    if (isReset || !rData.cardGame.paysDuringHand) {
      this.nd_bloodRank.active = false;
      return;
    }
    const place = this.seat?.userInfo.finishIndex ?? 0;
    if (place < 1 || place > LAST_PLACE) {
      this.nd_bloodRank.active = false;
      this._bloodRankState = 0;
    } else if (this._bloodRankState === 0) {
      this._bloodRankState = 1;
      for (const tag of this.nd_bloodRank.children) tag.active = false;
      this.nd_bloodRank.active = true;
      const tag = this.nd_bloodRank.children[place - 1]!;
      const { view } = roomClassics.helper.playerFlow;
      view?.showBloodRank(this.seatIndex, tag.toWorld(), tag.sprite!.spriteFrame, () => {
        if (this._bloodRankState === 1) tag.active = true;
      });
    }
  }

  updateCheer(): void {
    const { cheer = 0 } = this.seat?.userInfo ?? {};
    this.nd_iconCheer.active = cheer > 0;
    NodeTool.setSpriteFrame(this.nd_iconCheer, this.spfArr_cheerIcon[cheer - FIRST_CHEER] ?? null);
    this.nd_iconCheer.x = this.seatIndex === 1 ? 87 : -87;
  }

  private get titleOfHand(): { level: number } | undefined {
    return rData.getTitleInfoByUid(this.seat?.userInfo.uid ?? 0);
  }

  // Pictures that load. Another player may take the seat meanwhile.

  async updateTitleInfo(title = this.titleOfHand): Promise<void> {
    if (!title) {
      this._titleInfoCahce = null;
      this.nd_titleInfo.active = false;
      return;
    }
    const { level } = title;
    const shown = this._titleInfoCahce;
    this._titleInfoCahce = title;
    if (shown?.level === level) {
      this.nd_titleInfo.active = !rData.isEyMode && this.nd_titleInfo.sprite!.spriteFrame !== null;
      return;
    }
    this.nd_titleInfo.active = false;
    const [name, plate] = await Promise.all([
      ModLoadAsset.getTitleName(level, this.retainer),
      ModLoadAsset.getTitleStage(matchTitleLevelBg(level), this.retainer),
    ]);
    if (!this.isValid || this._titleInfoCahce?.level !== level) return;
    const word = this.nd_titleInfo.children[0]!;
    NodeTool.setSpriteFrame(word, name);
    word.x = getPosXByLevel(level);
    word.scale = getScaleByLevel(level);
    NodeTool.setSpriteFrame(this.nd_titleInfo, plate);
    this.nd_titleInfo.active = plate !== null && !rData.isEyMode;
  }

  async updateHeadLayer(isReset = false): Promise<void> {
    if (isReset) return;
    void this.updateBorder();
    await showFace(this.nd_headImg, this.retainer, this.seat?.userInfo.head);
  }

  async updateBorder(): Promise<void> {
    const uid = this.seat?.userInfo.uid ?? 0;
    const id = (uid === user.uid ? user.borderId : rData.getSkinInfoByUid(uid)?.borderId) || 0;
    const isNew = id !== this._nowBorderId;
    this._nowBorderId = id;
    if (id === 0) this.showBorder(false);
    if (!isNew || id === 0) return;
    const picture = await ModLoadAsset.loadRes(id, this.retainer, '', GoodKind.Border);
    if (!this.isValid || id !== this._nowBorderId) return;
    if (picture) NodeTool.setSpriteFrame(this.nd_border, picture);
    this.showBorder(picture !== null);
  }

  private showBorder(isDressed: boolean): void {
    this.nd_border.active = isDressed;
    this.nd_plainBorder.active = !isDressed;
  }

  // Taps

  private onClickTitle(event: { stopPropagation(): void }): void {
    event.stopPropagation();
    void ui.waitsOpen(TITLE_RULES, { openNum: 0 });
  }

  private async onClickAddBean(event: { stopPropagation(): void }): Promise<void> {
    event.stopPropagation();
    if (!this.isOwn || !hasShop() || isFriendGame(rData.gamePattern)) return;
    const at = { x: 0, y: this.nd_baseInfo.y };
    if ((await loadInGaming(this.nd_baseInfo, SHOP, 2, at)) && (await moduleDispatcher.showShop())) {
      toast.show(this.whereBeansCount);
    }
  }

  /** Explains why bought money doesn't count yet; null if it counts at once. */
  private get whereBeansCount(): string | null {
    if (rData.cardGame.money === 'bloodCoins') return '血流币请在大厅用游戏豆兑换';
    const isPlaying = rData.compareState([GameState.StartGame, GameState.GameOver], ['>=', '<']);
    return isPlaying ? '本局按开局时的游戏豆计算，新买的下局生效' : null;
  }

  private onClickInfo(): void {
    void roomClassics.helper.player.showPlayerInfo(this.seatIndex);
  }
}
