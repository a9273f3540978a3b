import { serverSeconds } from '#client/core/data/serverTime.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';

/** Button that opens a limited-time activity, and hides when the activity has ended. Its first child is the red point. */
export abstract class TimedEntry extends XComponent {
  private isInitialised = false;

  protected abstract isOffered(): boolean;
  protected abstract isRed(): boolean;
  /** End of the activity in seconds since 1970; null when the request fails. */
  protected abstract endTime(): Promise<number | null>;
  protected abstract open(): Promise<unknown>;

  override onLoad(): void {
    this.initListener();
  }

  /** Runs only once. The first call may come before the node is shown. */
  initListener(): void {
    if (this.isInitialised) return;
    this.isInitialised = true;
    this.retainer.on('S2C_ENTER_MATCH', () => void this.check(), this);
    onTap(this.node, () => this.open(), this);
    this.echo(() => NodeTool.setActivity(this.node.children[0], this.isRed()));
  }

  async check(): Promise<boolean> {
    if (!this.isOffered()) {
      this.node.active = false;
      return false;
    }
    const end = await this.endTime();
    if (end === null || !this.isValid) return false;
    this.node.active = end > serverSeconds();
    return this.node.active;
  }
}
