import { bind, Label, Node, ProgressBar } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { serverNow } from '#client/core/data/serverTime.ts';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { timestamp2TimeHM } from '#client/framework/shared/utils/times.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { onClickQuitGame } from '#client/src/common/mod/functions/leaving.ts';
import { loadInGaming } from '#client/src/common/mod/functions/loading.ts';
import { isKSong } from '#client/src/common/mod/functions/screens.ts';
import { device } from '#client/src/framework/sdk/device/device-entry.ts';
import { GameRecordDialog } from '../../openRoom/records/GameRecordDialog.ts';
import { rData } from '../tableinfo/RData.ts';
import { isFriendGame } from '../tableinfo/RoomData_PatternGuard.ts';
import { Shape, shiftForShape } from '../ui/shape.ts';
import { RoomAddTionPropInfoLayer } from './RoomAddTionPropInfoLayer.ts';

/** How often clock and battery are updated. */
const REFRESH_SECONDS = 5;
const HINT_GAP = 20;

/** Bar along the foot of the table with clock, battery and props. */
export class RoomBottomAroundTop extends XComponent {
  @bind(Node) nd_betteryAndTime!: Node;
  @bind(Label, 'nd_betteryAndTime/lbl_time') lbl_time!: Label;
  @bind(ProgressBar, 'nd_betteryAndTime/battery') battery!: ProgressBar;
  @bind(Node) btn_arrow!: Node;
  @bind(Node) btn_gameRecord!: Node;
  @bind(RoomAddTionPropInfoLayer) comp_addtionPropInfo!: RoomAddTionPropInfoLayer;
  @bind(Node) nd_propUseEffect!: Node;
  @bind(Node) btn_toKsong!: Node;
  private _arrowState = 0;

  private get arrowState(): number {
    return this._arrowState;
  }
  private set arrowState(state: number) {
    this._arrowState = state;
    this.btn_arrow.scaleX = state === 0 ? -1 : 1;
  }

  override onLoad(): void {
    super.onLoad();
    onTap(this.btn_arrow, () => this.turn(1 - this.arrowState), this);
    onTap(this.btn_gameRecord, () => this.openRecords(), this);
    onTap(this.btn_toKsong, () => onClickQuitGame(), this);
    const bar = this.comp_addtionPropInfo.node;
    this.retainer.on('S2C_START_GAME', () => this.arrowState === 0 && this.turn(1), this);
    this.retainer.on('REP_S2C_START_GAME', () => void (bar.active = false), this);
    this.retainer.on('REP_OVERPLAY', () => void (bar.active = true), this);
  }

  override start(): void {
    this.btn_gameRecord.active = isFriendGame(rData.gamePattern);
    this.btn_toKsong.active = isKSong();
    shiftForShape(this, this.comp_addtionPropInfo.node, (shape) => ({
      x: shape === Shape.long ? -rData.roomBothSidesAdapta : 0,
    }));
    this.showDevice();
    this.schedule(this.showDevice, REFRESH_SECONDS);
    this.comp_addtionPropInfo.updateAllBtn();
    this.turn(TabelState.getMainStatus() >= GameState.InGame ? 1 : 0);
    this.btn_arrow.active = this.nd_propUseEffect.active = false;
  }

  private turn(state: number): void {
    this.arrowState = state;
    this.comp_addtionPropInfo.onChange(state);
    const { btn_arrow: arrow, nd_propUseEffect: hint } = this;
    const { node } = this.comp_addtionPropInfo;
    arrow.x = node.x + node.width + arrow.width / 2;
    hint.x = arrow.x + arrow.width / 2 + hint.width / 2 + HINT_GAP;
  }

  private readonly showDevice = (): void => {
    this.lbl_time.string = timestamp2TimeHM(serverNow());
    void this.showBattery();
  };

  private async showBattery(): Promise<void> {
    const { level, isCharging } = await device.ins.updateBatteryInfo();
    if (!this.isValid) return;
    this.battery.progress = level / 100;
    NodeTool.setActivity(this.battery.node.children[1], isCharging);
  }

  private async openRecords(): Promise<void> {
    if (TabelState.getMainStatus() >= GameState.GameOver) return;
    const records = R['room-activityAssets'].gamerecordsDialog.prefab.friendGameRecordsDialog;
    if (await loadInGaming(this.btn_gameRecord, records, 1)) void ui.waitsOpen(GameRecordDialog);
  }
}
