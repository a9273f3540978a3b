import type { Vec2 } from '#engine';
import { table } from '#client/core/data/table/TableData.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { getNowPatternRightType } from '#client/src/common/mod/functions/rooms.ts';
import { LevelName } from '#client/src/common/mod/labels.ts';
import { ScreenItem } from './ScreenItem.ts';

declare global {
  interface HubEvents {
    /** A level of the stamina challenge: its name, its game type, and where it stands in the scene. */
    CUR_SELECT_SCREEN: [name: string, gameType: number, place: Vec2];
  }
}

/** A level of the stamina challenge. */
export class PowerChangeItem extends ScreenItem {
  override onLoad(): void {
    super.onLoad();
    this.retainer.on('BEAN_TOO_MORE', this.takeIfBest, this);
    this.retainer.on('NO_BEAN_FAST', this.takeIfBest, this);
  }

  /** The player's beans fit another level. */
  private takeIfBest(): void {
    if (this.data?.gameType === getNowPatternRightType().gType) this.take();
  }

  override _onClickSelf(): void {
    playClickAudio();
    this.take();
  }

  private take(): void {
    if (!this.data) return;
    const { gameType } = this.data;
    table.gametype = gameType;
    events.emit('CUR_SELECT_SCREEN', LevelName[gameType % 10] ?? LevelName[0]!, gameType, this.node.toWorld());
  }
}
