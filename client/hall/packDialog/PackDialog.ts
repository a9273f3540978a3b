import { bind, Label, Node, RichText, type Toggle } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { serverSeconds } from '#client/core/data/serverTime.ts';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { apc } from '#client/framework/apc.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { newest } from '#client/framework/shared/oneAtATime.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { DAY_SECONDS, secondTimestamp2Time } from '#client/framework/shared/utils/times.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { tipsUI } from '#client/src/common/mod/TipsDialog.ts';
import { showPicture } from '#client/src/common/visual/showPicture.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { ask, claim } from '#client/src/net/ask.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { ItemID } from '#protocol/items.ts';
import type { Message } from '#protocol/messages.ts';
import { GoodKind, Scene } from '#protocol/numbers.ts';
import { DressUpConfig } from '../dressUp/DressUpConfig.ts';
import { PropUseDialog } from '../PropDialog/PropUseDialog.ts';
import { EMPTY, isSellable, type PackEntry, packEntry, PackTab } from './packEntry.ts';
import { PackItem } from './PackItem.ts';

declare global {
  interface Doors {
    PackDialog?: typeof PackDialog;
  }
}

const CELLS = 20;
const PICTURE = 130;
const CHIPS = [60, 61, 62, 63, 64];
const LOTTERY_TICKETS = [58, 59];
const BOXES = [70, 71, 74];
const GENDER_CARD = 1001;
/** Error codes: a card of the same kind is in use, or there are too few. */
const REFUSALS: Readonly<Record<number, string>> = { 1: '同类型的道具卡不可同时使用', 2: '道具数量不足' };

const inRoom = (): boolean => game.SCENE === Scene.Room;

const timeLeft = (seconds: number): string =>
  seconds >= DAY_SECONDS ? `${Math.floor(seconds / DAY_SECONDS)}天` : secondTimestamp2Time(seconds);

