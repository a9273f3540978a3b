import { bind, bindAll, instantiate, Label, Node, Toggle } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { table } from '#client/core/data/table/TableData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { newest } from '#client/framework/shared/oneAtATime.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { ShopPage } from '#client/src/common/shopPages.ts';
import { showFace } from '#client/src/common/visual/showPicture.ts';
import { func } from '#client/src/framework/sdk/func/func-entry.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { GoodKind, Scene } from '#protocol/numbers.ts';
import type { WebPayload } from '#protocol/webApi.ts';
import { CareerPanel } from './CareerPanel.ts';
import { FarmPanel } from './FarmPanel.ts';
import { PersonalNewDialog } from './PersonalNewDialog.ts';

type User = WebPayload<'VizWx.getInfo'>['userinfo'];

const RANKING = 6;
const FACE = 102;
enum Tab {
  Cards,
  Farm,
  Medals,
}

const { newPersonal } = R['activity-assets'].personalDialog.prefab;

/** A player's profile: name, money and records. The player's own page also shows the farm. */
export class UserInfoPersonPage extends XComponent {
  @bind(Node) sp_head!: Node;
  @bind(Node) nd_border!: Node;
  @bind(Node) btn_changeHead!: Node;
  @bind(Label) lbl_name!: Label;
  @bind(Node) nd_male!: Node;
  @bind(Node) nd_female!: Node;
  @bind(Label) lbl_uid!: Label;
  @bind(Node) btn_copy!: Node;
  /** By membership level. */
  @bindAll(Node) nd_vip!: Node[];
  @bind(Node) lbl_noRights!: Node;
  @bind(Label) lbl_beans!: Label;
  @bind(Label) lbl_coupons!: Label;
  @bind(Node) btn_exchange!: Node;
  @bindAll(Toggle) nd_games!: Toggle[];
  @bind(CareerPanel) nd_card!: CareerPanel;
  @bind(FarmPanel) nd_farm!: FarmPanel;
  @bind(Node) nd_person!: Node;
  /** Empty until the player opens it. */
  @bind(Node) nd_medals!: Node;

  private uid = 0;
  private seat = 0;

  private get isOwn(): boolean {
    return this.uid === user.uid;
  }

  override onLoad(): void {
    super.onLoad();
    const taps: readonly (readonly [Node, () => unknown])[] = [
      [this.btn_changeHead, () => ui.waitsOpen(newPersonal.personalChangeHeadDialog)],
      [this.btn_copy, () => this.copy()],
      [this.btn_exchange, () => this.openShop()],
    ];
    for (const [button, action] of taps) onTap(button, action, this);
    this.retainer.on('UPDATE_USER_FACE', () => this.isOwn && this.showFace(user.uface), this);
    this.retainer.on('S2C_CHANGE_NAME', () => this.isOwn && (this.lbl_name.string = user.uname), this);
  }

  /** Runs each time the page is shown. */
  InitUI({ uid, sid = 0 }: { uid: number; sid?: number }): void {
    this.uid = uid;
    this.seat = Math.max(0, sid);
    const known = this.knownData();
    if (known) this.showPerson(known);
    void this.load();
    const hasFarm = !SwitchControl.isReviewed && SwitchControl.manorOpen === 1;
    const isFarmer = this.isOwn && hasFarm;
    this.nd_games[Tab.Farm]!.node.active = isFarmer;
    this.btn_changeHead.active = this.isOwn;
    this.btn_exchange.active = this.isOwn && !SwitchControl.isReviewed;
    this.nd_games[Tab.Cards]!.isChecked = true;
    this.onSwitch(null, String(Tab.Cards));
  }

  onSwitch(_toggle: Toggle | null, data: string): void {
    const tab = Number(data);
    this.nd_card.node.active = tab === Tab.Cards;
    this.nd_farm.node.active = tab === Tab.Farm;
    if (tab === Tab.Farm) this.nd_farm.show();
    this.nd_person.active = tab !== Tab.Medals;
    this.nd_medals.active = tab === Tab.Medals;
    if (tab === Tab.Medals) void this.showMedals();
  }

  private async showMedals(): Promise<void> {
    const { value: prefab } = await this.retainer.load(R['activity-assets'].medalwallDialog);
    if (!prefab || !this.isValid || !this.nd_medals.active) return;
    if (this.nd_medals.children.length === 0) this.nd_medals.addChild(instantiate(prefab));
    void this.nd_medals.children[0]!.getComponent(apc.NewMedalWallDialog!)!.initData(this.uid);
  }

  /** Data for the time until the server replies. There is none for players from a leaderboard. */
  private knownData(): Partial<User> | null {
    if (game.SCENE === RANKING) return null;
    if (game.SCENE === Scene.Room) return seatData(this.seat, this.uid);
    if (!this.isOwn) return null;
    const { uid, uname, usex, uface, uvip, borderId, updateNewRich } = user;
    const { coin: chip, fuquan: redpacket } = updateNewRich;
    const vip = { vlevel: uvip, end: 0 };
    return { uid: uid!, uname, usex, uface, chip, redpacket, headDecorate: borderId, vip };
  }

  private async load(): Promise<void> {
    const isLatest = newest(this, 'person');
    const info = await readWeb(this, () => httpSend.getUserInfo(this.uid));
    if (!info || !isLatest() || !this.node.activeInHierarchy) return;
    // The data of the seat is newer.
    const user = { ...info.userinfo, ...this.knownData() };
    this.showPerson(user);
    this.nd_card.show(user, info.playinfo);
  }

  private showPerson({ uid, uname, usex, uface, chip = 0, redpacket = 0, vip, headDecorate = 0 }: Partial<User>): void {
    this.lbl_name.string = uname ?? '';
    this.lbl_uid.string = String(uid ?? this.uid);
    this.nd_male.active = usex === 1;
    this.nd_female.active = usex !== 1;
    this.lbl_beans.string = calcValueZh(chip);
    this.lbl_coupons.string = calcValueZh(redpacket);
    const level = vip?.vlevel ?? -1;
    this.nd_vip.forEach((badge, at) => (badge.active = at === level));
    this.lbl_noRights.active = level < 0;
    apc.dressUpCfg!.loadDress(this.nd_border, GoodKind.Border, headDecorate, this.retainer);
    this.showFace(uface);
  }

  private showFace(url: string | undefined): void {
    void showFace(this.sp_head, this.retainer, url, FACE);
  }

  private copy(): void {
    func.ins.setCopyData(String(this.uid));
    toast.show('复制成功');
  }

  private async openShop(): Promise<void> {
    await apc.gameShop?.show(ShopPage.exchange);
    ui.closeAs(PersonalNewDialog);
  }
}

function seatData(seat: number, uid: number): Partial<User> | null {
  const info = apc.rData!.getUserInfo(seat);
  if (!info || info.uid !== uid) return null;
  const { name: uname, sex: usex, head: uface, fujuan: redpacket, newVip } = info;
  const title = apc.rData!.getTitleInfoByUid(uid);
  return {
    uid,
    uname,
    usex,
    uface,
    redpacket,
    chip: info.getFinalShowCoin(),
    headDecorate: table.getSkinInfoByUid(uid)?.borderId ?? 0,
    vip: { vlevel: newVip as User['vip']['vlevel'], end: 0 },
    ...(title && { titleLevel: title.level }),
  };
}
