import type { Component, Node } from '#engine';
import { events } from '#client/framework/event/event-hub.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';

declare global {
  interface HubEvents {
    /** A draw is running: the dialogs around it stay open. */
    DAILY_GIFT_FROZEN: [isFrozen: boolean];
    CLOSE_DAILT_GIFT: [];
  }
}

/** The methods with which pages of the hubs are started. */
interface GiftPage extends Component {
  onOpen?(): void;
  init?(argument?: unknown): void;
  initData?(isFirst?: boolean): void;
}

/** Starts a page when it is shown. `isFirst`: its video offer is reported. */
type Start = (page: GiftPage, host: UIDialog, isFirst: boolean | undefined) => void;

const opens: Start = (page) => page.onOpen!();
const loads: Start = (page, _, isFirst) => page.initData!(isFirst);

/** The component and start call of each page. The sign-in is a dialog of its own. */
const PAGES: Readonly<Record<number, readonly [type: string, start: Start]>> = {
  1: ['LuckyTurnplateDialog', opens],
  2: ['InviteFriendPage', opens],
  3: ['DailyOddsDialog', (page) => page.init!()],
  4: ['FreeFuquanDialog', loads],
  5: ['freeGiftDialog', loads],
  6: ['millionsBeansActDialog', (page, _, isFirst) => page.init!(isFirst)],
  7: ['ChannelsLiveDialog', opens],
  8: ['GiftExchangeDialog', (page) => page.init!()],
  9: ['multipleLotteryDialog', (page, host) => page.init!(host)],
};

export const PAGE_TITLES = [
  '每日签到',
  '幸运转盘',
  '邀请好友',
  '每日特惠',
  '免费福券',
  '免费好礼',
  '免费抽奖',
  '前往直播',
  '礼包码兑换',
  '倍数抽奖',
] as const;

/** The base of dialogs that hold pages of the daily gifts. It can't be closed while a page runs a draw. */
export abstract class GiftHub extends UIDialog {
  override onInit(): void {
    this.retainer.on('DAILY_GIFT_FROZEN', (isFrozen) => void (this.isLock = isFrozen), this);
    this.retainer.on('CLOSE_DAILT_GIFT', this.onClickClose, this);
  }

  protected startPage(index: number, page: Node | undefined, isFirst?: boolean): void {
    const [type, start] = PAGES[index] ?? [];
    const component = type && (page?.getComponent(type) as GiftPage | null | undefined);
    if (component) start!(component, this, isFirst);
  }
}

export const closeGifts = (): void => events.emit('CLOSE_DAILT_GIFT');
