import { bind } from '#engine';
import { PostPoker } from '#client/room/main/handpoker/PostPoker.ts';
import { roomClassics } from '../core/RoomClassics.ts';
import { RoomElementView } from '../core/RoomElementView.ts';
import { RoomOutPokerLayer } from './RoomOutPokerLayer.ts';
import { RoomSeePokerLayer } from './RoomSeePokerLayer.ts';

/** Layer with all cards around the seats. */
export class RoomPokerView extends RoomElementView {
  @bind(PostPoker) comp_pokerPoker!: PostPoker;
  @bind(RoomOutPokerLayer) comp_outPoker!: RoomOutPokerLayer;
  @bind(RoomSeePokerLayer) comp_seePoker!: RoomSeePokerLayer;

  override onLoad(): void {
    super.onLoad();
    this.staticInit();
  }

  staticInit(): void {
    roomClassics.helper.poker.resigerView(this);
    this.comp_outPoker.insInit();
    this.comp_seePoker.insInit();
  }

  runInit(): void {}

  runReset(): void {}
}
