import { bind, Node, type Prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { ObjectPool } from '#client/src/common/mod/ObjectPool.ts';
import type { CardCode, FeatureValue } from '#protocol/cards.ts';
import { highFirst } from '../cardOrder.ts';
import { hear } from '../hear.ts';
import { ownPlay } from '../ownPlay.ts';
import { PokerTop } from '../poker/PokerTop.ts';
import { PokerTransform } from '../poker/PokerTransform.ts';
import { rData } from '../tableinfo/RData.ts';

declare global {
  interface ApcMembers {
    SelectPokerType: typeof SelectPokerType;
  }
}

/** Suit of a wild card that is shown as another figure. */
const STANDS_IN = 5;

/** Asks how to play four cards with wild ones: as a bomb, or as a trio with a single. */
export class SelectPokerType extends UIDialog {
  static override PrefabRoute = R['room-activityAssets'].selectPokerTypeDialog;

  @bind(Node) mask!: Node;
  @bind(Node) place_one!: Node;
  @bind(Node) place_two!: Node;

  pokerPrefab: Prefab | null = null;
  readonly startX = -64;
  readonly grapX = 43;
  info!: { tzzArr: FeatureValue[]; selectPoker: CardCode[] };
  private pool!: ObjectPool;

  override onInit(): void {
    this.touchMask = false;
    this.info = this.extra;
    this.pool = new ObjectPool(this.pokerPrefab!);
    const [bomb, trio] = this.info.tzzArr as [FeatureValue, FeatureValue];
    this.fill(this.place_one, highFirst(this.readAs(bomb)));
    this.fill(this.place_two, this.readAs(trio));
    this.bindTap(this.place_one, () => this.play(bomb));
    this.bindTap(this.place_two, () => {
      rData.readSecondWay();
      this.play(trio);
    });
    this.bindTap(this.mask, () => this.cancel());
    hear(this, this.closeSelf, 'S2C_CARDS_OUT', 'S2C_RECOVER_GAME');
  }

  /** Ignores the second tap of a double tap on 出牌. */
  private bindTap(node: Node, tap: () => void): void {
    NodeTool.onTouchEnd(node, () => this.isFresh || tap(), this);
  }

  private readAs(tzz: FeatureValue): CardCode[] {
    return new PokerTransform(this.info.selectPoker, tzz, rData.wildInfo).transForm();
  }

  private fill(row: Node, codes: readonly CardCode[]): void {
    codes.forEach((code, index) => {
      const node = this.pool.getObject();
      row.addChild(node);
      node.setPosition(this.startX + index * this.grapX, 0);
      const isWild = code % 10 === STANDS_IN;
      node.getComponent(PokerTop)!.setBack(false, isWild ? Math.floor(code / 10) : code, isWild ? 0 : undefined);
    });
  }

  private play(tzz: FeatureValue): void {
    ownPlay.make(this.info.selectPoker, tzz);
    this.closeSelf();
  }

  private cancel(): void {
    events.emit('PICK_POKER', []);
    this.closeSelf();
  }

  private closeSelf(): void {
    if (this.isValid) ui.close(this);
  }

  override onClose(): void {
    this.pool.clearPool();
  }
}

apc.defineVar('SelectPokerType', SelectPokerType);
