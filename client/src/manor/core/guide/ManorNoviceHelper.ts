// Decides when the beginner's guide opens. Other code reports what has happened with `MANORNOVICE_CHECK_GUIDE`.

import { farm } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { isFirstPageHidden, lobby } from '#client/core/data/lobby.ts';
import { apc } from '#client/framework/apc.ts';
import type { RowOf } from '#client/framework/config/ConfigType.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { popQueueIns, PopupUILayer } from '#client/framework/ui/PopupQueueManager.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { logger } from '#engine/log.ts';
import { SwitchControl } from '../../../framework/utils/SwitchControl.ts';
import { guidConfigTable } from '../../../generated/GuidConfigTable/GuidConfigTable.ts';
import type { GuidConfigType } from '../../../generated/GuidConfigTable/GuidConfigType.ts';
import { SkipID, skipManager } from '../skip/SkipManager.ts';
import { isPaid } from '../task/taskJump.ts';

const log = logger('farm');

declare global {
  interface HubEvents {
    /** Something happened that may start a guide: its kind and code. */
    MANORNOVICE_CHECK_GUIDE: [kind: number, code: number, extra?: { checkIsUpLevel: boolean }];
  }
}

export type GuideStep = RowOf<GuidConfigType>;
export interface GuideLaunch {
  guideCode: number;
  guideType: number;
  isConversation: boolean;
  /** Skips the guide if it was shown meanwhile. Several callers may request it while it loads. */
  isOnce: boolean;
  guideList: readonly GuideStep[];
}

const OF_A_TASK = 2;
const FIRST_GAME = 133;
const FIRST_VISIT = 134;

export class ManorNoviceHelper {
  constructor() {
    this.onEvent();
  }

  onEvent(): void {
    this.offEvent();
    events.on('MANORNOVICE_CHECK_GUIDE', this.checkIsNeedGuide, this);
  }

  offEvent(): void {
    events.offThisArg(this);
  }

  /** True if there is a guide for this. It opens now or after the open dialogs. */
  checkIsNeedGuide(type: number, code: number, options?: { checkIsUpLevel?: boolean }): boolean {
    if (!this.isItsTime(type, code)) return false;
    if (this.checkIsHaveOpenCode(code)) {
      log.warn('当前引导已进行过:', type, code);
      return false;
    }
    if (isFirstPageHidden()) {
      lobby.supplementGuide = () => void this.checkIsNeedGuide(type, code, options);
      return false;
    }
    return this.start(type, code, options?.checkIsUpLevel, true);
  }

  /** False if the player has already done what the guide explains, or can't do it yet. */
  private isItsTime(type: number, code: number): boolean {
    const { tasks } = farm.player ?? {};
    if (code === FIRST_VISIT && (SwitchControl.isReviewed || !tasks?.getTwoTaskState())) {
      log.info('novice start check fail 1', type, code);
      return false;
    }
    if (code === FIRST_GAME && !tasks?.getFirstTaskState()) {
      log.info('novice start check fail 2', type, code);
      return false;
    }
    const task = type === OF_A_TASK ? tasks?.get(code) : undefined;
    return !task || !(task.isReady || isPaid(task));
  }

  private start(type: number, code: number, mustWait = false, isOnce = false): boolean {
    const guideList = [...guidConfigTable.datas.values()].filter(
      (step) => step.parameter === code && step.conditions === type,
    );
    if (guideList.length === 0 || apc.NoviceGuideDialog?.canShow(code) === false) return false;
    const launch: GuideLaunch = { guideCode: code, guideType: type, isConversation: true, isOnce, guideList };
    void this.show(launch, mustWait);
    return true;
  }

  /**
   * Queues the guide, because an offer of the lobby may open at the same time and block it. It opens only in the current
   * scene.
   */
  private async show(launch: GuideLaunch, mustWait: boolean): Promise<void> {
    const { SCENE } = game;
    if (!apc.NoviceGuideDialog) await skipManager.bring(SkipID.NoviceGuideDialog);
    const { NoviceGuideDialog } = apc;
    if (!NoviceGuideDialog) return;
    popQueueIns.clearTagUi(NoviceGuideDialog);
    popQueueIns.append(NoviceGuideDialog, PopupUILayer.noviceGuide, launch, SCENE);
    if (ui.getDialogs().length === 0 && !mustWait) popQueueIns.tryOpenPopup();
  }

  test(type: number, code: number): void {
    this.start(type, code);
  }

  // ---- guides that the player has seen on this device

  cacheOpenCode(code: number): void {
    const seen = storage.get('manorGuideNum');
    if (!seen.includes(code)) storage.set('manorGuideNum', [...seen, code]);
  }

  checkIsHaveOpenCode(code: number): boolean {
    const seen = storage.get('manorGuideNum');
    log.info('checkIsHaveOpenCode', code, seen);
    return seen.includes(code);
  }
}
