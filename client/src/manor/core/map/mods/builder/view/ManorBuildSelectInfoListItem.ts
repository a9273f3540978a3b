import { bind, Label, Layout, Node, Sprite, type SpriteFrame } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { Gray } from '#client/framework/shared/gray/Gray.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { WarehouseID } from '#protocol/items.ts';
import { ModLoadAsset } from '../../../../../../common/mod/ModLoadAsset.ts';
import { type BuildEntry, BuildState, isOpen, lightsCard, PAINTED } from './buildRules.ts';

const FULL = 0xeb5851;
const RED = 0xff0000;
const BROWN = 0x7a564e;
const FAINT = 0x99837f;
/** Maximum size of the picture. */
const ROOM = { width: 172, height: 150 };
/** Maximum width of the price. */
const WIDEST = 184;

/** A building in the build menu. */
export class ManorBuildSelectInfoListItem extends XComponent {
  @bind(Label) nd_build_name!: Label;
  @bind(Sprite) sp_build!: Sprite;
  /** The meadow below the picture. */
  @bind(Sprite) meadow!: Sprite;
  @bind(Node) nd_people!: Node;
  @bind(Label) lbl_people!: Label;
  /** Marks a building that raises the population limit instead of adding people. */
  @bind(Node) max!: Node;
  @bind(Node) nd_build_beautiful!: Node;
  @bind(Label) lbl_beautiful!: Label;
  @bind(Label) nd_build_count!: Label;
  @bind(Node) nd_build_lock!: Node;
  @bind(Label) lbl_lock_tilps!: Label;
  @bind(Node) nd_build_quantityLimit!: Node;
  @bind(Node) nd_build_acceptNum!: Node;
  @bind(Label) lbl_accept!: Label;
  @bind(Node) nd_info!: Node;
  @bind(Label) money!: Label;
  @bind(Label) beans!: Label;
  @bind(Label) staff!: Label;
  @bind(Node) red_point!: Node;
  private shown = 0;

  init(entry: BuildEntry): void {
    const { row, count, max, state, stored, unlockLv } = entry;
    const isStored = stored > 0;
    const isLocked = state === BuildState.Unlocked || state === BuildState.UpToNowLimit;
    this.nd_build_name.string = PAINTED[row.secondarySubtype] ? row.secondarySubtypeName : row.name;
    const people = Math.max(row.population, row.populationCeiling);
    this.nd_people.active = people > 0;
    this.lbl_people.string = `+${people}`;
    this.max.active = row.populationCeiling > 0;
    this.nd_build_beautiful.active = row.aestheticValue > 0;
    this.lbl_beautiful.string = `+${row.aestheticValue}`;
    this.nd_build_count.node.active = !isStored && state !== BuildState.noUpperLimit && state !== BuildState.Unlocked;
    this.nd_build_count.string = `${count}/${Math.max(count, max)}`;
    this.nd_build_count.node.color = count < max ? FAINT : FULL;
    this.nd_build_lock.active = !isStored && isLocked;
    this.lbl_lock_tilps.string = `庄园${unlockLv}级解锁`;
    this.nd_build_quantityLimit.active = !isStored && state === BuildState.UpToLimit;
    this.nd_build_acceptNum.active = isStored;
    this.lbl_accept.string = `已有${stored}`;
    this.red_point.active = !isStored && lightsCard(entry);
    this.nd_info.active = !isStored && isOpen(entry);
    if (this.nd_info.active) this.showPrice(entry);
    void this.showPicture(row.type, !isStored && !isOpen(entry));
  }

  private showPrice({ money, beans, needPeople }: BuildEntry): void {
    const { staff, warehouse } = farm.player!;
    const write = (label: Label, text: string, isShort: boolean, isShown: boolean): void => {
      label.string = text;
      label.node.color = isShort ? RED : BROWN;
      label.node.parent!.active = isShown;
    };
    write(this.money, money > 0 ? String(money) : '免费', warehouse.get(WarehouseID.Money).count < money, true);
    write(this.beans, calcValueZh(beans), warehouse.get(WarehouseID.Bean).count < beans, beans > 0);
    const isLonely = staff.nowStaffCount < needPeople;
    write(this.staff, isLonely ? '人口不足' : String(needPeople), isLonely, needPeople > 0);
    const { nd_info } = this;
    for (const row of [...nd_info.children, nd_info]) row.getComponent(Layout)!.updateLayout();
    nd_info.scale = Math.min(1, WIDEST / nd_info.width);
  }

  /** The card may show another building by the time the picture has loaded. */
  private async showPicture(type: number, isGrey: boolean): Promise<void> {
    this.shown = type;
    this.sp_build.spriteFrame = null;
    paint(this.meadow, isGrey);
    const { value } = await ModLoadAsset.loadBuildingsImg(this.retainer, type, 'buildSelectInfo');
    if (value && this.isValid && this.shown === type) this.fit(value, isGrey);
  }

  private fit(frame: SpriteFrame, isGrey: boolean): void {
    const { node } = this.sp_build;
    this.sp_build.spriteFrame = frame;
    node.scale = Math.min(0.8, ROOM.width / frame.width, ROOM.height / frame.height);
    paint(this.sp_build, isGrey);
  }
}

function paint(sprite: Sprite, isGrey: boolean): void {
  if (isGrey) Gray.set(sprite);
  else Gray.unset(sprite);
}
