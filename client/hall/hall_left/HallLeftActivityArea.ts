import { bindAll, Node } from '#engine';
import { serverNow } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { LayerClass } from '#client/framework/ui/UILayer.ts';
import { exists } from '#client/src/common/exists.ts';
import { LeftActvityAreaBase, type ActivityButton } from '#client/src/common/LeftActvityAreaBase.ts';
import { onNewDay } from '#client/src/common/newDay.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { type SelfShowing, showDot } from '../hall_top/HallTopActivity.ts';
import { isFirstOfDay } from '../main/firstOfDay.ts';

// Keys of the buttons. Offers use the key of `cfg_btnList` in `DailyGiftData`.
const FLASH_SALE = 26;
const VIP = 28;
const PASS = 33;
const RETURN_GIFT = 21;
const DAILY_GIVE = 40;
const DAILY_OFFER = 7;
const INVEST = 15;

interface NamedButton extends ActivityButton {
  /** The name of its node. */
  name: string;
}
const button = (actId: number, name: string, showCondition: () => boolean, clickCb: () => void): NamedButton => ({
  actId,
  name,
  inArrIndex: -1,
  clickCb,
  showCondition,
});

/** Opens a dialog with the click sound. */
function open(type: LayerClass | undefined): void {
  playClickAudio();
  void ui.waitsOpen(type);
}

export class HallLeftActivityArea extends LeftActvityAreaBase {
  @bindAll(Node, 'nd_layoutArea') override btn_arr!: Node[];
  /** Whether the buttons show the red points of the day's first visit. */
  theFlashSaleFirstRed = false;
  theVipFirstRed = false;

  override btnCfg: Readonly<Record<number, NamedButton>> = {
    [FLASH_SALE]: button(
      FLASH_SALE,
      'btn_flashSale',
      () => !SwitchControl.isReviewed && SwitchControl.flashSaleOpen === 1,
      () => this.onFlashSale(),
    ),
    [VIP]: button(
      VIP,
      'btn_vip',
      () => !SwitchControl.isReviewed,
      () => this.onVip(),
    ),
    // Its own component controls the rest.
    [PASS]: button(
      PASS,
      'btn_pass',
      () => this.checkPass(),
      () => {},
    ),
    [RETURN_GIFT]: button(
      RETURN_GIFT,
      'btn_returnGift',
      () => SwitchControl.returnGift === 1 && serverNow() / 1000 < user.returnGiftTime,
      () => open(apc.ReturnGiftDialog),
    ),
    [DAILY_GIVE]: button(
      DAILY_GIVE,
      'btn_dailyGive',
      () => true,
      () => {
        BiReportMgr.reportEvent(BiReportName.reportName.dailyGiveAway_icon_click);
        open(apc.DailyGiveAwayDialog);
      },
    ),
    [DAILY_OFFER]: button(
      DAILY_OFFER,
      'btn_dailyOffer',
      () => !SwitchControl.isReviewed && exists(giftOf(DAILY_OFFER).parentPath) && exists(giftOf(DAILY_OFFER).selfPath),
      openDailyOffer,
    ),
    [INVEST]: button(
      INVEST,
      'btn_invest',
      () => SwitchControl.invertOpen === 1 && !SwitchControl.isReviewed && exists(giftOf(INVEST).selfPath),
      () => void ui.waitsOpen(giftOf(INVEST).selfPath),
    ),
  };

  override onLoad(): void {
    for (const entry of Object.values(this.btnCfg))
      entry.inArrIndex = this.btn_arr.findIndex(({ name }) => name === entry.name);
    onTap(this.btn_openAndClose, this.onClickBtnOpenAndClose, this);
    this.openState = 0;
  }

  runInit(): void {
    this.echo(() => this.initCfgBtnShow());
    this.echo(() => {
      const tips = this.getBtnNode(RETURN_GIFT)?.getChildByName('tips');
      NodeTool.setActivity(tips, user.redPointStatus.returnGift >= 1);
    });
    this.echo(() => this.showVipDot());
    this.greetDay();
    onNewDay(this, () => this.greetDay());
  }

  private greetDay(): void {
    if (isFirstOfDay()) this.theFlashSaleFirstRed = this.theVipFirstRed = true;
    showDot(this.getBtnNode(FLASH_SALE)!, this.theFlashSaleFirstRed);
    this.showVipDot();
  }

  private showVipDot(): void {
    const hasReward = user.redPointStatus.vipReward === 1;
    showDot(this.getBtnNode(VIP)!, hasReward || this.theVipFirstRed);
  }

  private checkPass(): boolean {
    const pass = this.getBtnNode(PASS)?.getComponent('ManorPassCrl') as SelfShowing | null;
    if (!pass) return false;
    pass.isAuto = false;
    return pass.checkShow();
  }

  private onFlashSale(): void {
    open(apc.FlashSaleDialog);
    this.theFlashSaleFirstRed = false;
    showDot(this.getBtnNode(FLASH_SALE)!, false);
  }

  private onVip(): void {
    open(apc.PrivilegeCenterDialog);
    this.theVipFirstRed = false;
    this.showVipDot();
  }
}

const giftOf = (id: number) => apc.DailyGiftDt!.cfg_btnList.get(id)!.resInfo;

function openDailyOffer(): void {
  const { bundleName, selfPath, inParentIndex, parentPath } = giftOf(DAILY_OFFER);
  void ui.waitsOpen(parentPath, { bundleName, path: selfPath, index: inParentIndex });
}
