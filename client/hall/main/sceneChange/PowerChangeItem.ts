import type { Vec2 } from '#engine';
import { table } from '#client/core/data/table/TableData.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { LevelName } from '#client/src/common/mod/labels.ts';
import { ScreenItem } from './ScreenItem.ts';

declare global {
  interface HubEvents {
    /** The selected level: its name, game type and position. */
    CUR_SELECT_SCREEN: [name: string, gameType: number, place: Vec2];
  }
}

/** A level of the stamina challenge. */
export class PowerChangeItem extends ScreenItem {
  override _onClickSelf(): void {
    playClickAudio();
    if (!this.data) return;
    const { gameType } = this.data;
    table.choose(gameType);
    events.emit('CUR_SELECT_SCREEN', LevelName[gameType % 10] ?? LevelName[0]!, gameType, this.node.toWorld());
  }
}
