import type { Prefab } from '#engine';
import { type NetTipsOptions, NetTipsView } from './net-tips-view.ts';

const TEXT = '网络重连中...';

/** The notice that the client reconnects, or that reconnecting has failed. */
export class NetTips {
  ui: NetTipsView | null = null;

  get isShown(): boolean {
    return this.ui?.isValid === true && this.ui.node.active;
  }

  init(prefab: Prefab): void {
    this.ui = NetTipsView.create(prefab);
  }

  show(options?: NetTipsOptions | null): void {
    if (this.ui?.isValid) this.ui.show({ ...options, text: options?.text || TEXT });
  }

  hide(): void {
    this.ui?.hide();
  }
}

export const netTips = new NetTips();
