import { bind, bindAll, engine, Label, Node, stopTweens, tween } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { newest } from '#client/framework/shared/oneAtATime.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { isSecondTap } from '#client/framework/ui/UIDialog.ts';
import { view } from '#client/framework/view/View.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { showFace } from '#client/src/common/visual/showPicture.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { emojiConfigTable } from '#client/src/generated/EmojiConfigTable/EmojiConfigTable.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { ChatKind, GoodKind } from '#protocol/numbers.ts';
import { roomClassics } from '../../newMain/core/RoomClassics.ts';
import * as gridAds from '../main/gridAds.ts';
import { rData } from '../tableinfo/RData.ts';
import { isMatchGame } from '../tableinfo/RoomData_PatternGuard.ts';
import { CARDS, MembershipWatch } from './membership.ts';
import { PropCell, type PropRow } from './PropCell.ts';

/** Type of the props to throw that were won for free. */
const FREE_THROW = 2;
const LONGEST_NAME = 8;
/** Heights of the card with its list and without it. The card hangs `DROP` lower than its middle. */
const HEIGHT = { full: 510, short: 180 };
const DROP = 40;
const VEIL = 90;
/** How long a closed card still catches taps, so that a second quick tap does not raise a card of the hand. */
const SHIELD_SECONDS = 0.3;
const FOR_MEMBERS = '会员生效，免费发送所有表情！';
const FOR_OTHERS = '会员可免费发送和解锁所有表情！     前往 >>';

/** Small card of another player, with the props to throw. */
export class EasyPlayerInfoPanel extends XComponent {
  @bind(Node) content!: Node;
  @bind(Node) body!: Node;
  @bindAll(Node) sex!: Node[];
  @bindAll(Node) vipArea!: Node[];
  @bind(Node) vipTips!: Node;
  @bind(Label) vipTipsText!: Label;
  @bind(Node) btn_playerInfo!: Node;
  @bind(Label) bean!: Label;
  @bind(Label) playerName!: Label;
  @bind(Node) headImg!: Node;
  @bind(Node) border!: Node;
  @bind(List) list!: List;
  @bind(Node) maskNode!: Node;
  @bind(Node) nd_coin!: Node;
  @bind(Node) nd_bloodCoin!: Node;

  /** View seat. */
  sid = 0;
  emojiDatas: PropRow[] = [];
  private isClosing = false;
  private openedAt = 0;
  private readonly membership = new MembershipWatch(() => this.isOpen && this.show(this.sid));

  private get isOpen(): boolean {
    return this.node.active && !this.isClosing;
  }

  get centerNode(): Node {
    return this.node.parent!;
  }

  onInstantiate(): void {
    this.node.active = false;
    onTap(this.btn_playerInfo, () => this.onClickProfile(), this);
    onTap(this.vipTips, () => this.onClickMembership(), this);
    onTap(this.maskNode, this.onClickMask, this);
    this.retainer.on('S2C_END_GAME', () => this.hide(), this);
    this.retainer.on('S2C_EMOTICON_INFO', this.refreshList, this);
    this.emojiDatas = [...emojiConfigTable.datas.values()]
      .filter(({ unlock }) => unlock !== -1)
      .toSorted((a, b) => a.order - b.order);
    this.nd_coin.active = rData.cardGame.money !== 'bloodCoins';
    this.nd_bloodCoin.active = rData.cardGame.money === 'bloodCoins';
    this.membership.start();
  }

  override onRelease(): void {
    this.membership.stop();
    super.onRelease();
  }

  // Showing

  show(seat: number): void {
    const info = rData.Seat[seat]?.userInfo;
    if (!info) return;
    gridAds.hide();
    this.sid = seat;
    const level = user.uvipp;
    const hasList = !isMatchGame(rData.gamePattern);
    for (const [i, mark] of this.sex.entries()) mark.active = i === info.sex;
    for (const [i, badge] of this.vipArea.entries()) badge.active = i === info.newVip;
    this.vipArea[0]!.parent!.active = info.newVip >= 0;
    this.vipTips.active = hasList && !SwitchControl.isReviewed;
    this.vipTips.width = level >= 0 ? 370 : 500;
    this.vipTipsText.string = level >= 0 ? FOR_MEMBERS : FOR_OTHERS;
    this.bean.string = calcValueZh(info.getFinalShowCoin());
    this.playerName.string = rData.getSafeName(info.name).slice(0, LONGEST_NAME);
    this.list.node.active = hasList;
    void showFace(this.headImg, this.retainer, info.head);
    void this.loadBorder(info.uid);
    this.place(seat, hasList ? HEIGHT.full : HEIGHT.short);
    this.open();
    if (hasList) this.refreshList();
  }

