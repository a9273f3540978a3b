import { bind, bindAll, Node, stopTweens, tween } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { forceUpdateMoney } from '#client/core/data/purse.ts';
import { apc } from '#client/framework/apc.ts';
import { playGain } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { zIndex } from '#client/framework/ui/UIZIndex.ts';
import { starBlink } from '#client/src/common/mod/functions/screens.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import Dot from '#client/src/framework/dot/Dot.ts';
import type { DotEntry } from '#client/src/framework/dot/DotData.ts';
import { DotFunction } from '#client/src/framework/dot/DotFunction.ts';
import { bannerAd } from '#client/src/framework/sdk/ad/banner/banner-entry.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { CoinType } from '#client/src/framework/view/flycoin/CoinType.ts';
import { flyCoin2 } from '#client/src/framework/view/flycoin/FlyCoinControl2.ts';
import type { RewardEntry } from '#client/src/manor/core/reward/rewardInfo.ts';
import { logger } from '#engine/log.ts';
import { GoodKind } from '#protocol/numbers.ts';
import { ItemChange } from './ItemChange.ts';

const log = logger('events');

declare global {
  interface ApcMembers {
    RewardDialog2: typeof RewardDialog2;
    RewardUI: typeof RewardUI;
    DialogType: typeof DialogType;
    ChangeType: typeof ChangeType;
  }
}

export enum DialogType {
  /** A single button that closes the dialog. */
  COMMON,
  /** A second button claims the reward again for a video. */
  MULTIPLE,
  /** A button uses the item at once. */
  USING,
  /** Buttons to accept or decline. */
  ROOMTASK,
}
export enum ChangeType {
  MULTIPLE_TO_OK,
  ROOMTASK_GE,
}

type Action = (dialog: RewardDialog2) => unknown;

export interface RewardOptions {
  type: DialogType;
  data: {
    title: string;
    rewardList: RewardEntry[];
    /** The caption of the button that claims again. */
    multiple?: string;
    pickDot?: readonly DotEntry[];
  };
  callBack?: {
    normalGetFunc?: Action;
    multipleGetFunc?: Action;
    giveUpFunc?: Action;
    useFunc?: Action;
    /** Runs when a page closes. */
    callBack?: Action;
    flyCallBack?: () => void;
  };
}

const PAGE = 5;
const ABOVE_DIALOGS = 100;
const FLYING: Readonly<Record<number, CoinType>> = {
  1: CoinType.Coin,
  2: CoinType.FuQuan,
  5: CoinType.Diamond,
  50: CoinType.Coin,
  55: CoinType.YuanBao,
};
const COINS = 3;
const SMOOTH = { easing: 'smooth' } as const;

/** Shows rewards, five items to a page. */
export class RewardDialog2 extends UIDialog {
  static override PrefabRoute = R['activity-assets'].rewardDialog.prefab.rewardDialog2;

  declare extra: RewardOptions;

  override speicalZIndex = zIndex.UIDialog + ABOVE_DIALOGS;
  override needTween = false;
  @bind(Node) btn_normalGet!: Node;
  @bind(Node) btn_multipleGet!: Node;
  @bind(Node) btn_giveUp!: Node;
  @bind(Node) btn_use!: Node;
  @bind(Node) tips_close!: Node;
  @bind(Node) tips_normalGet!: Node;
  @bind(Node) nd_tips_sprical!: Node;
  @bind(Node) nd_rewardWrite!: Node;
  @bindAll(ItemChange) rewardItemList!: ItemChange[];
  @bind(Node) nd_light!: Node;
  @bind(Node) nd_startFather!: Node;
  @bind(Node) nd_bg!: Node;
  @bind(Node) nd_title!: Node;

  _dialogType = DialogType.COMMON;
  _data!: RewardOptions['data'];
  common_normalGetFunc: Action | null = null;
  common_multipleGetFunc: Action | null = null;
  common_giveUpFunc: Action | null = null;
  common_useFunc: Action | null = null;
  common_callBack: Action | null = null;
  flyCb: (() => void) | null = null;
  isNeedShowBanner = false;
  rewardTypeLog: CoinType[] = [];
  _callBack: (() => void) | null = null;
  isFly = true;
  readonly _targetY = -166;
  /** Y from which the buttons and hints slide up. */
  private startY = { main: 0, hint: 0, close: 0 };

  get data(): RewardOptions['data'] {
    return this._data;
  }
  set data(data: RewardOptions['data']) {
    this._data = data;
  }

