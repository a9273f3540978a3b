import { bind, instantiate, Node, type Prefab } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { XComponent } from '#client/framework/x-component.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { type GameEntry, jumpToGame, showGamePicture } from './gameEntries.ts';

declare global {
  interface ApcMembers {
    MoreGame: typeof MoreGame;
  }
}

/** A row of icons for our other games. */
export class MoreGame extends XComponent {
  /** The row of icons. More icons are added if there are more games. */
  @bind(Node) flag!: Node;
  icon_prefab!: Prefab;
  initDT: GameEntry[] = [];

  init(entries: GameEntry[] = user.moreGame): void {
    this.initDT = entries;
    entries.forEach((entry, index) => {
      const icon = this.flag.children[index] ?? this.addIcon();
      void showGamePicture(icon, entry, this.retainer);
      onTap(icon, () => open(entry), this);
    });
  }

  private addIcon(): Node {
    const icon = instantiate(this.icon_prefab);
    this.flag.addChild(icon);
    return icon;
  }
}

function open(entry: GameEntry): void {
  BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName.click_hall_function, tipStr: ['Tovrak游戏icon'] });
  jumpToGame(entry);
}

apc.defineVar('MoreGame', MoreGame);