  private async loadBorder(uid: number): Promise<void> {
    const isLatest = newest(this, 'border');
    this.border.active = false;
    const id = uid === user.uid ? user.borderId : rData.getSkinInfoByUid(uid)?.borderId;
    if (!id) return;
    const picture = await ModLoadAsset.loadRes(id, this.retainer, '', GoodKind.Border);
    if (!picture || !isLatest()) return;
    NodeTool.setSpriteFrame(this.border, picture);
    this.border.active = true;
  }

  /** Places the card beside the player's head, towards the middle of the table. */
  private place(seat: number, height: number): void {
    const head = roomClassics.helper.player.view!.comp_playerItem[seat]!.nd_layer_head;
    const { x } = this.centerNode.toLocal(head.toWorld());
    this.node.setPosition(x, height / 2 - DROP);
    this.content.x = (x < 0 ? 1 : -1) * Math.abs(this.content.x);
    this.content.height = this.body.height = height;
    const { width, height: screen } = view.win_size;
    this.maskNode.setSize(2 * width, 2 * screen); // large enough for any shape that the window may take
    const middle = this.node.toLocal(this.centerNode.toWorld());
    this.maskNode.setPosition(middle.x, middle.y);
  }

  private open(): void {
    this.openedAt = engine.time;
    this.isClosing = false;
    this.node.active = true;
    for (const node of [this.content, this.maskNode]) stopTweens(node);
    this.content.scale = 0;
    tween(this.content).to(0.2, { scale: 1 }, { easing: 'expoOut' }).start();
    this.maskNode.opacity = 0;
    tween(this.maskNode).to(0.2, { opacity: VEIL }).start();
  }

  hide(): void {
    if (!this.isOpen) return;
    this.isClosing = true;
    for (const node of [this.content, this.maskNode]) stopTweens(node);
    this.content.scale = 0;
    tween(this.maskNode)
      .to(SHIELD_SECONDS, { opacity: 0 })
      .call(() => (this.node.active = false))
      .start();
  }

  private refreshList(): void {
    if (this.isOpen) this.list.numItems = this.emojiDatas.length;
  }

  /** Cells are reused, so every field is set. */
  onProp(cell: Node, index: number): void {
    const row = this.emojiDatas[index]!;
    cell.getComponent(PropCell)!.show(row);
    onTap(cell, () => this.throw(row), this);
  }

  // Taps

  private async throw({ type, unlock }: PropRow): Promise<void> {
    if (!emojiConfigTable.isUnlock(user.uvip, type)) {
      if (!SwitchControl.isReviewed) toast.show(`此表情在购买${CARDS[unlock - 1]}后解锁`);
      return;
    }
    const { uid } = rData.Seat[this.sid]!.userInfo;
    const { room } = rData.chatinfo.sendTpye;
    const sent = socketSend.chat(room, { type: ChatKind.Prop, text: '', count: 1, index: type }, user.uid!, uid);
    this.hide();
    if (!(await sent)) return;
    rData._updateTemporayPropData(FREE_THROW);
    if (this.isValid) this.refreshList();
  }

  private async onClickProfile(): Promise<void> {
    this.hide();
    const { uid = 0 } = rData.Seat[this.sid]?.userInfo ?? {};
    if (uid && !rData.isEndGame) await roomClassics.helper.player.openCentre(uid, this.sid);
  }

  private async onClickMembership(): Promise<void> {
    if (user.uvipp >= 0 || SwitchControl.isReviewed) return;
    if (await ui.waitsOpen(apc.PrivilegeCenterDialog)) this.hide();
  }

  private onClickMask(): void {
    if (!this.isOpen || isSecondTap(this.openedAt)) return;
    this.hide();
    if (!rData.endPanelIsShowing && !rData.isEndGame) gridAds.show();
  }
}
