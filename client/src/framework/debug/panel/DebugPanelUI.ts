import { bind, EditBox, engine, instantiate, Node, type Prefab, Toggle, type TouchEvent } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { zIndex } from '#client/framework/ui/UIZIndex.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { WarehouseID } from '#protocol/items.ts';
import { mainSocket } from '../../../net/websocket/TovrakSocketClient.ts';
import { moduleDispatcher } from '../../res/ModuleDispatcher.ts';
import { DebugDyAltasPanelUi } from './DebugDyAltasPanelUi.ts';
import { DebugFPSPanelUI } from './DebugFPSPanelUI.ts';
import { DebugItemInfoPanelUI } from './DebugItemInfoPanelUI.ts';
import { DebugTexturesPanelUi } from './DebugTexturesPanelUi.ts';
import { parseItems } from './items.ts';

/** A longer press only drags the button. */
const TAP = 200;
const PLACE = { x: 50, y: 600 };
const PAPER = 10000;

export class DebugPanelUI extends XComponent {
  @bind(Node) button!: Node;
  @bind(Node) pannel!: Node;
  @bind(Node) btn_open_texture_panel!: Node;
  @bind(Node) btn_dyaltas_panel!: Node;
  @bind(Node) btn_performance_fps!: Node;
  @bind(Node) btn_open_viz_items_panel!: Node;
  @bind(Node) btn_open_cards_panel!: Node;
  @bind(EditBox) edit_msg!: EditBox;
  @bind(Node) btn_send_msg!: Node;
  @bind(EditBox) ed_task!: EditBox;
  @bind(Toggle) check_task!: Toggle;
  @bind(Node) btn_clearTask!: Node;
  @bind(Node) btn_taskAct!: Node;
  @bind(EditBox) edit_add_item!: EditBox;
  @bind(Node) btn_gm_add_item!: Node;
  @bind(Node) btn_gm_deduct_item!: Node;
  @bind(EditBox) edit_itemNum!: EditBox;
  @bind(Node) btn_add_coin!: Node;
  @bind(Node) btn_add_money!: Node;
  @bind(Node) btn_add_diamond!: Node;
  @bind(Node) btn_add_manorExp!: Node;
  @bind(EditBox) edit_payorder!: EditBox;
  @bind(Node) btn_payorder!: Node;
  @bind(Node) btn_open_net_log_panel!: Node;
  @bind(Node) btn_net_log_status!: Node;
  @bind(Node) btn_open_manor_items_panel!: Node;
  @bind(DebugItemInfoPanelUI) items_info_panel!: DebugItemInfoPanelUI;
  @bind(DebugFPSPanelUI) fps_panel!: DebugFPSPanelUI;
  @bind(DebugTexturesPanelUi) nd_textUiPage!: DebugTexturesPanelUi;
  @bind(DebugDyAltasPanelUi) nd_dyAltasUiPage!: DebugDyAltasPanelUi;

  private pressedAt = 0;

  static create(prefab: Prefab): DebugPanelUI | null {
    const node = instantiate(prefab);
    node.zIndex = zIndex.DebugPanel;
    NodeTool.getCanvas()!.addChild(node);
    return node.getComponent(DebugPanelUI);
  }

  override onLoad(): void {
    super.onLoad();
    this.pannel.active = false;
    this.button.x += PLACE.x;
    this.button.y += PLACE.y;
    NodeTool.onClickStart(this.button, () => (this.pressedAt = engine.time), this);
    NodeTool.onClickMove(this.button, this.drag, this);
    onTap(this.button, this.onTap, this);
    const taps: [Node, () => void][] = [
      [this.btn_open_texture_panel, () => this.nd_textUiPage.init()],
      [this.btn_dyaltas_panel, () => this.nd_dyAltasUiPage.init()],
      [this.btn_performance_fps, () => this.openPage(this.fps_panel.node)],
      [this.btn_open_viz_items_panel, () => this.openPage(this.items_info_panel.node)],
      [this.btn_open_cards_panel, this.openCards],
      [this.btn_send_msg, this.sendFree],
      [this.btn_clearTask, this.sendTask],
      [this.btn_taskAct, () => void this.command('clearTaskVal', [1])],
      [this.btn_gm_add_item, () => this.sendItems(1)],
      [this.btn_gm_deduct_item, () => this.sendItems(-1)],
      [this.btn_add_coin, () => this.addMoney(WarehouseID.Bean)],
      [this.btn_add_money, () => this.addMoney(PAPER)],
      [this.btn_add_diamond, () => this.addMoney(WarehouseID.Gold)],
      [this.btn_add_manorExp, () => this.addMoney(WarehouseID.ManorExp)],
    ];
    for (const [button, act] of taps) onTap(button, () => act.call(this));
    const { btn_payorder, btn_open_net_log_panel, btn_net_log_status, btn_open_manor_items_panel } = this;
    for (const button of [btn_payorder, btn_open_net_log_panel, btn_net_log_status, btn_open_manor_items_panel])
      onTap(button, () => toast.show('暂未接入'));
    this.items_info_panel.onBack = () => this.backMainPage();
  }

  private drag(touch: TouchEvent): void {
    const { x, y } = touch.getDelta();
    this.button.x += x;
    this.button.y += y;
  }

  private onTap(): void {
    if (engine.time - this.pressedAt > TAP) return;
    if (this.pannel.active) this.hidePanel();
    else this.showPanel();
  }

  showPanel(): void {
    this.pannel.active = true;
  }

  hidePanel(): void {
    this.pannel.active = false;
  }

  backMainPage(): void {
    this.items_info_panel.node.active = false;
    this.showPanel();
  }

  /** Opens a tool. The frame statistics are shown beside the panel, all other tools replace it. */
  openPage(page: Node): void {
    this.backMainPage();
    if (page === this.fps_panel.node) page.active = !page.active;
    else {
      page.active = true;
      this.hidePanel();
    }
  }

  /** Needs the card rules, which load with the card room. */
  private async openCards(): Promise<void> {
    await moduleDispatcher.loadModuleBundle({ bundleName: 'room-activityAssets' });
    this.hidePanel();
    void ui.open(apc.MathTest);
  }

  // Commands for the game server

  private async command(CMD: string, type: number[], isTold = true): Promise<void> {
    await mainSocket.sendSync(['manage', 'C2S_TEST'], { CMD, type }, ['manage', 'C2S_TEST'] as never, {
      timeout: 4000,
    });
    if (isTold) toast.show('GM命令发送成功');
  }

  private sendFree(): void {
    const [name = '', ...words] = this.edit_msg.string.split('|');
    void this.command(name, words.map(Number));
  }

  private sendTask(): void {
    const words = this.ed_task.string.split(',').map(Number);
    void this.command('settask', [...words, this.check_task.isChecked ? 1 : 0]);
  }

  private sendItems(sign: 1 | -1): void {
    const items = parseItems(this.edit_add_item.string, sign);
    if (items) void this.command('additem', items);
    else toast.show('请传入正确参数');
  }

  private addMoney(item: number): void {
    const amount = this.edit_itemNum.string;
    if (amount) void this.command('additem', [item, Number(amount)], false);
  }
}
