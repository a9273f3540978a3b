import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { res } from '#client/framework/res/res-root.ts';
import { getUrlAllParam } from '#client/framework/shared/utils/page-address.ts';
import { DebugPanelUI } from './DebugPanelUI.ts';

declare global {
  interface ApcMembers {
    debugPanel: DebugPanel;
  }
}

/** Developer tools, shown if the page's address has "debug". */
class DebugPanel {
  ui: DebugPanelUI | null = null;

  async init(): Promise<boolean> {
    if (!('debug' in getUrlAllParam())) return false;
    const { value: prefab } = await res.load(R.common.debug.DebugPanelUI);
    this.ui = prefab ? DebugPanelUI.create(prefab) : null;
    return this.ui !== null;
  }

  showPanel(): void {
    this.ui?.showPanel();
  }

  hidePanel(): void {
    this.ui?.hidePanel();
  }

  showBtn(): void {
    if (this.ui) this.ui.button.active = true;
  }

  /** @outside */
  hideBtn(): void {
    if (this.ui) this.ui.button.active = false;
  }
}

export const debugPanel = new DebugPanel();
apc.defineVar('debugPanel', debugPanel);
