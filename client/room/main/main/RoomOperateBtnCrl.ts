import { bind, instantiate, type Prefab } from '#engine';
import { XComponent } from '#client/framework/x-component.ts';
import { hear } from '../hear.ts';
import { CanOutArea } from '../selfbutton/CanOutArea.ts';
import { DoubleArea } from '../selfbutton/DoubleArea.ts';
import { RoomOpenDealBtn } from '../selfbutton/RoomOpenDealBtn.ts';
import { SnatchArea } from '../selfbutton/SnatchArea.ts';
import { rData } from '../tableinfo/RData.ts';
import { isFourGame, isFriendGame } from '../tableinfo/RoomData_PatternGuard.ts';
import { RoomComponentUiMod } from '../ui/RoomComponentUiMod.ts';
import { SelfBtnChange } from '../ui/SelfBtnChange.ts';

/** The box that starts a hand. It decides by itself whether it shows. */
type PrepareBox = RoomComponentUiMod & { conditionShow(suppress?: boolean): boolean };

const FRIEND_BOX_Y = -138;
const LOWER = 40;
/** Position of the button for the next hand below the final places of the blood game. */
const BELOW_PLACES = { x: 105, y: -230 } as const;

/** Buttons for the player's actions. One group shows at a time; they are stacked in a fixed order. */
export class RoomOperateBtnCrl extends XComponent {
  pfb_normalPerpare: Prefab | null = null;
  pfb_friendPerpare: Prefab | null = null;
  @bind(RoomOpenDealBtn, 'nd_openDeal') comp_openDeal!: RoomOpenDealBtn;
  @bind(SnatchArea, 'nd_snatch') comp_snatch!: SnatchArea;
  @bind(DoubleArea, 'nd_double') comp_double!: DoubleArea;
  @bind(SelfBtnChange, 'nd_selfBtn') comp_selfBtnChange!: SelfBtnChange;

  comp_perpareCom: PrepareBox | null = null;

  private get canOut(): CanOutArea {
    return this.comp_selfBtnChange.node.getComponentInChildren(CanOutArea)!;
  }

  override onLoad(): void {
    super.onLoad();
    if (isFourGame(rData.gamePattern)) this.lower();
    const { retainer, comp_openDeal: openDeal } = this;
    const check = (): void => openDeal.checkShow();
    retainer.on('S2C_START_GAME', () => openDeal.refresh(), this);
    retainer.on('ON_GAME_SHOW', check, this);
    retainer.on('WILDSKY_TO_POST', check, this);
    retainer.on('S2C_RECOVER_GAME', check, this);
    retainer.on('S2C_END_GAME', check, this);
    retainer.on('S2C_ENTER_ROOMCARD', check, this); // the hand may have been aborted
    retainer.on('S2C_OPEN_DEAL', () => openDeal.node.active && openDeal.checkShow(), this);
    retainer.on('S2C_WHO_FIRST', () => (openDeal.node.active = false), this);
    retainer.on('S2C_CARDS_OUT', () => this.canOut.updatePromptIndex(), this);
    // After a reconnect, it may be another player's turn.
    hear(this, () => this.canOut.togetherFlash(), 'S2C_ONE_END_GAME', 'S2C_RECOVER_GAME');
    retainer.on('TOUCH_POKER', () => this.canOut.outBtnDisable(), this);
    retainer.on('WRITING_COVERED', this.leavePlaces, this);
  }

  override start(): void {
    this.comp_openDeal.checkShow();
  }

  /** For a table of four. Runs before the clock of a running hand reads the position of the buttons. */
  private lower(): void {
    for (const { node } of [this.comp_snatch, this.comp_double, this.comp_selfBtnChange]) {
      const { widget } = node;
      if (widget) widget.bottom = (widget.bottom ?? 0) - LOWER;
    }
  }

  private leavePlaces(isCovered: boolean): void {
    if (this.comp_perpareCom) Object.assign(this.comp_perpareCom.node, isCovered ? BELOW_PLACES : { x: 0, y: 0 });
  }

  /** Adds the box that starts a hand when the room opens. */
  registerComp(): void {
    const isFriend = isFriendGame(rData.gamePattern);
    const prefab = isFriend ? this.pfb_friendPerpare : this.pfb_normalPerpare;
    const groups = [this.comp_snatch, this.comp_double, this.comp_selfBtnChange, this.comp_openDeal];
    for (const [i, { node }] of groups.entries()) node.zIndex = i + 2;
    if (!prefab) return;
    const box = instantiate(prefab);
    box.y = isFriend ? FRIEND_BOX_Y : 0;
    box.zIndex = 1;
    this.comp_perpareCom = box.getComponent(RoomComponentUiMod) as PrepareBox;
    this.node.addChild(box);
    this.comp_perpareCom.conditionShow();
  }
}
