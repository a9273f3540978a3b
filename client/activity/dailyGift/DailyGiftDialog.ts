import { bind, bindAll, instantiate, Label, Node, Prefab, ScrollView } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import { exists } from '#client/src/common/exists.ts';
import { isThisPfid, starBlink, stopStarsBlink } from '#client/src/common/mod/functions/screens.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { GiftHub, PAGE_TITLES } from './GiftHub.ts';

declare global {
  interface Doors {
    DailyGiftDialog?: typeof DailyGiftDialog;
  }
}

const page = (path: string): AssetRoute<Prefab> => R['activity-assets'].intoRes(Prefab, path);
const FREE_GIFT = 5;
const SCROLL_SECONDS = 0.1;

/** The daily gifts as tabs. Each page loads when its tab is first opened. Opened with the tab's number. */
export class DailyGiftDialog extends GiftHub {
  static override PrefabRoute = R['activity-assets'].dailyGift.prefab.DailyGiftDialog;

  declare extra: number | null;

  readonly color = { txtselected: 0x982b0e, txtwhite: 0xffffff };
  @bind(Node) btn_close!: Node;
  @bindAll(Node) nd_btnArea!: Node[];
  @bindAll(Node) nd_pageArea!: Node[];
  @bind(Label, 'lbl_title') title!: Label;
  @bind(Node) starArea!: Node;
  @bind(ScrollView) sv_btn!: ScrollView;
  /** By tab. */
  readonly activity_prefab = [
    page('dailySign/prefab/dailySignNewDialog'),
    page('turnplateDialog/prefab/luckyTurnPlateDialog'),
    page('inviteFriend/prefab/inviteFriendPage'),
    page('dailyOddsDialog/prefab/dailyOdds'),
    page('freeFuQuanDialog/prefeb/freeFuQuanDialog'),
    page('freeGiftDialog/prefeb/freeGiftDialog'),
    page('millionsBeansActDialog/prefab/millonBeansDialog'),
    page('channelsLiveDialog/prefab/channelsLiveDialog'),
    page('giftExchangeDialog/prefab/giftExchangePanel'),
    page('multipleLotteryDialog/prefab/multipleLotteryDialog2'),
  ];
  curSelect = -1;
  lastSelect = -1;
  firstSelect = -1;
  starIsTween = false;
  private readonly loading = new Set<number>();

  override onInit(): void {
    super.onInit();
    this.firstSelect = SwitchControl.freeGift === 0 || SwitchControl.hideAllAdvert ? 0 : FREE_GIFT;
    onTap(this.btn_close, this.onClickClose, this);
    this.nd_btnArea.forEach((tab, index) => onTap(tab, () => this._clickItem(index, true, true), this));
    for (const holder of this.nd_pageArea) holder.active = false;
    this.showTabs();
  }

  /** Hides tabs whose pages don't exist. */
  private showTabs(): void {
    const { isReviewed, freeRedpacket, freeGift, liveOpen, luckyContinuation } = SwitchControl;
    const isOffered: Record<number, boolean> = {
      3: !isReviewed,
      4: freeRedpacket === 1,
      5: freeGift === 1,
      7: liveOpen !== 0 && isThisPfid([ChannelType.WechatGame]),
      9: Boolean(luckyContinuation),
    };
    this.nd_btnArea.forEach((tab, index) => {
      tab.active = (isOffered[index] ?? true) && exists(this.activity_prefab[index]);
    });
  }

  override onOpen(): void {
    this.init(this.extra);
  }

  init(index?: number | null): void {
    const wanted = index ?? (this.firstSelect === -1 ? this.curSelect : this.firstSelect);
    const isThere = this.nd_btnArea[wanted]?.active;
    const tab = isThere ? wanted : this.nd_btnArea.findIndex(({ active }) => active);
    this._clickItem(tab, false, false);
    this._btnScroll(tab);
    if (index === undefined || index === null) this.firstSelect = -1;
    if (this.starIsTween) return;
    this.starIsTween = true;
    starBlink(this.starArea, 0.4, { angle: -120, delay: 0.4 });
  }

  private _btnScroll(index: number): void {
    const shown = this.nd_btnArea.filter(({ active }) => active);
    const place = Math.max(0, shown.indexOf(this.nd_btnArea[index]!));
    this.sv_btn.scrollToPercentVertical(1 - place / Math.max(1, shown.length - 1), SCROLL_SECONDS);
  }

  _clickItem(index: number, withSound: boolean, isByPlayer: boolean): void {
    if (isByPlayer && this.isLock) return;
    if (withSound) playClickAudio();
    if (index === this.curSelect) {
      if (!isByPlayer) this.startPage(index, this.nd_pageArea[index]?.children[0], true);
      return;
    }
    this.lastSelect = this.curSelect;
    this.curSelect = index;
    this.title.string = PAGE_TITLES[index] ?? '';
    this.light(index, true);
    this.light(this.lastSelect, false);
    NodeTool.setActivity(this.nd_pageArea[this.lastSelect], false);
    void this.showPage(index);
  }

  private light(index: number, isOn: boolean): void {
    const tab = this.nd_btnArea[index];
    if (!tab) return;
    NodeTool.setActivity(tab.getChildByName('select_bg'), isOn);
    tab.getChildByName('label')!.color = isOn ? this.color.txtselected : this.color.txtwhite;
  }

  async showPage(index: number): Promise<void> {
    const holder = this.nd_pageArea[index]!;
    holder.active = true;
    if (holder.children[0]) {
      this.startPage(index, holder.children[0], true);
      return;
    }
    if (this.loading.has(index)) return;
    this.loading.add(index);
    const route = this.activity_prefab[index]!;
    const { value } = await waits.for(Promise.resolve(this.retainer.load(route)));
    this.loading.delete(index);
    if (!value) {
      toast.show('网络开小差了,请重试');
      return;
    }
    if (!this.isValid) return;
    const page = instantiate(value);
    holder.addChild(page);
    if (holder.active) this.startPage(index, page, true);
  }

  override onClickClose(): void {
    if (!this.isLock) stopStarsBlink(this.starArea);
    super.onClickClose();
  }
}

apc.defineVar('DailyGiftDialog', DailyGiftDialog);
