import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { AppSpecialFunc } from '#client/src/framework/app/AppSpecialFunc.ts';
import BiReportMgr, { ReportMode } from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';

interface Consent {
  accpetCb: () => void;
  noAcceptCb: () => void;
  /** Native apps show these texts on web pages. */
  isApp: boolean;
}

/** Asks for consent to the terms and the privacy policy, at the very first start. */
export class ServiceDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].serviceDialog.serviceDialog;

  declare extra: Consent;
  /** It can only be closed by an answer. */
  override touchMask = false;
  @bind(Node) btn_accpet!: Node;
  @bind(Node) btn_noAccpet!: Node;
  @bind(Node) nd_appArea!: Node;
  @bind(Node) nd_miniGameArea!: Node;
  @bind(Node) btn_appTerms!: Node;
  @bind(Node) btn_appPolicy!: Node;
  @bind(Node) tips_area!: Node;
  @bind(Node) btn_termsOfService!: Node;
  @bind(Node) btn_pricacyPolicy!: Node;
  @bind(Node) termsOfService!: Node;
  @bind(Node) privacypolicy!: Node;
  @bind(Node) btn_sure!: Node;
  private accept: () => void = () => {};
  private refuse: () => void = () => {};

  override onInit(): void {
    const { accpetCb, noAcceptCb, isApp } = this.extra;
    onTap(this.btn_accpet, () => this.answer(this.accept, 'gameAgree'), this);
    onTap(this.btn_noAccpet, () => this.answer(this.refuse, 'gameNoAgree'), this);
    onTap(this.btn_appTerms, AppSpecialFunc.openTermsOfService, this);
    onTap(this.btn_appPolicy, AppSpecialFunc.openPrivacyPolicy, this);
    onTap(this.btn_termsOfService, () => this.read(this.termsOfService), this);
    onTap(this.btn_pricacyPolicy, () => this.read(this.privacypolicy), this);
    onTap(this.btn_sure, () => this.read(null), this);
    this.onRefresh(accpetCb, noAcceptCb, isApp);
  }

  onRefresh(accept: () => void, refuse: () => void, isApp: boolean): void {
    Object.assign(this, { accept, refuse });
    this.nd_appArea.active = isApp;
    this.nd_miniGameArea.active = !isApp;
    this.read(null);
  }

  /** Shows a whole text instead of the question, or with null the question again. */
  private read(text: Node | null): void {
    for (const page of [this.termsOfService, this.privacypolicy]) page.active = page === text;
    this.btn_sure.active = text !== null;
    for (const node of [this.tips_area, this.btn_accpet, this.btn_noAccpet]) node.active = text === null;
  }

  private answer(callback: () => void, entry: 'gameAgree' | 'gameNoAgree'): void {
    callback();
    BiReportMgr.reportEvent(BiReportName.reportName[entry], {}, ReportMode.direct);
    this.onClickClose();
  }
}
