import { apc } from '#client/framework/apc.ts';
import { ok } from '#client/framework/shared/task/result.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XObject } from '#client/framework/x-object.ts';
import { logger } from '#engine/log.ts';
import type { Message } from '#protocol/messages.ts';
import { hearPushes } from '../../../net/websocket/pushes/handlers.ts';
import { mainSocket, CLAIM } from '../../../net/websocket/TovrakSocketClient.ts';
import { ManorRewardDialog } from '../reward/ManorRewardDialog.ts';
import { SkipID, skipManager } from '../skip/SkipManager.ts';

const log = logger('farm');

type Reply<Name extends 'S2C_MONTH_CARD_INFO' | 'S2C_MONTH_CARD_GET'> = Message<'manage_hall_cmd', Name>;

const FAMILY = 'manage_hall_cmd';
const REPLY_WITHIN = { timeout: 4000 };

/** Shows the rewards of a member card. */
export class ManorMonthCard extends XObject {
  init(): void {
    hearPushes(this, {
      [FAMILY]: {
        S2C_MONTH_CARD_BUY_MESSAGE(data) {
          if (data) ManorRewardDialog.showUI({ propInfo: data.reward });
          else log.error('S2C_MONTH_CARD_BUY_MESSAGE => 返回数据为Null');
        },
      },
    });
  }

  /** @outside */
  async monthCardInfoRequest(): Promise<Reply<'S2C_MONTH_CARD_INFO'> | null> {
    const answer = [FAMILY, 'S2C_MONTH_CARD_INFO'] as const;
    return (await mainSocket.sendSync([FAMILY, 'C2S_MONTH_CARD_INFO'], {}, answer, REPLY_WITHIN))?.data ?? null;
  }

  /** @outside */
  async getMonthCardRewardRequest(): Promise<Reply<'S2C_MONTH_CARD_GET'> | null> {
    const answer = [FAMILY, 'S2C_MONTH_CARD_GET'] as const;
    return (await mainSocket.sendSync([FAMILY, 'C2S_MONTH_CARD_GET'], {}, answer, CLAIM))?.data ?? null;
  }
}

skipManager.register(SkipID.ManorMonthCardView, async () => ok(await ui.waitsOpen(apc.PrivilegeCenterDialog)));
