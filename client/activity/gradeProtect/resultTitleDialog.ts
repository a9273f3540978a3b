import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { table } from '#client/core/data/table/TableData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { Scene } from '#protocol/numbers.ts';

const TO_LOBBY = 0;

/** Shows that the stamina challenge has won or lost an imprint. It closes with the room. */
export class resultTitleDialog extends UIDialog {
  static override PrefabRoute = R['room-activityAssets'].resultTitleDialog.prefab.resultTitleDialog;

  @bind(Node) close_btn!: Node;
  @bind(Label) label!: Label;

  override onInit(): void {
    onTap(this.close_btn, () => this.leave(), this);
    const title = table.energyTitleInfo;
    if (!title) return;
    const [before = 0, after = 0] = title.level[0] === title.level[1] ? title.imprint : title.level;
    this.label.string = after > before ? '印记+1' : '印记-1';
  }

  private async leave(): Promise<void> {
    if (game.SCENE === Scene.Room) await apc.rData!.quitRoomFormQuitType(TO_LOBBY);
    else this.onClickClose();
  }
}
