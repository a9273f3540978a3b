import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { popQueueIns, PopupUILayer } from '#client/framework/ui/PopupQueueManager.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import type { UILayer } from '#client/framework/ui/UILayer.ts';
import { zIndex } from '#client/framework/ui/UIZIndex.ts';
import BiReportMgr from '../../framework/BI_report/BiReportMgr.ts';

declare global {
  interface ApcMembers {
    tipsUI: TipsUI;
  }
  interface HubEvents {
    SHOP_TOSECONDHALL: [];
  }
}

export enum PopUpRewardType {
  share = 1,
  video = 2,
}

const btn_type = {
  quickgame: '快速开始',
  canel: '取 消',
  sure: '确 定',
  invite: '邀请好友',
  vip: '开通会员',
  freeVip: '确 定',
  emoj: '立即充值',
  cardthings: '进入秘宝',
} as const;
type ButtonKey = keyof typeof btn_type;
type Action = () => unknown;
type Flag = boolean | number;

export interface TipsOptions {
  txt: unknown;
  sureCb?: Action | undefined;
  canelCb?: Action | undefined;
  needSureClose?: boolean;
  needCanelClose?: boolean;
  /** Called while the dialog opens. May replace its actions. */
  callBack?: (this: TipsDialog) => void;
  /** Without it, there is one button that closes the dialog. */
  btnData?: {
    sureActive?: Flag;
    canelActive?: Flag;
    closeActive?: Flag;
    sureBtnX?: number;
    canelBtnX?: number;
    sureBtnText?: ButtonKey;
    canelBtnText?: ButtonKey;
    /** Set if the dialog offers a reward. */
    profitType?: PopUpRewardType;
  };
}

const ABOVE_DIALOGS = 110;
const OFFERED = 1;

/** A message dialog with up to three buttons. */
export class TipsDialog extends UIDialog {
  override speicalZIndex = zIndex.UIDialog + ABOVE_DIALOGS;
  @bind(Label) txt_node!: Label;
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_common_sure!: Node;
  @bind(Node) btn_common_canel!: Node;
  sure_cb: Action | null = null;
  canel_cb: Action | null = null;
  close_cb: Action | null = null;
  /** An action is running, after which the dialog closes. */
  isAnswered = false;

  override onInit(): void {
    onTap(this.btn_common_sure, this.clickSureBtn, this);
    onTap(this.btn_common_canel, this.clickCanelBtn, this);
    onTap(this.btn_close, this.onClickClose, this);
    // Fill it before the pop-in animation.
    this.init(this.extra);
  }

  init(options: TipsOptions): void {
    const { txt, btnData, callBack } = options;
    NodeTool.setActivity(this.btn_close, true);
    this.txt_node.string = String(txt);
    this.sure_cb = this.withClose(options.sureCb, options.needSureClose);
    this.canel_cb = this.withClose(options.canelCb, options.needCanelClose);
    callBack?.call(this);
    this.setBtnText(this.btn_common_canel, btn_type.canel);
    if (btnData) this.layOut(btnData);
    else this.layOutNotice();
  }

  /** Ignores further taps until the action has ended, since many actions are purchases. */
  private withClose(action: Action | undefined, closes = false): Action {
    let isRunning = false;
    return async () => {
      if (isRunning) return;
      isRunning = true;
      this.isAnswered = closes;
      try {
        await action?.();
      } finally {
        isRunning = this.isAnswered = false;
      }
      if (closes && this.isValid) this.onClickClose();
    };
  }

  private layOut(data: NonNullable<TipsOptions['btnData']>): void {
    this.btn_common_sure.x = data.sureBtnX ?? 0;
    this.btn_common_canel.x = data.canelBtnX ?? 0;
    NodeTool.setActivity(this.btn_common_sure, Boolean(data.sureActive));
    NodeTool.setActivity(this.btn_common_canel, Boolean(data.canelActive));
    if (data.closeActive === false || data.closeActive === 0) NodeTool.setActivity(this.btn_close, false);
    if (data.sureBtnText) this.setBtnText(this.btn_common_sure, btn_type[data.sureBtnText]);
    if (data.canelBtnText) this.setBtnText(this.btn_common_canel, btn_type[data.canelBtnText]);
    if (!data.sureActive) return;
    if (data.profitType === PopUpRewardType.share) BiReportMgr.reportShare('分享获取奖励', OFFERED);
    else if (data.profitType === PopUpRewardType.video) BiReportMgr.reportVideo('观看广告获取奖励', OFFERED);
  }

  private layOutNotice(): void {
    this.btn_common_sure.x = 0;
    NodeTool.setActivity(this.btn_common_sure, true);
    this.setBtnText(this.btn_common_sure, btn_type.sure);
    this.sure_cb = () => super.onClickClose();
  }

  setBtnText(button: Node, text: string): void {
    NodeTool.setLabelForChild(button, text);
  }

  clickSureBtn(): void {
    this.sure_cb?.();
  }

  clickCanelBtn(): void {
    this.canel_cb?.();
  }

  override onClickClose(): void {
    this.close_cb?.();
    super.onClickClose();
  }

  override onClickMask(): void {
    if (this.touchMask) super.onClickClose();
  }

  toSecondHall(): void {
    this.onClickClose();
    events.emit('SHOP_TOSECONDHALL');
  }

  /** @outside */
  initHide(): void {
    NodeTool.setActivity(this.btn_common_sure, false);
    NodeTool.setActivity(this.btn_common_canel, false);
  }

  override onClose(): void {
    this.sure_cb = this.canel_cb = this.close_cb = null;
  }
}

const BOTH_BUTTONS = {
  sureActive: 1,
  canelActive: 1,
  sureBtnX: 150,
  canelBtnX: -150,
  sureBtnText: 'sure',
  canelBtnText: 'canel',
} as const;
const QUESTION = { needSureClose: true, needCanelClose: true, btnData: BOTH_BUTTONS };
/** Priority just above the lobby's guide, which may lead a new player to another scene. */
const QUESTION_PRIORITY = PopupUILayer.conversation + 1;

const { tipsDialog, bonusGiftBagDialog } = R['activity-assets'];

/** Opens messages and questions for the whole program. */
export class TipsUI {
  /** `bonus`: uses the gift-bag design. */
  show(options: TipsOptions, bonus = false): void {
    const route = bonus ? bonusGiftBagDialog.prefab.bonusGiftBagTipsDialog : tipsDialog.prefab.tipsDialog;
    const open = (): void => void ui.waitsOpen(route, options);
    // The answer to one question may open the next. Wait until the first dialog has closed.
    const isLeaving = (layer: UILayer): boolean =>
      !ui.isValid(layer) || (layer instanceof TipsDialog && layer.isAnswered);
    const leaving = ui.getLayers().find((layer) => layer.route_or_layer_class === route && isLeaving(layer));
    if (leaving) ui.whenClosed(leaving, open);
    else open();
  }

  /** Asks a question with two buttons. Both close the dialog. */
  ask(txt: string, sureCb: Action, canelCb?: Action): void {
    this.show({ ...QUESTION, txt, sureCb, canelCb });
  }

  /** Asks once no other dialog is open, and only in the current scene. */
  askLater(txt: string, sureCb: Action, canelCb?: Action): void {
    popQueueIns.append(
      tipsDialog.prefab.tipsDialog,
      QUESTION_PRIORITY,
      { ...QUESTION, txt, sureCb, canelCb },
      game.SCENE,
    );
    popQueueIns.tryOpenPopup();
  }
}

export const tipsUI = new TipsUI();

apc.defineVar('tipsUI', tipsUI);
