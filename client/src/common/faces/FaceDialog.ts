import { bind, Node } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import type { WebPayload } from '#protocol/webApi.ts';
import { FaceItem } from './FaceItem.ts';

export type Faces = WebPayload<'VizWx.face init'>;
type Face = Faces['list'][number];

/** Puts the picture in use first and the account's own second. */
function ordered({ origin, take_id: used, list }: Faces): Face[] {
  const own = { id: 0, img: origin };
  if (used === 0) return [own, ...list];
  const present = list.find(({ id }) => id === used);
  return present ? [present, own, ...list.filter((face) => face !== present)] : [...list];
}

/** Base class of dialogs to choose the player's portrait. Uses `FaceFrame`. */
export abstract class FaceDialog extends UIDialog {
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_cancel!: Node;
  @bind(Node) btn_sure!: Node;
  @bind(List) list!: List;
  private faces: Face[] = [];
  private used = -1;
  private selected = -1;

  /**
   * Requests the change. Returns the new picture's URL, '' for an account without one, or undefined if it was refused (the
   * player has been told).
   */
  protected abstract change(id: number): Promise<string | undefined>;
  /** Called when the player confirms the current picture. */
  protected abstract keep(): void;

  protected take(faces: Faces): void {
    this.faces = ordered(faces);
    this.used = this.selected = faces.take_id;
  }

  override onInit(): void {
    for (const button of [this.btn_close, this.btn_cancel]) onTap(button, this.onClickClose, this);
    onTap(this.btn_sure, () => this.confirm(), this);
    this.retainer.on('CUR_SELECT_HEAD', (id) => (this.selected = id), this);
    this.list.numItems = this.faces.length;
  }

  onHeadRender(cell: Node, index: number): void {
    cell.getComponent(FaceItem)!.initData(this.faces[index]!, this.used, this.selected);
  }

  private async confirm(): Promise<void> {
    if (this.faces.length === 0) return;
    if (this.selected === this.used) {
      this.keep();
      return;
    }
    const id = this.selected;
    const url = await this.change(id);
    if (url === undefined) return;
    this.used = id;
    events.emit('CUR_USE_HEAD', id);
    toast.show('更换成功');
    user.uface = url;
    if (farm.player) farm.player.avatar = url;
    events.emit('UPDATE_USER_FACE', true);
    this.onChanged();
  }

  protected onChanged(): void {}
}
