import { bind, instantiate, Label, Node, type Prefab, Sprite, type SpriteFrame, tween } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { forceUpdateMoney } from '#client/core/data/purse.ts';
import { apc } from '#client/framework/apc.ts';
import { playClickAudio, playGain } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { popQueueIns, PopupUILayer } from '#client/framework/ui/PopupQueueManager.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import type { LayerClass } from '#client/framework/ui/UILayer.ts';
import { zIndex } from '#client/framework/ui/UIZIndex.ts';
import { updateGotFlower } from '../../../common/mod/functions/flowers.ts';
import { starBlink } from '../../../common/mod/functions/screens.ts';
import BiReportMgr from '../../../framework/BI_report/BiReportMgr.ts';
import Dot from '../../../framework/dot/Dot.ts';
import { DotFunction } from '../../../framework/dot/DotFunction.ts';
import { SwitchControl } from '../../../framework/utils/SwitchControl.ts';
import type { CoinType } from '../../../framework/view/flycoin/CoinType.ts';
import { warehouseConfigTable } from '../../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { TipUI } from '../tips/propTip.ts';
import { letFly } from './letFly.ts';
import {
  BtnType,
  flyingAmounts,
  lookOf,
  ManorRewardPropType,
  type RewardAction,
  type RewardEntry,
  type RewardInfo,
  UITransform,
} from './rewardInfo.ts';

declare global {
  interface ApcMembers {
    ManorRewardDialogBtnType: typeof BtnType;
    ManorRewardDialogTransform: typeof UITransform;
    ManorRewardPropType: typeof ManorRewardPropType;
  }
  interface Doors {
    manorRewardDialog?: typeof ManorRewardDialog;
  }
}

const ABOVE_DIALOGS = 100;
/** This many rewards or more scroll. */
const SCROLL_FROM = 6;
const GAP = 18;
const CELL_DELAY_SECONDS = 0.08;

/** Vertical position of the rewards. */
const Height = { plain: 68, withTitle: 31, pass: 144 } as const;
/** With a title, the background is larger and lower, to make room for the rewards' names. */
const BAND_WITH_TITLE = { y: 60, height: 274 } as const;

/**
 * Shows the rewards that the player has just received. Open it with `showUI`, which queues it. When it closes, currencies
 * fly into the money bar.
 */
