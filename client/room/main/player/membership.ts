import { serverNow } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { SUCCESS } from '#protocol/numbers.ts';

/** Names of the member cards, by level. */
export const CARDS = ['周卡', '月卡', '季卡'] as const;

/** Milliseconds between two looks; after a failure the pause grows up to the longest. */
const PAUSE = 1000;
const LONGEST_PAUSE = 60_000;

/** Asks for the player's membership once its time is over: another card may go on. */
export class MembershipWatch {
  private timer: ReturnType<typeof setTimeout> | undefined;
  private pause = PAUSE;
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
      this.pause = Math.min(LONGEST_PAUSE, this.pause * 2);
      if (answer && !this.hasComplained) toast.show(answer.message);
      this.hasComplained ||= answer !== null;
      return;
    }
    this.pause = PAUSE;
    this.hasComplained = false;
    const cards = answer.data.filter(({ status }) => status > 0);
    user.uvip = Math.max(-1, ...cards.map(({ vlevel }) => vlevel));
    user.uvipExpire = serverNow() + (cards.at(-1)?.surplus ?? 0) * 1000;
    if (this.timer !== undefined) this.onChange();
  }
}
