import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { StepsDialog } from '#client/src/common/StepsDialog.ts';
import { application } from '#client/src/framework/sdk/app/app-entry.ts';

declare global {
  interface Doors {
    KsongQuitDialog?: typeof KsongQuitDialog;
  }
}

const { gift } = R['activity-assets'].texture;

/** Shown before the player returns to the karaoke app: explains where to find the game there. */
export class KsongQuitDialog extends StepsDialog {
  static override PrefabRoute = R['activity-assets'].kSongQuitDialog.prefab.kSongQuitDialog;

  @bind(Node) btn_quit!: Node;

  protected override readonly pause = 4;
  protected override readonly steps = [
    ['下方菜单选择【我的】进入个人中心', gift.friend],
    ['个人中心选择【最近玩过】进入娱乐中心', gift.record],
    ['娱乐中心最近常玩找到【斗地主】进入游戏', gift.party],
  ] as const;

  override onInit(): void {
    super.onInit();
    onTap(this.btn_quit, () => application.ins.exit(), this);
  }

  protected override onNext(): void {
    this.turnOn();
  }
}

apc.defineVar('KsongQuitDialog', KsongQuitDialog);