export class ManorRewardDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_common.view.reward_dialog.ManorRewardDialog2;

  declare extra: RewardInfo;

  override speicalZIndex = zIndex.UIDialog + ABOVE_DIALOGS;
  @bind(Node) btn_normalGet!: Node;
  @bind(Node) btn_multipleGet!: Node;
  @bind(Node) btn_giveUp!: Node;
  @bind(Node) btn_use!: Node;
  @bind(Node) nd_clickTips!: Node;
  @bind(Node) nd_spricalTips!: Node;
  @bind(Node) sp_light!: Node;
  @bind(Node) nd_stars!: Node;
  @bind(Node) nd_rewardArea!: Node;
  @bind(List) sv_reward!: List;
  @bind(Node, 'nd_rewardArea/sv_content') sv_content!: Node;
  @bind(Node) nd_actRewardTips!: Node;
  @bind(Label, 'nd_actRewardTips/label') lbl_actTips!: Label;
  @bind(Sprite) sp_title!: Sprite;
  @bind(Node) nd_bgArea!: Node;
  @bind(Node) nd_centerPassArea!: Node;
  @bind(List, 'nd_centerPassArea/sv_list') sv_passList!: List;
  @bind(Node, 'nd_centerPassArea/sv_content') sv_passContent!: Node;
  @bind(Node) lbl_passTips!: Node;
  sf_titles: SpriteFrame[] = [];
  pfb_reward: Prefab | null = null;

  rewardInfo!: RewardInfo;
  /** Currencies that fly when the dialog closes. */
  rewardTypeLog = new Map<CoinType, number>();
  isFly = true;
  flyCb: (() => void) | null = null;
  _common_normalGetFunc: RewardAction | null = null;
  _common_multipleGetFunc: RewardAction | null = null;
  _common_giveUpFunc: RewardAction | null = null;
  _common_useFunc: RewardAction | null = null;
  _closeCallback: RewardAction | null = null;
  /** The reward that each cell shows. Cells are reused, so a picture may load too late. */
  private readonly shown = new WeakMap<Node, RewardEntry>();

  /** Shows one dialog at a time, and none over a conversation on the farm. */
  static showUI(info: RewardInfo): void {
    void this.show(info);
  }

  /**
   * Resolves when the dialog is open or queued. It is queued while another reward dialog, a conversation or a guide is open.
   */
  static async show(info: RewardInfo): Promise<void> {
    const talks: (LayerClass | undefined)[] = [apc.ConversationsDialog, apc.NoviceGuideDialog];
    const mustWait = ui.isTaken(ManorRewardDialog) || talks.some((talk) => talk && ui.isTaken(talk));
    if (mustWait) popQueueIns.append(ManorRewardDialog, PopupUILayer.rewardDialog, info);
    else await this.openNow(info);
  }

  private static async openNow(info: RewardInfo): Promise<void> {
    const dialog = await ui.waitsOpen(ManorRewardDialog, info);
    // The dialog didn't open, so no coins will fly. Update the money bar at once.
    if (!dialog) forceUpdateMoney();
  }

  override onInit(): void {
    playGain(R.gameSound.sound.synthesis.getReward);
    this.rewardInfo = this.extra;
    NodeTool.onTouchEnd(
      this.btn_normalGet,
      this.tap(() => this._common_normalGetFunc),
      this,
    );
    onTap(
      this.btn_multipleGet,
      this.tap(() => this._common_multipleGetFunc),
      this,
    );
    onTap(
      this.btn_giveUp,
      this.tap(() => this._common_giveUpFunc),
      this,
    );
    onTap(
      this.btn_use,
      this.tap(() => this._common_useFunc, true),
      this,
    );
    for (const { node } of [this.sv_reward, this.sv_passList]) this.closeBetweenRows(node);
    tween(this.sp_light).by(2, { angle: -180 }).repeatForever().start();
    starBlink(this.nd_stars, 0.4, { angle: -120 });
    this.checkRewardType();
    const { callBack = {} } = this.rewardInfo.dialogData ?? {};
    this._common_normalGetFunc = callBack.normalGetFunc ?? null;
    this._common_multipleGetFunc = callBack.multipleGetFunc ?? (() => this.hideSelf());
    this._common_giveUpFunc = callBack.giveUpFunc ?? null;
    this._common_useFunc = callBack.useFunc ?? null;
    this._closeCallback = callBack.callBack ?? null;
  }

  private tap(action: () => RewardAction | null, closes = false): () => void {
    return () => {
      playClickAudio();
      if (this.isLock) return;
      action()?.(this);
      if (closes) this.hideSelf();
    };
  }

  private checkRewardType(): void {
    this.rewardTypeLog = flyingAmounts(this.rewardInfo.propInfo);
  }

  override onOpen(): void {
    this.touchMask = true;
    this.isLock = false;
    this.isFly = this.rewardInfo.isFly ?? this.isFly;
    const { actData } = this.rewardInfo;
    this.sp_title.spriteFrame = this.sf_titles[actData ? 1 : 0] ?? null;
    this.popIn(this.sp_title.node, 0);
    toast.spare(this.sp_title.node);
    this.renderHead();
    this.renderRewards();
    this._renderBtn();
  }

  // Title

  private renderHead(): void {
    const { actData, dialogData, isManorPass } = this.rewardInfo;
    const line = actData
      ? `累计达到${actData.type === 'week' ? '周' : '日'}活跃度 ${actData.act} 可获得奖励`
      : (dialogData?.title ?? '');
    NodeTool.setActivity(this.nd_actRewardTips, line !== '');
    this.lbl_actTips.string = line;
    if (line) Object.assign(this.nd_bgArea.getChildByName('sp_content_bg')!, BAND_WITH_TITLE);
    const isPass = !line && isManorPass === true;
    this.nd_rewardArea.y = line ? Height.withTitle : isPass ? Height.pass : Height.plain;
    this.nd_centerPassArea.active = this.lbl_passTips.active = isPass;
    if (isPass) this.makeRoomForPass();
  }

  private makeRoomForPass(): void {
    this.nd_bgArea.getChildByName('sp_content_bg')!.height = 550;
    const raised = ['sp_dress', 'title_bg'].map((name) => this.nd_bgArea.getChildByName(name)!);
    for (const node of [this.sp_light, this.nd_actRewardTips, this.sp_title.node, this.nd_stars, ...raised])
      node.y += 60;
  }

  // Rewards

  private renderRewards(): void {
    const { propInfo, passPropInfo, isManorPass } = this.rewardInfo;
    this.fillRow(propInfo, this.sv_content, this.sv_reward, this.onRewardListRender);
    if (isManorPass)
      this.fillRow(passPropInfo ?? [], this.sv_passContent, this.sv_passList, this.onPassRewardListRender);
  }

  private fillRow(
    rewards: readonly RewardEntry[],
    row: Node,
    list: List,
    render: (cell: Node, index: number) => void,
  ): void {
    row.destroyAllChildren();
    const isLong = rewards.length >= SCROLL_FROM;
    list.node.active = isLong;
    if (isLong) {
      // With more than six rewards, the next one is partly visible at the edge.
      list.spacing.x = rewards.length > SCROLL_FROM ? 0 : GAP;
      list.numItems = rewards.length;
      return;
    }
    rewards.forEach((_, at) => {
      const cell = instantiate(this.pfb_reward!);
      row.addChild(cell);
      render.call(this, cell, at);
      this.popIn(cell, 0.12 + at * CELL_DELAY_SECONDS);
    });
  }

  private popIn(node: Node, delay: number): void {
    node.scale = 0;
    tween(node).delay(delay).to(0.3, { scale: 1 }, { easing: 'backOut' }).start();
  }

  onRewardListRender(cell: Node, index: number): void {
    this.renderCell(cell, this.rewardInfo.propInfo[index]!, this.rewardInfo.propType === ManorRewardPropType.PRIVILIGE);
  }

  onPassRewardListRender(cell: Node, index: number): void {
    const entry = this.rewardInfo.passPropInfo![index]!;
    this.renderCell(cell, entry, entry.privilege === true);
  }

  private renderCell(cell: Node, entry: RewardEntry, isPrivilege: boolean): void {
    this.shown.set(cell, entry);
    const view = cell.getComponent(apc.ItemChange!)!;
    const { id, name, amount, useCount, loadIcon } = lookOf(entry, isPrivilege);
    view.init(amount, name);
    if (useCount) view.setUseCount(useCount);
    if (entry.changeTips) {
      this.nd_spricalTips.active = true;
      NodeTool.setLabelForChild(this.nd_spricalTips, entry.changeTips);
    }
    onTap(view.nd_rewardIconOn, () => this.explain(view.nd_rewardIconOn, id), this);
    view.setIconOn(null);
    void loadIcon(this.retainer).then((icon) => {
      if (icon && view.isValid && this.shown.get(cell) === entry) view.setIconOn(icon);
    });
  }

  /** Shows the item's explanation. If the player follows its button, this dialog closes. */
  private explain(target: Node, id = 0): void {
    const effectType = warehouseConfigTable.get(id)?.effectType;
    if (effectType !== undefined) TipUI.show({ target, data: { id, effectType }, checkCb: () => this.hideSelf() });
  }

  /** Counts flowers when the dialog closes, because cells are drawn several times and a video may double the reward. */
  private noteFlowers(): void {
    const { propInfo, passPropInfo = [], propType, isManorPass, target } = this.rewardInfo;
    if (!SwitchControl.isHaveFlower || target === 'dailySign') return;
    const usual = propType === ManorRewardPropType.PRIVILIGE ? [] : propInfo;
    const pass = isManorPass ? passPropInfo.filter(({ privilege }) => privilege !== true) : [];
    for (const entry of [...usual, ...pass]) {
      if (!lookOf(entry, false).useCount) updateGotFlower(entry.id, Number(entry.cnt || entry.num));
    }
  }

  // Buttons

  private _renderBtn(): void {
    const { btnType, multiple = '' } = this.rewardInfo.dialogData ?? {};
    for (const button of [this.btn_normalGet, this.btn_multipleGet, this.btn_giveUp, this.btn_use])
      button.active = false;
    switch (btnType) {
      case BtnType.MULTIPLE:
        this.offerTwice(multiple);
        break;
      case BtnType.USING:
        this._setMultipleBtn('确定', false);
        this._common_multipleGetFunc = () => this.hideSelf();
        this.place(this.btn_multipleGet, -180, -222);
        this.place(this.btn_use, 180, -222);
        break;
      case BtnType.ROOMTASK:
        this._setMultipleBtn('领取', false);
        this.place(this.btn_multipleGet, 0, -222);
        break;
      case BtnType.MANORPASS:
        this._setMultipleBtn('前往购买', false);
        NodeTool.setLabelForChild(this.btn_use, '关闭');
        this.place(this.btn_multipleGet, 180, -292);
        this.place(this.btn_use, -180, -292);
        break;
      default:
        this.showClickTip(-190);
    }
  }

  private offerTwice(text: string): void {
    const normalGet = this._common_normalGetFunc;
    if (normalGet) this.place(this.btn_normalGet, -180, -222);
    this.place(this.btn_multipleGet, normalGet ? 180 : 0, -222);
    if (SwitchControl.hideAllAdvert) {
      this._setMultipleBtn('确定', false);
      this._common_normalGetFunc = this._common_multipleGetFunc = () => {
        normalGet?.(this);
        this.hideSelf();
      };
      return;
    }
    this._setMultipleBtn(text, true);
    this.showClickTip(-312);
    BiReportMgr.reportVideo('奖励界面再领一次', 1);
  }

  private place(button: Node, x: number, y: number): void {
    button.setPosition(x, y);
    this.popIn(button, 0.35);
    button.active = true;
  }

  private showClickTip(y: number): void {
    this.nd_clickTips.y = y;
    this.nd_clickTips.active = true;
  }

  _setMultipleBtn(text: string, hasVideo = true): void {
    NodeTool.setLabelForChild(this.btn_multipleGet, text);
    NodeTool.setActivity(this.btn_multipleGet.children[0]?.children[0], hasVideo);
    if (hasVideo) DotFunction.tvToShareExposure();
  }

  // Called by button actions, which receive this dialog

  hideSelf(): void {
    this.onClickClose();
  }

  changeUI(change: UITransform, callback?: RewardAction): void {
    if (!this.isValid) return;
    if (change === UITransform.MULTIPLE_TO_OK) {
      this.renderRewards();
      this.checkRewardType();
      this.btn_normalGet.active = this.btn_multipleGet.active = false;
      this.touchMask = true;
      this.showClickTip(-190);
      if (callback) this._closeCallback = callback;
    } else if (change === UITransform.ROOMTASK_GE) {
      this.touchMask = false;
      this._setMultipleBtn('再领一份');
      this.btn_giveUp.active = false;
    }
  }

  /** @outside */
  setMultipleGetFunc(action: RewardAction): void {
    this._common_multipleGetFunc = action;
  }
  /** @outside */
  setNormalGetFunc(action: RewardAction): void {
    this._common_normalGetFunc = action;
  }
  setMultipleBtnState(text: string, hasVideo = true): void {
    this._setMultipleBtn(text, hasVideo);
  }
  /** The callback runs after the last coin has landed. @outside */
  setFlyCb(callback: () => void): void {
    this.flyCb = callback;
  }
  pickDot(): void {
    for (const dot of this.rewardInfo.pickDot ?? []) void Dot.pickDot(dot);
  }

  /** Coins keep flying after the dialog has closed. */
  override onClose(): void {
    this.noteFlowers();
    if (this.isFly) letFly(this.rewardTypeLog, () => this.flyCb?.());
    this._closeCallback?.(this);
  }
}

apc.defineVar('manorRewardDialog', ManorRewardDialog);
apc.defineVar('ManorRewardDialogBtnType', BtnType);
apc.defineVar('ManorRewardDialogTransform', UITransform);
apc.defineVar('ManorRewardPropType', ManorRewardPropType);
