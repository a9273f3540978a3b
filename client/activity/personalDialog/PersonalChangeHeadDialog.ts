import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import type { WebPayload } from '#client/protocol/webApi.ts';
import { granted } from '#client/src/net/http/granted.ts';

type Faces = WebPayload<'VizWx.face init'>;
type Face = Faces['list'][number];

/** The one in use first, then the one of the account. */
function ordered({ origin, take_id: used, list }: Faces): Face[] {
  const own = { id: 0, img: origin };
  if (used === 0) return [own, ...list];
  const present = list.find(({ id }) => id === used);
  return present ? [present, own, ...list.filter((face) => face !== present)] : [...list];
}

/** The player's picture. */
export class PersonalChangeHeadDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].personalDialog.prefab.newPersonal.personalChangeHeadDialog;

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_cancel!: Node;
  @bind(Node) btn_sure!: Node;
  @bind(List) list!: List;
  private faces: Face[] = [];
  private used = -1;
  private selected = -1;
  private isBusy = false;

  override async onAsync(): Promise<void> {
    const { code, dt } = await apc.httpSend.getHeadInfo();
    if (code !== 200 || dt.res?.code !== 200) return;
    this.faces = ordered(dt.res.data);
    this.used = this.selected = dt.res.data.take_id;
  }

  override onInit(): void {
    for (const button of [this.btn_close, this.btn_cancel]) NodeTool.onClickEnd(button, this.onClickClose, this);
    NodeTool.onClickEnd(this.btn_sure, () => void this.confirm(), this);
    this.retainer.on('CUR_SELECT_HEAD', (id) => (this.selected = id), this);
    this.list.numItems = this.faces.length;
    if (this.faces.length === 0) toast.show('获取数据失败，请重试');
  }

  onHeadRender(cell: Node, index: number): void {
    const item = cell.getComponent(apc.FaceItem)!;
    item.setIndex(index);
    item.initData(this.faces[index]!, this.used, this.selected);
  }

  private async confirm(): Promise<void> {
    if (this.faces.length === 0 || this.isBusy) return;
    apc.modFun.playClickAudio();
    if (this.selected === this.used) {
      toast.show('您正在使用当前头像');
      return;
    }
    const id = this.selected;
    this.isBusy = true;
    const reply = granted(await apc.httpSend.changeHead(id));
    this.isBusy = false;
    if (!reply) return;
    this.used = id;
    events.emit('CUR_USE_HEAD', id);
    toast.show('更换成功');
    apc.user.uface = reply.data;
    events.emit('UPDATE_USER_FACE', true);
  }
}
