import { serverNow } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { SUCCESS } from '#protocol/numbers.ts';

/** Names of the member cards, by level. */
export const CARDS = ['周卡', '月卡', '季卡'] as const;

/** Time between two checks. After a failure it doubles, up to the maximum. */
const CHECK_MS = 1000;
const MAX_CHECK_MS = 60_000;

/**
 * Asks for the player's membership when it has expired, since another card may continue it. Failures slow the retries down.
 */
export class MembershipWatch {
  private timer: ReturnType<typeof setTimeout> | undefined;
  private pause = CHECK_MS;
  private hasComplained = false;

  constructor(private readonly onChange: () => void) {}

  start(): void {
    this.timer = setTimeout(() => void this.look(), this.pause);
  }

  stop(): void {
    clearTimeout(this.timer);
    this.timer = undefined;
  }

  private async look(): Promise<void> {
    if (user.uvip >= 0 && serverNow() >= user.uvipExpire) await this.renew();
    if (this.timer !== undefined) this.start();
  }

  private async renew(): Promise<void> {
    const { code, dt } = await httpSend.initVipNew();
    const answer = code === SUCCESS ? dt.res : null;
    if (answer?.code !== SUCCESS) {
      this.pause = Math.min(MAX_CHECK_MS, this.pause * 2);
      if (answer && !this.hasComplained) toast.show(answer.message);
      this.hasComplained ||= answer !== null;
      return;
    }
    this.pause = CHECK_MS;
    this.hasComplained = false;
    const cards = answer.data.filter(({ status }) => status > 0);
    user.uvip = Math.max(-1, ...cards.map(({ vlevel }) => vlevel));
    user.uvipExpire = serverNow() + (cards.at(-1)?.surplus ?? 0) * 1000;
    if (this.timer !== undefined) this.onChange();
  }
}
