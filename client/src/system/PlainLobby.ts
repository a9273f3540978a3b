import { bind, Label } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { UIScene } from '#client/framework/ui/UIScene.ts';

/** Who has arrived, as long as there is no lobby. */
export class PlainLobby extends UIScene {
  static override PrefabRoute = R.RLogin.prefab.plainLobby;
  @bind(Label) lbl_name!: Label;
  @bind(Label) lbl_coin!: Label;

  override onInit(): void {
    apc.game.SCENE = 0;
    this.lbl_name.string = apc.user.uname;
    this.echo(() => (this.lbl_coin.string = String(apc.user.updateNewRich.coin)));
  }
}
