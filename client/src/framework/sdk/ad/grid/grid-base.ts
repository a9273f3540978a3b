import type { Node } from '#engine';
import { SwitchControl } from '../../../utils/SwitchControl.ts';
import { createLogger } from '../../base/utils/sdk-log.ts';

const logger = createLogger('gridAd');
const isOpen = (): boolean => SwitchControl.adverOpen.lattice === 1;

/** A small ad at the position of a node. */
export class GridAd {
  loadState = false;
  isShow = 0;
  targetPosNode: Node | null = null;

  init(node: Node): void {
    if (isOpen()) this.targetPosNode = node;
  }
  async createAd(): Promise<void> {}
  async show(): Promise<void> {}
  hide(): void {}
  destroy(): void {
    this.targetPosNode = null;
  }
}

export class PALGridAd {
  ad: GridAd | null = null;

  getAdIns(node: Node): GridAd {
    this.ad ??= this.createAdIns();
    this.ad.init(node);
    return this.ad;
  }
  createAdIns(): GridAd {
    logger.unsupport('createAd');
    return new GridAd();
  }
  showAd(): void {
    if (isOpen()) void this.ad?.show();
  }
  hideAd(): void {
    if (isOpen()) this.ad?.hide();
  }
  destroyAd(): void {
    if (isOpen()) this.ad?.destroy();
  }
}