/** The backpack. Opened with the id of the item to select. */
export class PackDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].packDialog.prefab.PackDialog;

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_use!: Node;
  @bind(Node) nd_details!: Node;
  @bind(Node) sp_item!: Node;
  @bind(Label) lbl_name!: Label;
  @bind(Label) lbl_owned!: Label;
  @bind(RichText) rtx_text!: RichText;
  @bind(RichText) rtx_time!: RichText;
  @bind(Node) nd_price!: Node;
  @bind(Node) sp_currency!: Node;
  @bind(Label) lbl_price!: Label;
  @bind(List) list!: List;

  private bag: PackEntry[] = [];
  private shown: PackEntry[] = [];
  private selected = 0;
  private tab = PackTab.All;

  override async onAsync(): Promise<void> {
    await this.fetch();
    const at = this.bag.findLastIndex(({ id }) => id === this.extra);
    this.selected = Math.max(0, at);
  }

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_use, () => this.useSelected(), this);
    this.retainer.on('S2C_USE_KNAPSACK', this.onUsed, this);
    this.retainer.on('S2C_CHANGE_NAME', this.refresh, this);
    this.retainer.on('S2C_CHANGE_SEX', this.refresh, this);
    // Updates after a reconnect, because an item may have been used just before.
    this.retainer.on('S2C_USERINFO', this.refresh, this);
    this.schedule(() => this.showTime(), 1);
    this.draw();
  }

  private async fetch(): Promise<boolean> {
    const isLatest = newest(this, 'bag');
    const reply = await socketSend.getKnapsackInfo();
    if (!isLatest()) return false;
    if (reply) this.bag = reply.pInfo.flatMap((item) => packEntry(item) ?? []);
    return true;
  }

  private refresh = async (): Promise<void> => {
    if (!(await this.fetch())) return;
    this.selected = this.findAgain(this.entry);
    this.draw();
  };

  /** Finds the selected item again after an update. Cards in use are sorted first and are entries of their own. */
  private findAgain({ id, type, canUse }: PackEntry): number {
    const same = this.listed.flatMap((entry, at) => (entry.id === id && entry.type === type ? [{ at, entry }] : []));
    return (same.find(({ entry }) => entry.canUse === canUse) ?? same[0])?.at ?? this.selected;
  }

  // ---- the grid

  onTab(_toggle: Toggle, data: string): void {
    playClickAudio();
    if (this.tab === Number(data)) return;
    this.tab = Number(data);
    this.selected = 0;
    this.draw();
    this.list.scrollTo(0);
  }

  private get listed(): PackEntry[] {
    const { tab, bag } = this;
    return tab === PackTab.All ? bag : bag.filter(({ category }) => category === tab);
  }

  private draw(): void {
    const wanted = this.listed;
    this.shown = [...wanted, ...Array.from({ length: Math.max(0, CELLS - wanted.length) }, () => EMPTY)];
    this.list.numItems = this.shown.length;
    this.showDetails();
  }

  onItemRender(cell: Node, index: number): void {
    cell.getComponent(PackItem)!.init(index, this.shown[index]!, (chosen) => this.select(chosen), this.selected);
  }

  private select(index: number): void {
    if (index === this.selected) return;
    this.selected = index;
    for (const cell of this.list.content.children) cell.getComponent(PackItem)?.markSelected(index);
    this.showDetails();
  }

  private get entry(): PackEntry {
    return this.shown[this.selected] ?? EMPTY;
  }

  // ---- the selected item

  private showDetails(): void {
    const { entry } = this;
    this.nd_details.active = entry.id !== 0;
    if (entry.id === 0) return;
    this.lbl_name.string = entry.name;
    this.lbl_owned.string = `拥有:  ${entry.num}`;
    this.rtx_text.string =
      ConfigMgr.getPackPropWrite(entry.type, entry.id) ||
      `<color=#7A564E>${DressUpConfig.getDes(entry.type, entry.id)}</c>`;
    void showPicture(this.sp_item, ModLoadAsset.loadGather(entry.type, entry.url, this.retainer), PICTURE);
    const isForSale = isSellable(entry);
    this.btn_use.active = this.hasButton(entry);
    NodeTool.setLabelForChild(this.btn_use, isForSale ? '出 售' : '使 用');
    this.nd_price.active = isForSale;
    if (isForSale) {
      this.lbl_price.string = calcValueZh(entry.sellCount);
      void showPicture(this.sp_currency, ModLoadAsset.getImgSpriteById(entry.sellId, this.retainer), 34);
    }
    this.showTime();
  }

  private hasButton(entry: PackEntry): boolean {
    const isForLobby = CHIPS.includes(entry.id) || isSellable(entry);
    if (isForLobby) return game.SCENE === Scene.Lobby && (entry.canUse || isSellable(entry));
    return entry.canUse && entry.num > 0;
  }

  private showTime(): void {
    const { entry } = this;
    const left = entry.endTime - serverSeconds();
    const isShown = entry.endTime !== -1 && left >= 0 && !isSellable(entry);
    this.rtx_time.node.active = isShown;
    if (isShown) this.rtx_time.string = `<color=#8A6656>剩余时间:</color> <color=#C06F10>${timeLeft(left)}</color>`;
  }

  // ---- using and selling

  private async useSelected(): Promise<void> {
    const { entry } = this;
    if (entry.id === 0) return;
    if (isSellable(entry)) this.offer(entry);
    else if (CHIPS.includes(entry.id)) this.onClickClose();
    else if (LOTTERY_TICKETS.includes(entry.id)) this.goToLottery();
    else if (BOXES.includes(entry.id)) void ui.waitsOpen(PropUseDialog, entry);
    else if (entry.id === ItemID.RenameCard) this.openOutsideOfRooms(() => ui.waitsOpen(apc.ChangeRootNameDialog));
    else if (entry.id === GENDER_CARD) this.openOutsideOfRooms(() => ui.waitsOpen(apc.ChangeSexDialog));
    else if (await ask(this, () => socketSend.reqPropUse(entry.id, 0, 1), {}, { failure: '', late: true }))
      toast.show('使用成功');
  }

  private goToLottery(): void {
    const isPlaying = inRoom() && TabelState.getMainStatus() < GameState.GameOver;
    if (isPlaying) toast.show('请完成对局后再使用');
    else this.onClickClose();
  }

  private openOutsideOfRooms(open: () => unknown): void {
    if (inRoom()) toast.show('牌局中不可使用哦');
    else open();
  }

  /** Offers to use or sell the whole stack. */
  private offer(entry: PackEntry): void {
    const currency = ConfigMgr.getConfigInfo(GoodKind.Item, entry.sellId).name ?? '';
    const total = calcValueZh(entry.sellCount * entry.num);
    const question = `确定出售${entry.num}个${entry.name}换取${total}${currency}吗？`;
    tipsUI.ask(question, () => void this.sell(entry));
  }

  private async sell({ id, num: count }: PackEntry): Promise<void> {
    const names = ['C2S_SELL_KNAPSACK', 'S2C_SELL_KNAPSACK'] as const;
    const sell = () => claim('knapsack', names, { id, count });
    const sold = await ask(this, sell, {}, { late: true });
    if (!sold) return;
    const [gain] = sold.cInfo;
    if (gain) ManorRewardDialog.showUI({ propInfo: [{ id: gain.id, cnt: gain.count }] });
    await this.refresh();
  }

  private onUsed({ errCode }: Message<'knapsack', 'S2C_USE_KNAPSACK'>): void {
    if (REFUSALS[errCode]) toast.show(REFUSALS[errCode]);
    else void this.refresh();
  }
}

apc.defineVar('PackDialog', PackDialog);