  override onInit(): void {
    const { type, data, callBack = {} } = this.extra;
    this._dialogType = type;
    this._data = data;
    this.common_normalGetFunc = callBack.normalGetFunc ?? close;
    this.common_multipleGetFunc = callBack.multipleGetFunc ?? null;
    this.common_giveUpFunc = callBack.giveUpFunc ?? null;
    this.common_useFunc = callBack.useFunc ?? null;
    this.common_callBack = callBack.callBack ?? null;
    this.flyCb = callBack.flyCallBack ?? null;
    this.bindButton(this.btn_normalGet, () => this.common_normalGetFunc);
    this.bindButton(this.btn_multipleGet, () => this.common_multipleGetFunc);
    this.bindButton(this.btn_giveUp, () => this.common_giveUpFunc);
    this.bindButton(this.btn_use, () => this.common_useFunc);
  }

  private bindButton(button: Node, action: () => Action | null): void {
    const tapped = (): void => {
      if (!this.isLock) action()?.(this);
    };
    onTap(button, tapped, this);
  }

  override onOpen(): void {
    this.startY = { main: this.btn_multipleGet.y, hint: this.tips_normalGet.y, close: this.tips_close.y };
    playGain(R.gameSound.sound.synthesis.getReward);
    this.touchMask = false;
    this.open();
    this.renderHead();
    this.renderButtons();
    this.renderPage();
    if (SwitchControl.adverOpen.banner === 1) this.showBanner();
  }

  private open(): void {
    const { nd_bg, nd_title, nd_light, nd_startFather } = this;
    nd_bg.width = 0;
    tween(nd_bg).to(0.2, { width: 1334 }).start();
    nd_title.scale = 0;
    nd_title.opacity = 0;
    tween(nd_title).delay(0.1).set({ opacity: 255 }).to(0.2, { scale: 1 }, SMOOTH).start();
    tween(nd_light)
      .delay(0.3)
      .repeatForever(tween(nd_light).by(5, { angle: -160 }))
      .start();
    starBlink(nd_startFather, 0.5, { angle: -160 });
  }

  private renderHead(): void {
    this.nd_rewardWrite.active = true;
    NodeTool.setLabelForChild(this.nd_rewardWrite, this._data.title);
    for (const dot of this._data.pickDot ?? []) void Dot.pickDot(dot);
  }

  // ---- buttons

  private renderButtons(): void {
    switch (this._dialogType) {
      case DialogType.MULTIPLE:
        this.offerTwice();
        break;
      case DialogType.USING:
        this.common_normalGetFunc = this.common_multipleGetFunc = close;
        this.setMultipleBtnState('确定', false);
        this.place(this.btn_multipleGet, -180);
        this.place(this.btn_use, 180);
        break;
      case DialogType.ROOMTASK:
        this.setMultipleBtnState('领取', false);
        this.slide(this.btn_multipleGet, this.startY.main);
        this.slide(this.btn_giveUp, this.startY.hint);
        break;
      default:
        this.setTipsClose(1);
    }
  }

  private offerTwice(): void {
    if (SwitchControl.hideAllAdvert) {
      const normalGet = this.extra.callBack?.normalGetFunc;
      this.setMultipleBtnState('确定', false);
      this.common_multipleGetFunc = () => {
        normalGet?.(this);
        this.hideSelf();
      };
      this.slide(this.btn_multipleGet, this.startY.main);
      return;
    }
    this.touchMask = true;
    this.btn_normalGet.active = true;
    this.setMultipleBtnState(this._data.multiple ?? '');
    this.slide(this.btn_multipleGet, this.startY.main);
    this.slide(this.tips_normalGet, this.startY.hint, 0.2);
    BiReportMgr.reportVideo('奖励界面再领一次', 1);
  }

  private place(button: Node, x: number): void {
    button.active = true;
    button.setPosition(x, -180);
  }

  private slide(node: Node, from: number, delay = 0): void {
    stopTweens(node);
    node.y = from;
    node.opacity = 0;
    node.active = true;
    tween(node).delay(delay).to(0.3, { y: this._targetY, opacity: 255 }, SMOOTH).start();
  }

  // ---- rewards

  private renderPage(): void {
    const { rewardList, title } = this._data;
    this.rewardItemList.forEach((cell, index) => {
      cell.reset();
      const entry = rewardList[index];
      cell.node.active = entry !== undefined;
      if (entry) this.renderCell(cell, entry);
    });
    const rest = rewardList.slice(PAGE);
    if (rest.length === 0) return;
    const { type, callBack } = this.extra;
    this._callBack = () => RewardUI.show({ type, data: { title, rewardList: rest }, ...(callBack && { callBack }) });
  }

