import { bind, Node, Skeleton, stopTweens, tween } from '#engine';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { gameAudio } from '#client/room/main/audioEffect/GameAudio.ts';
import { moves } from '#client/room/main/moves.ts';
import { MultipleInfoControl } from '#client/room/main/selfbutton/MultipleInfoControl.ts';
import { roomClassics } from '../core/RoomClassics.ts';
import { RoomElementView } from '../core/RoomElementView.ts';

const SHOWN_SECONDS = 5;

/** The multiple at the top of the table. A tap on it requests its parts from the server. */
export class RoomTopInfoView extends RoomElementView {
  @bind(Node) nd_gameMultiple!: Node;
  @bind(MultipleInfoControl) nd_multpleDetail!: MultipleInfoControl;
  @bind(Node) nd_xipai!: Node;

  override onLoad(): void {
    super.onLoad();
    this.staticInit();
    roomClassics.helper.topInfo.resigerView(this);
  }

  override onDestroy(): void {
    super.onDestroy();
    roomClassics.helper.topInfo.cancelView(this);
  }

  staticInit(): void {
    onTap(this.nd_gameMultiple.getChildByName('nd_clickarea'), this.askForMultiple, this);
    this.retainer.on('S2C_MULTIPLE_INFO', this.showMultiple, this);
  }

  runInit(): void {}

  runReset(): void {}

  /** Animation of cards being shuffled. */
  showXipai(callback?: () => void): void {
    this.nd_xipai.active = true;
    const cards = this.nd_xipai.children[0]!.getComponent(Skeleton)!;
    cards.setCompleteListener(() => {
      callback?.();
      if (this.isValid) this.nd_xipai.active = false;
    });
    cards.setEventListener(() => gameAudio.dealPokerEffect());
    cards.setAnimation(0, 'qiepai', false);
  }

  private askForMultiple(): void {
    // Between two hands, the server would still describe the last one.
    if (TabelState.getMainStatus() === GameState.None) return;
    moves.askForMultiple();
  }

  private showMultiple(): void {
    const { node } = this.nd_multpleDetail;
    this.nd_multpleDetail.initLabel();
    if (node.active) return;
    stopTweens(node);
    node.scale = 0;
    node.active = true;
    tween(node)
      .to(0.1, { scale: 1 }, { easing: 'smooth' })
      .delay(SHOWN_SECONDS)
      .to(0.1, { scale: 0 })
      .call(() => (node.active = false))
      .start();
  }
}
