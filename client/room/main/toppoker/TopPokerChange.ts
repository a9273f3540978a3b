import { bind } from '#engine';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { rData } from '../tableinfo/RData.ts';
import { isFourGame } from '../tableinfo/RoomData_PatternGuard.ts';
import { Shape, shiftForShape } from '../ui/shape.ts';
import { BottomPokerArea } from './BottomPokerArea.ts';
import { WildPokerArea } from './WildPokerArea.ts';

const LOOK_FIRST = 1;
/** Props that show the bottom cards early. */
const LOOK_PROPS: readonly number[] = [113, 114, 115, 116];
/** The card skill that does the same. */
const LOOK_SKILL = { cid: 4001001, skill: 1 };

/** Top area of the table: the bottom cards and, in some games, the wild figures. */
export class TopPokerChange extends XComponent {
  @bind(BottomPokerArea) bottomPokerArea!: BottomPokerArea;
  @bind(WildPokerArea) wildPokerArea!: WildPokerArea;

  override onLoad(): void {
    super.onLoad();
    const { retainer } = this;
    retainer.on('CONTROL_BOTTOM_AREA', this.controlNodeShow, this);
    retainer.on('S2C_PROP_USE_INFO', (type) => type === LOOK_FIRST && this.lookFirst(), this);
    retainer.on('S2C_PUSH_PROP_INFO', ({ propInfo: [prop, ...others] }) => {
      if (prop && others.length === 0 && LOOK_PROPS.includes(prop.type) && rData.firstlook) this.lookFirst();
    });
    retainer.on('S2C_GENERAL_USESKILL', this.onSkill, this);
    if (!isFourGame(rData.gamePattern)) return;
    shiftForShape(this, this.node, (shape) => ({ x: shape === Shape.long ? -rData.roomBothSidesAdapta : 0 }));
  }

  override start(): void {
    this.showBottomPoker();
  }

  controlNodeShow(isShown: boolean): void {
    this.node.active = isShown;
  }

  private lookFirst(): void {
    if (TabelState.getMainStatus() > GameState.StartGame) this.showBottomPoker();
  }

  private onSkill(seat: number, cid: number, skill: number): void {
    if (seat !== 0 || cid !== LOOK_SKILL.cid || skill !== LOOK_SKILL.skill) return;
    rData.lookFirst();
    this.showBottomPoker();
  }

  showBottomPoker(): void {
    if (rData.remeberinfo.nowShowState === 1) return;
    this.node.active = true;
    this.bottomPokerArea.show();
  }

  hideBottomPoker(): void {
    this.bottomPokerArea.hide();
  }

  showWildPoker(): void {
    if (rData.remeberinfo.nowShowState === 1) return;
    this.node.active = true;
    void this.wildPokerArea.show();
  }

  hideWildPokerBox(): void {
    this.wildPokerArea.hide();
  }

  showWildSky(): void {
    this.node.active = true;
    void this.wildPokerArea.showWildSky(() => this.showBottomPoker());
  }

  onEndShowAll(): void {
    this.node.active = true;
    this.bottomPokerArea.show();
    if (rData.isWildPattern()) void this.wildPokerArea.show();
  }
}
