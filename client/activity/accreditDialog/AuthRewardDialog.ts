import { bind, bindAll, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { calculateUnitID } from '#client/src/common/mod/functions/rewards.ts';
import { isWebDeveloper } from '#client/src/framework/sdk/base/utils/guard.ts';
import { ask, readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { showRewards } from '../shared/showRewards.ts';
import { askHost, endAsking, knowProfile } from './hostProfile.ts';

declare global {
  interface Doors {
    AuthRewardDialog?: typeof AuthRewardDialog;
  }
}

const BEANS = 1;

/** A gift for players who share their name and picture. */
export class AuthRewardDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].authRewardDialog.authRewardDialog;

  declare extra: (() => void) | null;

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_get!: Node;
  @bindAll(Label, ['nd_gifts/gift0/label', 'nd_gifts/gift1/label']) item_rewardlabel!: Label[];

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    if (!isWebDeveloper()) onTap(this.btn_get, () => this.claim(), this);
  }

  override onOpen(): void {
    askHost(this.btn_get, () => this.onTaken());
    void this.load();
  }

  private async load(): Promise<void> {
    const offer = await readWeb(this, () => httpSend.authRewardInit());
    if (!offer) return;
    this.item_rewardlabel.forEach((label, index) => {
      const gain = offer.reward[index];
      if (gain) label.string = `${gain.rtp === BEANS ? '游戏豆' : '福券'}x${calcValueZh(gain.num)}`;
    });
  }

  private onTaken(): void {
    void this.claim();
    this.extra?.();
    if (this.isValid) this.onClickClose();
  }

  /** Claims the reward, and shows it even if the dialog has closed meanwhile. */
  private async claim(): Promise<void> {
    const gains = await ask(this, () => httpSend.authRewardGet(), {}, { late: true });
    if (!gains) return;
    showRewards(
      '关注有礼',
      gains.map(({ rtp, tid, num }) => ({ id: calculateUnitID(rtp, tid), num })),
    );
    knowProfile();
    if (this.isValid) this.onClickClose();
  }

  override onClose(): void {
    endAsking();
  }
}

apc.defineVar('AuthRewardDialog', AuthRewardDialog);
