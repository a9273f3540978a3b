import { bind, bindAll, Node, ProgressBar, Toggle } from '#engine';
import { serverNow } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { read } from '#client/src/net/ask.ts';
import { FRIEND_ROOM } from '#protocol/cards.ts';
import { gameOf, LOBBY_GAMES } from '#protocol/games.ts';
import type { Message } from '#protocol/messages.ts';
import { PrivilegeCenterDialog } from '../privilegeCenterDialog/PrivilegeCenterDialog.ts';
import { GamePlayRecordListItem } from './GamePlayRecordListItem.ts';
import { GamePlayRecordSelectList } from './GamePlayRecordSelectList.ts';

type Log = Message<'common', 'S2C_GET_PLAYLOG'>;
type Day = NonNullable<Log['todayInfo']>;
interface Filter {
  text: string;
  gameType: number;
  shuffle?: number;
}

/** The filters: casual games by pattern, friend rooms by the way of shuffling. */
const FILTERS: readonly (readonly Filter[])[] = [
  [
    { text: '全部', gameType: 0 },
    ...LOBBY_GAMES.map((pattern) => ({ text: gameOf(pattern).name, gameType: 10 * pattern })),
  ],
  [
    { text: '全部', gameType: FRIEND_ROOM, shuffle: 2 },
    { text: '经典不洗牌', gameType: FRIEND_ROOM, shuffle: 0 },
    { text: '经典洗牌', gameType: FRIEND_ROOM, shuffle: 1 },
  ],
];
const DAYS = ['今日', '昨日', '前日', '近7日'];
/** Minimum time between two requests. */
const MIN_INTERVAL_MS = 600;
const MANY = 1000;
const HIDDEN_INK = 0x99837f;
const RATE_INK = 0x7a564e;

/** The player's last hands and win rates. Only members can see them. */
export class GamePlayReocrdPage extends XComponent {
  @bindAll(Toggle) nd_selectModeBtn!: Toggle[];
  @bind(Node) btn_filter!: Node;
  @bind(Node) sp_arrow!: Node;
  @bind(Node) nd_cancel!: Node;
  @bind(GamePlayRecordSelectList) nd_selectList!: GamePlayRecordSelectList;
  @bindAll(Node) nd_winRateItem!: Node[];
  @bind(List) list!: List;
  @bind(Node) lbl_empty!: Node;
  @bind(Node) nd_payTips!: Node;
  @bind(Node) btn_pay!: Node;

  private page = -1;
  private readonly filters = [0, 0];
  private isMember = false;
  /** Time of the last request. */
  private asked = 0;
  private readonly cache = new Map<number, Log>();

  override onLoad(): void {
    super.onLoad();
    onTap(this.btn_filter, () => this.toggleFilters(!this.nd_selectList.node.active), this);
    NodeTool.onTouchEnd(this.nd_cancel, () => this.toggleFilters(false), this);
    const openMembership = (): void => {
      void ui.waitsOpen(PrivilegeCenterDialog);
    };
    onTap(this.btn_pay, openMembership, this);
    // The push about a purchase arrives before the player's new rights, so this waits for those.
    this.retainer.on('UPDATE_VIP_INFO', this.onBought, this);
    const hasFriends = !SwitchControl.isReviewed && SwitchControl.friendsClose !== 1;
    this.nd_selectModeBtn[1]!.node.active = hasFriends;
  }

  /** Runs each time the page is shown. `recordMode` 1: friend rooms. */
  onOpen(recordMode = 0): void {
    BiReportMgr.reportEvent(BiReportName.reportName.record_exposure);
    this.readMembership();
    this.toggleFilters(false);
    this.showRates(null);
    this.nd_selectModeBtn[recordMode]!.isChecked = true;
    this.select(recordMode);
  }

  private readMembership(): void {
    this.isMember = user.uvip >= 0;
    this.nd_payTips.active = !this.isMember;
  }

  private onBought(): void {
    this.readMembership();
    void this.ask();
  }

  // ---- filters

  onMode(_toggle: Toggle, data: string): void {
    playClickAudio();
    if (this.page !== Number(data)) this.select(Number(data));
  }

  private select(page: number): void {
    this.page = page;
    this.nd_selectList.fill(
      FILTERS[page]!.map(({ text }) => text),
      (entry) => this.onClickSelectList(entry),
    );
    this.showFilter();
    void this.ask();
  }

  private toggleFilters(isOpen: boolean): void {
    this.nd_selectList.node.active = this.nd_cancel.active = isOpen;
    this.sp_arrow.angle = isOpen ? 180 : 0;
  }

  onClickSelectList(entry: number): void {
    this.toggleFilters(false);
    this.filters[this.page] = entry;
    this.showFilter();
    void this.ask();
  }

  private get filter(): Filter {
    return FILTERS[this.page]![this.filters[this.page]!]!;
  }

  private showFilter(): void {
    NodeTool.setLabel(this.btn_filter.getChildByName('label'), this.filter.text);
  }

  // ---- the log

  /** Rate-limited: when the player changes filters quickly, only the last choice is requested. */
  private async ask(): Promise<void> {
    const { page: roomType, filter } = this;
    this.draw();
    const wait = this.asked + MIN_INTERVAL_MS - serverNow();
    if (wait > 0) {
      this.unschedule(this.askLater);
      this.scheduleOnce(this.askLater, wait / 1000);
      return;
    }
    this.asked = serverNow();
    const { gameType, shuffle } = filter;
    const fields = { roomType, gameType, ...(shuffle !== undefined && { shuffle }) };
    const told = await read('common', ['C2S_GET_PLAYLOG', 'S2C_GET_PLAYLOG'], fields);
    if (!this.isValid || filter !== this.filter) return;
    if (!told.ok) {
      toast.show('查询记录失败，请重试');
      return;
    }
    this.cache.set(roomType, told.value);
    this.draw();
  }

  private readonly askLater = (): void => void this.ask();

  private draw(): void {
    const log = this.cache.get(this.page) ?? null;
    this.list.numItems = this.isMember ? (log?.playInfo.length ?? 0) : 0;
    this.lbl_empty.active = this.isMember && log?.playInfo.length === 0;
    this.showRates(log);
  }

  onRenderRecordList(row: Node, index: number): void {
    row.getComponent(GamePlayRecordListItem)!.init(this.cache.get(this.page)!.playInfo[index]!);
  }

  /** Shows question marks without a record, and to players without membership. */
  private showRates(log: Log | null): void {
    const days = [log?.todayInfo, log?.yesterdayInfo, log?.threeDayInfo, log?.sevenDayInfo];
    this.nd_winRateItem.forEach((box, at) => this.showRate(box, DAYS[at]!, this.isMember && log ? days[at] : null));
  }

  private showRate(box: Node, day: string, games: Day | null | undefined): void {
    const { total = 0, wincnt = 0 } = games ?? {};
    const rate = total > 0 ? wincnt / total : 0;
    const count = games ? (total >= MANY ? `${MANY - 1}+` : total) : '?';
    NodeTool.setLabel(box.getChildByName('lbl_dateWinRate'), `${day}胜率`);
    NodeTool.setLabel(box.getChildByName('lbl_datePlayCount'), `${day}对局数 ${count}`);
    const bar = box.getComponentInChildren(ProgressBar)!;
    bar.progress = rate;
    const percent = bar.node.getChildByName('lbl_percent')!;
    NodeTool.setLabel(percent, games ? `${Number((100 * rate).toFixed(1))}%` : '?%');
    percent.color = games ? RATE_INK : HIDDEN_INK;
  }
}
