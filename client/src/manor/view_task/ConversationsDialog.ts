import { bind, Label, Node, SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { isFirstPageHidden, lobby } from '#client/core/data/lobby.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { res } from '#client/framework/res/res-root.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { ok } from '#client/framework/shared/task/result.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { sleep } from '#client/framework/shared/utils/waiting.ts';
import { popQueueIns, PopupUILayer } from '#client/framework/ui/PopupQueueManager.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import { Scene } from '#protocol/numbers.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import { npcConfigTable } from '../../generated/NpcConfigTable/NpcConfigTable.ts';
import { ManorRewardDialog } from '../core/reward/ManorRewardDialog.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';

declare global {
  interface Doors {
    ConversationsDialog?: typeof ConversationsDialog;
  }
}

interface Talk {
  taskId: number;
  /** Called to clear the screen before the conversation. */
  call?: () => void;
}

/** Interval between two characters. */
const CHARACTER_SECONDS = 0.05;
const GUIDE_OF_TASK = 2;
const CHECK_MS = 100;
const NPC = 'npc';
const NPC_HEIGHT = 360;
const WHITE = 0xffffff;
const SHADE = 0x9a9a9a;

function pictureOf(npc = -1): AssetRoute<SpriteFrame> | undefined {
  const { url } = npcConfigTable.get(npc) ?? {};
  return url === undefined ? undefined : R['manor-res'].intoRes(SpriteFrame, `image/housekeeper/${url}`);
}

/** A conversation between the butler and the player about a task. */
export class ConversationsDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_task.view.conversations_dialog.ConversationsDialog;

  declare extra: Talk;
  override needTween = false;
  override touchMask = false;
  @bind(Node) btn_skip!: Node;
  @bind(Node) btn_next!: Node;
  /** Hidden until the first text is ready. */
  @bind(Node) nd_speech!: Node;
  @bind(Node) nd_npc!: Node;
  @bind(Node) nd_npcName!: Node;
  @bind(Label) lbl_chat!: Label;
  curId = -1;
  taskDialogues: readonly string[] = [];

  /**
   * Opens the conversation when the player can see its subject: the farm without clouds, or the first page of the lobby.
   * Waits behind open dialogs. Skipped if the task is already complete.
   */
  static async showUI(extra: Talk): Promise<void> {
    const isOfFarm = game.SCENE === Scene.Farm;
    // Load everything in advance, because the player may change the scene meanwhile.
    const npc = pictureOf(farm.player?.tasks?.get(extra.taskId)?.row.npc);
    await Promise.all([res.preload(ConversationsDialog.PrefabRoute), npc && res.preload(npc)]);
    // A new player sees the lobby first.
    while (game.SCENE === Scene.Lobby && lobby.isComing && !isFirstPageHidden()) await sleep(CHECK_MS);
    if (game.SCENE === Scene.Room || farm.player?.tasks?.get(extra.taskId)?.isReady) return;
    // A conversation about the farm is skipped in the lobby. It starts again, with its guide, when the player returns.
    if (isOfFarm && game.SCENE === Scene.Lobby) return;
    if (isFirstPageHidden()) {
      lobby.supplementGuide = () => void this.showUI(extra);
      return;
    }
    if (game.SCENE === Scene.Farm) {
      const { scene } = farm;
      if (!scene) return;
      if (farm.map?.view?.isClouded) {
        const isThere = (): boolean => farm.scene === scene && game.SCENE === Scene.Farm;
        events.once('MANOR_CLOUDS_PARTED', () => void (isThere() && this.showUI(extra)));
        return;
      }
      popQueueIns.clearUI();
    }
    const isLeaving = game.SCENE === Scene.Lobby && waits.isHeld;
    // The player may have claimed a reward that is still opening.
    if (ui.getDialogs().length === 0 && !ui.isTaken(ManorRewardDialog) && !isLeaving) {
      await ui.waitsOpen(ConversationsDialog, extra);
      return;
    }
    // The task bar requests the conversation at each change of the task, so replace the queued one.
    popQueueIns.clearTagUi(ConversationsDialog);
    popQueueIns.append(ConversationsDialog, PopupUILayer.conversation, extra, game.SCENE);
  }

  private get talk(): Talk {
    return this.extra;
  }

  override onInit(): void {
    onTap(this.btn_skip, this.end, this);
    NodeTool.onTouchEnd(this.node, this.next, this);
  }

  override async onOpen(): Promise<void> {
    const { taskId, call } = this.talk;
    this.remember(taskId);
    if (farm.scene) await farm.player?.exitAllMode();
    if (!this.isValid) return;
    call?.();
    const row = farm.player?.tasks?.get(taskId)?.row;
    this.taskDialogues = row?.dialogue.split('_') ?? [];
    this.btn_next.active = this.taskDialogues.length > 1;
    await this.showNpc(row?.npc);
    // A tap may already have started it.
    if (this.isValid && this.curId < 0) this.tell(0);
  }

  private remember(taskId: number): void {
    const key = user.manorGuideNpckey;
    const heard = storage.get(key) ?? [];
    if (!heard.includes(taskId)) storage.set(key, [...heard, taskId]);
  }

  private async showNpc(id?: number): Promise<void> {
    const picture = pictureOf(id);
    if (!picture) return;
    NodeTool.setLabelForChild(this.nd_npcName, npcConfigTable.get(id!)!.name);
    const loading = Promise.resolve(this.retainer.load(picture)).then(({ value }) => value ?? null);
    await showPicture(this.nd_npc.getChildByName('image_npc')!, loading, NPC_HEIGHT);
  }

  /** Shows the next character. */
  private type = (): void => {};

  private tell(index: number): void {
    this.curId = index;
    const [speaker, text = ''] = (this.taskDialogues[index] ?? '').split('*');
    const isNpc = speaker === NPC;
    this.nd_npcName.active = isNpc;
    // The butler stays visible while the player speaks.
    this.nd_npc.active ||= isNpc;
    this.nd_npc.getChildByName('image_npc')!.color = isNpc ? WHITE : SHADE;
    this.nd_speech.active = true;
    this.unschedule(this.type);
    const characters = Array.from(text);
    let shown = 0;
    this.type = () => void (this.lbl_chat.string = characters.slice(0, ++shown).join(''));
    this.type();
    if (characters.length > 1) this.schedule(this.type, CHARACTER_SECONDS, characters.length - 2);
  }

  private next(): void {
    playClickAudio();
    if (this.curId + 1 < this.taskDialogues.length) this.tell(this.curId + 1);
    else this.end();
  }

  /** Shows the farm's bars again, unless the build menu is open. */
  override onClose(): void {
    farm.scene?.showBars();
  }

  private end(): void {
    this.unschedule(this.type);
    ui.close(this);
    events.emit('MANORNOVICE_CHECK_GUIDE', GUIDE_OF_TASK, this.talk.taskId);
  }
}

apc.defineVar('ConversationsDialog', ConversationsDialog);
skipManager.register(SkipID.ConversationsDialog, async (extra) => ok(await ConversationsDialog.showUI(extra as Talk)));
