import { type Class, type Prefab, stopTweens, tween, type Vec2 } from '#engine';
import { Throttle } from '#client/framework/shared/throttle.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { rData } from '#client/room/main/tableinfo/RData.ts';
import { ObjectPool } from '#client/src/common/mod/ObjectPool.ts';
import { EmojiID } from '#client/src/generated/EmojiConfigTable/EmojiID.ts';
import { logger } from '#engine/log.ts';
import { ChatKind } from '#protocol/numbers.ts';
import { roomClassics } from '../core/RoomClassics.ts';
import { RoomInterActiveItemBase } from './RoomInterActiveItemBase.ts';

const log = logger('table');

/** Shortest time between two sounds of one kind. */
const SOUND_PAUSE_MS = 100;
const VOLLEY = { throws: 10, seconds: 2 };

/** Layer for the props that players throw at each other. */
export class RoomInterActive extends XComponent {
  prop_bomb: Prefab | null = null;
  prop_brick: Prefab | null = null;
  prop_egg: Prefab | null = null;
  prop_hydraulicGiant: Prefab | null = null;
  prop_rose: Prefab | null = null;
  prop_slipper: Prefab | null = null;
  prop_tea: Prefab | null = null;

  readonly prop_pool = new Map<Prefab, { pool: ObjectPool; throttle: Throttle }>();
  private readonly volleys = new Set<object>();

  override onLoad(): void {
    super.onLoad();
    this.retainer.on('S2C_CHAT', this.onChat, this);
  }

  override onDestroy(): void {
    for (const volley of this.volleys) stopTweens(volley);
    for (const { pool } of this.prop_pool.values()) pool.clearPool();
    this.prop_pool.clear();
    super.onDestroy();
  }

  insInit(): void {}

  private onChat(): void {
    const { msg, srcUid, destUid, playerChatArr } = rData.chatinfo;
    if (msg?.type !== ChatKind.Prop || srcUid === 0 || destUid === 0) return;
    const from = rData.getIndexByUid(srcUid);
    const line = playerChatArr[from]?.msgbox[0];
    const to = rData.getIndexByUid(line?.destUid ?? 0);
    if (line && to >= 0) this.play(line.index, from, to, line.count ?? 1);
  }

  play(id: number, from: number, to: number, count = 1): void {
    if (count !== 1) log.error(`unsupport old param 'count':${count}`);
    const isVolley = id >= EmojiID.Egg_Super;
    const prefab = this.prefabOf(isVolley ? id - EmojiID.Egg_Super + 1 : id);
    if (!prefab) log.error(`unsupport emoji:${id}`);
    else if (isVolley) this.playVolley(prefab, from, to);
    else this.playOne(prefab, from, to);
  }

  private prefabOf(id: number): Prefab | null {
    switch (id) {
      case EmojiID.Egg:
        return this.prop_egg;
      case EmojiID.Slipper:
        return this.prop_slipper;
      case EmojiID.Bomb:
        return this.prop_bomb;
      case EmojiID.Rose:
        return this.prop_rose;
      case EmojiID.Tea:
        return this.prop_tea;
      case EmojiID.Brick:
        return this.prop_brick;
      case EmojiID.WaterGun:
        return this.prop_hydraulicGiant;
      default:
        return null;
    }
  }

  private playOne(prefab: Prefab, from: number, to: number): void {
    let entry = this.prop_pool.get(prefab);
    if (!entry) {
      entry = { pool: new ObjectPool(prefab), throttle: new Throttle(SOUND_PAUSE_MS) };
      this.prop_pool.set(prefab, entry);
    }
    const node = entry.pool.getObject();
    this.node.addChild(node);
    const item = node.getComponent(RoomInterActiveItemBase as unknown as Class<RoomInterActiveItemBase>)!;
    Object.assign(item, { root: this, prefab, throttle: entry.throttle });
    item.reset();
    item.play(from, to);
  }

  /** Throws most of the props at the beginning, and at most one per frame. */
  private playVolley(prefab: Prefab, from: number, to: number): void {
    const volley = { thrown: 0 };
    let last = 0;
    const throwNext = (): void => {
      const now = Math.ceil(volley.thrown);
      if (now > last) this.playOne(prefab, from, to);
      last = now;
    };
    this.volleys.add(volley);
    tween(volley)
      .to(VOLLEY.seconds, { thrown: VOLLEY.throws }, { easing: 'quartOut', onUpdate: throwNext })
      .call(() => this.volleys.delete(volley))
      .start();
  }

  putBack(item: RoomInterActiveItemBase): void {
    this.prop_pool.get(item.prefab)?.pool.putToPool(item.node);
  }

  /** Centre of a player's head, in this layer. */
  headOf(seat: number): Vec2 {
    const box = roomClassics.helper.player.view?.comp_playerItem[seat];
    return box ? this.node.toLocal(box.nd_layer_head.toWorld()) : { x: 0, y: 0 };
  }
}
