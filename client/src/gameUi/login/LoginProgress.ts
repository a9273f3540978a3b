import { bind, Node, ProgressBar, type Tween, tween } from '#engine';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import type { WaitData } from '#client/framework/waits/wait-data.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import { XComponent } from '#client/framework/x-component.ts';

interface Step {
  write: string;
  /** The percentages at which the bar starts and ends. */
  stateMinNum: number;
  stateMaxNum: number;
  /** Duration in seconds. */
  updateTime: number;
}

/** Higher than the priority of all waits for loading. */
const WAIT_PRIORITY = 1;

/** Shows the progress of the login. It suppresses the waiting view, which would cover the buttons. */
export class LoginProgress extends XComponent {
  @bind(Node) nd_progressTips!: Node;
  @bind(ProgressBar) nd_progress!: ProgressBar;
  @bind(Node) lbl_progressNum!: Node;

  _step = 1;
  private running: Tween | null = null;
  private wait: WaitData | null = null;
  private readonly _stepCfg: Readonly<Record<number, Step>> = {
    1: { write: '正在初始化', stateMinNum: 0, stateMaxNum: 30, updateTime: 2 },
    2: { write: '正在加载核心内容', stateMinNum: 30, stateMaxNum: 50, updateTime: 2 },
    3: { write: '正在登录', stateMinNum: 50, stateMaxNum: 90, updateTime: 1.5 },
    4: { write: '正在进入游戏', stateMinNum: 100, stateMaxNum: 100, updateTime: 0 },
  };

  change(step: number): void {
    const config = this._stepCfg[step];
    if (!config) return;
    const { write, stateMinNum, stateMaxNum, updateTime } = config;
    this._step = step;
    this.show(true);
    NodeTool.setLabelForChild(this.nd_progressTips, write);
    this.running?.stop();
    this.nd_progress.progress = stateMinNum / 100;
    this.tell(stateMinNum);
    if (updateTime === 0) return;
    const onUpdate = (): void => this.tell(Math.floor(100 * this.nd_progress.progress + 0.001));
    this.running = tween(this.nd_progress)
      .to(updateTime, { progress: stateMaxNum / 100 }, { easing: 'quintOut', onUpdate })
      .start();
  }

  stop(): void {
    this.running?.stop();
    this.show(false);
  }

  private show(isShown: boolean): void {
    NodeTool.setActivity(this.nd_progressTips, isShown);
    NodeTool.setActivity(this.nd_progress.node, isShown);
    if (isShown) this.wait ??= waits.in(true, WAIT_PRIORITY, null);
    else this.endWait();
  }

  private endWait(): void {
    if (this.wait) waits.out(this.wait);
    this.wait = null;
  }

  override onDestroy(): void {
    this.endWait();
    super.onDestroy();
  }

  private tell(percent: number): void {
    NodeTool.setLabel(this.lbl_progressNum, `${percent}%`);
  }
}