  private renderCell(cell: ItemChange, entry: RewardEntry): void {
    const { id, num, type = GoodKind.Item, additionalTag, customName, customImgUrl, useCount = 0, changeTips } = entry;
    const { name = '', url } = ConfigMgr.getConfigInfo(type, id, additionalTag);
    const shownName = customName || name;
    if (useCount > 0) {
      cell.setRewardWrite(shownName);
      cell.setUseCount(useCount);
    } else cell.init(typeof num === 'string' ? num : `x${calcValueZh(num)}`, shownName);
    cell.setIconPos({ x: 0, y: additionalTag === 'headUrl' ? -5 : -15 });
    const icon = customImgUrl
      ? Promise.resolve(this.retainer.load(customImgUrl)).then(({ value }) => value ?? null)
      : ModLoadAsset.loadRes(id, this.retainer, url, type);
    void icon.then((picture) => {
      if (picture && this.isValid) cell.setIconOn(picture);
    });
    stopTweens(cell.node);
    cell.node.scale = 1.11;
    tween(cell.node).to(0.25, { scale: 1 }).start();
    if (changeTips) {
      this.nd_tips_sprical.active = true;
      NodeTool.setLabelForChild(this.nd_tips_sprical, changeTips);
    }
    const coin = FLYING[id];
    if (coin !== undefined && !this.rewardTypeLog.includes(coin)) this.rewardTypeLog.push(coin);
  }

  // ---- the banner below

  private showBanner(): void {
    this.isNeedShowBanner = true;
    this.touchMask = false;
    const banner = bannerAd.ins.getAdIns('normal');
    banner.outListener.onShow = (shown) => {
      if (!this.isValid || !this.node.active) return;
      const content = this.nd_main?.children[0];
      if (content) content.y = shown ? 90 : 0;
      this.isLock = false;
    };
    banner.show();
  }

  // ---- called by the actions of the buttons

  hideSelf(): void {
    this.onClickClose();
  }

  changeUI(change: ChangeType, action?: Action): void {
    if (!this.isValid) return;
    this.touchMask = false;
    if (change === ChangeType.MULTIPLE_TO_OK) {
      for (const node of [this.btn_multipleGet, this.btn_normalGet, this.tips_normalGet]) node.active = false;
      this.setTipsClose(1, action);
      return;
    }
    this.setMultipleBtnState('再领一份');
    this.btn_giveUp.active = false;
    this.slide(this.btn_multipleGet, this.startY.main);
    this.slide(this.btn_normalGet, this.startY.hint);
    this.slide(this.tips_normalGet, this.startY.hint, 0.2);
  }

  /** 1: only a button closes the dialog. 0: a tap anywhere does. */
  setTipsClose(mode: 0 | 1, action?: Action): void {
    if (mode === 0) {
      this.touchMask = true;
      this.tips_close.x = this.btn_normalGet.active || this.btn_multipleGet.active ? 272 : 0;
      this.slide(this.tips_close, this.startY.close);
      if (action) this._callBack = () => void action(this);
      return;
    }
    if (this.isNeedShowBanner) this.touchMask = false;
    this.tips_close.active = false;
    this.common_multipleGetFunc = action ?? close;
    this.setMultipleBtnState('确定', false);
    this.slide(this.btn_multipleGet, this.startY.main);
  }

  /** @outside */
  setMultipleGetFunc(action: Action): void {
    this.common_multipleGetFunc = action;
  }
  /** @outside */
  setNormalGetFunc(action: Action): void {
    this.common_normalGetFunc = action;
  }
  /** @outside */
  setFlyCb(action: () => void): void {
    this.flyCb = action;
  }

  setMultipleBtnState(text: string, hasVideo = true): void {
    const [mark, label] = this.btn_multipleGet.children;
    NodeTool.setActivity(mark, hasVideo);
    NodeTool.setLabel(label, text);
    label!.x = hasVideo ? 29 : 0;
    if (hasVideo) DotFunction.tvToShareExposure();
  }

  // ---- the end of a page

  override onClose(): void {
    // Delayed, because the callback may open the next page, a dialog of the same class, which requires that this one has
    // closed.
    if (this._callBack) void Promise.resolve().then(this._callBack);
    bannerAd.ins.hideAllAd();
    if (this.isFly) this.letFly();
    this.common_callBack?.(this);
  }

  private letFly(): void {
    const callback = this.flyCb ?? undefined;
    try {
      for (const type of this.rewardTypeLog) flyCoin2.showFly(type, true, null, COINS, callback);
    } catch (error) {
      log.error('飘金币时发生错误：', error);
      forceUpdateMoney();
    }
    this.rewardTypeLog = [];
  }
}

const close: Action = (dialog) => dialog.hideSelf();

export const RewardUI = {
  show(options: RewardOptions): void {
    void ui.waitsOpen(RewardDialog2, options);
  },
};

apc.defineVar('RewardDialog2', RewardDialog2);
apc.defineVar('RewardUI', RewardUI);
apc.defineVar('DialogType', DialogType);
apc.defineVar('ChangeType', ChangeType);
